/*
 * Asks for a rescue target, sends the request for the current raid and marks the battle once the
 * request has gone through. The dialog and the pause menu can each disappear while the player
 * chooses or the server answers, so each is checked separately before it is used.
 */
#include "game/battle/scene/run/callForRescue.h"

#include "game/base/StringResource.h"
#include "game/battle/hud/BikePauseMenuLayer.h"
#include "game/battle/rules/isRaidTimeOver.h"
#include "game/screens/raid/RaidRescueDialog.h"
#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

namespace {

void onSent(BikePauseMenuLayer& menu, const AssetToken& token)
{
    BikeState& battle = *BikeState::getInstance();
    // The answer can arrive after the raid's time is up. Then neither the battle nor the menu is
    // changed.
    if (isRaidTimeOver(battle))
        return;
    battle.setIsRescueRaid(true);
    menu.updateRescueButton();
    CommonDialog::create(token, tableText("dialog_success_raid_rescue"))->show();
}

void send(RaidRescueDialog& dialog, BikePauseMenuLayer& menu, const AssetToken& token)
{
    // Without a target only a notice appears, and the dialog stays open for another choice.
    if (dialog.getRescueTarget().empty())
        return CommonDialog::create(token, tableText("dialog_not_select_rescue_target"))->show();

    // Two separate guards, so that the menu is still updated when the dialog has already gone, and
    // the other way round.
    const auto close = whileAlive(&dialog, [&dialog] { dialog.dismiss(); });
    const auto confirm = whileAlive(&menu, [&menu, token] { onSent(menu, token); });
    dialog.sendRescueRequest(BikeState::getInstance()->getQuest()->getRaidId(), [close, confirm] {
        close();
        confirm();
    });
}

}

void callForRescue(BikePauseMenuLayer& menu, const AssetToken& token)
{
    const auto dialog = RaidRescueDialog::create(token, false);
    // The raid's time may run out under the dialog, and take the menu away.
    dialog->setYesCallback([owner = engine::weak(&menu), asking = dialog.get(), token] {
        if (const auto alive = owner.lock())
            send(*asking, *alive, token);
        else
            asking->dismiss();
    });
    dialog->show();
}

}
