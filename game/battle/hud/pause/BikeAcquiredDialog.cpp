/*
 * Adds up the rewards of the run whenever the dialog's content is built, from the quest's beaten
 * enemies and its gained treasure boxes. calcAcquiredItems sorts boxes and souls into eight fixed
 * places, and setupContent then closes the gaps, so that only kinds with a count take up a slot of
 * the layout.
 */
#include "game/battle/hud/pause/BikeAcquiredDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/TreasureBox.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/units/UnitMaster.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {

using Picture = Resources::Image;

// Slot n has its count at tag 3 + 2n and its picture at 19 + n, so eight slots use the odd tags 3
// to 17 and the tags 19 to 26.
enum Tag { FIRST_COUNT = 3, FIRST_PICTURE = 19, EXPERIENCE = 30, COINS = 37 };

// The order must match the first four pictures in Acquired, since a type's index here is also its
// index there.
constexpr std::string_view BOX_TYPES[] = { "bronze", "silver", "gold", "rainbow" };
constexpr int PLAINEST_RARITY = 2;

struct AcquiredItem {
    Picture picture;
    int count = 0;
};

struct Acquired {
    // The boxes and then the souls, each from the plainest grade.
    std::array<AcquiredItem, 8> items{ { { Picture::TrunkCopper112Again }, { Picture::TrunkSilver112 },
        { Picture::TrunkGold112 }, { Picture::TrunkRainbow112 }, { Picture::TamashiiCopper112 },
        { Picture::TamashiiSilver112 }, { Picture::TamashiiGold112 }, { Picture::TamashiiRainbow112 } } };
    long experience = 0;
    long coins = 0;
};

Acquired calcAcquiredItems(const BikeQuest& quest, int battlesWon)
{
    Acquired acquired;
    // Enemies count in quest order up to the number of battles won. A negative number is raised to
    // 0, because take must not get one.
    for (const auto& enemy : quest.getEnemies() | std::views::take(std::max(battlesWon, 0))) {
        acquired.experience += enemy->getUnitExperience();
        acquired.coins += enemy->getSc1();
        const std::string& drop = enemy->getDropUnitMasterId();
        // Souls follow the four boxes. Rarity 4 gives 4 + 2, the gold soul; 2 or less gives the
        // copper one, and 5 or more the rainbow one. An unknown unit adds no soul, but its enemy's
        // experience and coins still count.
        if (const auto unit = drop.empty() ? nullptr : UnitMaster::get(drop))
            ++acquired.items[std::size(BOX_TYPES) + std::clamp(unit->getRarity() - PLAINEST_RARITY, 0, 3)].count;
    }
    for (const auto& box : quest.getGainedTreasureBoxList()) {
        // A box of a type that isn't in the table is left out.
        if (const auto* type = std::ranges::find(BOX_TYPES, box->getType()); type != std::end(BOX_TYPES))
            ++acquired.items[type - BOX_TYPES].count;
    }
    return acquired;
}

}

void BikeAcquiredDialog::getRequiredAssets(AssetNames& names)
{
    addAssets(names, Resources::Layout::Modal07);
    // A fresh Acquired already names all eight pictures, so they are requested whatever the run
    // has earned.
    for (const AcquiredItem& item : Acquired().items)
        addAssets(names, item.picture);
}

Ref<BikeAcquiredDialog> BikeAcquiredDialog::create(const AssetToken& token)
{
    return engine::create<BikeAcquiredDialog>(token, DIALOG_TYPE_OK);
}

Ref<Node> BikeAcquiredDialog::setupContent(LayoutLoader* loader)
{
    auto content = loader->loadFromJson(token, Resources::Layout::Modal07);
    const BikeState& state = *BikeState::getInstance();
    const Acquired acquired = calcAcquiredItems(*state.getQuest(), state.getBattleCount());
    content->write(EXPERIENCE, LayoutLoader::getFormatedNumber(acquired.experience));
    content->write(COINS, CurrencyUtil::getFormatedSc1(acquired.coins));

    int slot = 0;
    for (const auto& [picture, count] : acquired.items) {
        if (count == 0)
            continue;
        centerPictureIn(content->child(FIRST_PICTURE + slot), token, Resources::getPath(picture));
        content->write(FIRST_COUNT + 2 * slot++, tableText("dialog_modal07.3", count));
    }
    // The slots left over never got a picture, so only their count texts need hiding.
    for (; slot < std::ssize(acquired.items); ++slot)
        content->child(FIRST_COUNT + 2 * slot)->setVisible(false);
    return content;
}

}
