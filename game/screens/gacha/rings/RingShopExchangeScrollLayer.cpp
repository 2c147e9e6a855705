/*
 * Fills a scroll view with a ring shop's goods and carries an exchange through from the tap to the
 * server's answer. showItems hands the sorted goods to the base class, and getItem turns each into
 * a cell, reusing old ones. A tap on a cell either tells more about the good or goes through
 * onExchangePressed, checkRoom, confirm and sendExchange, each of which may end the way there.
 * After an exchange showItems runs again, so that counts, locks and the list itself follow the
 * player's new state.
 */
#include "game/screens/gacha/rings/RingShopExchangeScrollLayer.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/shops/rings/RingShopMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/gacha/rings/RingShopExchangeConfirmDialog.h"
#include "game/screens/gacha/rings/RingShopUtil.h"
#include "game/screens/units/UnitBoxExceedsMaxDialog.h"
#include "game/ui/dialogs/ImageDialog.h"
#include "game/ui/followRefetches.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/scroll/ScrollMemory.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {

enum CellTag {
    BALLOON = 1,
    REST_COUNT = 2,
    BALLOON_TAIL = 3,
    PRICE = 4,
    DESCRIPTION = 5,
    EXCHANGE_CAPTION = 10,
    EXCHANGE = 12,
    TIME_LEFT = 13,
    NAME = 18,
    PICTURE = 21,
    LOCK = 22,
    LOCK_SHADE = 24,
    CONDITION = 25,
};

// Names the timer of a cell, so that a reused cell can take off the old one before it sets its
// own.
constexpr char CLOCK[] = "clock";

// Without schedules the text is empty, and with schedules that can't be played now it says 0
// minutes. Otherwise the last schedule with a text wins: the texts "3 days", "" and "5 hours" give
// "5 hours".
std::string describeTimeLeft(const RingShopItemMaster& item)
{
    const std::vector<std::string> ids = item.getScheduleIds();
    if (!ids.empty() && !Schedule::canPlay(ids))
        return tableText("menu_quest_minute", 0);
    std::string last;
    for (const std::string& id : ids) {
        if (const std::string text = Schedule::get(id)->getLimitTime(); !text.empty())
            last = text;
    }
    return last;
}

}

void RingShopExchangeScrollLayer::getRequiredAssets(AssetNames& files)
{
    ImageDialog::getRequiredAssets(files);
    RingShopUtil::getRequiredAssets(files);
    RingShopExchangeConfirmDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::KakeraExchangeList);
}

void RingShopExchangeScrollLayer::getRequiredContentAssets(AssetNames& files, const std::string& ringShopId)
{
    const auto shop = RingShopMaster::get(ringShopId);
    // Takes every good of the shop and not just the visible ones, so a good that becomes visible
    // while the screen is open has its picture at hand. An unknown shop adds nothing.
    for (const std::string& id : shop ? shop->getRingShopItemIds() : std::vector<std::string>()) {
        if (const auto item = RingShopItemMaster::get(id))
            files.insert(item->getRow().image_path());
    }
}

std::vector<RingShopExchangeScrollLayer::Item> RingShopExchangeScrollLayer::getVisibleItemList(
    const std::string& ringShopId)
{
    std::vector<Item> listed;
    const auto shop = RingShopMaster::get(ringShopId);
    for (const std::string& id : shop ? shop->getRingShopItemIds() : std::vector<std::string>()) {
        if (const auto item = RingShopItemMaster::get(id); item && item->isVisible())
            listed.push_back(item);
    }
    // Stable, so goods with the same order stay as the shop lists them: orders 2, 1, 1 show the
    // second good, the third and then the first.
    std::ranges::stable_sort(listed, {}, [](const Item& item) { return item->getRow().order(); });
    return listed;
}

bool RingShopExchangeScrollLayer::init(const AssetToken& granted, const std::string& id, FastScrollView* view)
{
    token = granted;
    ringShopId = id;
    // A cell is loaded just to be measured. This must come before showItems, since getItemWidth
    // and getItemHeight answer from itemSize.
    itemSize = loadLayout(token, Resources::Layout::KakeraExchangeList)->getContentSize();
    // Centres the column: a view 640 wide with cells of 600 leaves 20 on the left.
    setOffsetX((view->getContentSize().width - itemSize.width) / 2);
    // showItems reads the scroll back through getScroll, so it has to be set first.
    setScroll(view);
    showItems();
    if (getItems().empty())
        addChild(
            RingShopUtil::createEmptyNote(token, "gacha_ring_shop_exchange_no_item", view->getContentSize().center()));
    prepare();
    view->getScrollLayer()->addChild(this);
    followRefetches(*this, [this] { showItems(); });

    UserSettings::Ids seen;
    // Goes through the whole list, so goods below the window count as read too, without any
    // scrolling.
    for (const Item& item : getItems())
        seen.push_back(item->getId());
    UserSettings::addReadRingShopItemIds(seen);

    // Only remembers where the finger came down. The false leaves the touch to the list, which
    // still has to scroll and to find the tapped cell.
    addListener({ .onBegan = [this](const Touch& touch) {
        touchedPlace = touch.location;
        return false;
    } });
    setOnTouchCallback([this](Node* cell, Point, const Item& item) {
        // The shop's scene hides this tab without removing it, so a tap could still arrive while
        // the gachas are shown.
        if (!isVisibleInTree())
            return;
        MenuSound::play(MenuSound::DECIDE01);
        // Compares the place where the touch began, not where it ended, so a finger that starts on
        // the button and slides off it still means an exchange.
        if (childOf(cell, EXCHANGE)->getWorldBoundingBox().contains(touchedPlace))
            onExchangePressed(item);
        else
            showItemDialog(*item, item->getRow().detail());
    });
    return true;
}

void RingShopExchangeScrollLayer::showItems()
{
    keepPlace(*getScroll(), [this] {
        setData(getVisibleItemList(ringShopId));
        fitScrollSize();
    });
}

Ref<Node> RingShopExchangeScrollLayer::getItem(Node* reused, int index)
{
    Ref<LayoutLoaderNode> cell = dynamic_cast<LayoutLoaderNode*>(reused);
    if (!cell)
        cell = loadLayout(token, Resources::Layout::KakeraExchangeList);
    // A reference into the list, which setData replaces. What has to outlast this call takes a
    // copy of the shared pointer, as the timer below does.
    const Item& item = getItems()[static_cast<size_t>(index)];
    setUpItemNode(*cell, *item);
    cell->unschedule(CLOCK); // of the item before
    // The timer belongs to the cell, so it holds the cell as a plain pointer; a counted one would
    // make the cell keep itself alive. The item is held by a shared pointer and stays valid even
    // after the list has been replaced.
    cell->schedule(CLOCK, 1, [cell = cell.get(), item] { cell->write(TIME_LEFT, describeTimeLeft(*item)); });
    return cell;
}

void RingShopExchangeScrollLayer::setUpItemNode(LayoutLoaderNode& cell, const RingShopItemMaster& item) const
{
    const auto& row = item.getRow();
    const bool isBuyable = item.isBuyable();
    const std::pair<int, std::string> texts[] = {
        { REST_COUNT, tableText("gacha_Lottery_balloon.2", item.getRestPurchaseCount()) },
        { NAME, row.name() },
        { DESCRIPTION, row.description() },
        { CONDITION, isBuyable ? row.buyable_message() : row.not_buyable_message() },
        { TIME_LEFT, describeTimeLeft(item) },
        { EXCHANGE_CAPTION, tableText("gacha_ring_shop_exchange_button") },
        { PRICE, tableText("common_number", row.price()) },
    };
    for (const auto& [tag, text] : texts)
        cell.write(tag, text);
    // Set both ways and not just hidden, because a reused cell still has the state of the good
    // that it showed before.
    cell.setChildrenVisible({ BALLOON, REST_COUNT, BALLOON_TAIL }, item.hasPurchaseCountLimit());
    cell.setChildrenVisible({ LOCK, LOCK_SHADE }, !isBuyable);
    centerPictureIn(cell.child(PICTURE), token, row.image_path());
}

// Exchanging

void RingShopExchangeScrollLayer::onExchangePressed(const Item& item)
{
    // The order decides what the player hears first: a locked good gives its own reason, even when
    // rings are short as well. At a price of 50, 49 rings bring up the dialog about too few, while
    // 50 go on to the question of room.
    if (!item->isBuyable())
        showItemDialog(*item, item->getRow().not_buyable_dialog_message());
    else if (UserData::getInstance()->getRing() < item->getRow().price())
        RingShopUtil::getInsufficientRingDialog(token)->show();
    else if (checkRoom(*item))
        confirm(item);
}

bool RingShopExchangeScrollLayer::checkRoom(const RingShopItemMaster& item) const
{
    // Goods without a unit take no room, and getUnitData is asked only after this check.
    if (!item.containsUnit())
        return true;
    const auto [kind, count] = item.getUnitData();
    // A passing unit, made just to ask whether the kind is a material and what it is called. It is
    // never given to the player.
    const Unit2 unit(kind, 1, 1, 0);
    const UserData* player = UserData::getInstance();
    if (!unit.isMaterialUnit()) {
        const bool isFull = player->getUnitBoxSize() >= player->getLimitOfHoldingUnits();
        if (isFull)
            UnitBoxExceedsMaxDialog::create(token)->show();
        return !isFull;
    }
    const auto stack = MaterialUnit::get(kind);
    // Materials pile up, so the number counts and not the box. Were the maximum 99, 95 held and 4
    // more would pass, but 5 more would not. Without a stack nothing is held yet, and the answer
    // is yes.
    if (!stack || stack->getCount() + count <= MaterialUnit::MAX_LIMIT_COUNT)
        return true;
    const std::string name = unit.getUnitMaster()->getName();
    CommonDialog::create(token, tableText("raid_shop_exchange_error_quantity", name, count))->show();
    return false;
}

void RingShopExchangeScrollLayer::confirm(const Item& item)
{
    const auto dialog = RingShopExchangeConfirmDialog::create(token);
    dialog->setParts(*item, UserData::getInstance()->getRing());
    // The request goes out only after a yes, and only if this list still exists by then.
    dialog->setYesCallback(dialog->dismissAfter(whileAlive(this, [=, this] { sendExchange(item); })));
    dialog->show();
}

void RingShopExchangeScrollLayer::sendExchange(const Item& item)
{
    auto request = std::make_shared<GameServerRequest>("ring_shop");
    request->addParam("shop_id", ringShopId);
    request->addParam("item_id", item->getId());
    // The price and not the player's balance, although the dialog is given the balance.
    request->addParam("ring", item->getRow().price());
    LoadingLayer::send(request, whileAlive(this, [=, this](GameServerRequest&) {
        showItemDialog(*item, tableText("gacha_ring_shop_exchange_complete"));
        // Reads the list anew, which brings the remaining counts and locks up to date and drops
        // goods that are no longer visible.
        showItems();
    }));
}

void RingShopExchangeScrollLayer::showItemDialog(const RingShopItemMaster& item, const std::string& message) const
{
    const auto dialog = ImageDialog::create(token);
    dialog->setParts(item.getRow().name(), message, item.getRow().image_path());
    dialog->setupButtons(DIALOG_TYPE_OK);
    dialog->show();
}

}
