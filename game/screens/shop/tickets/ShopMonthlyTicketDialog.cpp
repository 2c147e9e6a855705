/*
 * Sells monthly tickets as a row of cards that scrolls in a circle. setupContent starts
 * loadProducts, which asks the payment service for the alert setting and then for the products.
 * showProducts picks the tickets and fetches their files, and buildPages makes the cards. A show
 * that comes earlier is remembered in waiting until buildPages carries it out or giveUp drops it.
 * A refresh restores orders, reloads the tickets and shows the gems.
 */
#include "game/screens/shop/ShopMonthlyTicketDialog.h"

#include "game/Openers.h"
#include "game/app/openScreen.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/flow/storingBalance.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/storvex/Payment.h"
#include "game/screens/shop/followBalance.h"
#include "game/screens/shop/reloadTickets.h"
#include "game/screens/shop/showAccountMoved.h"
#include "game/screens/shop/tickets/HcConfirmDialog.h"
#include "game/screens/shop/tickets/ShopMonthlyTicketListNode.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/ui/scroll/PagerNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/shop/ProductListCache.h"

namespace korvan {

using namespace engine;
using storvex::Payment;

namespace {

enum Tag {
    CLOSE_BUTTON = 3,
    LEFT = 4,
    RIGHT = 5,
    REFRESH = 6,
    PAGES = 7,
    BALANCE = 16,
    ABOUT_GEMS = 23,
    ABOUT_US = 26
};
enum PagesTag { SCROLL = 1 };

constexpr int FEWEST_PAGES = 3; // to fill the row all the way round
// Counts the originals too: one ticket makes 4 pages, two make 8.
constexpr int COPIES = 4;
// Not treated as a failure: onRestoreFailed still reloads the tickets and shows the gems.
constexpr int NOTHING_TO_RESTORE = 17000;

const char* refreshFailureOf(int code)
{
    return code == ACCOUNT_MOVED ? "dialog_migration_error_12" : "dialog_refresh_failure_message";
}

}

void ShopMonthlyTicketDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    // The notices are created with this dialog's token, so their files are listed here too.
    CommonDialog::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    HcConfirmDialog::getRequiredAssets(files);
    ShopMonthlyTicketListNode::getRequiredAssets(files);
    PagerNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal49);
}

void ShopMonthlyTicketDialog::open()
{
    openScreen<ShopMonthlyTicketDialog>();
}

std::vector<storvex::Product> ShopMonthlyTicketDialog::selectDisplayProducts(
    const std::vector<storvex::Product>& products)
{
    std::vector<storvex::Product> tickets;
    std::ranges::copy_if(products, std::back_inserter(tickets),
        [](const auto& product) { return product.productType() == storvex::ProductType::MONTHLY_TICKET; });
    // The lowest priority value comes first. The sort is stable, so tickets with equal values keep
    // the order of the list.
    std::ranges::stable_sort(tickets, {}, &storvex::Product::priority);
    return tickets;
}

Ref<Node> ShopMonthlyTicketDialog::setupContent(LayoutLoader*)
{
    setupButtons(DIALOG_TYPE_CLOSE_ONLY);
    // The layout has a close button of its own, which is connected below.
    disableCloseButton();

    layout = loadLayout(token, Resources::Layout::Modal49);
    followBalance(*layout->child<Label>(BALANCE));
    layout->onTap(CLOSE_BUTTON, [this] { onClosePressed(); });
    layout->onTap(REFRESH, [this] { onRefreshSelected(); });
    layout->onTap(ABOUT_GEMS, [this] { showPage(WebViewLayer::GEM); });
    layout->onTap(ABOUT_US, [this] { showPage(WebViewLayer::SPECIFIED_COMMERCE); });
    // Comes after the layout is set, because buildPages looks up its nodes there.
    loadProducts();
    return layout;
}

void ShopMonthlyTicketDialog::loadProducts()
{
    const auto fail = whileAlive(this, [this](int code, const std::string&) { giveUp(code); });
    // Captures fail by copy, since loadProducts may have returned when the setting arrives. The
    // products are asked for only then, so the setting is known before there is a card.
    const auto listProducts = [=, this](const storvex::PurchaseAlertSetting& setting) {
        purchaseAlertSetting = setting;
        Payment::getInstance()->queryProductList(
            whileAlive(this, [this](const storvex::ProductList& list) { showProducts(list); }), fail);
    };
    // Lies over both requests. Its callback takes the same way out as an error from the service.
    cover.show([this] { giveUp(storvex::NO_ANSWER); });
    Payment::getInstance()->getPurchaseAlertSetting(whileAlive(this, listProducts), fail);
}

void ShopMonthlyTicketDialog::giveUp(int code)
{
    cover.hide();
    if (code == ACCOUNT_MOVED) {
        showAccountMoved(token);
    } else {
        const auto notice = CommonDialog::createWithTitle(
            token, tableText("shop_dialog_title_apple_closing"), tableText("shop_dialog_message_apple_closing"));
        notice->setBackgroundOpacity(0);
        notice->show();
    }
    // Comes last, because this may be the last reference to the dialog, which would then be
    // destroyed.
    waiting = nullptr;
}

void ShopMonthlyTicketDialog::showProducts(const storvex::ProductList& list)
{
    // Saved before the selection, so the cache gets the whole list and not just the tickets.
    ProductListCache(list, Time::now()).save();

    Products pages;
    for (const storvex::Product& product : selectDisplayProducts(list.products()))
        pages.push_back(std::make_shared<storvex::Product>(product));
    const int distinctCount = static_cast<int>(pages.size());
    // Having no tickets to sell ends like a service that doesn't answer.
    if (pages.empty())
        return giveUp(storvex::NO_ANSWER);
    if (distinctCount < FEWEST_PAGES) {
        // Two tickets A and B become A B A B A B A B: indexes 2 to 7 repeat 0 to 5, reading pages
        // that the loop itself has added. The repeats share the product and don't copy it.
        for (int index = distinctCount; index < distinctCount * COPIES; ++index)
            pages.push_back(pages[index - distinctCount]);
    }

    cover.show(); // the service has answered, and files may take longer
    AssetNames files;
    ShopMonthlyTicketListNode::getRequiredAssets(files);
    ShopMonthlyTicketListNode::getRequiredContentAssets(files, pages);
    // The cards get the token granted here, which is why both their fixed files and their pictures
    // were listed above.
    AssetFileUtils::prepareAssets(
        files, whileAlive(this, [=, this](const AssetToken& granted) { buildPages(granted, pages, distinctCount); }));
}

void ShopMonthlyTicketDialog::buildPages(const AssetToken& granted, const Products& pages, int distinctCount)
{
    scrollNode = childOf<CyclicHorizontalScroll>(layout->child(PAGES), SCROLL);
    for (int index = 0; index < std::ssize(pages); ++index)
        scrollNode->addChildWithIndex(ShopMonthlyTicketListNode::create(granted, pages[index], this), index);
    scrollNode->setFirstViewIndex(0);
    scrollNode->setArrows(layout->child(LEFT), layout->child(RIGHT));
    // The pager is told the number of tickets and not of pages: 2 for two tickets on 8 pages.
    if (distinctCount < FEWEST_PAGES)
        scrollNode->setPagerCount(distinctCount);

    // From here on show goes straight to the base class.
    contentReady = true;
    cover.hide();
    // If show hasn't been called yet, waiting is empty and the later call shows the dialog.
    // Otherwise self keeps the dialog alive during the call, as waiting is already cleared.
    if (const auto self = std::exchange(waiting, nullptr))
        AbsDialog::show(shownAt);
}

void ShopMonthlyTicketDialog::show(int zOrder)
{
    if (contentReady)
        return AbsDialog::show(zOrder);
    shownAt = zOrder;
    // The dialog holds itself, so that it lives on until buildPages or giveUp lets go of it.
    waiting = Ref(this);
}

void ShopMonthlyTicketDialog::onResumed()
{
    // There is no row to put in place before buildPages has run.
    if (scrollNode)
        scrollNode->goCurrentNode();
}

void ShopMonthlyTicketDialog::onClosePressed()
{
    // Further taps do nothing once the dialog is about to close.
    if (getWillDismiss())
        return;
    MenuSound::play(MenuSound::CANCEL);
    dismiss();
}

void ShopMonthlyTicketDialog::showPage(int contentType)
{
    if (getWillDismiss())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    WebViewLayer::showPage(token, WebViewLayer::ContentType(contentType));
}

void ShopMonthlyTicketDialog::onRefreshSelected()
{
    // The cover also marks a request under way, so a second refresh can't start during the first
    // or while the products load.
    if (getWillDismiss() || cover.isShown())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    cover.show([this] { showRefreshFailure(storvex::NO_ANSWER); });
    Payment::getInstance()->restoreOrder(whileAlive(this, [this] { finishRefresh(); }),
        whileAlive(this, [this](int code, const std::string&) { onRestoreFailed(code); }));
}

void ShopMonthlyTicketDialog::finishRefresh()
{
    // This request and the balance query below don't wait for each other. The tickets' answer
    // hides the cover, and the balance opens the notice.
    ticketStatusRefresh();
    const auto showNewBalance = [this, store = storingBalance()](const storvex::Balance& balance) {
        // Stored first, because showBalance takes the gems from UserData and not from this
        // balance.
        store(balance);
        showBalance("dialog_refresh_success_title", "refresh_monthly_ticket_success_message");
    };
    const auto fail = [this](int code, const std::string&) { showRefreshFailure(code); };
    Payment::getInstance()->queryBalance(0, whileAlive(this, showNewBalance), whileAlive(this, fail));
}

CommonDialog::Made ShopMonthlyTicketDialog::showRefreshFailure(int code)
{
    cover.hide();
    const auto notice = CommonDialog::createWithTitle(
        token, tableText("dialog_refresh_failure_title"), tableText(refreshFailureOf(code)));
    notice->show();
    // Returned so that onRestoreFailed can add the way back to the title. A failed balance query
    // adds nothing, and the shop stays open.
    return notice;
}

void ShopMonthlyTicketDialog::onRestoreFailed(int code)
{
    if (code != NOTHING_TO_RESTORE)
        return showRefreshFailure(code)->setDismissedCallback([] { openers::returnToTitle(); });
    // With nothing to restore, the tickets are still reloaded, but the gems are shown as they are,
    // without a query.
    ticketStatusRefresh();
    showBalance("dialog_refresh_none_title", "dialog_refresh_monthly_ticket_none_message");
}

void ShopMonthlyTicketDialog::ticketStatusRefresh()
{
    reloadTickets(whileAlive(this, [this] { cover.hide(); }), whileAlive(this, [this](int code) {
        cover.hide();
        showTicketFailure(token, code);
    }));
}

void ShopMonthlyTicketDialog::showBalance(const char* title, const char* message)
{
    const auto notice = HcConfirmDialog::create(token);
    notice->setTitleLabel(tableText(title));
    notice->setMessageLabel(tableText(message));
    notice->setHcLabel(CurrencyUtil::getFormatedHc(UserData::getInstance()->getHC()));
    notice->show();
}

}
