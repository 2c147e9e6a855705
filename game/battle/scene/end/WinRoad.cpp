/*
 * Reports a won ride, shows its result and opens the next scene, working on a BattleRun that it
 * refers to but does not own. Control passes through callbacks: the clear animation, a lesson
 * report if the quest has one, the quest end and its answer. A multiplay quest then leaves the
 * waiting to WaitForOthers, and training skips the requests. All routes join in showResultScreen,
 * which chooses the kind of result, and the black bars close before the scene changes. The run's
 * state is entered anew at the main steps.
 */
#include "game/battle/scene/end/WinRoad.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/app/SceneBase.h"
#include "game/app/freeUnusedPictures.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeTypographyLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/ride/TutorialManager.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/scene/BattleRun.h"
#include "game/battle/scene/BikeNextScene.h"
#include "game/battle/scene/EndScreens.h"
#include "game/battle/scene/end/battleCalls.h"
#include "game/battle/scene/shared/WaitForOthers.h"
#include "game/battle/scene/shared/roomReports.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/master/events/rankings/RankingRewardRow.h"
#include "game/net/GameServerRequest.h"
#include "game/net/telemetry/LoggerManager.h"
#include "game/platform/notifications/LocalNotificationUtil.h"
#include "game/platform/notifications/PushNotification.h"
#include "game/platform/sdk/Analytics.h"
#include "game/screens/results/BattleResultScene.h"
#include "game/screens/results/BikeBattleResultLayer.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/removeAndForget.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/events/EventPointManager.h"

namespace korvan {

namespace {

using enum BikeSceneState;

// The bars come in this far, wait for the bike to drive off, and close.
constexpr float BARS_FIRST_MOVE = 120;
constexpr float BARS_BEAT = 0.5f;
// Also the wait after the bike has left, so a longer closing delays the scene change by as much.
constexpr float BARS_CLOSING_SECONDS = 1;

// Sends the completion and the ranking rewards to analytics, so it must run once for a clear,
// after the server's answer and not on each attempt.
void announceClear(const BikeQuest& quest)
{
    for (const auto& reward : quest.getRankingRewards()) {
        if (reward->getHc() > 0)
            TDCCVirtualCurrency::onReward(static_cast<double>(reward->getHc()), "ranking");
    }
    TDCCMission::onCompleted(quest.getQuestId());
    LocalNotificationUtil::getInstance()->updateStaminaNotification();
    if (quest.isFirstClear() && quest.getQuestId() == UserData::MAIN_SCENARIO_CHAPTER_3_LAST_QUEST_ID)
        PushNotification::subscribeClearedChannel();
}

// `direction` is 1 for the bar that rises from below.
void addBar(engine::Node& scene, float direction)
{
    using namespace engine::actions;
    // With a height of 720 the lower bar goes from -720 to -600, waits, and moves another 360 -
    // 120 = 240 to -360, where its upper edge is at the middle. The upper bar mirrors this from
    // 720 to 360.
    const float height = engine::visibleSize().height;
    auto bar = engine::ColorLayer::create({ 0, 0, 0, 255 });
    bar->setPosition({ 0, -direction * height });
    bar->runAction(sequence({ moveBy(BARS_BEAT, { 0, direction * BARS_FIRST_MOVE }), delay(BARS_BEAT),
        easeExponentialIn(moveBy(BARS_CLOSING_SECONDS, { 0, direction * (height / 2 - BARS_FIRST_MOVE) })) }));
    scene.addChild(bar, BattleLayers::BARS);
}

}

// Both references must outlive this object. Several callbacks capture this but are guarded by the
// life of run.scene, so the object has to live as long as that scene.
WinRoad::WinRoad(BattleRun& run, WaitForOthers& waiting)
    : run(run)
    , waiting(waiting)
{
}

// Defined here because the header only declares BikeBattleResultLayer, and destroying the counted
// pointer can need the complete type.
WinRoad::~WinRoad() = default;

void WinRoad::playQuestCleared()
{
    run.enter(QuestCleared);
    run.layers.typography->showBattleClearAnimation([this] { onBattleClearShown(); });
}

// Settles the ride before anything is sent: the ending mode is on, the deck is reset and the score
// is frozen, so later steps read final values. Training is tested before the lesson and therefore
// never reports one.
void WinRoad::onBattleClearShown()
{
    run.ride->setEndingMode(true);
    run.battle.resetDeckOnQuestEnd();
    if (BikeScore* score = run.battle.getBikeScore())
        score->freezeScore();
    if (run.battle.getIsTrainingMode())
        return clearedTrainingMode();
    if (!TutorialManager::getBikeLesson(run.quest->getQuestId()))
        return sendQuestClearedRequest();

    run.enter(SendingTutorialAPI);
    // A function and not a finished request, because sendBattleCall builds anew on every attempt;
    // a repeated call then carries the tutorial progress of that moment.
    const auto describeLesson = [] {
        auto request = std::make_shared<GameServerRequest>("tutorial/progress");
        request->addParam("current_tutorial_progress", UserData::getInstance()->getTutorialProgress());
        return request;
    };
    // Local progress is completed only after the server has taken the report, and the quest end
    // follows from here, so it cannot overtake the lesson.
    const auto onReported = [this](GameServerRequest&) {
        run.scene.completeLocalTutorial();
        sendQuestClearedRequest();
    };
    sendBattleCall(&run.scene, { .build = describeLesson, .onSuccess = onReported });
}

void WinRoad::sendQuestClearedRequest()
{
    // A raid is done with its room once it is won. A multiplay quest stays connected, as its end
    // is shared with the room after the answer.
    if (run.quest->isRaid()) {
        leaveRaidRoom();
        PhotonManager::getInstance()->setState(PhotonState::IDLE);
    }
    run.enter(SendingQuestCleared);
    sendQuestEndApiRequest(
        &run.scene, true, [this](GameServerRequest& request) { afterSendQuestClearedRequest(request); });
}

// Runs once the server has accepted the end. A duel that is no longer active shows its notice and
// then the result; otherwise the event points are handed on first, and a multiplay quest waits for
// the others.
void WinRoad::afterSendQuestClearedRequest(GameServerRequest& request)
{
    const JsonPtr& answer = request.getResponse();
    announceClear(*run.quest);
    if (run.battle.isDeathParty() && !LazyJSON::getBoolByPath(answer.get(), "dp_active_flag"))
        return CommonDialog::createNotice(nullptr, tableText("bike_bike_result_death_party_end_6"),
            whileAlive(&run.scene, [this] { showResultScreen(); }))
            ->show();

    auto* points = EventPointManager::getInstance();
    // The looked-up value is borrowed from the answer, and is null if the answer lacks the key.
    points->pushEventPointReward(json::share(json_object_get(answer.get(), "event_point_reward_master_ids")));
    points->onAfterQuestEnd();
    if (!run.quest->isMultiplay())
        return showResultScreen();

    // The wait is set up before this player's end is shared, so it is already in place when the
    // others react. Its callback is the way on to the result.
    waiting.begin(run.scene, &PhotonRemotePlayer::isQuestEndReceived, [this] { showResultScreen(); });
    shareQuestEnd(answer);
    run.enter(WaitForRemotePlayerQuestCleared);
}

// Nothing is sent: the quest gets a response made from the score, or one without a score if the
// run keeps none. The score belongs to the battle, so it is read before deleteData.
void WinRoad::clearedTrainingMode()
{
    run.enter(SendingQuestCleared);
    if (const BikeScore* score = run.battle.getBikeScore())
        run.quest->setQuestEndTrainingResponseFromScore(score->getFinalScore());
    else
        run.quest->setQuestEndTrainingResponse();
    run.battle.deleteData();
    showResultScreen();
}

void WinRoad::showResultScreen()
{
    run.enter(Result);
    run.layers.hud->setVisible(false);
    EventPointManager::getInstance()->checkEventPointSchedule();
    LoggerManager::getInstance()->loggerEnd(LoggerManager::QUEST_FPS_RATIO, 0);
    LoggerManager::getInstance()->sendLog(LoggerManager::QUEST_FPS_RATIO, {});
    AssetFileUtils::resumeAssetDownload();

    // A quest that is not multiplay frees unused pictures first; a raid among them then shows no
    // result layer and closes the bars at once.
    if (!run.quest->isMultiplay()) {
        freeUnusedPictures();
        if (!run.quest->isRaid())
            return showSoloResult();
        return closeWithBlackBars([this] { BikeNextScene::gotoNextScene(true, run.isResumed, false); });
    }

    // From here the room must not call into a scene that is about to go. The clean-up precedes the
    // freeze, so that the frozen data is the tidied one.
    PhotonManager::getInstance()->callbacks = {};
    BattleResultManager::getInstance()->checkAndCleanUpResultUser();
    BattleResultManager::getInstance()->setFreezeData(true);
    logRide(BikeLogTag::BATTLE_END, Time::now());
    // A copy of what the result scene needs, taken before the bars close, so that opening it does
    // not depend on the battle's later state.
    const SharedResult result{ run.quest, run.battle.getIsTrainingMode(), run.isResumed,
        run.battle.getTotalPlayTime() };
    closeWithBlackBars([this, result] { BattleResultScene::open(run.scene, result); });
}

// Loads the pictures first, as the layer is created with the token that loading hands over. Its
// finished animation then calls close, which removes the layer, closes the bars, logs the end and
// changes the scene.
void WinRoad::showSoloResult()
{
    const Callback close = whileAlive(&run.scene, [this] {
        removeAndForget(result);
        closeWithBlackBars([this] {
            logRide(BikeLogTag::BATTLE_END, Time::now());
            BikeNextScene::gotoNextScene(true, run.isResumed, false);
        });
    });
    AssetNames files;
    BikeBattleResultLayer::getRequiredAssets(files);
    BikeBattleResultLayer::getRequiredContentAssets(files, run.quest);
    // Loading may end after the scene has gone; the guard then drops the callback before it
    // touches run.
    AssetFileUtils::prepareAssets(files, whileAlive(&run.scene, [this, close](const AssetToken& token) {
        result = BikeBattleResultLayer::create(token, run.quest);
        result->setOnDidFinishedAnimation(close);
        run.scene.addChild(result, BattleLayers::RESULT);
        result->show();
    }));
}

// Clears the bike's effects, then runs bars and bike side by side. onClosed is copied into the
// callbacks, since the reference passed in may be gone when they run.
void WinRoad::closeWithBlackBars(const Callback& onClosed)
{
    using engine::actions::after;
    BikeNode& bike = *run.layers.action->getBikeNode();
    run.battle.setInvincible(false); // or the ride shows the shield again
    bike.getInvincibleEffect()->setVisible(false);
    bike.setInvincibleColor(BikeNode::InvincibleColor::Normal);
    bike.getMagnetEffect()->setVisible(false);
    bike.getRubMagnetEffect()->setVisible(false);

    addBar(run.scene, 1);
    addBar(run.scene, -1);
    // The bars spend 0.5 seconds moving in and 0.5 waiting, so the bike starts after 1 second,
    // just as they begin to close. One more second passes after the bike reports back, so onClosed
    // comes no sooner than 2 seconds in, with the bars shut.
    run.scene.runAction(after(2 * BARS_BEAT, [this, onClosed] {
        run.layers.action->girlsGoToNextAdventure(
            [this, onClosed] { run.scene.runAction(after(BARS_CLOSING_SECONDS, onClosed)); });
    }));
}

}
