/*
 * Runs two separate ways of moving a player to this device, as steps of the title's machine. On
 * the first, the payment service reports a changed device, the player agrees, the user token is
 * renewed and the authorization is repeated. On the second, the player verifies an account in a
 * dialog, and takeOverPlayer() then updates the user data. Each step ends by requesting the next
 * state or leaves that to a callback. Failed payment calls leave their code in lastErrorCode, from
 * which the failure steps choose their text.
 */
#include "game/title/scene/PlayerMigration.h"

#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/storvex/KeywordFilter.h"
#include "game/platform/storvex/Payment.h"
#include "game/screens/other/MigrationConfirmDialog.h"
#include "game/title/OpeningManager.h"
#include "game/title/scene/TitleMachine.h"
#include "game/title/steps/Installation.h"
#include "game/title/steps/StateUpdateUserData.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using enum TitleState;

namespace {

constexpr int UNDER_MAINTENANCE = 10006;
constexpr char AUTHORIZE_TAG[] = "init";

// By the error code of the payment service.
constexpr std::pair<int, const char*> AUTHORIZATION_TEXTS[] = {
    { UNDER_MAINTENANCE, "api_under_maintenance_error" },
    { 20, "dialog_migration_error_already_migration" },
    { 1000, "dialog_error_connection_failure" },
};

}

// The question button

void PlayerMigration::doShowQa()
{
    MenuSound::play(MenuSound::DECIDE01);
    if (UserData::getInstance()->getID().empty())
        MigrationVerifyDialog::create(MigrationVerifyDialog::SWITCH)->show();
    else
        MigrationConfirmDialog::create()->show();
    // Requested without waiting for the dialog, so the title is back at its prompt behind it.
    title.request(IDLE);
}

// The payment service has found its account on a device that is new to it

void PlayerMigration::doAuthorizeUser()
{
    UserSettings::setSuccessQueryHardCurrency(false);
    // An unchanged device needs no question and counts as authorized straight away.
    title.request(storvex::Payment::getInstance()->isDeviceChanged() ? USER_MIGRATION : AUTHORIZE_SUCCESS);
}

void PlayerMigration::doUserMigration()
{
    // Comes first because the question below is itself taken from the text table.
    installation::loadPackagedTexts();
    const auto question = CommonDialog::createYesNo(nullptr, tableText("dialog_auto_migration"));
    // The machine moves on only through one of the two answers. A dialog closed without either
    // would leave the title standing in this state.
    question->setCancelable(false);
    question->setYesCallback(question->dismissAfter(title.requesting(MIGRATION_YES)));
    question->setNoCallback(question->dismissAfter(title.requesting(BACK_TO_TITLE)));
    question->show();
}

void PlayerMigration::doMigrationYes()
{
    title.isMigrated = true;
    // The message is left out because doMigrationFailure() goes by the code alone.
    const auto onFailure = whileAlive(&title.scene, [this](int code, const std::string&) {
        lastErrorCode = code;
        title.request(MIGRATION_FAILURE);
    });
    storvex::Payment::getInstance()->updateUserToken(title.requesting(MIGRATION_SUCCESS), onFailure);
}

void PlayerMigration::doMigrationSuccess()
{
    storvex::KeywordFilter::getInstance()->resetAuthorization();
    const auto onFailure = whileAlive(&title.scene, [this](int code, const std::string& message) {
        lastErrorCode = code;
        // Kept along with the code, since doAuthorizeFailure() quotes both when it has no text of
        // its own for the error.
        lastErrorMessage = message;
        title.request(AUTHORIZE_FAILURE);
    });
    storvex::Payment::getInstance()->authorize(AUTHORIZE_TAG, title.requesting(AUTHORIZE_SUCCESS), onFailure);
}

void PlayerMigration::doMigrationFailure()
{
    const bool isClosed = lastErrorCode == UNDER_MAINTENANCE;
    title.fail(
        tableText(isClosed ? "api_under_maintenance_error" : "shop_dialog_message_unknown_error"), BACK_TO_TITLE);
}

void PlayerMigration::doAuthorizeFailure()
{
    // Code 20, for example, is in the table and gets its own text. Code 21 isn't, so the search
    // ends at std::end and the general text is filled with 21 and the stored message.
    auto* known = std::ranges::find(AUTHORIZATION_TEXTS, lastErrorCode, &std::pair<int, const char*>::first);
    const std::string text = known != std::end(AUTHORIZATION_TEXTS)
        ? tableText(known->second)
        : tableText("dialog_error_suggest_inquiry_with_error", lastErrorCode, lastErrorMessage);
    title.fail(text, BACK_TO_TITLE);
}

// An account that the payment service has verified

void PlayerMigration::doMigrationVerify()
{
    // Held in a member because the dialog stays open beneath the request dialog until
    // doMigrationVerifySuccess() dismisses it.
    migrationVerifyDialog = MigrationVerifyDialog::create(MigrationVerifyDialog::SWITCH);
    migrationVerifyDialog->setSuccessCallback(whileAlive(&title.scene, [this](const auto& source) {
        const auto question = MigrationRequestDialog::create();
        question->setVerifyResult(source);
        question->setSuccessCallback(whileAlive(&title.scene, [this] { takeOverPlayer(); }));
        question->show();
    }));
    migrationVerifyDialog->setDismissedCallback(whileAlive(&title.scene, [this] {
        // The dialog also closes after a success, when the state has moved on. Requesting IDLE
        // then would override the step that is running, so only a player who gives up in this
        // state gets back to the prompt.
        if (title.currentState == MIGRATION_VERIFY)
            title.request(IDLE);
    }));
    migrationVerifyDialog->show();
}

void PlayerMigration::takeOverPlayer()
{
    // The saved run belongs to the player who is being replaced.
    installation::deleteSavedRun();
    // Stays set until doMigrationVerifySuccess() clears it, so after a failed update the reload is
    // still required.
    OpeningManager::getInstance()->isUserDataReloadRequired = true;
    const auto onResult =
        whileAlive(&title.scene, [this](const auto&, const std::vector<std::string>& prohibitedQuestIds) {
            OpeningManager::setProhibitedQuestIdList(prohibitedQuestIds);
            title.request(MIGRATION_VERIFY_SUCCESS);
        });
    const auto onFailure = whileAlive(&title.scene, [this](const auto&) { title.doBackToTitle(); });
    // The update blocks and so runs on the queue. The lambda copies just the two callbacks, which
    // whileAlive ties to the scene, and doesn't hold this object.
    title.queue.async([=] { StateUpdateUserData::update(onResult, onFailure); });
}

void PlayerMigration::doMigrationVerifySuccess()
{
    title.isMigrated = true;
    OpeningManager::getInstance()->isUserDataReloadRequired = false;
    // The member is emptied first, while the local reference keeps the dialog alive through
    // dismiss().
    if (const auto dialog = std::exchange(migrationVerifyDialog, nullptr))
        dialog->dismiss();
    CommonDialog::createNotice(nullptr, tableText("dialog_migration_complete"), whileAlive(&title.scene, [this] {
        // Withdraws whatever state was requested, so this title starts no further step while the
        // fresh one is built.
        title.request(NONE);
        title.doBackToTitle();
    }))->show();
}

}
