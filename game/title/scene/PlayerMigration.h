#pragma once

#include "game/screens/other/MigrationVerifyDialog.h"

namespace korvan {

struct TitleMachine;

// Taking a player along from another device: because the payment service finds its account on a device that is new to
// it, or because the player asks for it.
class PlayerMigration {
public:
    explicit PlayerMigration(TitleMachine& title)
        : title(title)
    {
    }

    // The code of the last failed call to the payment service, which AUTHORIZE_FAILURE explains.
    void setLastErrorCode(int code) { lastErrorCode = code; }

    // Its states
    void doAuthorizeUser();
    void doAuthorizeFailure();
    void doUserMigration();
    void doMigrationYes();
    void doMigrationSuccess();
    void doMigrationFailure();
    void doMigrationVerify();
    void doMigrationVerifySuccess();
    void doShowQa();

private:
    void takeOverPlayer();

    TitleMachine& title;
    engine::Ref<MigrationVerifyDialog> migrationVerifyDialog;
    int lastErrorCode = 0;
    std::string lastErrorMessage;
};

}
