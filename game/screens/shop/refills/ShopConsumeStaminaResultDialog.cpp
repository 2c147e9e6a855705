/*
 * Builds and shows the dialog that follows a stamina refill. showStamina and followBalance fill in
 * the values and go on following the player's data.
 */
#include "game/screens/shop/refills/ShopConsumeStaminaResultDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/screens/shop/followBalance.h"
#include "game/screens/shop/refills/showStamina.h"

namespace korvan {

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
    const auto dialog = engine::create<ShopConsumeStaminaResultDialog>(token, Resources::Layout::Modal16);
    // REFILLED writes nothing here, so the layout's own text stays.
    if (type == ALREADY_FULL)
        dialog->layout->write(MESSAGE, tableText("dialog_error_already_stamina_max"));
    showStamina(*dialog->layout);
    followBalance(*dialog->layout->child<Label>(BALANCE));
    dialog->show();
}

}
