/*
 * Takes the number from the input, has it carried out under a loading cover and tells the player
 * whether the code was known.
 */
#include "game/screens/other/CustomerServiceDialog.h"

#include "game/Openers.h"
#include "game/base/StringResource.h"
#include "game/base/leadingNumber.h"
#include "game/flow/SupportCodes.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

void CustomerServiceDialog::ask()
{
    askForCode(tableText("common_cs_dialog_title"), tableText("common_cs_dialog_msg"), 0);
}

void CustomerServiceDialog::onClicked()
{
    MenuSound::play(MenuSound::DECIDE01);
    auto cover = LoadingLayer::create();
    cover->show();
    // The callback holds the cover and a copy of the token instead of this dialog, so it doesn't
    // depend on the dialog when the answer comes.
    SupportCodes::execCsCode(leadingNumber(getText()), [cover, assets = token](bool mayGoOn, CsCode kind) {
        cover->dismiss();
        const bool isKnown = kind == CsCode::KNOWN;
        auto notice =
            CommonDialog::create(assets, tableText(isKnown ? "common_cs_dialog_success" : "common_cs_dialog_failure"));
        // The title follows only once the player has closed the notice.
        if (isKnown && !mayGoOn)
            notice->setDismissedCallback([] { openers::returnToTitle(); });
        notice->show(ZOrder::TOP);
    });
}

}
