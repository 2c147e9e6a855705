/*
 * Builds a notice from the text table, gives it onClosed, and makes its OK button lead to the
 * store by way of dismissAfter.
 */
#include "game/title/steps/showUpdateRequired.h"

#include "game/base/StringResource.h"
#include "game/platform/links/AppStore.h"
#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

void showUpdateRequired(std::function<void()> onClosed)
{
    auto dialog =
        CommonDialog::createNotice(nullptr, tableText("api_client_update_required_error_android"), std::move(onClosed));
    dialog->setOkCallback(dialog->dismissAfter(AppStore::openAppStore));
    dialog->show();
}

}
