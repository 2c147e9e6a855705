/*
 * Runs the shop screen: it shows the points and the offers, and takes a touched offer through
 * checks, dialogs and a request. A touch passes onCellTouched, validateQuantity and
 * confirmExchange before sendExchangeRequest sends it, and successExchange puts the new record
 * into the list. When an offer has closed or its count has begun anew, updateContents tells so and
 * rebuild makes a new list. The busy state bars a second touch meanwhile, so a new way out of this
 * chain has to clear it.
 */
#include "game/screens/raid/shop/RaidShopLayer.h"

#include "game/assets/AssetFileUtils.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/raid/RaidRequestUtility.h"
#include "game/screens/raid/goods/RequiredUnits.h"
#include "game/screens/raid/goods/tellOfGoods.h"
#include "game/screens/raid/shop/RaidShopDialog.h"
#include "game/screens/raid/shop/RaidShopReward.h"
#include "game/screens/raid/shop/RaidShopScrollLayer.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/followRefetches.h"
#include "game/ui/units/EvolveHintDialog.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { HOME = 1, CLOSE, POINTS = 6, LIST = 9 };

}

void RaidShopLayer::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::RaidShop, Resources::Font::UI);
    RaidShopScrollLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    RaidShopDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    EvolveHintDialog::getRequiredAssets(files);
    addTellingAssets(files);
}

void RaidShopLayer::getRequiredContentsAssets(AssetNames& files)
{
    RaidShopScrollLayer::getRequiredContentAssets(files);
}

bool RaidShopLayer::init(const AssetToken& granted)
{
    if (!RaidPanelLayer::init())
        return false;
    layout = addScreenLayout(*this, granted, Resources::Layout::RaidShop);
    leadHome(*layout->child<Button>(HOME));
    leadBack(*layout->child<Button>(CLOSE));
    setupContents(granted);
    followRefetches(*this, [this] { fetchAgain(); });
    return true;
}

void RaidShopLayer::setupContents(const AssetToken& granted)
{
    // The first call finds no list; a later one, from rebuild, takes the old list away before the
    // new one fills the same scroll view.
    if (list)
        list->removeFromParent();
    token = granted;
    // Resets are measured from this moment, and the list gets the same value, so that its rows and
    // sendExchangeRequest agree.
    openedAt = Time::now();
    const auto offers = RaidShopScrollLayer::create(token, openedAt, [this] {
        // A reset reported while busy opens no notice over a running exchange; sendExchangeRequest
        // looks for a reset itself before it sends.
        if (!isBusy())
            updateContents("raid_shop_exchange_error_reset");
    });
    list = offers;
    list->fillView(*childOf<FastScrollView>(layout->child(LIST), 1),
        *childOf<VerticalScrollBar>(layout->child(LIST), 2), "raid_shop_no_item");
    list->setOnTouchCallback([this](Node* cell, Point location, const Item& item) {
        onCellTouched(static_cast<RaidShopContentNode&>(*cell), location, item);
    });
    refresh();
}

void RaidShopLayer::refresh()
{
    layout->write(POINTS, std::to_string(UserData::getInstance()->getRaidTotalPoint()));
    list->refresh();
}

// An exchange

void RaidShopLayer::onCellTouched(const RaidShopContentNode& cell, Point location, const Item& item)
{
    // A row that is partly scrolled out of view has bounds beyond the list, so the touch itself
    // must lie within the view. showHintDialog stands last in the test because it opens a dialog,
    // which must not happen once an earlier condition has turned the touch down.
    const bool isInList = UIUtil::containLocation(childOf<FastScrollView>(layout->child(LIST), 1), location);
    if (isBusy() || !isVisible() || !isInList || showHintDialog(cell, location))
        return;
    const Button* exchange = cell.getExchangeButton();
    if (!exchange->isEnabled() || !exchange->getWorldBoundingBox().contains(location))
        return;
    // Set before either dialog can open: both the notice and the question get end() as their
    // dismissed callback.
    setBusy(true);
    if (validateQuantity(item))
        confirmExchange(item);
}

bool RaidShopLayer::showHintDialog(const RaidShopContentNode& cell, Point location)
{
    for (const UnitNode* thumbnail : cell.getRequiredUnitNodeList()) {
        if (!thumbnail->getUnit() || !thumbnail->getWorldBoundingBox().contains(location))
            continue;
        setBusy(true);
        MenuSound::play(MenuSound::DECIDE01);
        const auto hint = EvolveHintDialog::create(token);
        hint->setUnit(thumbnail->getUnit());
        hint->setDismissedCallback(end());
        hint->show();
        return true;
    }
    return false;
}

bool RaidShopLayer::validateQuantity(const Item& item)
{
    const auto reward = RaidShopReward::of(*item->getRaidShopItemMaster());
    if (reward.fitsStock)
        return true;
    MenuSound::play(MenuSound::DECIDE01);
    const auto notice =
        CommonDialog::create(token, tableText("raid_shop_exchange_error_quantity", reward.name, reward.count));
    notice->setDismissedCallback(end());
    notice->show();
    return false;
}

// The request begins when the dialog has gone, so that whatever follows stands alone.
void RaidShopLayer::confirmExchange(const Item& item)
{
    MenuSound::play(MenuSound::DECIDE01);
    const auto dialog = RaidShopDialog::create(token, item->getRaidShopItemMaster());
    dialog->setDismissedCallback(end());
    // Yes replaces end() as the dismissed callback, so end() doesn't run between the question and
    // the request. The lambda holds a raw pointer, since a Ref to the dialog within its own
    // callback would keep it alive.
    dialog->setYesCallback([this, item, dialog = dialog.get()] {
        dialog->setDismissedCallback(whileAlive(this, [this, item] { sendExchangeRequest(item); }));
        dialog->dismiss();
    });
    dialog->show();
}

void RaidShopLayer::sendExchangeRequest(const Item& item)
{
    // Tested at the last moment, since the question may have stood open past the offer's end or a
    // reset.
    if (!RaidShopContentNode::validateCloseAt(*item))
        return updateContents("raid_shop_exchange_error_close");
    if (!RaidShopContentNode::validateResetAt(*item, openedAt))
        return updateContents("raid_shop_exchange_error_reset");

    MenuSound::play(MenuSound::DECIDE02);
    // The id is captured and not the record, since successExchange wants the record as it is after
    // the exchange.
    const std::string id = item->getRaidShopItemMaster()->getId();
    RaidRequestUtility request;
    request.setParamRaidShopItemMasterId(id);
    request.sendRequest(RaidQueryType::SHOP_EXCHANGE,
        whileAlive(this, [this, id](const JsonPtr&) { successExchange(id); }), whileAlive(this, [this] {
            refresh();
            setBusy(false);
        }));
}

void RaidShopLayer::successExchange(const std::string& itemId)
{
    if (const auto taken = RaidShopItem::get(itemId))
        list->updateItem(taken);
    refresh();
    const auto reward = RaidShopReward::of(*RaidShopItemMaster::get(itemId));
    tellOfGoods(token, *this, reward.name, reward.count, [this] { setBusy(false); });
}

// A new list

void RaidShopLayer::updateContents(const char* reasonKey)
{
    // A row's report of a reset arrives with the layer idle, so busy is set here; rebuild clears
    // it once the new list stands.
    setBusy(true);
    CommonDialog::createNotice(token, tableText(reasonKey), whileAlive(this, [this] { rebuild(); }))->show();
}

// How much of each offer has been taken, in a list that stays where it is.
void RaidShopLayer::fetchAgain()
{
    // openedAt stays as it was, so a reset since the opening is still noticed after this.
    RaidRequestUtility().sendRequest(RaidQueryType::SHOP_HISTORIES, whileAlive(this, [this](const JsonPtr&) {
        list->setData(RaidShopScrollLayer::generateItemList());
        refresh();
    }));
}

void RaidShopLayer::rebuild()
{
    const auto onAnswer = [this](const JsonPtr&) {
        AssetNames files;
        getRequiredAssets(files);
        getRequiredContentsAssets(files);
        AssetFileUtils::prepareAssets(files, whileAlive(this, [this](const AssetToken& granted) {
            setupContents(granted);
            setBusy(false);
        }));
    };
    // Without an answer there is no new list to go on with, so the screen closes.
    RaidRequestUtility().sendRequest(
        RaidQueryType::SHOP_HISTORIES, whileAlive(this, onAnswer), whileAlive(this, [this] { dismiss(); }));
}

}
