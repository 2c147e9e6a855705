/*
 * Leads a run that was given up to the next scene. The choice is saved first; then a real run
 * reports its end to the server, and a training makes up its own result. Both meet in
 * enterGaveUpRoad, after which the state decides which update method comes next: first the story
 * after a failure, then the supporter's story, then BikeNextScene. On the way, the host of a raid
 * may be offered to call for rescue, and a duel may have a notice to show.
 */
#include "game/battle/scene/end/GaveUpRoad.h"

#include "engine/timeline/QAVNode.h"
#include "game/app/SceneBase.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/SpecialSkillAnimLayer.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/isRaidTimeOver.h"
#include "game/battle/scene/BattleRun.h"
#include "game/battle/scene/BikeNextScene.h"
#include "game/battle/scene/end/battleCalls.h"
#include "game/battle/scene/run/BattleStories.h"
#include "game/battle/scene/run/saveRun.h"
#include "game/battle/scene/shared/RaidTime.h"
#include "game/battle/scene/shared/roomReports.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sdk/Analytics.h"
#include "game/screens/raid/RaidRescueDialog.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/quests/SpecificQuestTriggerHelper.h"

namespace korvan {

namespace {

using enum BikeSceneState;

constexpr StoryKind AFTER_FAILURE{ .state = GaveUpToNextNovelScene, .endsTheRun = true };
constexpr StoryKind STRONG_SUPPORTER{ .state = StrongSupporterNovelScene, .endsTheRun = true };

// Goes down the tree until it meets a QAVNode, and pauses that one without looking at its
// children. The node it is first given is not tested itself.
void findQavRecursive(engine::Node& node)
{
    for (const auto& child : node.getChildren()) {
        if (auto* animation = dynamic_cast<engine::QAVNode*>(child.get()))
            animation->getAnimation().SetPaused(true);
        else
            findQavRecursive(*child);
    }
}

// The key of what a player who gives a duel up must be told; "" for nothing.
std::string findDuelNotice(const JsonPtr& endAnswer)
{
    // An inactive flag in the answer decides alone, whatever the duel's status. Otherwise a duel
    // that was called off is told by its host: a host of 1 gives the key ending in "7_1".
    if (!LazyJSON::getBoolByPath(endAnswer.get(), "dp_active_flag"))
        return "bike_bike_result_death_party_end_6";
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    if (duel && duel->getMatchingStatus() == DeathPartyCurrent::CALLED_OFF)
        return "bike_bike_result_death_party_end_7_" + std::to_string(duel->getHost());
    return "";
}

}

GaveUpRoad::GaveUpRoad(BattleRun& run, BattleStories& stories, RaidTime& raidTime)
    : run(run)
    , stories(stories)
    , raidTime(raidTime)
{
}

GaveUpRoad::~GaveUpRoad() = default;

// Waits for the save, so that a restart finds SendingGaveUp and Defeat carries on from there
// without asking the player.
void GaveUpRoad::noteGivenUp()
{
    run.enter(SendingGaveUp);
    saveBikeState(run, Saving::Waited);
}

void GaveUpRoad::retire()
{
    noteGivenUp();
    // Remembered for updateGaveUpWaitingForNextScene, which tells a run that was given up from one
    // that was truly lost.
    run.battle.setGaveUpFromPauseMenu(true);
    stopAllQav();
    if (BikeScore* score = run.battle.getBikeScore()) {
        score->setGaveUp(true);
        // Must come before giveUp, since a training reads the final score at once.
        score->freezeScore();
    }
    run.battle.resetDeckOnQuestEnd();
    giveUp(true);
    logRide(BikeLogTag::BATTLE_PAUSE, "RETIRE");
}

// Whether a rescue is offered matters to a real run alone; a training never gets that far.
void GaveUpRoad::giveUp(bool offersRescue)
{
    run.layers.hud->fadeOutMenuButton();
    if (run.battle.getIsTrainingMode())
        gaveUpTrainingMode();
    else
        sendQuestGaveUpRequest(offersRescue);
}

void GaveUpRoad::stopAllQav()
{
    // The walk reaches just the animations that are in the scene now. The flag stays set, for
    // those who ask through getIsStopAllQav later.
    isStopAllQav = true;
    findQavRecursive(run.scene);
}

void GaveUpRoad::sendQuestGaveUpRequest(bool offersRescue)
{
    if (run.quest->isRaid())
        leaveRaidRoom();
    else
        dissconnectPhoton();
    PhotonManager::getInstance()->setState(PhotonState::IDLE);
    raidTime.stop();
    // Needed though noteGivenUp has entered it too: a resumed defeat calls giveUp without going
    // through there.
    run.enter(SendingGaveUp);
    sendQuestEndApiRequest(&run.scene, false, [this, offersRescue](GameServerRequest& request) {
        TDCCMission::onFailed(run.quest->getQuestId(), "Dead");
        // retire asks for the offer and the lose screen doesn't. Even then it takes the raid's
        // host and an enemy that is still alive, or there would be nothing to be rescued from.
        if (offersRescue && run.battle.getIsRaidHost() && run.battle.enemyIsAlive())
            offerRaidRescue(request.getResponse());
        else
            goToGaveUpNextScene(request.getResponse());
    });
}

void GaveUpRoad::offerRaidRescue(const JsonPtr& endAnswer)
{
    // The one way out of the offer, whether the player declines, picks nobody or has sent the
    // request. It lets go of the dialog before dismissing it.
    const Callback goOn = whileAlive(&run.scene, [this, endAnswer] {
        if (const auto dialog = std::exchange(rescueDialog, nullptr))
            dialog->dismiss();
        goToGaveUpNextScene(endAnswer);
    });
    // The raid may have run out while the request was on its way; then the success notice is
    // skipped. Otherwise the dialog is merely hidden behind the notice, and goOn dismisses it once
    // that is closed.
    const Callback onSent = whileAlive(&run.scene, [this, goOn] {
        if (isRaidTimeOver(run.battle))
            return goOn();
        rescueDialog->setVisible(false);
        CommonDialog::createNotice(nullptr, tableText("dialog_success_raid_rescue"), goOn)->show();
    });

    rescueDialog = RaidRescueDialog::create(run.token, false);
    // The dialog is captured as a bare pointer because it holds this callback itself: a counted
    // reference would have it keep itself alive.
    rescueDialog->setYesCallback([asking = rescueDialog.get(), raidId = run.quest->getRaidId(), goOn, onSent] {
        if (asking->getRescueTarget().empty())
            goOn();
        else
            asking->sendRescueRequest(raidId, onSent);
    });
    rescueDialog->setNoCallback(goOn);
    // With the back key off, the player leaves by one of the two callbacks above, and so the run
    // moves on.
    rescueDialog->setAndroidBackButtonEnabled(false);
    rescueDialog->show();
}

void GaveUpRoad::goToGaveUpNextScene(const JsonPtr& endAnswer)
{
    AssetFileUtils::resumeAssetDownload();
    EventPointManager::getInstance()->onAfterQuestEnd();
    const std::string notice = run.battle.isDeathParty() ? findDuelNotice(endAnswer) : "";
    // With a notice to show, the road is entered when the player closes it; until then the run
    // stays in SendingGaveUp.
    if (notice.empty())
        enterGaveUpRoad();
    else
        CommonDialog::createNotice(nullptr, tableText(notice), whileAlive(&run.scene, [this] {
            enterGaveUpRoad();
        }))->show();
}

void GaveUpRoad::gaveUpTrainingMode()
{
    AssetFileUtils::resumeAssetDownload();
    const BikeScore* score = run.battle.getBikeScore();
    const auto& ranking = run.quest->getRankingMaster();
    // The score counts when the quest has no ranking, or one that accepts the scores of those who
    // retire. It is read before deleteData clears the run.
    if (score && (!ranking || ranking->getEnableRetireScoring()))
        run.quest->setQuestEndTrainingResponseFromScore(score->getFinalScore());
    else
        run.quest->setQuestEndTrainingResponse();
    run.battle.deleteData();
    enterGaveUpRoad();
}

void GaveUpRoad::enterGaveUpRoad()
{
    // A cut-in still playing would otherwise run on into the stories.
    run.layers.specialSkill->cancelCutIn();
    run.enter(GaveUpWaitingForNextScene);
}

// Where a loss opens another quest, only a true loss is told.
void GaveUpRoad::updateGaveUpWaitingForNextScene()
{
    // In a quest whose loss opens another, giving up from the pause menu or ending a training
    // plays no story, while running out of HP does. In other quests all three may play it.
    const bool isTrueLoss = !run.battle.getIsTrainingMode() && !run.battle.getGaveUpFromPauseMenu();
    const bool mayPlay = run.quest->shouldPlayNovel()
        && (isTrueLoss || !SpecificQuestTriggerHelper::isQuestToOpenAfterLose(run.quest->getQuestId()));
    stories.play(AFTER_FAILURE, mayPlay ? run.battle.getAfterFailedBattleNovelID() : "",
        [this] { run.enter(WaitingForStrongSupporterNovelScene); });
}

void GaveUpRoad::updateWaitingForStrongSupporterNovelScene()
{
    const auto book = QuestBook::get(run.quest->getQuestId());
    // Holds just when this run took the quest from not played to played. A second loss fails the
    // first test, and a quest without a book is caught before its status is read.
    const bool isFirstLoss = run.quest->getBeforeQuestBookStatus() == QuestBook::STATUS_NOT_PLAYED && book
        && book->getStatus() == QuestBook::STATUS_PLAYED;
    const bool isDue = isFirstLoss && UserData::getInstance()->isSupporterAndSpecialQuestUnlocked();
    stories.play(STRONG_SUPPORTER, isDue ? run.battle.getStrongSupporterNovelID() : "", [this] {
        run.enter(GaveUpToNextScene);
        logRide(BikeLogTag::BATTLE_END, Time::now());
        BikeNextScene::gotoNextScene(false, run.isResumed, false);
    });
}

}
