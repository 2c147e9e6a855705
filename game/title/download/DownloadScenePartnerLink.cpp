/*
 * Links the game to a partner app in steps, each of which reports its outcome to AppState. A step
 * that succeeds calls ExecState, and one that fails goes to asset preparation, either directly or
 * through skipLinkAfterNotice. The password request sends the player out of the game, so the chain
 * rests until didBecomeActive starts the token check, which reads the answer from the settings.
 */
#include "game/app/links/PartnerLink.h"
#include "game/base/StringResource.h"
#include "game/title/download/DownloadScene.h"
#include "game/title/steps/AppState.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/settings/UserSettings.h"

// Every road of the link ends at the asset step, so it never ends the run.
namespace korvan {

namespace {

// The app's answer may reach the settings some frames after the game is back in front.
constexpr int TOKEN_CHECKS_AFTER_PASSWORD = 60;

}

void DownloadScene::doConfirmDavoziConnect()
{
    AppState::getInstance()->ExecState();
}

void DownloadScene::doRequestDavoziOtp()
{
    partnerLink::openAppWithPassword(whileAlive(this, [this](bool isOpened) {
        if (!isOpened)
            return skipLinkAfterNotice("dialog_error_request_davozi_otp");

        davoziTokenChecksLeft = TOKEN_CHECKS_AFTER_PASSWORD;
        AppState::getInstance()->ExecState();
    }));
}

void DownloadScene::didBecomeActive()
{
    // The game comes to the front on many other occasions too, so only the state that waits for
    // the token may react.
    if (AppState::getInstance()->isAt(AppState::WAIT_DAVOZI_TOKEN_GET))
        AppState::getInstance()->goCheckDavoziTokenState();
}

void DownloadScene::doCheckDavoziToken()
{
    const std::string status = UserSettings::getDavoziAuthStatus();
    // With the counter at 60, sixty empty readings each lead to another check, and the next empty
    // one gives up without a notice.
    if (status.empty() && davoziTokenChecksLeft > 0) {
        --davoziTokenChecksLeft;
        return AppState::getInstance()->goCheckDavoziTokenState();
    }

    davoziTokenChecksLeft = 0;
    if (status.empty())
        return AppState::getInstance()->goAssetPreparationState();
    if (status == "success")
        return AppState::getInstance()->ExecState();

    // A refusal is cleared from the settings, or the next attempt would read it as its own answer.
    UserSettings::removeDavoziAuthStatus();
    skipLinkAfterNotice("dialog_error_get_davozi_token");
}

void DownloadScene::doRequestDavoziConnection()
{
    partnerLink::connect(whileAlive(this, [](bool isConnected) {
        if (isConnected)
            AppState::getInstance()->ExecState();
        else
            AppState::getInstance()->goAssetPreparationState();
    }));
}

void DownloadScene::doShowDavoziConnectedDialog()
{
    CommonDialog::createNotice(nullptr, tableText("dialog_success_davozi_connection"), [] {
        AppState::getInstance()->ExecState();
    })->show();
}

void DownloadScene::skipLinkAfterNotice(const std::string& textKey)
{
    CommonDialog::createNotice(nullptr, tableText(textKey), [] {
        AppState::getInstance()->goAssetPreparationState();
    })->show();
}

}
