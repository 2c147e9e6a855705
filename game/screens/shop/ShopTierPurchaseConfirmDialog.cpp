/*
 * Fills a confirmation window from the master data of one product and leaves the choice to the OK
 * and cancel handling of AbsDialog. init() keeps the product id, setupContent() looks up the texts
 * with it and wires the three buttons, and the handlers pass a press on. They share one lock,
 * which is held while the news are open, so that a press can't decide about the purchase
 * meanwhile.
 */
#include "game/screens/shop/ShopTierPurchaseConfirmDialog.h"

#include "game/app/web/WebViewLayer.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/shops/PurchaseConfirmDetailMaster.h"
#include "game/master/shops/PurchaseConfirmMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag {
    TITLE = 1,
    FIRST_NOTE = 3,
    SECOND_NOTE = 5,
    CANCEL_BUTTON = 7,
    OK_BUTTON = 8,
    NEWS_LABEL = 9,
    NEWS_BUTTON = 11,
    DESCRIPTION = 14,
};
}

void ShopTierPurchaseConfirmDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal55);
}

bool ShopTierPurchaseConfirmDialog::init(const AssetToken& granted, const std::string& product)
{
    // Set before the base class is initialised, because setupContent() looks the master data up by
    // it.
    productId = product;
    return AbsDialog::init(granted);
}

Ref<Node> ShopTierPurchaseConfirmDialog::setupContent(LayoutLoader*)
{
    setupButtons(DIALOG_TYPE_CLOSE_ONLY);
    disableCloseButton();

    const auto confirm = PurchaseConfirmMaster::getPurchaseConfirm(productId);
    // The detail is null when the product has no confirm row. The window is then still built, with
    // the title from the text table, an empty description and no news button.
    const auto detail =
        confirm ? PurchaseConfirmDetailMaster::get(confirm->getPurchaseConfirmDetailMasterId()) : nullptr;
    const std::string title = detail ? detail->getTitle() : "";

    auto layout = loadLayout(token, Resources::Layout::Modal55);
    layout->write(TITLE, title.empty() ? tableText("dialog_modal55.1") : title);
    layout->write(DESCRIPTION, detail ? detail->getDescription() : "");
    layout->write(FIRST_NOTE, tableText("dialog_modal55.3"));
    layout->write(SECOND_NOTE, tableText("dialog_modal55.5"));
    setupNewsButton(*layout, detail ? detail->getNewsId() : "");
    layout->onTap(OK_BUTTON, [this] { onOkButtonPressed(); });
    layout->onTap(CANCEL_BUTTON, [this] { onCancelButtonPressed(); });
    return layout;
}

void ShopTierPurchaseConfirmDialog::setupNewsButton(LayoutLoaderNode& layout, const std::string& id)
{
    newsId = id;
    layout.write(NEWS_LABEL, tableText("dialog_modal55.9"));
    layout.onTap(NEWS_BUTTON, [this] { onNewsButtonPressed(); });
    layout.setChildrenVisible({ NEWS_LABEL, NEWS_BUTTON }, !id.empty());
}

void ShopTierPurchaseConfirmDialog::onOkButtonPressed()
{
    if (!lock.isHeld())
        onOkClicked();
}

void ShopTierPurchaseConfirmDialog::onCancelButtonPressed()
{
    if (!lock.isHeld())
        onCancelClicked();
}

void ShopTierPurchaseConfirmDialog::onNewsButtonPressed()
{
    if (newsId.empty() || isDismissing || lock.isHeld())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // What hold() returns becomes the dismissal callback of the news layer, so OK and cancel do
    // nothing until the news are closed.
    WebViewLayer::showNews(token, newsId, WebViewLayer::PURCHASE_CONFIRM)->setOnDismissedCallback(lock.hold());
}

}
