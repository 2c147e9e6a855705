// The entries about purchases and the account.
#include "game/app/openScreen.h"
#include "game/master/row/JsonFields.h"
#include "game/net/GameServerRequest.h"
#include "game/screens/other/MigrationVerifyDialog.h"
#include "game/screens/other/OtherMenuLayer.h"
#include "game/screens/other/account/MigrationStartDialog.h"
#include "game/screens/other/account/OtherAgeConfirmDialog.h"
#include "game/screens/other/account/OtherPurchaseHistoryScene.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/boundAccount.h"

namespace korvan {

namespace {

void openAccount(const AssetToken& token, const std::string& account)
{
    const auto dialog = MigrationStartDialog::create(token);
    dialog->setAccountLabel(account);
    dialog->show();
}

}

void OtherMenuLayer::addAccountAssets(AssetNames& files)
{
    MigrationStartDialog::getRequiredAssets(files);
    OtherAgeConfirmDialog::getRequiredAssets(files);
}

// Opens the account dialog if the player has an account, or else the form that ties the player to
// a new one. The account stored on this device is tried first, and the server is asked only if
// there is none.
void OtherMenuLayer::newUserMigration(const AssetToken& token)
{
    // Without an id there is no player yet to tie to an account, so nothing opens.
    if (UserData::getInstance()->getID().empty())
        return;
    if (const std::string account = getBoundAccount(); !account.empty())
        return openAccount(token, account);

    // The callback takes the token by value and nothing of the menu, because the answer comes
    // later.
    LoadingLayer::send(std::make_shared<GameServerRequest>("migration/account"), [token](GameServerRequest& answer) {
        const JsonFields fields(answer.getResponse());
        // The server may know of an account that this device hasn't stored.
        if (fields.flag("has_account"))
            openAccount(token, fields.text("migration_account"));
        else
            MigrationVerifyDialog::create(MigrationVerifyDialog::BIND)->show();
    });
}

void OtherMenuLayer::openAgeConfirmation()
{
    OtherAgeConfirmDialog::create(token)->show();
}

void OtherMenuLayer::openPurchaseHistory()
{
    openScreen<OtherPurchaseHistoryScene>();
}

}
