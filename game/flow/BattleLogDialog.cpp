#include "game/flow/BattleLogDialog.h"

#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

void showBattleLogDialog(const std::string& title, const std::string& message,
    const std::function<void(bool isYes, std::function<void()> dismiss)>& onAnswer)
{
    auto dialog = CommonDialog::createYesNo(nullptr, title, message);
    auto dismiss = dialog->dismissAfter(nullptr);
    dialog->setYesCallback([=] { onAnswer(true, dismiss); });
    dialog->setNoCallback([=] { onAnswer(false, dismiss); });
    dialog->setCancelCallback([=] { onAnswer(false, dismiss); });
    // The back key would close it without an answer, and the road home waits for one.
    dialog->setAndroidBackButtonEnabled(false);
    dialog->show();
}

}
