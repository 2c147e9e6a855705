#pragma once

#include "game/platform/storvex/Migration.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace engine {
class EditBox;
}

namespace korvan {

class GameServerRequest;

// Asks for two words, and does one of three things with them: moves this device to the player of an account, ties the
// player to a new account, or changes the account's password. It stays open until the server agrees. Its files are in
// the package.
class MigrationVerifyDialog : public AbsDialog {
public:
    enum Mode { SWITCH = 1, BIND, CHANGE_PASSWORD };
    using SuccessCallback = std::function<void(storvex::MigrationCodeVerifyResult)>;

    static engine::Ref<MigrationVerifyDialog> create(int mode) { return engine::create<MigrationVerifyDialog>(mode); }
    bool init(int mode);

    // For an owner that checks an account with the payment service. None of the three needs it.
    const SuccessCallback& getSuccessCallback() const { return successCallback; }
    void setSuccessCallback(SuccessCallback callback) { successCallback = std::move(callback); }

private:
    struct Form;
    static const Form FORMS[];

    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void onDescriptionClicked();
    void submit();

    // Passwords come scrambled.
    void requestToShiftAccount(const std::string& account, const std::string& password);
    void requestToSaveAccount(const std::string& account, const std::string& password);
    void requestToChangePassword(const std::string& oldPassword, const std::string& newPassword);
    void changePassword(const std::string& scrambledOld, const std::string& scrambledNew);
    void finishShift(GameServerRequest& answer);

    const Form* form = nullptr;
    engine::EditBox* firstInput = nullptr;
    engine::EditBox* secondInput = nullptr;
    SuccessCallback successCallback;
};

}
