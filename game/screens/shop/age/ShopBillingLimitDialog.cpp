/*
 * Shows one of two warnings about spending. Both labels are filled when the content is built, and
 * isOveredLimit() then switches between them by visibility, so the owner can choose without
 * loading any text again.
 */
#include "game/screens/shop/age/ShopBillingLimitDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { TITLE = 1, NORMAL = 3, OVER_LIMIT = 5 };
}

void ShopBillingLimitDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal48);
}

Ref<Node> ShopBillingLimitDialog::setupContent(LayoutLoader*)
{
    setupButtons(DIALOG_TYPE_YES_NO);
    auto layout = loadLayout(token, Resources::Layout::Modal48);
    layout->write(TITLE, tableText("dialog_purchase_alert_title"));
    normalPurchasedLabel = layout->child<Label>(NORMAL);
    normalPurchasedLabel->setString(tableText("dialog_purchase_alert"));
    overLimitText = layout->child<Label>(OVER_LIMIT);
    overLimitText->setString(tableText("dialog_purchase_over_limit"));
    // Starts with the ordinary warning, so that the two texts don't show together if the owner
    // chooses nothing.
    isOveredLimit(false);
    return layout;
}

void ShopBillingLimitDialog::isOveredLimit(bool isOver)
{
    // Needs both labels, so it can't be called before setupContent() has found them.
    overLimitText->setVisible(isOver);
    normalPurchasedLabel->setVisible(!isOver);
}

}
