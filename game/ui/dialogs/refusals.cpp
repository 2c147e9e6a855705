/*
 * Builds a refusal on the notice dialog, with the back key allowed again.
 */
#include "game/ui/dialogs/refusals.h"

#include "game/base/StringResource.h"
#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

void showLockedDialog(const AssetToken& token, const std::string& textKey, std::function<void()> onClosed)
{
    auto dialog = CommonDialog::createNotice(token, tableText(textKey), std::move(onClosed));
    // Must follow createNotice, which has turned the back key off.
    dialog->setAndroidBackButtonEnabled(true);
    dialog->show();
}

}
