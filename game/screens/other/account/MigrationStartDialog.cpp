#include "game/screens/other/account/MigrationStartDialog.h"

#include "game/assets/assetPath.h"
#include "game/screens/other/MigrationVerifyDialog.h"
#include "game/screens/other/account/MigrationRequestCodeResultDialog.h"
#include "game/screens/other/account/openMigrationHelp.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

namespace {
enum Tag { HELP = 7, CHANGE_PASSWORD = 11, ACCOUNT = 102 };
}

void MigrationStartDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    MigrationRequestCodeResultDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal32);
}

engine::Ref<engine::Node> MigrationStartDialog::setupContent(LayoutLoader*)
{
    setupButtons(DIALOG_TYPE_CLOSE_ONLY);
    auto layout = loadLayout(token, Resources::Layout::Modal32);
    layout->onTap(CHANGE_PASSWORD, [this] { openPasswordChange(); });
    layout->onTap(HELP, [this] { openMigrationHelp(token); });
    return layout;
}

void MigrationStartDialog::setAccountLabel(const std::string& account)
{
    childOf<Label>(contentNode, ACCOUNT)->setString(account);
}

void MigrationStartDialog::openPasswordChange()
{
    if (isDismissing)
        return;
    MenuSound::play(MenuSound::DECIDE01);
    MigrationVerifyDialog::create(MigrationVerifyDialog::CHANGE_PASSWORD)->show();
    dismiss();
}

}
