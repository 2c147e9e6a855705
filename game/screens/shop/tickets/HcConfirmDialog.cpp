/*
 * Loads a layout with an OK button and lets the caller write its three texts. The setters write
 * through layout, so they may be called only after setupContent has run.
 */
#include "game/screens/shop/tickets/HcConfirmDialog.h"

#include "game/assets/assetPath.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { TITLE = 1, MESSAGE = 3, GEMS = 8 };
}

void HcConfirmDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal09);
}

Ref<Node> HcConfirmDialog::setupContent(LayoutLoader*)
{
    setupButtons(DIALOG_TYPE_OK);
    // Held by a counted reference, so the setters can use it for as long as the dialog exists.
    layout = loadLayout(token, Resources::Layout::Modal09);
    return layout;
}

void HcConfirmDialog::setTitleLabel(const std::string& text)
{
    layout->write(TITLE, text);
}

void HcConfirmDialog::setMessageLabel(const std::string& text)
{
    layout->write(MESSAGE, text);
}

void HcConfirmDialog::setHcLabel(const std::string& text)
{
    layout->write(GEMS, text);
}

}
