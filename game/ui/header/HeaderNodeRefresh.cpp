#include "engine/dispatch/Queue.h"
#include "game/Openers.h"
#include "game/base/StringResource.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/header/HeaderNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/StaminaUpdateController.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/regenerateStamina.h"

namespace korvan {

using namespace engine;

namespace {

UserData& player()
{
    return *UserData::getInstance();
}

Stamina readStamina()
{
    return { player().getStamina(), player().getStaminaUpdatedAt() };
}

}

void HeaderNode::showLatestInfo()
{
    autoUpdate = true;
    showPlayer();
}

void HeaderNode::showInfo(int level, int experience, int stamina, int hc, int sc1, int sc2)
{
    autoUpdate = false;
    if (!player().isInitialized())
        return;

    userInfo.updateUserName(player().getName());
    userInfo.updateLevel(level);
    userInfo.updateHc(hc);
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
    bool hasRateChanged = false;
    long rate =
        StaminaUpdateController::getCurrentRecoveryRate(player().getStaminaUpdatedAt(), Time::now(), hasRateChanged);
    if (hasRateChanged)
        showRateChangeNotice();
    auto limits = player().getUserInfoLevelMaster();
    if (!limits)
        return;

    if (!hasRateChanged)
        updateStamina(rate, limits->getMaxStamina());
    bool isFull = player().getStamina() >= limits->getMaxStamina();
    userInfo.updateStaminaTimeLabel(isFull ? 0 : player().getStaminaUpdatedAt() + rate - Time::now());
}

void HeaderNode::updateStamina(long secondsPerPoint, long maximum)
{
    Stamina stored = readStamina();
    long elapsed = Time::now() - stored.updatedAt;
    if (elapsed < 1)
        return;

    // Every write goes to the disk, so the stamp of full stamina moves only when a point would have come.
    Stamina grown = regenerateStamina(stored, maximum, secondsPerPoint, Time::now());
    bool isPointDue = stored.points <= maximum && secondsPerPoint >= 1 && elapsed >= secondsPerPoint;
    if (!isPointDue && grown.points == stored.points)
        return;

    // An answer may have brought another one meanwhile, on its own thread.
    const auto lock = player().lockType(UserData::TYPE_INFO);
    if (readStamina() != stored)
        return;
    player().setStamina(grown.points);
    player().setStaminaUpdatedAt(grown.updatedAt);
}

// Only the server can work out stamina across a change of rate, and it does so at the login.
void HeaderNode::showRateChangeNotice()
{
    if (rateChangeDialogShown || !openers::isHomeSceneRunning())
        return;
    rateChangeDialogShown = true;

    auto dialog = CommonDialog::createNotice(token, tableText("dialog_recovery_rate_changed"));
    dialog->setOkCallback([header = weak(this)] {
        mainQueue().async([header] {
            if (auto alive = header.lock())
                alive->rateChangeDialogShown = false;
            openers::returnToTitle();
        });
    });
    dialog->show();
}

}
