/*
 * Shows a notice and ties the return to the title to its dismissal, so that the player can read it
 * first.
 */
#include "game/screens/shop/showAccountMoved.h"

#include "game/Openers.h"
#include "game/base/StringResource.h"
#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

void showAccountMoved(const AssetToken& token)
{
    const auto notice = CommonDialog::create(token, tableText("dialog_migration_error_12"));
    notice->setDismissedCallback([] { openers::returnToTitle(); });
    notice->show();
}

}
