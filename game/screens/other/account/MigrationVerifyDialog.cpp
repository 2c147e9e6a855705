#include "game/screens/other/MigrationVerifyDialog.h"

#include "engine/controls/EditBox.h"
#include "game/Openers.h"
#include "game/base/StringResource.h"
#include "game/base/StringUtil.h"
#include "game/master/row/JsonFields.h"
#include "game/net/GameServerRequest.h"
#include "game/net/identity/RegisterUser.h"
#include "game/screens/other/account/MigrationRequestCodeResultDialog.h"
#include "game/screens/other/account/openMigrationHelp.h"
#include "game/title/adoptPlayer.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"
#include "game/userdata/player/AccountPasswordUtil.h"
#include "game/userdata/player/OfPlayer.h"
#include "game/userdata/settings/boundAccount.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { TITLE = 1, FIRST_CAPTION = 5, FIRST_INPUT = 7, SECOND_CAPTION = 9, SECOND_INPUT = 11, HELP = 16 };

constexpr int ACCOUNT_IS_TAKEN = 19150101;

constexpr char WRONG_PASSWORD_FORM[] = "dialog_migration_error_02";

// The answer to a new password was lost, so the account may have it already.
OfPlayer<bool> mayHaveNewPassword;

// The dialog below dims the screen already.
void showError(const std::string& textKey)
{
    const auto dialog = CommonDialog::create(nullptr, tableText(textKey));
    dialog->setBackgroundOpacity(0);
    dialog->show();
}

}

// What one of the modes asks for, and what it does with it.
struct MigrationVerifyDialog::Form {
    Mode mode;
    const char* title;
    bool (*isFirstValid)(const std::string& text);
    const char* firstError;
    void (MigrationVerifyDialog::*send)(const std::string& first, const std::string& scrambledSecond);
};

const MigrationVerifyDialog::Form MigrationVerifyDialog::FORMS[] = {
    { SWITCH, "dialog_account_switch_title", AccountPasswordUtil::isAccountValid, "dialog_account_format_error",
        &MigrationVerifyDialog::requestToShiftAccount },
    { BIND, "dialog_account_bind_title", AccountPasswordUtil::isAccountValid, "dialog_account_format_error",
        &MigrationVerifyDialog::requestToSaveAccount },
    { CHANGE_PASSWORD, "dialog_change_password_title", AccountPasswordUtil::isPasswordValid, WRONG_PASSWORD_FORM,
        &MigrationVerifyDialog::requestToChangePassword },
};

bool MigrationVerifyDialog::init(int mode)
{
    const auto* found = std::ranges::find(FORMS, mode, &Form::mode);
    if (found == std::end(FORMS))
        return false;
    form = found;
    if (!AbsDialog::init(nullptr, DIALOG_TYPE_YES_NO))
        return false;
    moveCloseButtonToCorner();
    setYesCallback([this] { submit(); });
    return true;
}

Ref<Node> MigrationVerifyDialog::setupContent(LayoutLoader*)
{
    auto layout = loadLayout(token, Resources::Layout::Modal36);
    layout->write(TITLE, tableText(form->title));
    firstInput = layout->getChildByTag<EditBox>(FIRST_INPUT);
    secondInput = layout->getChildByTag<EditBox>(SECOND_INPUT);
    if (!firstInput || !secondInput)
        return nullptr;

    firstInput->setMaxLength(AccountPasswordUtil::LONGEST_ACCOUNT);
    secondInput->setMaxLength(AccountPasswordUtil::LONGEST_PASSWORD);
    if (form->mode == CHANGE_PASSWORD) {
        firstInput->setMaxLength(AccountPasswordUtil::LONGEST_PASSWORD);
        layout->write(FIRST_CAPTION, tableText("dialog_change_password_old"));
        layout->write(SECOND_CAPTION, tableText("dialog_change_password_new"));
    }
    layout->onTap(HELP, [this] { onDescriptionClicked(); });
    return layout;
}

void MigrationVerifyDialog::onDescriptionClicked()
{
    openMigrationHelp(nullptr);
}

void MigrationVerifyDialog::submit()
{
    const std::string first = StringUtil::trim(firstInput->getText());
    const std::string password = StringUtil::trim(secondInput->getText());
    if (!form->isFirstValid(first))
        return showError(form->firstError);
    if (!AccountPasswordUtil::isPasswordValid(password))
        return showError(WRONG_PASSWORD_FORM);
    (this->*form->send)(first, AccountPasswordUtil::encryptOriginPwd(password));
}

// To the player of another account

void MigrationVerifyDialog::requestToShiftAccount(const std::string& account, const std::string& password)
{
    const RegisterUser* device = RegisterUser::getInstance();
    const auto request = std::make_shared<GameServerRequest>("migration/migrate");
    request->setForceBlankSignature();
    request->addParam("migration_account", account);
    request->addParam("password", password);
    request->addParam("platform_account", device->getDeviceId());
    request->addParam("device_id", device->getDeviceId());
    request->addParam("token", device->getPublicKeyPem());
    request->addParam("zelmar_account", device->getChannelAccessId());
    LoadingLayer::send(request, whileAlive(this, [this](GameServerRequest& answer) { finishShift(answer); }));
}

// Until the server has agreed, the device stays as it is.
void MigrationVerifyDialog::finishShift(GameServerRequest& answer)
{
    const JsonFields user = JsonFields(answer.getResponse()).object("user");
    if (user.text("id").empty())
        return;

    adoptPlayer(user.text("id"));
    UserData* player = UserData::getInstance();
    player->setName(user.text("name"));
    player->setLevel(user.integer("level"));
    player->setHC(user.integer("hc"));

    dismiss();
    CommonDialog::createNotice(nullptr, tableText("dialog_account_switch_complete"), [] {
        openers::returnToTitle();
    })->show();
}

// A new account

void MigrationVerifyDialog::requestToSaveAccount(const std::string& account, const std::string& password)
{
    const auto request = std::make_shared<GameServerRequest>("migration/register");
    request->addParam("migration_account", account);
    request->addParam("password", password);
    const auto onSuccess = [this, account](GameServerRequest&) {
        if (!UserData::getInstance()->getID().empty())
            setBoundAccount(account);
        dismiss();
        const auto result = MigrationRequestCodeResultDialog::create(nullptr);
        result->setMigrationCode(account);
        result->show();
    };
    // If only the answer to the first try was lost, the player has an account already, and the menu shows it.
    const auto onFailure = [this](GameServerRequest& failed) {
        const bool isUseless =
            failed.getHasRefetched() && !failed.getErrors().empty() && !failed.hasError(ACCOUNT_IS_TAKEN);
        failed.handleErrors(whileAlive(this, [=, this](bool) {
            if (isUseless)
                dismiss();
        }));
    };
    LoadingLayer::send(request, whileAlive(this, onSuccess), whileAlive(this, onFailure));
}

// A new password

void MigrationVerifyDialog::requestToChangePassword(const std::string& oldPassword, const std::string& newPassword)
{
    changePassword(AccountPasswordUtil::encryptOriginPwd(oldPassword), newPassword);
}

void MigrationVerifyDialog::changePassword(const std::string& scrambledOld, const std::string& scrambledNew)
{
    const auto request = std::make_shared<GameServerRequest>("migration/password");
    request->addParam("old_password", scrambledOld);
    request->addParam("new_password", scrambledNew);
    const auto onSuccess = [this](GameServerRequest&) {
        *mayHaveNewPassword = false;
        dismiss();
        CommonDialog::create(nullptr, tableText("dialog_change_password_complete"))->show();
    };
    const auto onFailure = [=, this](GameServerRequest& failed) {
        const auto refusal = failed.getRefusal();
        if (refusal == GameServerRequest::Refusal::None)
            *mayHaveNewPassword = true;
        if (refusal == GameServerRequest::Refusal::Other && *mayHaveNewPassword && scrambledOld != scrambledNew)
            return changePassword(scrambledNew, scrambledNew);
        failed.handleErrors(nullptr);
    };
    LoadingLayer::send(request, whileAlive(this, onSuccess), whileAlive(this, onFailure));
}

}
