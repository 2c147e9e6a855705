/*
 * Asks with a Yes and No dialog whose warning depends on the target; `open` is tied to the Yes
 * callback alone, so a No leaves it unused.
 */
#include "game/ui/dialogs/offerOutsideLink.h"

#include "game/base/StringResource.h"
#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

void offerOutsideLink(const AssetToken& token, Outside target, std::function<void()> open)
{
    const char* warning = target == Outside::App ? "dialog_warning_external_app" : "dialog_warning_external_page";
    auto dialog = CommonDialog::createYesNo(token, tableText(warning));
    dialog->setYesCallback(dialog->dismissAfter(std::move(open)));
    dialog->show();
}

}
