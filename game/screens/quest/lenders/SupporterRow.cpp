/*
 * Builds one line of the supporter list from a layout that holds the parts of every kind of row.
 * init() hides all parts, shows those that lookOf() names, and then fills them for a guardian or a
 * player. A row without a supporter is finished early, with a faded picture and its own caption.
 * showSortedValue() can be called again on a finished row whenever the order changes.
 */
#include "game/screens/quest/lenders/SupporterRow.h"

#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/translated.h"
#include "game/master/quests/QuestMaster.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/unitbox/showSortedValue.h"
#include "game/ui/widgets/shownName.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/quests/QuestSupporter.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    MARK = 1,
    DECORATION = 2,
    UNIT = 3,
    NAME,
    LEADER_SKILL,
    REMAINING_TIME = 7,
    RANK_CAPTION = 9,
    RANK = 11,
    COIN = 13,
    TIP = 15,
    TIP_FOR_FRIEND = 17,
    ALONE = 19,
    TIP_CAPTION = 21,
    TIP_DECORATION = 23,
    PLATE = 26,
    PROMISE = 28,
    STRONG_PLATE,
    STRONG_WELL,
};

// What each kind of row shows of the one layout.
using Look = std::vector<int>;

const Look FRIEND{ PLATE, UNIT, NAME, RANK_CAPTION, RANK, COIN, TIP_CAPTION, MARK, LEADER_SKILL, REMAINING_TIME,
    TIP_FOR_FRIEND, DECORATION, TIP_DECORATION };
const Look STRANGER{ PLATE, UNIT, NAME, RANK_CAPTION, RANK, COIN, TIP_CAPTION, TIP, DECORATION, TIP_DECORATION };
const Look STRONG{ STRONG_PLATE, STRONG_WELL, UNIT, NAME, PROMISE, COIN, TIP_CAPTION, MARK, LEADER_SKILL, TIP,
    DECORATION, TIP_DECORATION };
const Look NOBODY{ PLATE, UNIT, ALONE };

// Null has to be ruled out first, as the other questions go to the supporter. A friend counts as a
// friend before anything else is asked.
const Look& lookOf(const QuestSupporter* supporter)
{
    if (!supporter)
        return NOBODY;
    return supporter->isFriend() ? FRIEND : supporter->isStrongSupporter() ? STRONG : STRANGER;
}

}

void SupporterRow::getRequiredAssets(AssetNames& files)
{
    UnitNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::QuestHelpInfo, Resources::Image::Guardian38);
}

bool SupporterRow::init(const AssetToken& token, const Supporter& shown, RentalUnitType slot, const QuestMaster& quest)
{
    supporter = shown;
    auto* root = addLayout(*this, token, Resources::Layout::QuestHelpInfo);
    for (const auto& child : root->getChildren())
        child->setVisible(false);
    for (const int tag : lookOf(supporter.get()))
        root->child(tag)->setVisible(true);
    // Has to come after the loop above, which would show the skill again.
    if (quest.getFbsQuest().is_leader_skill_invalid())
        root->child(LEADER_SKILL)->setVisible(false);

    thumbnail = root->child(UNIT)->add(UnitNode::create(token));
    thumbnail->setUnit(supporter ? supporter->getRentalUnit(slot) : nullptr);
    if (!supporter) {
        root->child(ALONE)->setAnchorPoint({ 0.5f, 0.4f }); // just above the middle of its place
        thumbnail->setOpacity(127);
        // Everything below reads from the supporter, so the row for riding alone ends here.
        return true;
    }
    thumbnail->setLevelLabelMode(UnitNode::LevelLabelMode::Level);
    thumbnail->setFavoriteSpriteVisibility(supporter->isFavorite());
    if (supporter->isStrongSupporter())
        showGuardian(*root, token);
    else
        showPlayer(*root);
    return true;
}

// The game's own helper pays no tip.
void SupporterRow::showGuardian(LayoutLoaderNode& root, const AssetToken& token) const
{
    root.write(NAME, supporter->getName());
    root.child<Label>(NAME)->setColor(Color::WHITE);
    // The mark's own sprite gets another picture here, so no further part is needed in the layout.
    root.child<Sprite>(MARK)->initWithFile(assetPath(token, Resources::Image::Guardian38));
    root.write(LEADER_SKILL, tableText("quest_Quest_Help_Info.5"));
    root.write(PROMISE, tableText("quest_Quest_Help_Info.28"));
    root.write(TIP, "0");
}

void SupporterRow::showPlayer(LayoutLoaderNode& root)
{
    root.write(NAME, shownName(supporter->getName()));
    root.write(RANK, std::to_string(supporter->getLevel()));
    // Only a friend has a deadline; the look of a stranger doesn't even show the place for it.
    if (!supporter->getFriend())
        return;
    const auto showTimeLeft = [this, label = root.child<Label>(REMAINING_TIME)] {
        label->setString(getRemainTime(supporter->getFriend()->getDeadLineAsSupporter() - Time::now()));
    };
    // Written once right away, so the label doesn't wait for the timer. Each call reckons from the
    // deadline and the clock, so a late tick doesn't add up to an error.
    showTimeLeft();
    schedule("timeLeft", 1, showTimeLeft);
}

void SupporterRow::showSortedValue(FriendBoxSortType type)
{
    // An order that has no counterpart for units gives nothing here, and the picture then shows
    // the level, as it does for the rarity.
    const auto ofUnit = toUnitBoxSortType(type);
    // Every picture shows the rarity by its frame already.
    const bool isShown = ofUnit && ofUnit != UnitBoxSortType::RARITY;
    if (supporter)
        korvan::showSortedValue(*thumbnail, thumbnail->getUnit(), isShown ? *ofUnit : UnitBoxSortType::LEVEL);
}

// Rounds down, but never to 0 minutes: 45 seconds give 1 minute, 3599 give 59 minutes, and 7199
// give 1 hour.
std::string SupporterRow::getRemainTime(long seconds)
{
    if (seconds <= 0)
        return "";
    if (seconds < Time::HOUR)
        return translated("还剩{}分钟", std::max(seconds / 60, 1L));
    return translated("还剩{}小时", seconds / Time::HOUR);
}

}
