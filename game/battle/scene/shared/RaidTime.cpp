/*
 * Keeps the clock of a raid battle going and brings the battle to its end when the limit is
 * reached. holdFrame looks at the limit before it adds this frame's time, so the end is noticed in
 * the frame after the one that used the time up. While a reconnect is awaited the clock runs on,
 * but the end is put off until the wait is over.
 */
#include "game/battle/scene/shared/RaidTime.h"

#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeTypographyLayer.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/isRaidTimeOver.h"
#include "game/battle/scene/BattleRun.h"
#include "game/battle/scene/run/PauseMenu.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"

namespace korvan {

bool RaidTime::holdFrame()
{
    BikeState& battle = run.battle;
    const bool isRunning = !isStopped && battle.enemyIsAlive();
    // Whoever has fallen before is being asked how to go on.
    if (isRunning && isRaidTimeOver(battle) && !battle.getWaitingReconnect() && !run.isLost()) {
        onTimeUp();
        return true;
    }
    if (isRunning) {
        battle.updateRaidTime(run.realStep);
        run.layers.hud->updateRaidTimeLimit();
    }

    if (battle.getWaitingReconnect() && !run.isLost()) {
        if (!pause.isShown())
            pause.show();
        return true;
    }
    if (pause.isShown())
        battle.updateBikeStateRaidPause(run.step);
    return false;
}

void RaidTime::onTimeUp()
{
    if (pause.isShown()) {
        run.layers.hud->updateRaidTimeLimit();
        pause.resume();
    }
    const bool isLastBattle = run.battle.getIsRaidLastBattle();
    if (const auto& sounds = run.quest->getSoundProxy()) {
        if (isLastBattle)
            sounds->playRaidLose();
        else
            sounds->playRaidTimeUp();
    }
    run.layers.typography->showRaidTimeUpAnimation(isLastBattle);
    // Makes isRunning false in holdFrame, so the same end can't be announced a second time.
    stop();
    run.enter(BikeSceneState::RaidTimeUp);
}

}
