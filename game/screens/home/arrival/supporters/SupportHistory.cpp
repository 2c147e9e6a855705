/*
 * Sums up the waiting supporter records in a dialog, from which the player either finishes or goes
 * on to the detailed list. The records are deleted and the caller told when the dialog is
 * dismissed, so opening the list first takes that callback away and hands the caller's callback to
 * the list.
 */
#include "game/screens/home/arrival/supporters/SupportHistory.h"
#include "game/app/openScreen.h"
#include "game/platform/sound/MenuSound.h"

#include "engine/text/Label.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/screens/home/arrival/supporters/HomeSupportUserListScene.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/SupportedUser.h"

namespace korvan {

namespace {

constexpr int POINTS_FROM_FRIEND = 10;
constexpr int POINTS_FROM_STRANGER = 5;

std::string summarize()
{
    const auto users = UserData::getInstance()->getSupportedUserBox();
    int points = 0;
    for (const auto& user : users)
        points += user->getFriend() ? POINTS_FROM_FRIEND : POINTS_FROM_STRANGER;
    // Three friends and two strangers make 5 users and 3 * 10 + 2 * 5 = 40 points.
    const std::string summary = tableText("dialog_support_history", static_cast<int>(users.size()), points);
    const bool isFull = UserData::getInstance()->getSC2() >= CurrencyUtil::MaxSc2();
    return isFull ? summary + "\n" + tableText("common_chip_is_over") : summary;
}

void replaceWithList(CommonDialog* summary, const std::function<void()>& done)
{
    MenuSound::play(MenuSound::DECIDE01);
    openScreen(summary, filesOf<HomeSupportUserListScene>(), [=](const AssetToken& token) {
        auto list = HomeSupportUserListScene::create(token);
        list->setCallback(done);
        // Must come before dismiss, or the records would be deleted before the list had shown
        // them, and the caller would be told too early.
        summary->setWillDismissCallback(nullptr);
        summary->dismiss();
        return list;
    });
}

}

void goToSupportUserList(const AssetToken& token, std::function<void()> done)
{
    auto dialog = CommonDialog::createYesNo(token, summarize());
    dialog->getYesLabel()->setString(tableText("common_ok"));
    dialog->getNoLabel()->setString(tableText("dialog_support_history_detail"));
    dialog->setCancelCallback(dialog->dismissAfter([] { MenuSound::play(MenuSound::DECIDE01); }));
    // A plain pointer, because a Ref stored in the dialog's own callback would make the dialog own
    // itself.
    dialog->setNoCallback([summary = dialog.get(), done] { replaceWithList(summary, done); });
    dialog->setWillDismissCallback([done] {
        UserData::getInstance()->deleteByType(UserData::TYPE_SUPPORTED_USER);
        callIfSet(done);
    });
    dialog->show();
}

}
