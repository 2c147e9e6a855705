/*
 * Links the player's game to a partner app: it opens the app for a password, connects, and
 * announces the success. Each step waits for a callback before it requests the next state. An app
 * that doesn't open is reported to the player, while a refused connection is passed over silently.
 */
#include "game/app/links/PartnerLink.h"
#include "game/base/StringResource.h"
#include "game/title/scene/OpeningScene.h"
#include "game/ui/dialogs/CommonDialog.h"

// Every road of the link ends in ASSET_PREPARATION, so it never keeps the player out.
namespace korvan {

using enum TitleState;

void OpeningScene::doRequestDavoziOtp()
{
    partnerLink::openAppWithPassword(whileAlive(this, [this](bool isOpened) {
        if (isOpened)
            request(CHECK_DAVOZI_TOKEN);
        else
            fail(tableText("dialog_error_request_davozi_otp"), ASSET_PREPARATION);
    }));
}

void OpeningScene::doRequestDavoziConnection()
{
    partnerLink::connect(whileAlive(
        this, [this](bool isConnected) { request(isConnected ? SHOW_DAVOZI_CONNECTED : ASSET_PREPARATION); }));
}

void OpeningScene::doShowDavoziConnected()
{
    // The next state hangs on the notice's callback, so the start-up pauses until the notice is
    // done.
    CommonDialog::createNotice(nullptr, tableText("dialog_success_davozi_connection"), requesting(ASSET_PREPARATION))
        ->show();
}

}
