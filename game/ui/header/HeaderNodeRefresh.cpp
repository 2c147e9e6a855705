/*
 * Feeds the user info either from the player's data or from fixed values. autoUpdate decides
 * which: showLatestInfo turns it on, showInfo turns it off, and showPlayer and updateLabels do
 * nothing while it is off. The frame update lets stamina come back and writes the countdown, but
 * leaves the names and amounts to showPlayer.
 */
#include "engine/dispatch/Queue.h"
#include "game/Openers.h"
#include "game/base/StringResource.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/header/HeaderNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/letPointsComeBack.h"

namespace korvan {

using namespace engine;

namespace {

UserData& player()
{
    return *UserData::getInstance();
}

}

void HeaderNode::showLatestInfo()
{
    // Must be set first, or showPlayer returns at once.
    autoUpdate = true;
    showPlayer();
}

void HeaderNode::showInfo(int level, int experience, int stamina, int hc, int sc1, int sc2)
{
    // Goes off even when there is no player data yet, so later frames leave the values alone.
    autoUpdate = false;
    if (!player().isInitialized())
        return;

    userInfo.updateUserName(player().getName());
    // The level goes before the experience, whose bar is measured against the level written last.
    userInfo.updateLevel(level);
    userInfo.updateHc(hc);
    // Never more than the player holds: given 500 with 300 held, it shows 300.
    userInfo.updateSc1(std::min<long>(sc1, player().getSC()));
    userInfo.updateSc2(sc2);
    userInfo.updateExp(experience);
    userInfo.updateStaminaTimeLabel(0);
    if (auto limits = player().getUserInfoLevelMasterAt(level))
        userInfo.updateStaminaLabel(std::max(stamina, 0), limits->getMaxStamina());
}

void HeaderNode::updateStaminaLabel()
{
    if (auto limits = player().getUserInfoLevelMaster())
        userInfo.updateStaminaLabel(player().getStamina(), limits->getMaxStamina());
}

void HeaderNode::showPlayer()
{
    if (!autoUpdate || !player().isInitialized())
        return;
    userInfo.updateUserName(player().getName());
    userInfo.updateLevel(player().getLevel());
    userInfo.updateHc(player().getHC());
    userInfo.updateSc1(player().getSC());
    userInfo.updateSc2(player().getSC2());
    userInfo.updateExp(player().getExperience());
    updateStaminaLabel();
}

// Every frame
void HeaderNode::updateLabels()
{
    if (!autoUpdate || !player().isInitialized() || player().getID().empty())
        return;
    const RecoveryRate rate = letStaminaComeBack();
    if (rate.hasChanged)
        showRateChangeNotice();
    auto limits = player().getUserInfoLevelMaster();
    if (!limits)
        return;
    bool isFull = player().getStamina() >= limits->getMaxStamina();
    // With the last update at 1000, 180 seconds per point and the time at 1060, 120 seconds
    // remain. A negative result is shown as zero.
    userInfo.updateStaminaTimeLabel(isFull ? 0 : player().getStaminaUpdatedAt() + rate.secondsPerPoint - Time::now());
}

// Only the server can work out stamina across a change of rate, and it does so at the login.
void HeaderNode::showRateChangeNotice()
{
    if (rateChangeDialogShown || !openers::isHomeSceneRunning())
        return;
    // Keeps the following frames from opening a second dialog while this one is up.
    rateChangeDialogShown = true;

    auto dialog = CommonDialog::createNotice(token, tableText("dialog_recovery_rate_changed"));
    dialog->setOkCallback([header = weak(this)] {
        // The header may be gone by the time this runs. The flag is then skipped, but the way to
        // the title is taken all the same.
        mainQueue().async([header] {
            if (auto alive = header.lock())
                alive->rateChangeDialogShown = false;
            openers::returnToTitle();
        });
    });
    dialog->show();
}

}
