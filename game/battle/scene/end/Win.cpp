/*
 * Leads a cleared quest from the clear animation to the next scene, each step starting the
 * following one from its callback. The deck and score are settled first, then a tutorial lesson
 * and the quest end are sent one after the other, while training fills in its answer without the
 * server. A multiplay quest shares its end and polls until the others have theirs. The paths meet
 * in showResultScreen, and closeWithBlackBars hides the scene before it is changed.
 */
#include "game/battle/scene/BikeScene.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/app/freeUnusedPictures.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeNode.h"
#include "game/battle/hud/BikeTypographyLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/scene/BikeNextScene.h"
#include "game/battle/scene/EndScreens.h"
#include "game/battle/scene/end/battleCalls.h"
#include "game/battle/scene/shared/roomReports.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/master/events/rankings/RankingRewardRow.h"
#include "game/net/GameServerRequest.h"
#include "game/net/telemetry/LoggerManager.h"
#include "game/platform/notifications/LocalNotificationUtil.h"
#include "game/platform/notifications/PushNotification.h"
#include "game/platform/sdk/Analytics.h"
#include "game/screens/results/BattleResultScene.h"
#include "game/screens/results/BikeBattleResultLayer.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/events/EventPointManager.h"

namespace korvan {

namespace {

using enum BikeSceneState;

// The bars come in this far, wait for the bike to drive off, and close.
constexpr float BARS_FIRST_MOVE = 120;
// Used for the bars' first move, for their pause and, doubled, for the scene's own wait, so that
// all three stay in step.
constexpr float BARS_BEAT = 0.5f;
constexpr float BARS_CLOSING_SECONDS = 1;

// Belongs after the server has accepted the end, because it reports the quest as completed and the
// ranking rewards as received. Rewards without hc are passed over.
void announceClear(const BikeQuest& quest)
{
    for (const auto& reward : quest.getRankingRewards()) {
        if (reward->getHc() > 0)
            TDCCVirtualCurrency::onReward(static_cast<double>(reward->getHc()), "ranking");
    }
    TDCCMission::onCompleted(quest.getQuestId());
    LocalNotificationUtil::getInstance()->updateStaminaNotification();
    // Limited to the first clear, so that playing this quest again does not subscribe once more.
    if (quest.isFirstClear() && quest.getQuestId() == UserData::MAIN_SCENARIO_CHAPTER_3_LAST_QUEST_ID)
        PushNotification::subscribeClearedChannel();
}

// `direction` is 1 for the bar that rises from below.
void addBar(engine::Node& scene, float direction)
{
    using namespace engine::actions;
    // On a screen 640 high the lower bar starts at -640, rises 120 to -520, pauses, then rises 320
    // - 120 = 200 to -320. A layer of screen height then reaches up to the middle. With direction
    // -1 the signs turn round and the upper bar comes down to 320.
    const float height = engine::visibleSize().height;
    auto bar = engine::ColorLayer::create({ 0, 0, 0, 255 });
    bar->setPosition({ 0, -direction * height });
    bar->runAction(sequence({ moveBy(BARS_BEAT, { 0, direction * BARS_FIRST_MOVE }), delay(BARS_BEAT),
        easeExponentialIn(moveBy(BARS_CLOSING_SECONDS, { 0, direction * (height / 2 - BARS_FIRST_MOVE) })) }));
    scene.addChild(bar, BattleLayers::BARS);
}

}

void BikeScene::playQuestCleared()
{
    enter(QuestCleared);
    layers.typography->showBattleClearAnimation([this] { onBattleClearShown(); });
}

void BikeScene::onBattleClearShown()
{
    actionController->setEndingMode(true);
    battle.resetDeckOnQuestEnd();
    // Frozen before training reads the final score, so nothing ridden after the clear counts.
    if (BikeScore* score = battle.getBikeScore())
        score->freezeScore();
    if (battle.getIsTrainingMode())
        return clearedTrainingMode();
    // Training has already returned, so a training run reports no lesson.
    if (!tutorialContent)
        return sendQuestClearedRequest();

    enter(SendingTutorialAPI);
    // The quest end goes out from the lesson's answer, so the two requests never overlap. Clearing
    // tutorialContent marks the lesson as done.
    const auto onLessonReported = [this](const auto&) {
        tutorialContent = nullptr;
        completeLocalTutorial();
        sendQuestClearedRequest();
    };
    sendTutorialAPI("", whileAlive(this, onLessonReported), false);
}

void BikeScene::sendQuestClearedRequest()
{
    // Just the raid room is left here. A multiplay quest still needs its connection to share its
    // end and to hear of the others'.
    if (quest->isRaid()) {
        leaveRaidRoom();
        PhotonManager::getInstance()->setState(PhotonState::IDLE);
    }
    enter(SendingQuestCleared);
    sendQuestEndApiRequest(this, true, [this](GameServerRequest& request) { afterSendQuestClearedRequest(request); });
}

void BikeScene::afterSendQuestClearedRequest(GameServerRequest& request)
{
    const JsonPtr& answer = request.getResponse();
    announceClear(*quest);
    // This notice leads straight to the result, past the event points and the waiting below.
    if (battle.isDeathParty() && !LazyJSON::getBoolByPath(answer.get(), "dp_active_flag"))
        return CommonDialog::showNotice(
            tableText("bike_bike_result_death_party_end_6"), whileAlive(this, [this] { showResultScreen(); }));

    auto* points = EventPointManager::getInstance();
    // json_object_get returns a borrowed reference that belongs to the answer, or null if the key
    // is absent.
    points->pushEventPointReward(json::share(json_object_get(answer.get(), "event_point_reward_master_ids")));
    points->onAfterQuestEnd();
    if (!quest->isMultiplay())
        return showResultScreen();

    showWaitingLayer();
    shareQuestEnd(answer);
    enter(WaitForRemotePlayerQuestCleared);
}

// Enters the same state as a real quest end although nothing is sent, and fills in the response
// that the result is shown from. deleteData comes after the score has been read.
void BikeScene::clearedTrainingMode()
{
    enter(SendingQuestCleared);
    if (const BikeScore* score = battle.getBikeScore())
        quest->setQuestEndTrainingResponseFromScore(score->getFinalScore());
    else
        quest->setQuestEndTrainingResponse();
    battle.deleteData();
    showResultScreen();
}

// Meant to be called repeatedly while waiting. It goes on once, because showResultScreen enters
// Result and so ends the waiting state.
void BikeScene::updateWaitForRemotePlayerQuestClearedState()
{
    loseSilentRiders(&PhotonRemotePlayer::isQuestEndReceived);
    if (!PhotonManager::getInstance()->allRemotePlayersFinishedQuestEndApi())
        return;
    dismissWaitingLayer();
    showResultScreen();
}

void BikeScene::showResultScreen()
{
    enter(Result);
    layers.hud->setVisible(false);
    EventPointManager::getInstance()->checkEventPointSchedule();
    LoggerManager::getInstance()->loggerEnd(LoggerManager::QUEST_FPS_RATIO, 0);
    LoggerManager::getInstance()->sendLog(LoggerManager::QUEST_FPS_RATIO, {});
    AssetFileUtils::resumeAssetDownload();

    // Three ways out: the solo result layer, the bars alone for a raid, and BattleResultScene for
    // a multiplay quest.
    if (!quest->isMultiplay()) {
        freeUnusedPictures();
        if (!quest->isRaid())
            return showSoloResult();
        return closeWithBlackBars([this] { BikeNextScene::gotoNextScene(true, isResumedProcess, false); });
    }

    // The room's callbacks are dropped before the scene closes, so that a late message no longer
    // reaches it. The result's users are tidied up before their data is frozen.
    PhotonManager::getInstance()->callbacks = {};
    BattleResultManager::getInstance()->checkAndCleanUpResultUser();
    BattleResultManager::getInstance()->setFreezeData(true);
    logRide(BikeLogTag::BATTLE_END, Time::getInstance()->getCurrentTime());
    // Collected by value now, since the scene opens some seconds later, after the bars.
    const SharedResult result{ quest, battle.getIsTrainingMode(), isResumedProcess, battle.getTotalPlayTime() };
    closeWithBlackBars([this, result] { BattleResultScene::open(*this, result); });
}

void BikeScene::showSoloResult()
{
    // Expects the result still in endScreen, as it is taken out and used without a null check.
    const Callback close = whileAlive(this, [this] {
        std::exchange(endScreen, nullptr)->removeFromParent();
        closeWithBlackBars([this] { goToNextScene(true); });
    });
    AssetNames files;
    BikeBattleResultLayer::getRequiredAssets(files);
    BikeBattleResultLayer::getRequiredContentAssets(files, quest);
    AssetFileUtils::prepareAssets(files, whileAlive(this, [this, close](const AssetToken& token) {
        const auto result = BikeBattleResultLayer::create(token, quest);
        result->setOnDidFinishedAnimation(close);
        endScreen = result;
        addChild(result, BattleLayers::RESULT);
        result->show();
    }));
}

void BikeScene::closeWithBlackBars(Callback onClosed)
{
    using engine::actions::after;
    BikeNode& bike = *layers.action->getBikeNode();
    bike.getInvincibleEffect()->setVisible(false);
    bike.setInvincibleColor(BikeNode::InvincibleColor::Normal);
    bike.getRubMagnetEffect()->setVisible(false);

    addBar(*this, 1);
    addBar(*this, -1);
    // The wait is 2 * 0.5 = 1 second, the bars' first move and pause. They close during the next
    // second while the bike leaves. Even if the bike reports back at once, onClosed runs after 2
    // seconds, when the bars have met.
    runAction(after(2 * BARS_BEAT, [this, onClosed] {
        layers.action->girlsGoToNextAdventure([this, onClosed] { runAction(after(BARS_CLOSING_SECONDS, onClosed)); });
    }));
}

void BikeScene::goToNextScene(bool isWin)
{
    logRide(BikeLogTag::BATTLE_END, Time::getInstance()->getCurrentTime());
    BikeNextScene::gotoNextScene(isWin, isResumedProcess, false);
}

}
