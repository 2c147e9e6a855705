#include "game/screens/other/account/MigrationRequestCodeResultDialog.h"

#include "game/assets/assetPath.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

namespace {
enum Tag { CODE = 8 };
}

void MigrationRequestCodeResultDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal34);
}

engine::Ref<engine::Node> MigrationRequestCodeResultDialog::setupContent(LayoutLoader*)
{
    setupButtons(DIALOG_TYPE_OK);
    return loadLayout(token, Resources::Layout::Modal34);
}

void MigrationRequestCodeResultDialog::setMigrationCode(const std::string& code)
{
    childOf<Label>(contentNode, CODE)->setString(code);
}

}
