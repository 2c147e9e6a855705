/*
 * Builds a notice with an OK button that runs the owner's callback and closes, and a small button
 * that opens a legal page in a web view.
 */
#include "game/screens/shop/age/ShopUnderAgeDialog.h"

#include "game/app/web/WebViewLayer.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { HELP = 19 };
constexpr float EXTRA_HEIGHT = 90; // of its window, on each side
}

void ShopUnderAgeDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal14);
}

Ref<Node> ShopUnderAgeDialog::setupContent(LayoutLoader*)
{
    setupButtons(DIALOG_TYPE_OK_2);
    // Measured from where the cancel button stands: at a height of 200 it puts the close button at
    // 290.
    setCloseButtonPosition(getCancelButton()->getPosition() + Point(0, EXTRA_HEIGHT));
    // The callback is looked up at the press, so the owner can set it after the dialog is created.
    setOkCallback(dismissAfter([this] { callIfSet(onAgreed); }));

    auto layout = loadLayout(token, Resources::Layout::Modal14);
    miniButton = layout->child<Button>(HELP);
    miniButton->addTapHandler([this] {
        MenuSound::play(MenuSound::DECIDE01);
        WebViewLayer::showPage(token, WebViewLayer::SPECIFIED_COMMERCE);
    });
    return layout;
}

}
