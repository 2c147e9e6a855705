#include "game/ui/dialogs/refusals.h"

#include "game/assets/AssetFileUtils.h"
#include "game/base/StringResource.h"
#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

void showLockedDialog(const AssetToken& token, const std::string& textKey, std::function<void()> onClosed)
{
    auto dialog = CommonDialog::createNotice(token, tableText(textKey), std::move(onClosed));
    dialog->setAndroidBackButtonEnabled(true);
    dialog->show();
}

void showAreaClosedDialog(const AssetToken& token, std::function<void()> onClosed)
{
    showLockedDialog(token, "dialog_area_closed", std::move(onClosed));
}

void showRefusal(const AssetToken& token, const ScreenMaker<AbsDialog>& maker, std::function<void()> onClosed)
{
    AssetNames files;
    maker.addAssets(files);
    AssetFileUtils::prepareAssets(files, [=, &maker](const AssetToken& granted) {
        const auto dialog = maker.make(granted);
        if (!dialog)
            return showAreaClosedDialog(token, onClosed);
        dialog->setDismissedCallback(onClosed);
        dialog->show();
    });
}

}
