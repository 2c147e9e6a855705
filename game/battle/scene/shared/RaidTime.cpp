#include "game/battle/scene/BikeScene.h"

#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeTypographyLayer.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/isRaidTimeOver.h"
#include "game/battle/scene/shared/roomReports.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"

namespace korvan {

// A raid's clock stops for nobody. False when the frame ends here.
bool BikeScene::updateRaid()
{
    if (sceneState == BikeSceneState::RaidTimeUp) {
        layers.typography->updateTypographyLayer(step);
        updateState();
        return false;
    }

    const bool isRunning = !isRaidTimeUp && battle.enemyIsAlive();
    if (isRunning && isRaidTimeOver(battle) && !battle.getWaitingReconnect()) {
        onRaidTimeUp();
        return false;
    }
    if (isRunning) {
        battle.updateRaidTime(realStep);
        layers.hud->updateRaidTimeLimit();
    }

    if (battle.getWaitingReconnect() && !sceneIsLoseState()) {
        if (!pauseMenuLayer)
            showPauseMenu();
        return false;
    }
    if (pauseMenuLayer)
        battle.updateBikeStateRaidPause(step);
    return true;
}

void BikeScene::onRaidTimeUp()
{
    if (pauseMenuLayer) {
        layers.hud->updateRaidTimeLimit();
        holdForPauseMenu(false);
        removePauseMenu();
    }
    if (const auto& sounds = quest->getSoundProxy())
        battle.getIsRaidLastBattle() ? sounds->playRaidLose() : sounds->playRaidTimeUp();
    layers.typography->showRaidTimeUpAnimation(battle.getIsRaidLastBattle());
    isRaidTimeUp = true;
    enter(BikeSceneState::RaidTimeUp);
}

void BikeScene::updateRaidTimeUp()
{
    leaveRaidRoom();
    releaseBattleAnimation();
    showLoseDialog(false);
}

}
