/*
 * Shows the player's raid cost against its maximum, as text and bar, with the time left until the
 * next point. A task run in every frame looks for a change of the stored data or of the second,
 * lets points come back, reads the record and rewrites the labels if the figures differ. The
 * notice of a changed rate and the dialog for restoring share isDialogOpen, so that one keeps the
 * other from opening.
 */
#include "game/screens/raid/cost/RaidCostIndicatorNode.h"

#include "engine/dispatch/Queue.h"
#include "game/Openers.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/base/leadingNumber.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/raid/RaidCostRecoverDialog.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/letPointsComeBack.h"
#include "game/userdata/raids/RaidCost.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { RECOVERY = 1, COST = 4, REST_TIME = 6, BAR = 8 };

// The list of battles has a gauge of its own over that of the raid, and both notice the change.
WeakRef<CommonDialog> shownNotice;

}

void RaidCostIndicatorNode::getRequiredAssets(AssetNames& files)
{
    CommonDialog::getRequiredAssets(files);
    RaidCostRecoverDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::RaidPointGauge);
}

bool RaidCostIndicatorNode::init(const AssetToken& granted)
{
    token = granted;
    layout = addLayout(*this, token, Resources::Layout::RaidPointGauge, 1);
    updateContents();
    scheduleEveryFrame("cost", [this](float) { updateContents(); });
    return true;
}

Button* RaidCostIndicatorNode::getRecoveryButton() const
{
    return layout->child<Button>(RECOVERY);
}

void RaidCostIndicatorNode::updateContents()
{
    const UserData* player = UserData::getInstance();
    if (!player->isInitialized() || player->getID().empty())
        return;
    const long second = Time::now();
    // Most frames end here: without a change in the stored data, the work is done once a second,
    // as the countdown needs no more.
    if (!stored.noticeChange() && std::exchange(lastSecond, second) == second)
        return;

    // Comes before the record is read, so that the figures below include what has just come back.
    const RecoveryRate rate = letRaidCostComeBack();
    if (rate.hasChanged)
        showRateChangeNotice();
    const auto held = RaidCost::get();
    // Without a record the gauge shows a cost of 0 and no time left.
    Shown now{ held ? held->getCost() : 0, 0 };
    // With a last update at 1000, 180 seconds a point and the clock at 1060, 120 seconds are left.
    // From the maximum upwards nothing comes back, and the time stays 0.
    if (held && now.cost < RaidCost::MAX_COST)
        now.secondsLeft = leadingNumber<long>(held->getUpdatedAt()) + rate.secondsPerPoint - second;
    // A fresh Shown holds -1 in both fields, which no first reading without a record equals, so
    // the labels get written at the start.
    if (now != shown)
        show(now);
}

void RaidCostIndicatorNode::show(const Shown& now)
{
    shown = now;
    const bool isOverfull = now.cost > RaidCost::MAX_COST;
    layout->write(COST,
        tableText(
            isOverfull ? "common_stamina_overflow" : "common_number2", std::max(now.cost, 0), RaidCost::MAX_COST));
    // A cost above the maximum still fills the bar to just 100; the text tells of the surplus.
    layout->child<ProgressBarNode>(BAR)->setValue(
        std::min(100.f * static_cast<float>(now.cost) / RaidCost::MAX_COST, 100.f));

    std::string hours, minutes, seconds;
    UIUtil::delimitColonTime(std::max(now.secondsLeft, 0L), hours, minutes, seconds);
    layout->write(REST_TIME, tableText("common_Header_Parts_Menu.10", minutes, seconds));
}

// Only the server can work the cost out across a change of rate, and it does so at the login. While the gauge's screen
// is still being built, the notice would lie on the one before it, and go with that.
void RaidCostIndicatorNode::showRateChangeNotice()
{
    // The exchange has to stand last: it raises the flag, which must stay down when one of the
    // other checks stops the notice.
    if (!isOnStage() || shownNotice.lock() || std::exchange(isDialogOpen, true))
        return;
    const auto notice = CommonDialog::createNotice(token, tableText("dialog_raid_cost_recovery_rate_changed"));
    shownNotice = notice;
    // The gauge is held weakly and may be gone by then; the return to the title happens
    // regardless.
    notice->setOkCallback([gauge = weak(this)] {
        mainQueue().async([gauge] {
            if (const auto alive = gauge.lock())
                alive->isDialogOpen = false;
            openers::returnToTitle();
        });
    });
    notice->show();
}

bool RaidCostIndicatorNode::showRecoverDialog()
{
    if (std::exchange(isDialogOpen, true))
        return false;
    MenuSound::play(MenuSound::DECIDE01);
    const auto dialog = RaidCostRecoverDialog::create(token);
    dialog->hideShortageMessage();
    // Lowers the flag before the screen's callback runs, so that the callback may open a dialog
    // here again.
    dialog->setDismissedCallback(whileAlive(this, [this] {
        isDialogOpen = false;
        callIfSet(dismissedCallback);
    }));
    dialog->show();
    return true;
}

}
