/*
 * Repeats a check until the player's name has no line break: a notice leads to the name dialog,
 * and its confirmation to the next check. The callback waits in a member meanwhile, so clearing
 * that drops the call but doesn't end the loop.
 */
#include "game/flow/UserNameCheck.h"

#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/base/StringUtil.h"
#include "game/base/callIfSet.h"
#include "game/screens/other/UserNameDialog.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"

namespace korvan {

void UserNameCheck::checkUserName(Callback onSound)
{
    userNameCheckCallback = std::move(onSound);

    // The member is emptied before the call, so a new check started by the callback keeps its own.
    if (!StringUtil::hasLineCode(UserData::getInstance()->getName()))
        return callIfSet(std::exchange(userNameCheckCallback, nullptr));

    const auto dialog =
        CommonDialog::createWithTitle(nullptr, tableText("dialog_line_code_title"), tableText("dialog_line_code_msg"));
    dialog->setCancelable(false);
    dialog->setDismissedCallback([this] { showUserNameDialog([this] { checkUserName(userNameCheckCallback); }); });
    dialog->show();
}

void UserNameCheck::showUserNameDialog(const Callback& onRenamed)
{
    openScreen(filesOf<UserNameDialog>(), [onRenamed](const AssetToken& token) {
        const auto dialog = UserNameDialog::create(token);
        dialog->setCancelable(false);
        dialog->setOkCallback(dialog->dismissAfter(onRenamed));
        dialog->show();
    });
}

}
