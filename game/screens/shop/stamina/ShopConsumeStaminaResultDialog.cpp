/*
 * Builds the dialog after a stamina refill in steps that depend on each other. The base's init
 * loads the layout through setupContent, init then connects the balance, and setResultType fills
 * in the message and the stamina. showResult goes through them in this order before it shows the
 * dialog.
 */
#include "game/screens/shop/stamina/ShopConsumeStaminaResultDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/screens/shop/followBalance.h"
#include "game/screens/shop/stamina/showStamina.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { MESSAGE = 3, BALANCE = 9 };
}

void ShopConsumeStaminaResultDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal16);
}

void ShopConsumeStaminaResultDialog::showResult(const AssetToken& token, ResultType type)
{
    const auto dialog = engine::create<ShopConsumeStaminaResultDialog>(token);
    dialog->setResultType(type);
    dialog->show();
}

bool ShopConsumeStaminaResultDialog::init(const AssetToken& granted)
{
    // Has to come first, because layout is null until setupContent has run.
    if (!AbsDialog::init(granted))
        return false;
    setupButtons(DIALOG_TYPE_OK);
    disableCloseButton();
    followBalance(*layout->child<Label>(BALANCE));
    return true;
}

Ref<Node> ShopConsumeStaminaResultDialog::setupContent(LayoutLoader*)
{
    auto loaded = loadLayout(token, Resources::Layout::Modal16);
    // Holds no reference of its own; the returned one passes the node on.
    layout = loaded;
    return loaded;
}

void ShopConsumeStaminaResultDialog::setResultType(ResultType type)
{
    // For REFILLED the text that came with the layout stays.
    if (type == ALREADY_FULL)
        layout->child<Label>(MESSAGE)->setString(tableText("dialog_error_already_stamina_max"));
    showStamina(*layout);
}

}
