/*
 * Takes a run whose hp is gone from the lose screen to the state that waits for the next scene.
 * showLoseDialog stops the ride, saves the run and puts up a screen whose buttons retry, continue
 * or give up. Giving up leaves the room, sends the quest end as a loss and passes a possible raid
 * rescue and duel notice on the way to enterGaveUpRoad, while training makes its answer locally.
 * endScreen holds the lose screen first and the rescue dialog later, so a callback takes it out of
 * the field before closing it.
 */
#include "game/battle/scene/BikeScene.h"

#include "game/assets/AssetFileUtils.h"
#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/SpecialSkillAnimLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/isRaidTimeOver.h"
#include "game/battle/scene/EndScreens.h"
#include "game/battle/scene/end/battleCalls.h"
#include "game/battle/scene/run/saveRun.h"
#include "game/battle/scene/shared/roomReports.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sdk/Analytics.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"
#include "game/screens/raid/RaidRescueDialog.h"
#include "game/screens/results/LoseDialogLayer.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/events/EventPointManager.h"

namespace korvan {

namespace {

using enum BikeSceneState;

// The key of what a player who gives a duel up must be told; "" for nothing.
std::string findDuelNotice(const JsonPtr& endAnswer)
{
    if (!LazyJSON::getBoolByPath(endAnswer.get(), "dp_active_flag"))
        return "bike_bike_result_death_party_end_6";
    // The host number becomes part of the key: a host of 2 asks for
    // "bike_bike_result_death_party_end_7_2", so the text table needs an entry for each host
    // value.
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    if (duel && duel->getMatchingStatus() == DeathPartyCurrent::CALLED_OFF)
        return "bike_bike_result_death_party_end_7_" + std::to_string(duel->getHost());
    return "";
}

}

// Does nothing while hp is left or a lose state is on. A multiplay quest never enters LoseDialog
// here, so isMultiLoseDialogShown is what keeps a second call from putting up another screen.
void BikeScene::showLoseDialogIfKenroIsDead()
{
    if (battle.getHp() > 0 || sceneIsLoseState())
        return;

    putCurrentActionBack();
    releaseBattleAnimation();
    if (battle.isSharedRun() && !isMultiLoseDialogShown)
        enter(Idle);
    if (quest->isRaid()) {
        leaveRaidRoom();
        // Set by a death here and by giving up below, so true does not prove that the raid's clock
        // has run out.
        isRaidTimeUp = true;
    }
    if (!isMultiLoseDialogShown)
        showLoseDialog(false);
}

void BikeScene::showLoseDialog(bool isResumed)
{
    stories.remove();
    if (quest->isMultiplay())
        PhotonManager::getInstance()->sendTopInfo(TopInfoType::LOSE);
    else
        battle.setRecordingTime(false);
    loseTimer = 0;
    actionController->stopBikeSound();
    if (BikeScore* score = battle.getBikeScore()) {
        score->setGaveUp(true);
        score->freezeScore();
    }

    // A run saved in SendingContinue stopped between asking for the continue and hearing the
    // answer, so that is settled before a choice is offered again. The saved state has to be read
    // before saveBikeState saves the run anew.
    if (isResumed && !battle.getIsTrainingMode() && battle.getSavedBikeSceneState() == SendingContinue)
        return checkInterruptedContinue();
    saveBikeState(run);
    showLoseDialogLayer(isResumed);
}

void BikeScene::showLoseDialogLayer(bool isResumed)
{
    // A multiplay quest keeps its state and marks the screen by a flag, with the stamp button
    // forced on until the player gives up.
    if (quest->isMultiplay()) {
        isMultiLoseDialogShown = true;
        battle.setIsForceEnableStampButton(true);
    } else {
        enter(LoseDialog);
    }

    const LoseScreen screen = describeLoseScreen(isResumed);
    if (const auto& sounds = quest->getSoundProxy(); sounds && screen.playsAnimation && !screen.isTimeUp) {
        if (quest->isRaid())
            sounds->playRaidLose();
        else if (!screen.isTraining)
            sounds->playLose();
    }

    // The old screen must leave the scene before endScreen is overwritten, or it would stay
    // visible with no field left to remove it by.
    if (endScreen)
        endScreen->removeFromParent();
    endScreen = LoseDialogLayer::create(assetToken, screen);
    addChild(endScreen, BattleLayers::LOSE_SCREEN);
}

LoseScreen BikeScene::describeLoseScreen(bool isResumed)
{
    // A limit of 0 means no limit. The fraction of the played time is cut off: with a limit of 90,
    // 90.4 becomes 90 and counts as time up, while 89.9 becomes 89 and does not.
    const int limit = battle.getTimeLimit();
    LoseScreen screen{
        .isTimeUp = limit > 0 && static_cast<int>(battle.getTotalPlayLimitTime()) == limit,
        .canContinue = quest->canContinue(),
        .isTraining = battle.getIsTrainingMode(),
        .onRetryTraining = answeringLoseScreen([this] { retryTrainingMode(); }),
        .turnOffMonitor = whileAlive(this, [this] { layers.hudEffect->playTurnOffMonitorEffect(); }),
        .blackOutBackground = whileAlive(this, [this] { layers.hudEffect->blackOutBgLayer(); }),
    };
    // isTimeUp is copied into the callback, because screen is a local that is gone when the button
    // is pressed.
    screen.onGiveUp = answeringLoseScreen([this, isTimeUp = screen.isTimeUp] {
        if (isTimeUp)
            battle.resetDeckOnQuestEnd();
        else
            stopAllQav();
        battle.setIsForceEnableStampButton(false);
        if (battle.getIsTrainingMode())
            gaveUpTrainingMode();
        else
            sendQuestGaveUpRequest(false);
    });

    // This early return leaves onContinue and freeContinueMessage unset for a raid that still has
    // time.
    if (quest->isRaid() && !screen.isTimeUp) {
        screen.playsAnimation = battle.getHp() <= 0;
        return screen;
    }
    // A fresh loss plays the animation. A resumed one plays it just for a quest that is not
    // multiplay and whose time is not up.
    screen.playsAnimation = !isResumed || !(screen.isTimeUp || quest->isMultiplay());
    // Once time is up the free continue is ignored, so onContinue then goes through
    // sendQuestRetryRequest.
    const auto free = screen.isTimeUp ? nullptr : quest->getQuestMaster()->getQuestFreeContinueMaster();
    if (free && !screen.isTraining)
        screen.freeContinueMessage = free->getDescription(battle.getContinueCount());
    screen.onContinue =
        answeringLoseScreen([this, free] { free ? retryQuestFreeContinue() : sendQuestRetryRequest(); });
    return screen;
}

// Only the first answer counts, and it takes the screen away.
SceneBase::Callback BikeScene::answeringLoseScreen(Callback answer)
{
    return whileAlive(this, [this, answer] {
        // Emptying the field first makes a second press find null, and lets the answer put up a
        // new screen. The local pointer keeps the removed screen alive while its own callback is
        // still running.
        const auto screen = std::exchange(endScreen, nullptr);
        if (!screen)
            return;
        screen->removeFromParent();
        answer();
    });
}

void BikeScene::sendQuestGaveUpRequest(bool offersRescue)
{
    layers.hud->fadeOutMenuButton();
    quest->isRaid() ? leaveRaidRoom() : dissconnectPhoton();
    PhotonManager::getInstance()->setState(PhotonState::IDLE);
    isRaidTimeUp = true;
    enter(SendingGaveUp);
    sendQuestEndApiRequest(this, false, [this, offersRescue](GameServerRequest& request) {
        TDCCMission::onFailed(quest->getQuestId(), "Dead");
        if (offersRescue && battle.getIsRaidHost())
            offerRaidRescue(request.getResponse());
        else
            goToGaveUpNextScene(request.getResponse());
    });
}

// Saying no, saying yes without a target and closing the success notice all meet in goOn, which
// still has the end's answer to go on with.
void BikeScene::offerRaidRescue(const JsonPtr& endAnswer)
{
    const Callback goOn = whileAlive(this, [this, endAnswer] {
        if (auto* dialog = dynamic_cast<AbsDialog*>(std::exchange(endScreen, nullptr).get()))
            dialog->dismiss();
        goToGaveUpNextScene(endAnswer);
    });
    const Callback onSent = whileAlive(this, [this, goOn] {
        // Time may run out while the rescue request is on its way; the success notice is then
        // skipped.
        if (isRaidTimeOver(battle))
            return goOn();
        // Hidden, not dismissed: the dialog stays in endScreen until goOn takes it out and
        // dismisses it.
        endScreen->setVisible(false);
        CommonDialog::showNotice(tableText("dialog_success_raid_rescue"), goOn);
    });

    const auto dialog = RaidRescueDialog::create(assetToken, false);
    // asking is a plain pointer, since a counted one inside the dialog's own callback would keep
    // the dialog alive for good.
    dialog->setYesCallback([asking = dialog.get(), raidId = quest->getRaidId(), goOn, onSent] {
        if (asking->getRescueTarget().empty())
            goOn();
        else
            asking->sendRescueRequest(raidId, onSent);
    });
    dialog->setNoCallback(goOn);
    // Without an answer goOn would never run and the scene would stay in SendingGaveUp.
    dialog->setAndroidBackButtonEnabled(false);
    endScreen = dialog;
    dialog->show();
}

void BikeScene::goToGaveUpNextScene(const JsonPtr& endAnswer)
{
    EventPointManager::getInstance()->onAfterQuestEnd();
    const std::string notice = battle.isDeathParty() ? findDuelNotice(endAnswer) : "";
    if (notice.empty())
        enterGaveUpRoad();
    else
        CommonDialog::showNotice(tableText(notice), whileAlive(this, [this] { enterGaveUpRoad(); }));
}

void BikeScene::gaveUpTrainingMode()
{
    layers.hud->fadeOutMenuButton();
    const BikeScore* score = battle.getBikeScore();
    // A retired run keeps its score if the quest has no ranking or if the ranking accepts retired
    // runs. The score is read before deleteData clears the battle.
    const auto& ranking = quest->getRankingMaster();
    if (score && (!ranking || ranking->getEnableRetireScoring()))
        quest->setQuestEndTrainingResponseFromScore(score->getFinalScore());
    else
        quest->setQuestEndTrainingResponse();
    battle.deleteData();
    enterGaveUpRoad();
}

void BikeScene::enterGaveUpRoad()
{
    AssetFileUtils::resumeAssetDownload();
    layers.specialSkill->cancelCutIn();
    enter(GaveUpWaitingForNextScene);
}

}
