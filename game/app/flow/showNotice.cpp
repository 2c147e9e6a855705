/*
 * Loads the common dialog's files, then shows the notice with or without a title.
 */
#include "game/app/flow/showNotice.h"

#include "game/assets/AssetFileUtils.h"
#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

void showNotice(const Notice& notice)
{
    AssetNames files;
    CommonDialog::getRequiredAssets(files);
    // `notice` is copied because callers may pass a temporary, which is gone by the time the files
    // are loaded.
    AssetFileUtils::prepareAssets(files, [notice](const AssetToken& token) {
        auto dialog = notice.title ? CommonDialog::createWithTitle(token, *notice.title, notice.text)
                                   : CommonDialog::create(token, notice.text);
        dialog->setCancelable(false);
        dialog->setOkCallback(dialog->dismissAfter(notice.onOk));
        dialog->show();
    });
}

}
