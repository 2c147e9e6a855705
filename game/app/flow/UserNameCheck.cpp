/*
 * Keeps asking for a new name until the player's name holds no line code, then runs the caller's
 * callback. Notice, rename dialog and check form a loop, with the callback kept in a field between
 * rounds.
 */
#include "game/app/flow/UserNameCheck.h"

#include "game/Openers.h"
#include "game/app/flow/showNotice.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/StringResource.h"
#include "game/base/StringUtil.h"
#include "game/base/callIfSet.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "game/userdata/UserData.h"

namespace korvan {

void UserNameCheck::checkUserName(Callback onSound)
{
    userNameCheckCallback = std::move(onSound);

    // The field is emptied before the callback runs, so the callback may itself start another
    // check.
    if (!StringUtil::hasLineCode(UserData::getInstance()->getName()))
        return callIfSet(std::exchange(userNameCheckCallback, nullptr));

    showNotice({
        .title = tableText("dialog_line_code_title"),
        .text = tableText("dialog_line_code_msg"),
        .onOk = [this] { showUserNameDialog([this] { checkUserName(userNameCheckCallback); }); },
    });
}

void UserNameCheck::showUserNameDialog(const Callback& onRenamed)
{
    AssetNames files;
    openers::userNameDialog.addAssets(files);
    AssetFileUtils::prepareAssets(files, [onRenamed](const AssetToken& token) {
        auto dialog = openers::userNameDialog.create(token);
        // With the close and back buttons off, OK is the way out, and it leads to the next check.
        dialog->disableCloseButton();
        dialog->setAndroidBackButtonEnabled(false);
        dialog->setOkCallback(dialog->dismissAfter(onRenamed));
        dialog->show();
    });
}

}
