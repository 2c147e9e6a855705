/*
 * Builds the start-up's notices, which can't be cancelled and report their closing through the
 * dismissed callback, so a caller can hang its next step on it.
 */
#include "game/title/steps/Dialogs.h"

#include "game/base/StringResource.h"
#include "game/platform/links/AppStore.h"

namespace korvan {

engine::Ref<CommonDialog> createNotice(const std::string& message, std::function<void()> onClosed)
{
    auto dialog = CommonDialog::create(nullptr, message);
    dialog->setCancelable(false);
    dialog->setDismissedCallback(std::move(onClosed));
    return dialog;
}

void showNotice(const std::string& message, std::function<void()> onClosed)
{
    createNotice(message, std::move(onClosed))->show();
}

void showUpdateRequired(std::function<void()> onClosed)
{
    auto dialog = createNotice(tableText("api_client_update_required_error_android"), std::move(onClosed));
    // Opening the store belongs to the button, while onClosed still hangs on the dismissal set up
    // by createNotice().
    dialog->setOkCallback(dialog->dismissAfter(AppStore::openAppStore));
    dialog->show();
}

}
