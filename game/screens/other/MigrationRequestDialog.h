#pragma once

#include "game/platform/storvex/Migration.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Shows whose game the payment service is about to move to this device, and moves it when the player agrees. Its files
// are in the package.
class MigrationRequestDialog : public AbsDialog {
public:
    static engine::Ref<MigrationRequestDialog> create() { return engine::create<MigrationRequestDialog>(); }
    bool init();

    // Whom the service has found.
    void setVerifyResult(const storvex::MigrationCodeVerifyResult& result);

    // Runs when the player has moved, before the dialog closes.
    const Callback& getSuccessCallback() const { return successCallback; }
    void setSuccessCallback(Callback callback) { successCallback = std::move(callback); }

    // Asks the game server for the player's name first. The dialog never shows for one that it doesn't know.
    void show(int zOrder) override;
    using AbsDialog::show;

    // Moves the player here. A refusal is shown, and leaves the device as it was.
    static void requestMigration(
        const storvex::MigrationCodeVerifyResult& source, const std::function<void(bool hasMoved)>& onEnd);

protected:
    struct Person {
        std::string id;
        std::string name;
        long level = 0;
        long gems = 0;
    };
    void showPerson(const Person& person);
    virtual void onAccepted();

    storvex::MigrationCodeVerifyResult verifyResult;

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void showWithPlayer(int zOrder);

    Callback successCallback;
};

}
