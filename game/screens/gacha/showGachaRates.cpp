/*
 * Opens the rates dialog outside the gacha screen by giving it an event loop of its own, whose
 * state holds just the one gacha.
 */
#include "game/screens/gacha/showGachaRates.h"

#include "game/app/openScreen.h"
#include "game/screens/gacha/rates/GachaProvisionPercentageDialog.h"

namespace korvan {

void showGachaRates(const std::string& gachaId)
{
    const auto gacha = Gacha2::get(gachaId);
    if (!gacha || !gacha->isProvisionPercentageEnabled())
        return;

    openScreen(filesOf<GachaProvisionPercentageDialog>(), [gacha](const AssetToken& token) {
        // The dialog keeps this loop, whose only node it is.
        const GachaEvents events = GachaEventHandler::create(GachaState({ gacha }));
        const auto dialog = engine::create<GachaProvisionPercentageDialog>(token, events, gacha);
        // The dialog has to join the loop before the event is sent, or it would miss the state
        // that the event leads to.
        events->addRenderableNode(dialog);
        events->notify(GachaEvent::TOUCH_WEB_PROVISION_PERCENTAGE_BUTTON);
        return dialog;
    });
}

}
