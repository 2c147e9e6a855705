// Taking a player along from another device.
#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/storvex/KeywordFilter.h"
#include "game/platform/storvex/Payment.h"
#include "game/screens/other/MigrationConfirmDialog.h"
#include "game/screens/other/MigrationVerifyDialog.h"
#include "game/title/OpeningManager.h"
#include "game/title/scene/OpeningScene.h"
#include "game/title/steps/Installation.h"
#include "game/title/steps/StateUpdateUserData.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;
using enum TitleState;

namespace {
constexpr int UNDER_MAINTENANCE = 10006;
constexpr char AUTHORIZE_TAG[] = "init";
}

// The question button

void OpeningScene::doShowQa()
{
    // An empty id is what isRegistered takes for a device without a player, so verification is
    // offered at once there; a device that has a player gets the confirm dialog instead.
    MenuSound::play(MenuSound::DECIDE01);
    if (UserData::getInstance()->getID().empty())
        MigrationVerifyDialog::create(MigrationVerifyDialog::SWITCH)->show();
    else
        MigrationConfirmDialog::create()->show();
    // The dialog stays open while the title idles. Entering IDLE runs doWait, which clears the
    // isMovingScene flag that onQuestionPressed had set; without it the question button would stay
    // dead.
    request(IDLE);
}

// The payment service has found its account on a device that is new to it

void OpeningScene::doUserMigration()
{
    // Comes before the tableText call, so that the question can be worded from the packaged texts.
    installation::loadPackagedTexts();
    const auto question = CommonDialog::createYesNo(nullptr, tableText("dialog_auto_migration"));
    // The two buttons are the only exits of this state. A dialog closed without an answer would
    // leave the machine standing in USER_MIGRATION.
    question->setCancelable(false);
    question->setYesCallback(question->dismissAfter(requesting(MIGRATION_YES)));
    question->setNoCallback(question->dismissAfter(requesting(BACK_TO_TITLE)));
    question->show();
}

// The first of two calls to the payment service: the token is renewed here, and only its success
// leads to doMigrationSuccess, which authorizes anew. The error code is stored before the request,
// because doMigrationFailure picks its text by it.
void OpeningScene::doMigrationYes()
{
    isMigrated = true;
    const auto onFailure = whileAlive(this, [this](int code, const std::string&) {
        lastErrorCode = code;
        request(MIGRATION_FAILURE);
    });
    storvex::Payment::getInstance()->updateUserToken(requesting(MIGRATION_SUCCESS), onFailure);
}

void OpeningScene::doMigrationSuccess()
{
    storvex::KeywordFilter::getInstance()->resetAuthorization();
    // Unlike the token update, this failure keeps the message as well as the code, as
    // AUTHORIZE_FAILURE is entered with both of them set.
    const auto onFailure = whileAlive(this, [this](int code, const std::string& message) {
        lastErrorCode = code;
        errorMessage = message;
        request(AUTHORIZE_FAILURE);
    });
    storvex::Payment::getInstance()->authorize(AUTHORIZE_TAG, requesting(AUTHORIZE_SUCCESS), onFailure);
}

// Turns the stored code into a text and leaves it in errorMessage before ERROR is requested. Code
// 10006 gives the maintenance text; any other code, such as 1, gives the shop's unknown error.
void OpeningScene::doMigrationFailure()
{
    isStartTapped = false;
    const bool isClosed = lastErrorCode == UNDER_MAINTENANCE;
    errorMessage = tableText(isClosed ? "api_under_maintenance_error" : "shop_dialog_message_unknown_error");
    request(ERROR);
}

// An account that the payment service has verified

void OpeningScene::doMigrationVerify()
{
    // Kept in a member because it stays open beneath the second dialog until
    // doMigrationVerifySuccess dismisses it. Verifying alone changes nothing: only the success of
    // the second dialog starts takeOverPlayer.
    migrationVerifyDialog = MigrationVerifyDialog::create(MigrationVerifyDialog::SWITCH);
    migrationVerifyDialog->setSuccessCallback(whileAlive(this, [this](const auto& source) {
        const auto question = MigrationRequestDialog::create();
        question->setVerifyResult(source);
        question->setSuccessCallback(whileAlive(this, [this] { takeOverPlayer(); }));
        question->show();
    }));
    migrationVerifyDialog->setDismissedCallback(whileAlive(this, [this] {
        // doMigrationVerifySuccess dismisses this dialog too, and by then currentState is
        // MIGRATION_VERIFY_SUCCESS. Without the check, that dismissal would request IDLE in the
        // middle of the completed migration.
        if (currentState == MIGRATION_VERIFY)
            request(IDLE);
    }));
    migrationVerifyDialog->show();
}

void OpeningScene::takeOverPlayer()
{
    installation::deleteSavedRun();
    // Stays set until doMigrationVerifySuccess clears it. If the update below fails, doSetupLayout
    // finds it still set and fetches the user data before it builds the title.
    OpeningManager::getInstance()->isUserDataReloadRequired = true;
    const auto onResult = whileAlive(this, [this](const auto&, const std::vector<std::string>& prohibitedQuestIds) {
        OpeningManager::setProhibitedQuestIdList(prohibitedQuestIds);
        request(MIGRATION_VERIFY_SUCCESS);
    });
    const Callback onFailure = whileAlive(this, [this] { doBackToTitle(); });
    // The lambda copies just the two callbacks, so the queue doesn't touch the scene, and
    // whileAlive covers a scene that is gone when the answer comes.
    sceneQueue.async([=] { StateUpdateUserData::update(onResult, onFailure); });
}

void OpeningScene::doMigrationVerifySuccess()
{
    isMigrated = true;
    OpeningManager::getInstance()->isUserDataReloadRequired = false;
    // May be null, since chooseRoadToAssets also leads here when a reload is still pending. The
    // member is emptied before dismiss(), so nothing that runs during the dismissal finds the old
    // dialog in it.
    if (const auto dialog = std::exchange(migrationVerifyDialog, nullptr))
        dialog->dismiss();
    CommonDialog::createNotice(nullptr, tableText("dialog_migration_complete"), whileAlive(this, [this] {
        request(NONE);
        doBackToTitle();
    }))->show();
}

}
