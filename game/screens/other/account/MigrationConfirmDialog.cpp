#include "game/screens/other/MigrationConfirmDialog.h"

#include "game/base/StringResource.h"
#include "game/screens/other/MigrationVerifyDialog.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {
enum Tag { MESSAGE = 3, WARNING = 18 };
}

bool MigrationConfirmDialog::init()
{
    if (!MigrationRequestDialog::init())
        return false;
    const UserData* player = UserData::getInstance();
    showPerson({ player->getID(), player->getName(), player->getLevel(), std::max(player->getHC(), 0L) });
    childOf<Label>(contentNode, MESSAGE)->setString(tableText("dialog_modal37.3_2"));
    childOf<Label>(contentNode, WARNING)->setString(tableText("dialog_leaves_for_good"));
    return true;
}

void MigrationConfirmDialog::onAccepted()
{
    MigrationVerifyDialog::create(MigrationVerifyDialog::SWITCH)->show();
}

}
