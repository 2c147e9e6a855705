/*
 * Lists the products that are for sale and leads a tap on one to its purchase. show() asks the
 * server for the list first, and the dialog appears only once there is one. A tap then passes a
 * short lock, a check for tickets and, for some products, a question, before order hands the
 * product to GemPurchase. That singleton outlives the dialog and reaches it through the callbacks
 * of connectPurchase, which therefore must not count on it being there.
 */
#include "game/screens/shop/ShopTierDialog.h"

#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/shops/PurchaseConfirmMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/playEffect.h"
#include "game/platform/storvex/Payment.h"
#include "game/screens/shop/GemPurchase.h"
#include "game/screens/shop/ShopTierPurchaseConfirmDialog.h"
#include "game/screens/shop/connectHelpLink.h"
#include "game/screens/shop/followBalance.h"
#include "game/screens/shop/showAccountMoved.h"
#include "game/screens/shop/tickets/ShopMonthlyTicketWarningDialog.h"
#include "game/screens/shop/tickets/buyTicketIfAllowed.h"
#include "game/screens/shop/tiers/ShopTierListLayer.h"
#include "game/screens/shop/tiers/ShopTierListNode.h"
#include "game/screens/shop/tiers/ShopTierNode.h"
#include "game/screens/shop/tiers/readProductList.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/swallowTouches.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/shop/AgeVerification.h"
#include "game/userdata/shop/ProductListCache.h"

namespace korvan {

using namespace engine;

namespace {

// The tags without a number count on from 3: LEFT is 4, RIGHT 5, REFRESH 6 and TIERS 7. They have
// to match the layout, so a new name between them would shift the rest.
enum Tag { CLOSE_BUTTON = 3, LEFT, RIGHT, REFRESH, TIERS, BALANCE = 16 };
constexpr HelpLink LINKS[] = { { 21, 23, WebViewLayer::GEM }, { 24, 26, WebViewLayer::SPECIFIED_COMMERCE } };

}

void ShopTierDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    ShopTierNode::getRequiredAssets(files);
    ShopTierPurchaseConfirmDialog::getRequiredAssets(files);
    ShopMonthlyTicketWarningDialog::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal43, Resources::Sound::CurrencyGet);
}

void ShopTierDialog::open()
{
    openScreen<ShopTierDialog>();
}

bool ShopTierDialog::init(const AssetToken& granted)
{
    if (!AbsDialog::init(granted))
        return false;
    followBalance(*layout->child<Label>(BALANCE));
    for (const HelpLink& link : LINKS)
        connectHelpLink(*layout, token, link);
    layout->onTap(CLOSE_BUTTON, [this] { onCancelClicked(); });
    layout->onTap(REFRESH, [] {
        MenuSound::play(MenuSound::DECIDE01);
        GemPurchase::getInstance()->refresh();
    });
    const auto row = ShopTierListNode::create(token, layout->child(TIERS)->getContentSize());
    layout->child(TIERS)->addChild(row);
    tiers = row->getTiers();
    for (const int arrow : { LEFT, RIGHT }) {
        auto* button = layout->child<Button>(arrow);
        swallowTouchesBehind(button); // over the outer cards, which sell gems
        // Quick taps are meant to count here, each turning the cards once more. The sound is
        // played only if turn() says yes.
        button->enableDoubleTapPrevension(false);
        button->addTapHandler([this, arrow] {
            if (tiers->turn(arrow == RIGHT))
                MenuSound::play(MenuSound::DECIDE01);
        });
    }
    tiers->onTierSelected = [this](const Product& product) { onTierSelected(product); };
    // The list on screen is out of date by now, so it is fetched anew. The empty callback is
    // enough, as the dialog is already shown.
    tiers->onEndedTierSelected = [this] {
        rememberProducts();
        queryProductList({});
    };
    return true;
}

// The spinner hangs in the scene and not in this dialog, so it would stay behind without this.
ShopTierDialog::~ShopTierDialog()
{
    setBusy(false);
}

Ref<Node> ShopTierDialog::setupContent(LayoutLoader*)
{
    auto loaded = loadLayout(token, Resources::Layout::Modal43);
    layout = loaded;
    return loaded;
}

// Without a list there is nothing to show, and the dialog goes with the request that held it.
void ShopTierDialog::show(int zOrder)
{
    // The callback's reference keeps the dialog alive until the answer comes, as it is in no scene
    // yet. Once it is shown, updates can start, and a notice about an earlier purchase comes last
    // so that it lies in front.
    queryProductList([self = Ref(this), zOrder] {
        self->connectPurchase();
        self->AbsDialog::show(zOrder);
        self->scheduleUpdate();
        GemPurchase::getInstance()->alertUserIfHasMissedPurchase();
    });
}

void ShopTierDialog::connectPurchase()
{
    // The fields must keep the order in which Screen declares them. isOpen has to answer even when
    // the dialog is gone, so it locks a weak reference by itself; a dialog that has begun to close
    // counts as not open.
    GemPurchase::getInstance()->setScreen({
        .isOpen = [dialog = weak(this)] { return dialog.lock() && !dialog.lock()->isDismissing; },
        .setBusy = whileAlive(this, [this](bool isBusy) { setBusy(isBusy); }),
        .showMessage = whileAlive(this,
            [this](const std::string& title, const std::string& text) { showErrorDialogWithMessage(title, text); }),
        .reloadProducts = whileAlive(this, [this] { reloadOnceRead(); }),
        .playBought = whileAlive(this, [this] { playEffect(token, Resources::Sound::CurrencyGet); }),
    });
}

void ShopTierDialog::queryProductList(std::function<void()> onListed)
{
    LoadingLayer::send(std::make_shared<GameServerRequest>("payment/product_list"),
        [self = Ref(this), onListed](GameServerRequest& answered) {
            self->showProducts(answered.getResponse().get());
            // Set by the first list that has products and never taken back. If the first answer
            // has none, the player sees only the message, and show() goes no further.
            if (self->isPreparedForShowing)
                callIfSet(onListed);
        });
}

// The spinner would lie over what the player is being told of the purchase.
void ShopTierDialog::reloadOnceRead()
{
    const auto reload = whileAlive(this, [this] { queryProductList({}); });
    // A message that has been closed meanwhile no longer holds the reload up. One still on screen
    // gets the reload as its dismissed callback.
    const auto shown = lastMessage.lock();
    if (shown && shown->isShown())
        shown->setDismissedCallback(reload);
    else
        reload();
}

// For the home's sale icons.
void ShopTierDialog::rememberProducts()
{
    const auto remember = [this](const storvex::ProductList& list) {
        if (isShown())
            ProductListCache(list, Time::now()).save();
    };
    // Other errors stay silent, because this list only fills the cache and the dialog gets its own
    // from the game server.
    const auto onFailure = [this](int code, const std::string&) {
        if (code == ACCOUNT_MOVED)
            showAccountMoved(token);
    };
    storvex::Payment::getInstance()->queryProductList(whileAlive(this, remember), whileAlive(this, onFailure));
}

void ShopTierDialog::showProducts(const json_t* answer)
{
    const auto list = readProductList(answer);
    if (!list || list->products().empty())
        return showErrorDialogWithMessage(
            tableText("shop_dialog_title_apple_closing"), tableText("shop_dialog_message_apple_closing"));

    isPreparedForShowing = true;
    const bool isScrolling = tiers->showProducts(selectDisplayProducts(list->products()));
    layout->setChildrenVisible({ LEFT, RIGHT }, isScrolling);
    // The swing starts once, with the first list that is long enough to scroll. The flag is left
    // alone while a list doesn't scroll: after a short list and then a long one the arrows start,
    // and a third list doesn't start them again.
    if (!isScrolling || std::exchange(arrowsSwing, true))
        return;
    UIUtil::runSwingRepeatedly(layout->child(LEFT), false);
    UIUtil::runSwingRepeatedly(layout->child(RIGHT), true);
}

std::vector<storvex::Product> ShopTierDialog::selectDisplayProducts(std::vector<Product> products)
{
    // Lowest priority value first. Equal ones keep the server's order: A with 2, B with 1 and C
    // with 2 become B, A, C.
    std::ranges::stable_sort(products, {}, &Product::priority);
    return products;
}

void ShopTierDialog::update(float seconds)
{
    // Drives the countdown to GemPurchase's next attempt, which is why show() schedules updates.
    GemPurchase::getInstance()->update(seconds);
}

void ShopTierDialog::onTierSelected(const Product& product)
{
    // Drops further taps for a second, so that a double tap doesn't start two purchases: after one
    // at 0 s, a tap at 0.5 s is ignored and one at 1.2 s counts. The lock ends by time, whether or
    // not the purchase has.
    if (isDismissing || std::exchange(isSelectionLocked, true))
        return;
    scheduleOnce("unlockSelection", 1, [this] { isSelectionLocked = false; });
    MenuSound::play(MenuSound::DECIDE01);
    UserSettings::setAgeVerification(AGE_VERIFICATION_20_AND_OVER);
    // Holds its own copy of the product, and does nothing if the dialog is gone by the time the
    // ticket check calls it.
    const auto buy = whileAlive(this, [this, product] { confirm(product); });
    if (product.amenityLabel().empty())
        buy();
    else
        buyTicketIfAllowed(token, product, buy);
}

void ShopTierDialog::confirm(const Product& product)
{
    // Only products with an entry in the master data are asked about; the others are ordered at
    // once.
    if (!PurchaseConfirmMaster::getPurchaseConfirm(product.identifier()))
        return order(product);
    const auto question = ShopTierPurchaseConfirmDialog::create(token, product.identifier());
    question->setBackgroundOpacity(0);
    question->setOkCallback(question->dismissAfter(whileAlive(this, [this, product] { order(product); })));
    question->show();
}

void ShopTierDialog::order(const Product& product)
{
    auto* purchase = GemPurchase::getInstance();
    // Checked again here, since the dialog may have begun to close during the questions.
    // alertUserIfHasMissedPurchase tells the player itself, so there is nothing to add when it
    // says yes.
    if (!isDismissing && !purchase->alertUserIfHasMissedPurchase())
        purchase->sendOrderInfoToGameServer(product);
}

// Can be called twice with the same value, as loadingLayer tells whether a spinner is up. Turning
// it on needs the dialog to be in a scene; turning it off doesn't, so the destructor may do it.
void ShopTierDialog::setBusy(bool isBusy)
{
    if (isBusy && !loadingLayer) {
        loadingLayer = LoadingLayer::create();
        loadingLayer->show(static_cast<Scene*>(getParent())); // an update may lie in front, which goes again
    } else if (!isBusy && loadingLayer) {
        std::exchange(loadingLayer, nullptr)->dismiss();
    }
}

void ShopTierDialog::showErrorDialogWithMessage(const std::string& title, const std::string& message)
{
    // The spinner goes even if the dialog is closing, while the message is then dropped. A message
    // that is shown is remembered weakly, for reloadOnceRead to wait for.
    setBusy(false);
    if (isDismissing)
        return;
    const auto dialog = CommonDialog::createWithTitle(token, title, message);
    dialog->setBackgroundOpacity(0);
    dialog->show();
    lastMessage = weak<AbsDialog>(dialog.get());
}

}
