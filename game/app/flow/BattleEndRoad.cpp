/*
 * Leads the player away from a finished battle as a state machine. start() stores the parameters
 * and a summary of the battle, update() takes up a requested state, and enter() runs the step that
 * belongs to it. A step either requests the next state at once or leaves a callback that does so
 * when a scene, request or load has finished; until then the road waits. Scenes shown through
 * visit() share roadToken, whose file list grows along the way. RESTORE_HOME then picks the last
 * screen from the same parameters.
 */
#include "game/app/flow/BattleEndRoad.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/settings/Settings.h"
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/app/SceneManager.h"
#include "game/app/flow/leaveForRaidEvent.h"
#include "game/app/flow/summarizeBattle.h"
#include "game/app/freeUnusedPictures.h"
#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/TokenInstance.h"
#include "game/base/StringResource.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/master/units/UnitMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/ui/ZOrder.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/duels/DeathPartyResult.h"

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

// The failed request handles its own errors and is given `onShown`, so it is up to `onShown` to
// carry the road on afterwards.
LoadingLayer::AnswerCallback showingErrors(std::function<void(bool mayRepeat)> onShown)
{
    return [onShown](GameServerRequest& failed) { failed.handleErrors(onShown, true, false); };
}

}

void BattleEndRoad::start(std::shared_ptr<SceneParams> battleParams)
{
    // The battle scene stays on stage while the first files load, so its scheduled work is stopped
    // before anything else happens.
    if (Scene* battleScene = runningScene())
        battleScene->unscheduleAll();

    // Both are replaced even without parameters, so nothing of an earlier battle remains. The
    // steps dereference params unchecked and rely on it never being null.
    params = battleParams ? battleParams : SceneParams::create();
    battle = battleParams ? summarizeBattle(*params) : BattleSummary();
    if (!battleParams)
        return moveTo(CHECK_LOGGER);

    // A flag that is already set is kept. The result manager is asked only when it is not, and
    // chooseLastScreen() reads the outcome.
    if (!params->getIsMultiLobby())
        params->setIsMultiLobby(BattleResultManager::getInstance()->getIsMultiplayLobby());
    // The list is empty, but the road still waits for the token before START and begins with it in
    // place of an earlier road's.
    AssetFileUtils::prepareAssets({}, [this](AssetToken token) {
        roadToken = std::move(token);
        moveTo(START);
    });
}

void BattleEndRoad::update()
{
    // An empty result means that there is no new state to enter, and this frame does nothing.
    if (auto entered = state.enter())
        enter(*entered);
}

// Gives every field its initial value again: roadToken is given up and params becomes a new
// object, not null. The road itself stays where it is, so callbacks that captured `this` still
// point to it.
void BattleEndRoad::reset()
{
    *this = {};
}

// For example, a won battle outside raids with both novels, a score and a gain of kioku passes
// through START, the playback novel, the epilogue novel, the ranking result, the world memory,
// CHECK_LOGGER, RESTORE_HOME and, unless the lobby or story takes over, RESTORE_HOME_START and
// END.
void BattleEndRoad::enter(State entered)
{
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
        // This is the one way to the duel result, so a road that passes over RANKING_RESULT_END
        // shows no duel result either.
        return moveTo(params->getShowDeathPartyResult() ? DEATHPARTY_RESULT_START : WORLD_MEMORY_START);
    case DEATHPARTY_RESULT_START: return requestDuelResult();
    case DEATHPARTY_RESULT_END: return moveTo(WORLD_MEMORY_START);
    case WORLD_MEMORY_START: return fadeToMemoryGained();
    case WORLD_MEMORY_END: return moveTo(CHECK_LOGGER);
    case RAID_RESULT_START: return requestRaidRewardEarn();
    case RAID_RESULT_REPLACE_SCENE: return showRaidResult();
    case RAID_RESULT_END: return moveTo(END);
    case CHECK_LOGGER: return BikeLoggerManager::getInstance()->stopLogger(movingTo(RESTORE_HOME));
    case RESTORE_HOME: return chooseLastScreen();
    case RESTORE_HOME_START: return openHome();
    case END: return freeUnusedPictures();
    }
}

// The callback holds a bare `this`, which is sound only because the road outlives the scenes and
// requests that keep it.
BattleEndRoad::Callback BattleEndRoad::movingTo(State next)
{
    return [this, next] { moveTo(next); };
}

AssetNames BattleEndRoad::getHeldFiles() const
{
    return roadToken ? roadToken->getFiles() : AssetNames();
}

// Adds a scene's files to the road's token.
template <class Maker, class Details>
void BattleEndRoad::fetch(const Maker& maker, const Details& details, Callback onFetched)
{
    // Starting from the held files keeps them loaded when the token is replaced: with a and b held
    // and c added, the new token is asked for a, b and c.
    AssetNames files = getHeldFiles();
    maker.addAssets(files, details);
    openScreen(files, [this, onFetched](AssetToken token) {
        // The token is stored first because the callbacks create their scenes from roadToken.
        roadToken = std::move(token);
        onFetched();
    });
}

// Fetches and makes a scene, hands it to `putOnStage`, and moves on when it has finished.
template <class Maker, class Details>
void BattleEndRoad::visit(const Maker& maker, Details details, State next, void (*putOnStage)(SceneBase*))
{
    // This has to be set before the lambda below copies `details`; a later change would not reach
    // the scene.
    details.onFinished = movingTo(next);
    // `maker` is captured by reference and must outlive the loading, so pass a lasting object such
    // as those in game/Openers.h, not a temporary.
    fetch(maker, details, [=, this, &maker] {
        if (auto scene = maker.create(roadToken, details))
            putOnStage(scene);
        else
            moveTo(next);
    });
}

// Novels and results

BattleEndRoad::State BattleEndRoad::chooseFirstStop() const
{
    // The order decides. A playback novel comes first even for a raid, and a raid never looks at
    // the epilogue here. A lost battle with an epilogue and a score to show goes to
    // RANKING_RESULT_START, since this path to the epilogue needs a win.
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
    // All three conditions must hold to hide the score: a won tutorial with a playback novel goes
    // on to WORLD_MEMORY_START even if getShowScore() is true.
    bool isTutorialStory = !params->getPlaybackNovelId().empty() && params->getIsWin() && params->getIsTutorial();
    return params->getShowScore() && !isTutorialStory ? RANKING_RESULT_START : WORLD_MEMORY_START;
}

void BattleEndRoad::playNovel(const std::string& novelId, State next)
{
    // A missing novel counts as finished, so a playback novel without an epilogue after it still
    // leads on.
    if (novelId.empty())
        return moveTo(next);

    visit(openers::novelScene, NovelPlayback{ novelId }, next, [](SceneBase* scene) {
        scene->setSkipReboot(true);
        director().replaceScene(scene);
    });
}

void BattleEndRoad::showRankingResult()
{
    // Jumps past RANKING_RESULT_END, which leaves out the duel result and the memory scene as
    // well.
    if (params->isQuestMemoryScenario())
        return moveTo(CHECK_LOGGER);

    visit(openers::rankingResultScene, RankingResult::of(*params, battle), RANKING_RESULT_END,
        [](SceneBase* scene) { director().replaceScene(scene); });
}

void BattleEndRoad::requestDuelResult()
{
    DeathPartyResult::getInstance()->setDeathPartyResultData();
    // An answer leads on through the duel scene's onFinished. A failure skips that scene once its
    // errors have been shown, so the player is not held up here.
    LoadingLayer::send(
        std::make_shared<GameServerRequest>("death_party/result"),
        [this](GameServerRequest& answered) { showDuelResult(DuelResult::of(answered.getResponse().get())); },
        showingErrors([this](bool hasUpdated) {
            // An update of the master data goes home by itself.
            if (!hasUpdated)
                moveTo(DEATHPARTY_RESULT_END);
        }));
}

void BattleEndRoad::showDuelResult(DuelResult result)
{
    visit(openers::duelResultScene, std::move(result), DEATHPARTY_RESULT_END, [](SceneBase* scene) {
        scene->setSkipReboot(true);
        director().pushScene(scene);
    });
}

void BattleEndRoad::fadeToMemoryGained()
{
    // Only a gain is shown: with 3 before the battle, 3 now moves on and 4 opens the scene. The
    // fade also needs a running scene to carry its cover.
    if (UserData::getInstance()->getKioku() <= battle.kiokuBefore || !runningScene())
        return moveTo(WORLD_MEMORY_END);

    auto black = ColorLayer::create();
    runningScene()->addChild(black, ZOrder::MODAL);

    Callback onFinished = movingTo(WORLD_MEMORY_END);
    // The cover belongs to the running scene and may be gone when the files arrive, so it is held
    // weakly. It is removed before the push, or the scene beneath would stay black.
    auto open = [this, onFinished, cover = weak(black.get())] {
        if (auto shown = cover.lock())
            shown->removeFromParent();
        auto scene = openers::memoryGainedScene.create(roadToken, onFinished);
        scene->setSkipReboot(true);
        director().pushScene(scene);
    };
    using namespace actions;
    // Loading starts only when the fade has ended, so that the wait happens behind the black
    // cover.
    black->runAction(sequence({ easeIn(fadeIn(FADE_TO_BLACK_SECONDS), FADE_TO_BLACK_RATE),
        call([=, this] { fetch(openers::memoryGainedScene, onFinished, open); }) }));
}

void BattleEndRoad::requestRaidRewardEarn()
{
    auto request = std::make_shared<GameServerRequest>("raid/reward/earn");
    request->addParam("raid_id", battle.raidId);

    auto onEarned = [this](GameServerRequest& answered) {
        // Kept in a field because the next state is entered from a later update(), after this
        // callback has returned.
        raidRewardAnswer = answered.getResponse();
        moveTo(RAID_RESULT_REPLACE_SCENE);
    };
    // Unlike the duel request, a failure here requests no state. The notice's callback sends a new
    // request, and the road stays at this step until one succeeds.
    auto offerRetry = [this](bool) {
        CommonDialog::createNotice(nullptr, tableText("dialog_retry_minus_one"), [this] {
            requestRaidRewardEarn();
        })->show();
    };
    LoadingLayer::send(request, onEarned, showingErrors(offerRetry));
}

void BattleEndRoad::showRaidResult()
{
    auto result = RaidResult::of(raidRewardAnswer.get(), *params, battle);
    AssetNames files = getHeldFiles();
    openers::raidResultScene.addAssets(files, result);
    // The boss id is empty when the battle had no quest or no raid enemy; the result is then
    // loaded without a boss's files.
    if (auto boss = result.bossUnitId.empty() ? nullptr : UnitMaster::get(result.bossUnitId))
        boss->getRequiredAssets(files);

    // This token goes to the scene alone and no state is requested. `result` is captured by value
    // because the local is gone when the files are there.
    openScreen(files,
        [result](const AssetToken& token) { director().replaceScene(openers::raidResultScene.create(token, result)); });
}

// The last screen

void BattleEndRoad::chooseLastScreen()
{
    // The lobby is asked about first, so a raid battle that came from a multiplayer lobby returns
    // there and not to the raid event.
    if (params->getIsMultiLobby())
        return openLobby();
    if (params->getIsRaid())
        return leaveForRaidEvent(movingTo(END));

    params->setHomeArgs(openers::getHomeArgumentsAtTime(Time::getInstance()->getCurrentTime()));
    // This arrival serves only to list the files. The full one is made in openHome(), once
    // leaveForHomeOrStory() has decided on the quest list.
    HomeArrival arrival{ .arguments = params->getHomeArgs() };
    fetch(openers::homeSceneAfterBattle, arrival, [this] { leaveForHomeOrStory(); });
}

void BattleEndRoad::openLobby()
{
    Callback onBack = [] { openers::returnToHome(); };
    // Begins empty, unlike fetch(), so the lobby's token is asked for the lobby's files alone.
    AssetNames files;
    openers::lobbyScene.addAssets(files, onBack);
    openScreen(files, [this, onBack](const AssetToken& token) {
        replaceAllScenes(openers::lobbyScene.create(token, onBack));
        moveTo(END);
    });
}

void BattleEndRoad::leaveForHomeOrStory()
{
    // The road is used again for later battles and the returns below skip the assignment, so an
    // old value would otherwise reopen the quest list.
    showLimitedQuestMenu = false;
    const auto& duel = params->getDeathPartyCurrent();
    // These two go home before the music message is queued and without a quest list.
    if (params->getIsTutorial() || (duel && duel->isReceiveInvite()))
        return moveTo(RESTORE_HOME_START);

    if (params->getIsOpenMusic())
        SceneManager::getInstance()->pushOneLineMessage(tableText("common_music_open"));
    // The story takes over although the home's files have been fetched; the road ends without
    // making the home.
    if (params->isMainStoryScenario()) {
        openers::returnToStoryFromBattle();
        return moveTo(END);
    }

    // The multiplayer tutorial quest does not count as a return to its section, even when its
    // parameters name one.
    bool returnsToSection = isFromSpecificSection() && battle.questMasterId != UserData::MULTIPLAY_TUTORIAL_QUEST_ID;
    if (returnsToSection)
        Settings::getInstance()->setString("key_rightmenu_opened_layer", "");
    showLimitedQuestMenu = returnsToSection || params->isQuestMemoryScenario();
    moveTo(RESTORE_HOME_START);
}

bool BattleEndRoad::isFromSpecificSection() const
{
    return !params->getSectionId().empty() && params->isSpecificScenario();
}

HomeArrival BattleEndRoad::describeArrival()
{
    HomeArrival arrival{
        .arguments = params->getHomeArgs(),
        .showsOpenMusicLineMessage = params->getIsOpenMusic(),
        .showsQuestSection = isFromSpecificSection(),
        .sendsDeathPartyInvitation = isFromSpecificSection() && params->getIsSendDeathPartyInvitation(),
        .onArrived = movingTo(END),
    };
    // Left unset otherwise, so the home opens no list. showsQuestSection does not depend on this
    // flag and can be true without a list.
    if (showLimitedQuestMenu)
        arrival.questList = { params->getScenarioId(), params->getChapterId(), params->getSectionId() };
    return arrival;
}

void BattleEndRoad::openHome()
{
    // roadToken already covers the home's files, because chooseLastScreen() fetched them before
    // this state could be requested. END follows from onArrived.
    replaceAllScenes(openers::homeSceneAfterBattle.create(roadToken, describeArrival()));
}

}
