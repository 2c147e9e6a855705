/*
 * Fills a row of the raid shop with an item's price, needed units, remaining count and time left,
 * and decides whether it can be exchanged. show stores the item and its master and draws the row;
 * updateLimitTime then sets the time and the exchange button, and calls updateCallback when a
 * reset has come. The static methods answer the questions about reset and closing without a row.
 */
#include "game/screens/raid/shop/RaidShopContentNode.h"

#include "game/assets/assetPath.h"
#include "game/screens/raid/goods/RequiredUnits.h"
#include "game/screens/raid/goods/raidPoints.h"
#include "game/screens/raid/shop/RaidShopReward.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/events/invasions/InvasionUtil.h"
#include "game/userdata/raids/resets.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    TIME_LEFT = 3,
    RESET_MARK = 5,
    REST = 6,
    OPEN_LOOK = 7,
    EXCHANGE = 9,
    PRICE = 15,
    PICTURE = 21,
    NAME = 22,
    DESCRIPTION = 25,
    COUNT = 35,
    NO_UNITS = 37,
    CLOSE_MARK = 39,
    BARRED_LOOK = 41,
};
constexpr std::initializer_list<int> PRICE_GROUP = { 13, 40, PRICE };
constexpr RequiredUnits::Slots UNITS{ { 16, 17, 18, 19 }, { 1, 29, 31, 33 } };

}

void RaidShopContentNode::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::RaidShopInfo);
    UnitNode::getRequiredAssets(files);
}

void RaidShopContentNode::getRequiredContentAssets(AssetNames& files, const RaidShopItem& item)
{
    const auto offer = item.getRaidShopItemMaster();
    if (!offer)
        return;
    files.insert(offer->getImagePath());
    RequiredUnits(offer->getRequiredUnitList()).getRequiredContentAssets(files);
}

bool RaidShopContentNode::init(const AssetToken& granted, long time, Callback onReset)
{
    token = granted;
    // Resets are counted from this moment. Counted from the current time, the next reset would
    // keep moving ahead, and its arrival would go unnoticed.
    openedAt = time;
    updateCallback = std::move(onReset);
    layout = addLayout(*this, token, Resources::Layout::RaidShopInfo);
    scheduleEveryFrame("time", [this](float) {
        if (std::exchange(shownAt, Time::now()) != shownAt)
            updateLimitTime();
    });
    return true;
}

void RaidShopContentNode::show(const std::shared_ptr<RaidShopItem>& shown)
{
    item = shown;
    master = item->getRaidShopItemMaster();
    // An item without a master leaves the row's former texts in place. The drawing methods called
    // below rely on the master being set.
    if (!master)
        return;
    layout->write(NAME, master->getName());
    layout->write(DESCRIPTION, master->getDescription());
    layout->write(COUNT, tableText("raid_shop_exchange_unit_count", RaidShopReward::of(*master).count));
    fitPictureIn(layout->child(PICTURE), token, master->getImagePath());
    showPrice();
    showRest();
    updateLimitTime();
}

void RaidShopContentNode::showPrice()
{
    const int points = master->getRequiredRaidPoint();
    layout->write(PRICE, describeRaidPoints(points));
    // A price below 1 hides the whole group around the number, not just the number.
    layout->setChildrenVisible(PRICE_GROUP, points >= 1);

    const RequiredUnits units(master->getRequiredUnitList());
    requiredUnitNodes = units.show(token, *layout, UNITS, {});
    layout->child(NO_UNITS)->setVisible(units.getEntries().empty());
}

void RaidShopContentNode::showRest()
{
    // With a limit of 5 and 2 exchanged, the text tells of 3 left; at 5 exchanged the other text
    // takes over. Without a limit the difference would mean nothing, but the label is hidden then.
    const int limit = master->getPurchaseCountLimit();
    layout->child(REST)->setVisible(limit >= 1 && Schedule::canPlay(master->getScheduleMasterId()));
    layout->write(REST,
        validateQuantity() ? tableText("raid_shop_exchange_rest_count", limit - item->getExchangedQuantity())
                           : tableText("raid_shop_exchange_fulfill"));
}

Button* RaidShopContentNode::getExchangeButton() const
{
    return layout->child<Button>(EXCHANGE);
}

void RaidShopContentNode::updateLimitTime()
{
    // The callback set up in init may lead here before show has given the row a master.
    if (!master)
        return;
    const long resetAt = getResetAt(*item, openedAt);
    const long closeAt = getCloseAt(*item);
    // The row counts down to whichever comes first: with a reset in 2 hours and the closing in 3
    // days, that is the reset.
    const std::string timeLeft = Time::getLimitTime(std::min(resetAt, closeAt));
    showTimeLeft(resetAt, closeAt, timeLeft);

    const bool isValid = validate();
    getExchangeButton()->setEnabled(isValid);
    layout->child(OPEN_LOOK)->setVisible(isValid);
    layout->child(BARRED_LOOK)->setVisible(!isValid);
    // An empty text while the reset comes first is taken as its arrival. A closing makes no such
    // call: validate bars the button then.
    if (resetAt < closeAt && timeLeft.empty())
        updateCallback();
}

void RaidShopContentNode::showTimeLeft(long resetAt, long closeAt, const std::string& timeLeft)
{
    const bool isReset = resetAt < closeAt;
    // An item with neither a periodic limit nor a schedule has NEVER for both times, and so there
    // is no time to tell.
    const bool hasTime = resetAt != closeAt || master->getPurchaseLimitType() != RaidShopItemMaster::NONE;
    const bool isShown = !timeLeft.empty() && hasTime && Schedule::canPlay(master->getScheduleMasterId());
    layout->child(RESET_MARK)->setVisible(isShown && isReset);
    layout->child(CLOSE_MARK)->setVisible(isShown && !isReset);
    layout->child(TIME_LEFT)->setVisible(isShown);
    layout->write(
        TIME_LEFT, tableText(isReset ? "raid_shop_exchange_reset_time" : "raid_shop_exchange_close_time", timeLeft));
}

// The rules

bool RaidShopContentNode::validate() const
{
    // The exchange button follows this result, so the schedule, the points, the units and the
    // quantity must all allow it.
    return Schedule::canPlay(master->getScheduleMasterId()) && hasRaidPoints(master->getRequiredRaidPoint())
        && RequiredUnits(master->getRequiredUnitList()).isMet() && validateQuantity();
}

bool RaidShopContentNode::validateQuantity() const
{
    const int limit = master->getPurchaseCountLimit();
    // A limit below 1 means that there is none.
    return limit < 1 || item->getExchangedQuantity() < limit;
}

long RaidShopContentNode::getResetAt(const RaidShopItem& item, long openedAt)
{
    const auto offer = item.getRaidShopItemMaster();
    // An item without a master is treated like one that doesn't reset.
    switch (offer ? offer->getPurchaseLimitType() : RaidShopItemMaster::NONE) {
    case RaidShopItemMaster::DAILY: return findReset(openedAt, ResetCycle::DAILY, 1);
    case RaidShopItemMaster::WEEKLY: return findReset(openedAt, ResetCycle::WEEKLY, 1);
    default: return Time::NEVER;
    }
}

long RaidShopContentNode::getCloseAt(const RaidShopItem& item)
{
    const auto offer = item.getRaidShopItemMaster();
    // Without a schedule the closing is NEVER, which leaves the reset as the nearer time in
    // updateLimitTime.
    return !offer || offer->getScheduleMasterId().empty()
        ? Time::NEVER
        : InvasionUtil::createInvasionUtilData(offer->getScheduleMasterId()).nextCloseAt;
}

bool RaidShopContentNode::validateResetAt(const RaidShopItem& item, long openedAt)
{
    // Turns false once the first reset after openedAt has come, when the exchanged quantity known
    // since then is out of date.
    return Time::now() < getResetAt(item, openedAt);
}

// Not by `getCloseAt`, which tells of the next window once one is over.
bool RaidShopContentNode::validateCloseAt(const RaidShopItem& item)
{
    const auto offer = item.getRaidShopItemMaster();
    // False without a master, although getCloseAt gives NEVER for such an item.
    return offer && Schedule::canPlay(offer->getScheduleMasterId());
}

}
