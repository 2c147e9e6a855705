/*
 * Runs the scene's frame. The time step is scaled first, then whatever claims the frame for itself
 * is served, then the ride and the layers move, and only after them the handler of the current
 * state. Handlers lead from state to state through a table that also gives each its wait and its
 * name for the log. An early return anywhere along this path leaves the later stages standing
 * still for the frame, which is how pauses, cut-ins and lessons stop the run.
 */
#include "game/battle/scene/BikeScene.h"

#include "game/battle/hud/BikeColorBlinkLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeRemoteUnitLayer.h"
#include "game/battle/hud/BikeTypographyLayer.h"
#include "game/battle/hud/SpecialSkillAnimLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/rules/BattleScript.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/scene/run/battleMusic.h"
#include "game/battle/scene/run/saveRun.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/net/telemetry/LoggerManager.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

namespace {

using enum BikeSceneState;

// On a wide display the bike would ride in from inside the picture, so the run starts this far on.
constexpr float HEAD_START = 0.5f;

}

// Once a state has lasted its wait, its handler runs in every frame. One without a handler is left by a callback.
struct BikeScene::StateRow {
    std::string_view tag;
    void (*handler)(BikeScene&) = nullptr;
    // The timer must go past this. With -1 a timer of 0 is enough, so the handler runs from the
    // first frame; with 3, a timer of exactly 3 still waits.
    float wait = -1;
};

const BikeScene::StateRow& BikeScene::getStateRow(BikeSceneState state)
{
    using Scene = BikeScene;
    // Indexed by the state's value, so the rows must keep the order of the enum. The assertion
    // below notices a missing or extra row, but not two that are swapped.
    static constexpr StateRow STATES[] = {
        { "Unknown" }, { "FirstTutorialParts" }, { "QuestStartNovel" }, { "SoulNovel" },
        { "BattleSign", [](Scene& scene) { scene.updateBattleSign(); }, 2.5f },
        { "BossWarning", [](Scene& scene) { scene.updateBossWarning(); }, 3 }, { "ShowLeaderUnitTutorial" },
        { "ShowEnemy", [](Scene& scene) { scene.playEnemyNovel(); }, 2.5f },
        { "WaitForEnemyNovel", [](Scene& scene) { scene.updateWaitForEnemyNovel(); }, 1 },
        { "WaitForBattle", [](Scene& scene) { scene.waiting.update(scene.realStep); } }, { "EnemyNovel" },
        { "Idle", [](Scene& scene) { scene.updateIdleState(); } }, { "AnimationPoisonDead" },
        { "AnimationUnit", [](Scene& scene) { scene.updateAnimationUnit(); } }, { "AnimationEnemy" },
        { "ChangingToCloseMode", [](Scene& scene) { scene.distance.updateChange(); } },
        { "ChangingToDistanceMode_JumpUp", [](Scene& scene) { scene.distance.updateJumpUp(); } },
        { "ChangingToDistanceMode_MoveDown", [](Scene& scene) { scene.distance.updateChange(); } },
        { "WinBeforeAnimation", [](Scene& scene) { scene.updateWinBeforeAnimationState(); }, 0.5f },
        { "WinAnimation", [](Scene& scene) { scene.updateWinAnimationState(); }, 3 },
        { "WaitForBattleAfterNovel", [](Scene& scene) { scene.updateWaitForBattleAfterNovel(); }, 1 },
        { "BattleAfterNovel" }, { "QuestCleared" }, { "SendingTutorialAPI" }, { "SendingQuestCleared" },
        { "WaitForRemotePlayerQuestCleared", [](Scene& scene) { scene.waiting.update(scene.realStep); } }, { "Result" },
        { "", [](Scene& scene) { scene.defeat.updateRaidTimeUp(); }, 3 }, // RaidTimeUp
        { "LoseDialog" }, { "SendingContinue" }, { "SendingGaveUp" },
        { "GaveUpWaitingForNextScene", [](Scene& scene) { scene.gaveUpRoad.updateGaveUpWaitingForNextScene(); }, 0.5f },
        { "GaveUpToNextNovelScene" },
        { "WaitingForStrongSupporterNovelScene",
            [](Scene& scene) { scene.gaveUpRoad.updateWaitingForStrongSupporterNovelScene(); }, 0.5f },
        { "StrongSupporterNovelScene" }, { "GaveUpToNextScene" },
        { "", [](Scene& scene) { scene.updateWaitForContinueNovel(); }, 1 }, // WaitForContinueNovel
        { "" }, // ContinueNovel
    };
    static_assert(std::size(STATES) == size_t(ContinueNovel) + 1);
    // A value outside the table gets the last row, which has no handler, so nothing is run for it.
    return STATES[size_t(state) < std::size(STATES) ? size_t(state) : size_t(ContinueNovel)];
}

std::string_view BikeScene::getStateTag(BikeSceneState state)
{
    return getStateRow(state).tag;
}

void BikeScene::onEnter()
{
    if (firstUpdatePending)
        firstUpdate(HEAD_START);
    SceneBase::onEnter();
}

// Serves as the whole first frame: ride and layers move, but no handler runs and the state's timer
// doesn't count. Whichever comes first, onEnter or update, calls it and clears the flag, so the
// head start is given once.
void BikeScene::firstUpdate(float dt)
{
    firstUpdatePending = false;
    actionController->updateActionController(dt, sceneState);
    layers.update(dt);
}

void BikeScene::update(float dt)
{
    // A first frame of 0.02 seconds moves the ride by 0.52.
    if (firstUpdatePending)
        return firstUpdate(dt + HEAD_START);

    BikeLoggerManager::getInstance()->checkBikeSceneUpdateDeltaReferenceValue(dt);
    LoggerManager::getInstance()->loggerUpdate(LoggerManager::QUEST_FPS_RATIO, dt);
    // Compares with the state seen at the last logged frame, so two changes within one frame
    // appear as a single step from the first state to the third.
    if (const auto logged = std::exchange(lastLoggedState, sceneState); logged != sceneState)
        logRide(BikeLogTag::BATTLE_STATE, Time::getInstance()->getCurrentTime(), getStateTag(logged),
            getStateTag(sceneState));

    realStep = dt;
    // A full stop leaves step at its old value; only realStep is fresh.
    if (updateRate == 0)
        return actionController->stopBikeSound();
    const float rate = getUpdateRate();
    followRateWithMusic(rate);
    // At a rate of 0.5, a frame of 0.02 seconds gives a step of 0.01. What must keep real time,
    // such as the wait for the room, takes realStep instead.
    step = dt * rate;

    // Comes before anything that can hold the frame, so the room is still served during a pause or
    // a cut-in. The remote units do stop for a pause.
    if (battle.isSharedRun()) {
        if (layers.remoteUnit && !pause.isShown())
            layers.remoteUnit->updateRemoteUnitLayer(step);
        room.update(step);
    }
    if (holdFrame() || !updateRideAndLayers())
        return;
    updateState();
    // Asked after updateState, whose handler may just have changed the state.
    if (sceneState == WaitForContinueNovel || sceneState == ContinueNovel)
        return;
    if (!sceneIsLoseState()) {
        updateBattleAnimation();
        updateTimeLimit();
    }
    serveRequestsOfBattleState();
}

float BikeScene::getUpdateRate() const
{
    const auto& field = battle.getFieldBuff();
    const bool isSlow = field && field->getFieldType() == FieldBuffType::SLOW;
    // The field's value multiplies the rate, and a negative one counts as 0, so time can stand
    // still but not run backwards.
    return isSlow ? updateRate * std::max(field->getValue(), 0.f) : updateRate;
}

// Whoever slows the run down from outside does so with the music, too.
void BikeScene::followRateWithMusic(float rate) const
{
    auto* music = BgmEngine::getInstance();
    if (music->getSpeed() > 0 && music->getSpeed() != rate && updateRate == 1)
        music->changeSpeed(rate);
}

// Steps whatever has the frame to itself: a pause, a cut-in or the shock of a hit. False when nothing has.
bool BikeScene::holdFrame()
{
    if (sceneState == RaidTimeUp) {
        layers.typography->updateTypographyLayer(step);
        updateState();
        return true;
    }
    // The raid's clock is asked first, so it is stepped even while the pause menu is shown. When
    // it returns false, the frame ends here.
    if ((quest->isRaid() && !raidTime.update(step, realStep)) || pause.isShown())
        return true;

    // Read before the cut-in's own step, so the frame in which it ends is still held and the ride
    // goes on in the next one.
    const bool isCutInActive = layers.specialSkill->isCutInActive();
    layers.specialSkill->updateSpecialSkillLayer(step);
    if (isCutInActive && !sceneIsLoseState())
        return true;

    layers.action->updateTrapHitEffect(step);
    return events.holdForHit(step);
}

// False while a script holds the frame.
bool BikeScene::updateRideAndLayers()
{
    // After a defeat alone, only the defeat moves on, while ride and layers stay as they are. The
    // true lets the state's handler run all the same.
    if (sceneIsLoseState() && !quest->isMultiplay()) {
        defeat.update(step);
        return true;
    }

    // A player who has fallen in a room no longer rides, but the layers below go on, so the fight
    // of the others stays visible. The ride's controller is stepped again once the battle is
    // clear.
    if (!sceneIsLoseState() && !defeat.getIsShownInRoom()) {
        if (!updateRide())
            return false;
    } else if (battle.isClear()) {
        actionController->updateActionController(step, sceneState);
    }
    distance.updateShadow(step);
    layers.update(step);
    return true;
}

bool BikeScene::updateRide()
{
    // Touches are followed before the script is asked, so their state stays current even while a
    // lesson holds the frame.
    actionController->updateActionControllerTouchState(step);
    if (!BattleScript::ofRun().onFrame(step))
        return false;

    if (!isRideHeldByAction() && !events.getIsRideStopped()) {
        actionController->updateActionController(step, sceneState);
        events.update(step);
        // A gravitational field can end the run before the ride's step, which then starts the engine again.
        if (battle.getHp() <= 0)
            actionController->stopBikeSound();
    }
    return true;
}

void BikeScene::updateState()
{
    const StateRow& row = getStateRow(sceneState);
    // Counts scaled time: at half speed, a wait of 3 lasts 6 real seconds. Frames that are held
    // before this point don't count.
    stateTimer += step;
    if (row.handler && stateTimer > row.wait)
        row.handler(*this);
}

void BikeScene::updateTimeLimit()
{
    const auto limit = static_cast<float>(battle.getTimeLimit());
    // A limit of 0 means that the battle has none.
    if (limit == 0)
        return;
    if (battle.shouldShowTimeLimitCountDown())
        layers.hudEffect->playCountDown();
    if (battle.getTotalPlayLimitTime() < limit)
        return;
    // An overshoot is cut back to the limit: with a limit of 60, a total of 60.02 becomes 60. The
    // hit points must be 0 before the defeat is asked to look at them.
    battle.setTotalPlayLimitTime(limit);
    battle.setHp(0);
    defeat.showLoseDialogIfKenroIsDead();
}

void BikeScene::serveRequestsOfBattleState()
{
    if (!battle.enemyIsAlive())
        battle.setEnemyWaitCountOnRetry(-1);
    layers.hud->updateMiruChan();
    if (battle.getRequireToUpdateBgm())
        playBattleBgm(run);
    if (battle.getRequiresSave()) {
        saveUnlessRanking(run);
        // Cleared after the save, so one request leads to one save and not to another in every
        // frame.
        battle.setRequiresSave(false);
    }
}

void BikeScene::updateBattleSign()
{
    playBattleBgm(run);
    actionController->requestToReleaseFloating();
    playInitializeEnemy();
}

void BikeScene::updateBossWarning()
{
    // A run resumed in the middle of a battle skips the unit's entrance and goes straight to the
    // enemy.
    if (isResumedInBattle)
        updateBattleSign();
    else
        showUnitForBattle();
}

void BikeScene::updateWinBeforeAnimationState()
{
    // The state is kept, so this is asked again in each frame until the lose animation is over.
    if (quest->isMultiplay() && battle.getIsPlayingLoseAnimation())
        return;

    // Clock and score are stopped here, ahead of the save below, so nothing is added to them after
    // the last win.
    if (battle.isLastBattle()) {
        layers.sound->setIsQuestClear(true);
        battle.setRecordingTime(false);
        layers.hud->fadeOutMenuButton();
        layers.typography->showCongratulationsAnimation();
        if (BikeScore* score = battle.getBikeScore())
            score->freezeScore();
    } else {
        layers.typography->showWinAnimation();
    }
    // Also the last win is saved, so that no restart takes it away.
    saveUnlessRanking(run);
    enter(WinAnimation);
}

void BikeScene::updateWinAnimationState()
{
    // Between battles the story waits for flat road and is tried again in each frame; after the
    // last battle it starts wherever the bike is.
    if (battle.isLastBattle() || actionController->mapIsFlatten())
        playBattleAfterNovel();
}

}
