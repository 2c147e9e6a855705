// The entries about purchases and the account.
#include "game/screens/other/OtherMenuLayer.h"
#include "game/ui/dialogs/refusals.h"

namespace korvan {

void OtherMenuLayer::newUserMigration(const AssetToken& token)
{
    showAreaClosedDialog(token);
}

void OtherMenuLayer::openAgeConfirmation()
{
    showAreaClosedDialog(token);
}

void OtherMenuLayer::openPurchaseHistory()
{
    showAreaClosedDialog(token);
}

}
