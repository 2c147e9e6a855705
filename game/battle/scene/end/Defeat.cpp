/*
 * Ends the fight when the party is beaten or the time is up, and asks the player how to go on. The
 * way leads from showLoseDialog, which halts the ride and the score, to a LoseScreen whose
 * callbacks hand over to Continue or GaveUpRoad. Outside a room the run waits in the LoseDialog
 * state; in a room that state is not entered, and isShownInRoom remembers that the screen is up. A
 * resumed run may skip the question, if its saved state shows that it was already answered.
 */
#include "game/battle/scene/end/Defeat.h"

#include "game/app/SceneBase.h"
#include "game/battle/hud/BikeColorBlinkLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeTypographyLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/scene/BattleRun.h"
#include "game/battle/scene/EndScreens.h"
#include "game/battle/scene/end/Continue.h"
#include "game/battle/scene/end/GaveUpRoad.h"
#include "game/battle/scene/fight/ActionPlayer.h"
#include "game/battle/scene/run/BattleStories.h"
#include "game/battle/scene/run/saveRun.h"
#include "game/battle/scene/shared/RaidTime.h"
#include "game/battle/scene/shared/roomReports.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/master/quests/QuestMaster.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"
#include "game/screens/results/LoseDialogLayer.h"

namespace korvan {

using enum BikeSceneState;

Defeat::Defeat(BattleRun& run, BattleStories& stories, ActionPlayer& actions, RaidTime& raidTime,
    GaveUpRoad& gaveUpRoad, Continue& continuing)
    : run(run)
    , stories(stories)
    , actions(actions)
    , raidTime(raidTime)
    , gaveUpRoad(gaveUpRoad)
    , continuing(continuing)
{
}

Defeat::~Defeat() = default;

void Defeat::updateHud()
{
    // The step is taken off before the test, so the frame that uses up the time draws nothing:
    // with steps of 0.5 from 2 seconds, three frames are updated and the fourth returns.
    hudSecondsLeft -= run.step;
    if (hudSecondsLeft <= 0)
        return;
    run.layers.typography->hideFeverModeAnimation();
    run.layers.action->getBikeNode()->setCollisionBlinking(false);
    run.layers.updateHud(run.step);
    run.layers.colorBlink->updateColorBlinkLayer(run.step);
}

void Defeat::updateRaidTimeUp()
{
    actions.drop(); // the room still hears of what it has dealt
    leaveRaidRoom();
    showLoseDialog(false);
}

void Defeat::showLoseDialogIfKenroIsDead()
{
    // Once the run counts as lost, the screen is not raised again on later calls. In a room
    // isShownInRoom does that work, in the tests below.
    if (run.battle.getHp() > 0 || run.isLost())
        return;

    actions.drop();
    // Done just before the screen first appears. Later calls must leave the state alone, as the
    // others' fight goes on behind the screen.
    if (run.battle.isSharedRun() && !isShownInRoom)
        run.enter(Idle);
    if (run.quest->isRaid()) {
        leaveRaidRoom();
        raidTime.stop();
    }
    if (!isShownInRoom)
        showLoseDialog(false);
}

void Defeat::showLoseDialog(bool isResumed)
{
    stories.remove();
    // In a room the others ride on, so the clock is left running and they are told of the loss
    // instead.
    if (run.quest->isMultiplay())
        PhotonManager::getInstance()->sendTopInfo(TopInfoType::LOSE);
    else
        run.battle.setRecordingTime(false);
    hudSecondsLeft = LAST_HUD_SECONDS;
    run.ride->stopBikeSound();
    if (BikeScore* score = run.battle.getBikeScore()) {
        score->setGaveUp(true);
        score->freezeScore();
    }

    // The player had already given up before the restart, so the question is not put again. HP
    // left over means that it was done from the pause menu, which retire repeats in full.
    if (isResumed && run.battle.getSavedBikeSceneState() == SendingGaveUp)
        return run.battle.getHp() > 0 ? gaveUpRoad.retire() : gaveUpRoad.giveUp(false);
    // A training is left out because its continue is granted without the server, which therefore
    // has nothing to tell; the player is asked anew.
    if (isResumed && !run.battle.getIsTrainingMode() && run.battle.getSavedBikeSceneState() == SendingContinue)
        return continuing.checkInterruptedContinue([this] {
            // Shown before it is saved, unlike below: checkInterruptedContinue has put the run
            // into SendingContinue, and showing the screen outside a room moves it on to
            // LoseDialog.
            showLoseDialogLayer(true);
            saveBikeState(run);
        });
    saveBikeState(run);
    showLoseDialogLayer(isResumed);
}

void Defeat::showLoseDialogLayer(bool isResumed)
{
    if (run.quest->isMultiplay()) {
        isShownInRoom = true;
        run.battle.setIsForceEnableStampButton(true);
    } else {
        run.enter(LoseDialog);
    }

    const LoseScreen screen = describeLoseScreen(isResumed);
    // A time-up makes no losing sound here, nor does a training outside a raid.
    if (const auto& sounds = run.quest->getSoundProxy(); sounds && screen.playsAnimation && !screen.isTimeUp) {
        if (run.quest->isRaid())
            sounds->playRaidLose();
        else if (!screen.isTraining)
            sounds->playLose();
    }

    if (layer)
        layer->removeFromParent();
    layer = LoseDialogLayer::create(run.token, screen);
    run.scene.addChild(layer, BattleLayers::LOSE_SCREEN);
}

LoseScreen Defeat::describeLoseScreen(bool isResumed)
{
    const int limit = run.battle.getTimeLimit();
    // The cast cuts off the fraction: with a limit of 180, a played time of 180.4 counts as time
    // up and 179.9 does not. A limit of 0 means that there is none.
    LoseScreen screen{
        .isTimeUp = limit > 0 && static_cast<int>(run.battle.getTotalPlayLimitTime()) == limit,
        .canContinue = run.quest->canContinue(),
        .isTraining = run.battle.getIsTrainingMode(),
        .onRetryTraining = answeringLoseScreen([this] { rideOn(&Continue::retryTrainingMode); }),
        .turnOffMonitor = whileAlive(&run.scene, [this] { turnOffMonitor(); }),
        .blackOutBackground = whileAlive(&run.scene, [this] { run.layers.hudEffect->blackOutBgLayer(); }),
    };
    // Noted and saved before anything else, so that a restart carries on with giving up instead of
    // asking again.
    screen.onGiveUp = answeringLoseScreen([this, isTimeUp = screen.isTimeUp] {
        gaveUpRoad.noteGivenUp();
        if (isTimeUp)
            run.battle.resetDeckOnQuestEnd();
        else
            gaveUpRoad.stopAllQav();
        run.battle.setIsForceEnableStampButton(false);
        gaveUpRoad.giveUp(false);
    });

    // Returning here leaves onContinue empty, so this screen offers no way to ride on. With HP
    // left, as when the raid's own time has run out, it also appears without its animation.
    if (run.quest->isRaid() && !screen.isTimeUp) {
        screen.playsAnimation = run.battle.getHp() <= 0;
        return screen;
    }
    // The animation is skipped just for a resumed screen that is a time-up or in a room; a resumed
    // plain loss plays it again.
    screen.playsAnimation = !isResumed || !(screen.isTimeUp || run.quest->isMultiplay());
    // At a time-up the free continue is passed over, so riding on goes through the paid request
    // even in a quest that has free ones.
    const auto free = screen.isTimeUp ? nullptr : run.quest->getQuestMaster()->getQuestFreeContinueMaster();
    if (free && !screen.isTraining)
        screen.freeContinueMessage = free->getDescription(run.battle.getContinueCount());
    screen.onContinue = answeringLoseScreen(
        [this, free] { rideOn(free ? &Continue::retryQuestFreeContinue : &Continue::sendQuestRetryRequest); });
    return screen;
}

void Defeat::turnOffMonitor()
{
    run.layers.hudEffect->playTurnOffMonitorEffect();
    hudSecondsLeft = LAST_HUD_SECONDS; // the clock belongs to it
}

// Only the first answer counts, and it takes the screen away.
Defeat::Callback Defeat::answeringLoseScreen(Callback answer)
{
    return whileAlive(&run.scene, [this, answer] {
        // The screen is let go of before the answer runs. A second tap then finds nothing to
        // answer, and a new screen that the answer may raise is not mistaken for this one.
        const auto answered = std::exchange(layer, nullptr);
        if (!answered)
            return;
        answered->removeFromParent();
        answer();
    });
}

void Defeat::rideOn(void (Continue::*byMeans)())
{
    // Clearing the flag lets showLoseDialogIfKenroIsDead raise the screen again at the next
    // defeat.
    if (std::exchange(isShownInRoom, false)) {
        run.battle.setIsForceEnableStampButton(false);
        PhotonManager::getInstance()->sendTopInfo(TopInfoType::CONTINUE);
    }
    (continuing.*byMeans)();
}

}
