/*
 * Builds the message for a full unit box, with the box size and the holding limit in its text, and
 * gives each of three buttons a way out: expanding the box, enhancing or selling. Showing the
 * dialog is left to the caller.
 */
#include "game/screens/units/UnitBoxExceedsMaxDialog.h"

#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/screens/growth/EnhanceManager.h"
#include "game/screens/shop/ShopExpandBoxDialog.h"
#include "game/screens/units/UnitSellScene.h"
#include "game/userdata/UserData.h"

namespace korvan {

CommonDialog::Made UnitBoxExceedsMaxDialog::create(const AssetToken& token)
{
    const auto* player = UserData::getInstance();
    auto dialog = CommonDialog::createThreeButtons(
        token, tableText("dialog_error_unit_box_full", player->getUnitBoxSize(), player->getLimitOfHoldingUnits()));
    dialog->setThree1Callback(dialog->dismissAfter(ShopExpandBoxDialog::open));
    dialog->setThree2Callback(dialog->dismissAfter([] { EnhanceManager::getInstance()->showEnhanceTopScene(); }));
    dialog->setThree3Callback(dialog->dismissAfter([] { openScreen<UnitSellScene>(); }));
    // Button and label are separate nodes, so both have to be hidden. The other two ways stay
    // open.
    if (!player->isEnhanceUnlocked()) {
        dialog->getThreeButton2()->setVisible(false);
        dialog->getThreeLabel2()->setVisible(false);
    }
    return dialog;
}

}
