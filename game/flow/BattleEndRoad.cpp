/*
 * Carries the player from a finished battle to the next screen by stepping through states. Each
 * update takes over the state last requested, and enter runs its step, which either requests the
 * next state at once or gives a scene, request or dialog a callback that requests it later. The
 * battle's params choose between the branches, so start sets them before any step runs. roadToken
 * gathers the files of the stops on the way, and most stops load through fetch to keep it growing.
 */
#include "game/flow/BattleEndRoad.h"

#include "engine/actions/Actions.h"
#include "engine/dispatch/Queue.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/settings/Settings.h"
#include "game/app/freeUnusedPictures.h"
#include "game/app/loading/describeStorageShortage.h"
#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/TokenInstance.h"
#include "game/base/StringResource.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/flow/SceneManager.h"
#include "game/flow/leaveForRaidEvent.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/multiplayer/MultiplayMatchingScene.h"
#include "game/screens/quest/KiokuGetScene.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/raid/RaidResultScene.h"
#include "game/screens/results/BikeDeathPartyResultScene.h"
#include "game/screens/results/BikeRankingResultScene.h"
#include "game/screens/results/requestDuelResult.h"
#include "game/screens/story/NovelPlaybackScene.h"
#include "game/ui/ZOrder.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/duels/DeathPartyCurrent.h"

namespace korvan {

using namespace engine;
using enum BattleEndRoad::State;

namespace {

constexpr float FADE_TO_BLACK_SECONDS = 0.5f;
constexpr float FADE_TO_BLACK_RATE = 2;

Director& director()
{
    return Director::getInstance();
}

// An update of the data comes back to the road, or what lies ahead of it would be missed.
LoadingLayer::AnswerCallback showingErrors(std::function<void()> onShown, std::function<void()> askAgain)
{
    // The flag tells whether the request may be sent again: true asks again, false takes the way
    // out that the caller chose. One of the two has to run, or the road would stand still after a
    // failed request.
    const auto goOn = [=](bool mayRepeat) {
        if (mayRepeat)
            askAgain();
        else
            onShown();
    };
    return [goOn](GameServerRequest& failed) { failed.handleErrors(goOn, false, false); };
}

}

void BattleEndRoad::start(std::shared_ptr<SceneParams> battleParams)
{
    // The battle scene stays on stage until the first stop replaces it, so what it has scheduled
    // is stopped before the loading begins.
    if (Scene* battleScene = runningScene())
        battleScene->unscheduleAll();
    SceneManager::getInstance()->initRentalUnitMap(); // as the home does, to which not every road leads

    // Later steps read params without a null check, so a missing set is replaced by a fresh one.
    // That road skips stories and results and enters at CHECK_LOGGER.
    params = battleParams ? battleParams : SceneParams::create();
    if (!battleParams)
        return moveTo(CHECK_LOGGER);

    if (!params->getIsMultiLobby())
        params->setIsMultiLobby(BattleResultManager::getInstance()->getIsMultiplayLobby());
    // An empty list yields a first token for the stops to add to. START is requested inside the
    // callback, so no stop is chosen before that token is there.
    AssetFileUtils::prepareAssets({}, [this](AssetToken token) {
        roadToken = std::move(token);
        moveTo(START);
    });
}

void BattleEndRoad::update()
{
    // A state yields a value here once, when it is newly entered. On later frames nothing runs,
    // and the road waits until some callback requests another state.
    if (auto entered = state.enter())
        enter(*entered);
}

// The fresh object brings new params along, so getParams still has something to refer to. The
// token goes too, and with it the road's hold on the loaded files.
void BattleEndRoad::reset()
{
    *this = {};
}

// The way: which outcome leads through which scenes

void BattleEndRoad::enter(State entered)
{
    // A won battle with an epilogue and a score, but no playback story, goes START,
    // EPILOGUE_NOVEL_START, EPILOGUE_NOVEL_END, RANKING_RESULT_START, RANKING_RESULT_END,
    // WORLD_MEMORY_START, WORLD_MEMORY_END, CHECK_LOGGER, RESTORE_HOME, RESTORE_HOME_START, END. A
    // stop with nothing to show requests its follower itself, so the chain holds without special
    // cases here.
    switch (entered) {
    case NONE:
    case IDLE: return;
    case START: return moveTo(chooseFirstStop());

    case PLAYBACK_NOVEL_START: return playNovel(params->getPlaybackNovelId(), PLAYBACK_NOVEL_END);
    case PLAYBACK_NOVEL_END: return moveTo(EPILOGUE_NOVEL_START);
    case EPILOGUE_NOVEL_START: return playNovel(params->getEpilogueNovelId(), EPILOGUE_NOVEL_END);
    case EPILOGUE_NOVEL_END: return moveTo(chooseAfterEpilogue());

    case RANKING_RESULT_START: return showRankingResult();
    case RANKING_RESULT_END:
        return moveTo(params->getShowDeathPartyResult() ? DEATHPARTY_RESULT_START : WORLD_MEMORY_START);
    case DEATHPARTY_RESULT_START: return askForDuelResult();
    case DEATHPARTY_RESULT_END: return moveTo(WORLD_MEMORY_START);
    case WORLD_MEMORY_START: return fadeToMemoryGained();
    case WORLD_MEMORY_END: return moveTo(CHECK_LOGGER);

    case RAID_RESULT_START: return requestRaidRewardEarn();
    case RAID_RESULT_REPLACE_SCENE: return showRaidResult();
    case RAID_RESULT_END: return moveTo(END);

    // The logger may have a question for the player, so the last screen is chosen only when it
    // calls back.
    case CHECK_LOGGER: return BikeLoggerManager::getInstance()->stopLogger(movingTo(RESTORE_HOME));
    case RESTORE_HOME: return chooseLastScreen();
    case RESTORE_HOME_START: return openHome();
    case END: return engineQueue().async(freeUnusedPictures); // once a home that was just asked for is there
    }
}

// The first match wins, so a playback story comes before everything else, and a raid never reaches
// the checks below its own. A lost battle with an epilogue and a score fails the win check and
// starts at RANKING_RESULT_START.
BattleEndRoad::State BattleEndRoad::chooseFirstStop() const
{
    if (!params->getPlaybackNovelId().empty())
        return PLAYBACK_NOVEL_START;
    if (params->getIsRaid())
        return params->getShowRaidResult() ? RAID_RESULT_START : RESTORE_HOME;
    if (params->getIsWin() && !params->getEpilogueNovelId().empty())
        return EPILOGUE_NOVEL_START;
    return params->getShowScore() ? RANKING_RESULT_START : WORLD_MEMORY_START;
}

BattleEndRoad::State BattleEndRoad::chooseAfterEpilogue() const
{
    // All three must hold to skip the ranking. A tutorial battle that had a playback story and was
    // won goes on to WORLD_MEMORY_START even with a score to show; the same battle lost still
    // shows its ranking.
    bool isTutorialStory = !params->getPlaybackNovelId().empty() && params->getIsWin() && params->getIsTutorial();
    return params->getShowScore() && !isTutorialStory ? RANKING_RESULT_START : WORLD_MEMORY_START;
}

void BattleEndRoad::chooseLastScreen()
{
    // The lobby is asked about first, so a raid fought from a lobby returns there and not to the
    // raid event.
    if (params->getIsMultiLobby())
        return openLobby();
    if (params->getIsRaid())
        return leaveForRaidEvent(movingTo(END));

    // The arguments are worked out once and kept in params, because openHome runs in a later
    // frame. Computed again there, they could name a home whose files were not fetched here.
    params->setHomeArgs(HomeScene::getArgumentsAtTime(Time::now()));
    fetch(HomeScene::getAllAssets(params->getHomeArgs()), [this] { leaveForHomeOrStory(); });
}

void BattleEndRoad::leaveForHomeOrStory()
{
    // The road object serves one battle after another, so the answer of the last one is cleared
    // before the early returns below.
    reopensQuestList = false;
    const auto& duel = params->getDeathPartyCurrent();
    if (params->getIsTutorial() || (duel && duel->isReceiveInvite()))
        return moveTo(RESTORE_HOME_START);

    if (params->getIsOpenMusic())
        SceneManager::getInstance()->pushOneLineMessage(tableText("common_music_open"));
    // MainStoryManager leads to its own screen, so the road ends here without opening a home.
    if (params->isMainStoryScenario()) {
        MainStoryManager::getInstance()->returnFromBattle();
        return moveTo(END);
    }

    const bool returnsToSection = params->isFromSpecificSection()
        && params->getBikeQuest()->getQuestId() != UserData::MULTIPLAY_TUTORIAL_QUEST_ID;
    if (returnsToSection)
        Settings::getInstance()->setString("key_rightmenu_opened_layer", "");
    reopensQuestList = returnsToSection || params->isQuestMemoryScenario();
    moveTo(RESTORE_HOME_START);
}

// The stops

BattleEndRoad::Callback BattleEndRoad::movingTo(State next)
{
    // The callback merely requests the state. The step itself runs in a later update, not inside
    // the scene or dialog that calls back.
    return [this, next] { moveTo(next); };
}

// Adds a scene's files to the road's token.
void BattleEndRoad::fetch(AssetNames files, Callback onFetched)
{
    // The new token covers the old files as well: if the road holds a and b and the next scene
    // needs c, it asks for a, b and c. The old token is let go only once the new one has arrived.
    // A road started without params has no token yet and asks for the scene's files alone.
    if (roadToken)
        files.merge(AssetNames(roadToken->getFiles()));
    openScreen(files, [this, onFetched](AssetToken token) {
        roadToken = std::move(token);
        onFetched();
    });
}

void BattleEndRoad::playNovel(const std::string& novelId, State next)
{
    // An empty id means there is no such story, and the road passes straight through.
    if (novelId.empty())
        return moveTo(next);

    fetch(filesOf<NovelPlaybackScene>(novelId), [=, this] {
        const auto novel = NovelPlaybackScene::create(roadToken, novelId, movingTo(next));
        // RentalUnits asks the running scene for this flag, and keeps the notice of a failed fetch
        // back while it is set and nobody waits for the lists.
        novel->setSkipReboot(true);
        director().replaceScene(novel);
    });
}

void BattleEndRoad::showRankingResult()
{
    // Going to CHECK_LOGGER also leaves out the duel result and the memory scene.
    if (params->isQuestMemoryScenario())
        return moveTo(CHECK_LOGGER);

    fetch(filesOf<BikeRankingResultScene>(*params), [this] {
        director().replaceScene(BikeRankingResultScene::create(roadToken, params, movingTo(RANKING_RESULT_END)));
    });
}

void BattleEndRoad::askForDuelResult()
{
    requestDuelResult(
        [this] { showDuelResult(); }, showingErrors(movingTo(DEATHPARTY_RESULT_END), [this] { askForDuelResult(); }));
}

void BattleEndRoad::showDuelResult()
{
    fetch(filesOf<BikeDeathPartyResultScene>(), [this] {
        const auto result = BikeDeathPartyResultScene::create(roadToken, movingTo(DEATHPARTY_RESULT_END));
        // Without a scene nobody would ever call back, so the road moves on by itself.
        if (!result)
            return moveTo(DEATHPARTY_RESULT_END);
        result->setSkipReboot(true);
        director().pushScene(result);
    });
}

void BattleEndRoad::fadeToMemoryGained()
{
    // The scene is due only if the total has grown: 10 before and 10 now skips it, 11 now shows
    // it. Without a running scene there is nothing to lay the black over.
    if (UserData::getInstance()->getKioku() <= params->getBikeQuest()->getBeforeKioku() || !runningScene())
        return moveTo(WORLD_MEMORY_END);

    using namespace actions;
    const auto black = ColorLayer::create();
    runningScene()->addChild(black, ZOrder::MODAL);
    // The scene owns the black layer and may go while files load, so the callback holds it weakly.
    // It is removed before the next scene is pushed, or the scene beneath would still be black on
    // return.
    const auto open = [this, cover = weak(black.get())] {
        if (const auto shown = cover.lock())
            shown->removeFromParent();
        showMemoryGained();
    };
    // Loading starts after the fade has ended, so the wait happens behind black.
    black->runAction(sequence({ easeIn(fadeIn(FADE_TO_BLACK_SECONDS), FADE_TO_BLACK_RATE),
        call([=, this] { fetch(filesOf<KiokuGetScene>(), open); }) }));
}

void BattleEndRoad::showMemoryGained()
{
    const auto scene = KiokuGetScene::create(roadToken, movingTo(WORLD_MEMORY_END));
    scene->setSkipReboot(true);
    director().pushScene(scene);
}

void BattleEndRoad::requestRaidRewardEarn()
{
    auto request = std::make_shared<GameServerRequest>("raid/reward/earn");
    request->addParam("raid_id", params->getBikeQuest()->getRaidId());

    // The answer is kept in a member because showRaidResult reads it in a later step.
    auto onEarned = [this](GameServerRequest& answered) {
        raidRewardAnswer = answered.getResponse();
        moveTo(RAID_RESULT_REPLACE_SCENE);
    };
    auto offerRetry = [this] {
        CommonDialog::createNotice(nullptr, getFailureText("dialog_retry_minus_one"), [this] {
            requestRaidRewardEarn();
        })->show();
    };
    // Both ways out of an error lead back to the same request, one of them by way of a notice. The
    // raid result is therefore not shown until the reward request has succeeded.
    LoadingLayer::send(request, onEarned, showingErrors(offerRetry, [this] { requestRaidRewardEarn(); }));
}

void BattleEndRoad::showRaidResult()
{
    const auto& boss = params->getBikeQuest()->getRaidEnemyMaster();
    auto result = RaidResult::of(raidRewardAnswer.get(), params->getIsWin(), boss);
    result.totalScore = params->getRaidScore();
    // Scores counted in the battle take the place of those in the result; an empty map leaves the
    // result's own.
    if (!params->getRaidScoreMap().empty())
        result.scores = params->getRaidScoreMap();

    AssetNames files = filesOf<RaidResultScene>(result);
    if (const auto unit = UnitMaster::get(result.bossUnitId))
        unit->getRequiredAssets(files);
    fetch(files, [=, this] { director().replaceScene(RaidResultScene::create(roadToken, result, false)); });
}

void BattleEndRoad::openLobby()
{
    // Loads directly and not through fetch, so the lobby's token does not take the road's files
    // along.
    openScreen(filesOf<MultiplayMatchingScene>(), [this](const AssetToken& token) {
        const auto lobby = MultiplayMatchingScene::create(token);
        lobby->setMultiLobbyBackPressedCallback([] { HomeScene::returnToHome(); });
        replaceAllScenes(lobby);
        moveTo(END);
    });
}

void BattleEndRoad::openHome()
{
    const bool showsSection = params->isFromSpecificSection();
    std::optional<HomeArrival::QuestList> questList;
    // Left unset, the list stays closed on the home. Scenario, chapter and section together name
    // the place to reopen.
    if (reopensQuestList)
        questList = { params->getScenarioId(), params->getChapterId(), params->getSectionId() };
    const auto home = HomeScene::create(roadToken, params->getHomeArgs());
    // END is requested by the home's arrival and not here, so unused pictures are not freed while
    // it is still coming up.
    home->arriveFromBattle({ .showsOpenMusicLineMessage = params->getIsOpenMusic(),
        .showsQuestSection = showsSection,
        .sendsDeathPartyInvitation = showsSection && params->getIsSendDeathPartyInvitation(),
        .questList = questList,
        .onArrived = movingTo(END) });
    replaceAllScenes(home);
}

}
