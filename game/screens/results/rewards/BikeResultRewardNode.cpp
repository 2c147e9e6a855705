/*
 * Hides one reward under a cover and swaps the cover for the content when it opens. Each create
 * overload picks the cover by rarity or box type and stores a unit, a box or a part; open later
 * chooses what to show by which of them is set. startAnimation gets to open through a flash and a
 * sound, skipAnimation directly. A box reports its currency while it opens, so the reward callback
 * has to be set before that.
 */
#include "game/screens/results/rewards/BikeResultRewardNode.h"

#include "game/assets/assetPath.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/callIfSet.h"
#include "game/battle/rules/TreasureBox.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/results/shared/whiteFlash.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/removeAndForget.h"
#include "game/ui/thumbnails/UnitNode.h"

namespace korvan {

using namespace engine;

namespace {

using Image = Resources::Image;

// Tags of the amount and the icon in the layout that showBox loads.
enum Tag { AMOUNT = 1, ICON = 3 };

// By rarity from 3; what is below has the first.
constexpr Image SOULS[] = { Image::TamashiiCopper112, Image::TamashiiSilver112, Image::TamashiiGold112,
    Image::TamashiiRainbow112 };

// Boxes search this table by type, while parts index it with gradeOf. It therefore needs as many
// rows as SOULS, from the lowest grade to the highest.
constexpr struct {
    const char* type;
    Image cover;
} TRUNKS[] = {
    { "bronze", Image::TrunkCopper112 },
    { "silver", Image::TrunkSilver112 },
    { "gold", Image::TrunkGold112 },
    { "rainbow", Image::TrunkRainbow112 },
};

// The order matters twice: findCurrency takes the first one with an amount, and report passes the
// rows on as hc, sc1 and sc2.
constexpr struct {
    int (TreasureBox::*get)() const;
    Image icon;
    std::string (*format)(long amount, bool* isCapped);
} CURRENCIES[] = {
    { &TreasureBox::getHc, Image::Brenholt112, CurrencyUtil::getFormatedHc },
    { &TreasureBox::getSc1, Image::Sizuku112, CurrencyUtil::getFormatedSc1 },
    { &TreasureBox::getSc2, Image::Chip112, CurrencyUtil::getFormatedSc2 },
};

// From 0, the step of a rarity in the tables above.
int gradeOf(int rarity)
{
    // Rarity 4 gives 4 - 2 = 2, gold. Rarities up to 2 end at 0, copper, and those from 5 on at 3,
    // rainbow.
    return std::clamp(rarity - 2, 0, int(std::size(SOULS)) - 1);
}

// The first currency that the box holds; the end of the table for an empty one.
auto findCurrency(const TreasureBox& box)
{
    return std::ranges::find_if(CURRENCIES, [&](const auto& currency) { return (box.*currency.get)() > 0; });
}

}

void BikeResultRewardNode::getRequiredAssets(AssetNames& files)
{
    UnitNode::getRequiredAssets(files);
    BikePartsThumbnailNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::ThumbnailHC1);
    for (const Image soul : SOULS)
        addAssets(files, soul);
    for (const auto& trunk : TRUNKS)
        addAssets(files, trunk.cover);
    for (const auto& currency : CURRENCIES)
        addAssets(files, currency.icon);
}

void BikeResultRewardNode::getRequiredContentAssets(AssetNames& files, const Unit& unit)
{
    if (unit)
        UnitNode::getRequiredContentAssets(files, unit);
}

Ref<BikeResultRewardNode> BikeResultRewardNode::create(const AssetToken& token, Unit unit, bool isFirstGained)
{
    if (!unit || !unit->getUnitMaster())
        return nullptr;
    const Image soul = SOULS[gradeOf(unit->getUnitMaster()->getRarity())];
    // The tile is null when init can't load the cover, hence the check before its fields are
    // filled.
    auto tile = engine::create<BikeResultRewardNode>(token, assetPath(token, soul));
    if (tile) {
        tile->unit = std::move(unit);
        tile->isFirstGained = isFirstGained;
    }
    return tile;
}

Ref<BikeResultRewardNode> BikeResultRewardNode::create(const AssetToken& token, Box box)
{
    // Case doesn't matter for the type, so "Gold" finds "gold". Refusing a box without a currency
    // here is what lets showBox use the result of findCurrency unchecked.
    const auto* trunk = std::ranges::find_if(
        TRUNKS, [&](const auto& each) { return strcasecmp(box->getType().c_str(), each.type) == 0; });
    if (trunk == std::end(TRUNKS) || findCurrency(*box) == std::end(CURRENCIES))
        return nullptr;
    auto tile = engine::create<BikeResultRewardNode>(token, assetPath(token, trunk->cover));
    if (tile)
        tile->box = std::move(box);
    return tile;
}

Ref<BikeResultRewardNode> BikeResultRewardNode::create(const AssetToken& token, const Part& part)
{
    auto tile = engine::create<BikeResultRewardNode>(token, assetPath(token, TRUNKS[gradeOf(part.rarity)].cover));
    if (tile)
        tile->part = part;
    return tile;
}

bool BikeResultRewardNode::init(const AssetToken& granted, const std::string& coverImage)
{
    token = granted;
    cover = Sprite::create(coverImage);
    if (!cover)
        return false;
    // The tile takes the size of its cover and keeps it after the cover has gone; addContent
    // centres the content by it.
    setContentSize(cover->getContentSize());
    setAnchorPoint({ 0.5f, 0.5f });
    setCascadeOpacityEnabled(true);
    cover->setAnchorPoint({});
    addChild(cover, 1);
    return true;
}

void BikeResultRewardNode::report(const TreasureBox& box, const RewardCallback& callback)
{
    const auto* currency = findCurrency(box);
    // Rows are compared by address, so the other currencies are passed as 0: a box with 5 sc1 and
    // 3 sc2 reports 0, 5, 0.
    const auto amountOf = [&](const auto& each) { return &each == currency ? (box.*each.get)() : 0; };
    if (currency != std::end(CURRENCIES))
        callIfSet(callback, amountOf(CURRENCIES[0]), amountOf(CURRENCIES[1]), amountOf(CURRENCIES[2]));
}

void BikeResultRewardNode::startAnimation(Callback callback)
{
    onOpened = std::move(callback);
    // A repeated call replaces the callback but doesn't start a second flash.
    if (std::exchange(hasStarted, true))
        return;
    flashWhite(cover, [this] {
        MenuSound::play(MenuSound::RESULT_ITEM);
        open();
    });
}

void BikeResultRewardNode::skipAnimation()
{
    // The cover doubles as the mark of a closed tile. Once open has removed it, another skip does
    // nothing, so a box isn't shown and reported again.
    if (cover)
        open();
}

void BikeResultRewardNode::open()
{
    removeAndForget(cover);
    if (unit)
        showUnit();
    else if (part)
        showPart();
    else
        showBox();
    // This comes last, when the content is in place. After a skip without a start there is no
    // callback, which callIfSet allows for.
    callIfSet(onOpened);
}

void BikeResultRewardNode::showUnit()
{
    const auto thumbnail = UnitNode::create(token);
    thumbnail->setLevelLabelMode(UnitNode::LevelLabelMode::Level);
    thumbnail->setStatusLabelVisibility(false);
    thumbnail->setUnit(unit);
    thumbnail->setNewSpriteVisibility(isFirstGained);
    addContent(thumbnail);
}

void BikeResultRewardNode::showPart()
{
    const auto thumbnail = BikePartsThumbnailNode::create(token, *part);
    thumbnail->setLevelVisiblity(false);
    addContent(thumbnail);
}

void BikeResultRewardNode::showBox()
{
    // The end of the table can't come up here, since create has refused boxes without a currency.
    const auto* currency = findCurrency(*box);
    const auto content = loadLayout(token, Resources::Layout::ThumbnailHC1);
    // The sprite from the layout is loaded anew with the currency's icon instead of being
    // replaced, so it remains the layout's own child.
    content->child<Sprite>(ICON)->initWithFile(assetPath(token, currency->icon));
    content->write(AMOUNT, currency->format((*box.*currency->get)(), nullptr));
    addContent(content);
    report(*box, onReward);
}

void BikeResultRewardNode::addContent(Ref<Node> content)
{
    content->setAnchorPoint({ 0.5f, 0.5f });
    content->setPosition({ getContentSize().width / 2, getContentSize().height / 2 });
    addChild(content);
}

}
