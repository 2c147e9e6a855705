#include "engine/settings/Settings.h"
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/app/SceneManager.h"
#include "game/assets/TokenInstance.h"
#include "game/base/LazyJSON.h"
#include "game/base/Resources.h"
#include "game/base/StringResource.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/OnlineScreen.h"
#include "tests/support/putRaid.h"

namespace {

using namespace korvan;
using namespace support;
using engine::Director;
using State = BattleEndRoad::State;
using Callback = std::function<void()>;

// Has to equal the current_kioku given to the device below. A quest that began with 4 has then
// gained one, and a quest that began with 5 has gained none.
constexpr int KIOKU_NOW = 5;

// Stands in for every area along the road: each scene notes its name as it enters, and ends a moment later.
class BattleEndRoadTest : public testing::Test {
protected:
    BattleEndRoadTest()
    {
        screen.device.update("user_kioku", R"({ "current_kioku": 5 })");
        UserSettings::setLastAccessedRaidEvent("7");
        // The raid's id is the one makeQuest gives each quest, so the raid's result finds this
        // entry.
        support::putWonRaid(screen.server, UserData::getInstance()->getID(), "r9", 48000);
        // Only notes the name and opens no scene, so the trail ends here.
        openers::returnToStoryFromBattle = [this] { screen.note("story"); };
        openers::pushMasterDataUpdate = [this](bool, Callback onFinished) {
            Director::getInstance().pushScene(stop("update", onFinished));
        };
    }

    void fillScenes()
    {
        // Novels are noted by their id, which is why endBattle uses the words "playback" and
        // "epilogue" as ids.
        openers::novelScene.create = [this](auto&, auto& novel) { return stop(novel.novelId, novel.onFinished); };
        openers::rankingResultScene.create = [this](auto&, auto& result) {
            // The assignment keeps a copy for the test and yields it, so the callback is taken
            // from that copy.
            return stop("ranking", (ranking = result).onFinished);
        };
        openers::duelResultScene.create = [this](
                                              auto&, auto& result) { return stop("duel", (duel = result).onFinished); };
        openers::raidResultScene.create = [this](auto&, auto& result) {
            raid = result;
            return stop("raidResult");
        };
        openers::memoryGainedScene.create = [this](auto&, auto& onFinished) { return stop("memory", onFinished); };
        openers::lobbyScene.create = [this](auto&, auto&) { return stop("lobby"); };
        openers::raidEventSceneAfterBattle.create = [this](auto&, auto& id) { return stop("raidEvent" + id); };
        openers::homeSceneAfterBattle.addAssets = [](AssetNames&, auto&) {};
        openers::homeSceneAfterBattle.create = [this](auto&, auto& arrival) {
            home = arrival;
            // Tells a home that opens with the list of quests from a bare one.
            return stop(home.questList ? "home+list" : "home", home.onArrived);
        };
    }

    engine::Ref<SceneBase> stop(const std::string& name, Callback onFinished = {})
    {
        auto scene = SceneBase::create();
        // The callback runs after this method has returned, so it holds copies of the name and of
        // onFinished.
        scene->scheduleOnce("visit", 0.05f, [=, this] {
            screen.note(name);
            // The scenes that must not be broken off by a reboot. The expectation works both ways:
            // any other stop has to allow one.
            bool isUninterruptible = name == "playback" || name == "epilogue" || name == "duel" || name == "memory";
            EXPECT_EQ(SceneBase::getRunning()->getSkipReboot(), isUninterruptible) << name;
            if (onFinished)
                onFinished();
        });
        return scene;
    }

    // Ends a battle that lies over another scene, of which `outcome` tells in the words of the table below.
    void endBattle(const std::string& outcome)
    {
        // Spaces around both the outcome and the word make only whole words match, so "scenario11"
        // does not count as "scenario1".
        auto has = [words = " " + outcome + " "](
                       std::string word) { return words.find(" " + word + " ") != words.npos; };
        params = SceneParams::create();
        params->setIsWin(has("won"));
        params->setShowScore(has("score"));
        params->setIsTutorial(has("tutorial"));
        params->setShowDeathPartyResult(has("duel"));
        params->setIsRaid(has("raid"));
        params->setShowRaidResult(has("reward"));
        params->setIsMultiLobby(has("lobby"));
        params->setIsOpenMusic(has("music"));
        params->setPlaybackNovelId(has("playback") ? "playback" : "");
        params->setEpilogueNovelId(has("epilogue") ? "epilogue" : "");
        params->setSectionId(has("section") ? "201" : "");
        for (std::string id : { "1", "2", "4", "5", "10", "11", "14", "20" }) {
            if (has("scenario" + id))
                params->setScenarioId(id);
        }
        // The manager outlives the battle, so the flag is set for each one. Left alone, a row with
        // "room" would send the next one to the lobby too.
        BattleResultManager::getInstance()->setIsMultiplayLobby(has("room"));
        if (has("invited"))
            params->setDeathPartyCurrent(DeathPartyCurrent::create(
                json::parse(R"({ "matching_status": 2, "matching_timeout": 2147483647 })").get()));
        // The flag counts as a number: with "memory" the quest began with 5 - 1 = 4, so one was
        // gained, and without it with 5.
        params->setBikeQuest(makeQuest(has("quest70001") ? "70001" : "10101", KIOKU_NOW - has("memory")));
        // The parameters get the address of the fixture's score, so a test has to fill the score
        // before the road reads it.
        params->setBikeScore(&score);

        screen.trail.clear();
        // Clears away what the last road left and lays a fresh scene over the root, so that each
        // battle starts from the same two scenes.
        Director::getInstance().popToRootScene();
        Director::getInstance().pushScene(SceneBase::create());
        screen.step();
        manager->startBattleEnd(params);
    }

    static std::shared_ptr<BikeQuest> makeQuest(const char* id, int kiokuBefore)
    {
        return BikeQuest::createFromJson(
            json::object({ { "questMasterId", id }, { "beforeKioku", kiokuBefore }, { "raidId", "r9" },
                             { "enemyList", json::parse(R"([{ "enemy_master_id": "1" }])") } })
                .get());
    }

    // The scenes visited until the road comes to rest. Every message on the way gets its OK, and shows as "!".
    std::string walk()
    {
        // Goes on until a whole round adds nothing to the trail. The "?" makes sure of a first
        // round even when the trail is empty.
        for (std::string before = "?"; before != screen.trail;) {
            before = screen.trail;
            screen.settle();
            screen.wait(0.6f);
            screen.settle();
            if (auto* dialog = screen.findFront<CommonDialog>()) {
                // A message on the road can only be accepted: neither the back key nor a cancel
                // button may offer a way around it.
                EXPECT_FALSE(dialog->getAndroidBackButtonEnabled() || dialog->getCancelButton()->isVisible());
                // The note also changes the trail, so the loop goes round again after each
                // message.
                screen.note("!");
                screen.tap(dialog->getOkButton());
            }
        }
        return screen.trail;
    }

    // Being declared first, it is built before the manager and the running game are asked for
    // anything, and is destroyed last.
    OnlineScreen screen;
    SceneManager* manager = SceneManager::getInstance();
    std::shared_ptr<SceneParams> params;
    BikeScore score{ nullptr, nullptr, nullptr };
    RankingResult ranking;
    DuelResult duel;
    RaidResult raid;
    HomeArrival home;
};

TEST_F(BattleEndRoadTest, LeadsFromEachOutcomeThroughItsScenesWhateverTheServerDoes)
{
    struct Case {
        std::string outcome;
        std::string visited;
        server::Fault fault = {};
        // How many requests meet the fault before the server answers as usual. Two cuts cost four
        // messages and still lead to the result, while five missing answers end at the title.
        int times = 1;
    };
    const std::string duelWon = "won score duel memory";
    // The stops keep one order: playback, epilogue, ranking, duel, memory, then the last scene.
    // Rows that differ by a word show what decides: "scenario2 section" opens the list of quests,
    // but without the section, or with quest70001, the home comes up bare.
    const Case cases[] = {
        { "lost", "home" },
        { "lost epilogue score", "ranking home" },
        { "won epilogue", "epilogue home" },
        { "won playback epilogue score memory", "playback epilogue ranking memory home" },
        { "lost playback epilogue", "playback epilogue home" },
        { "won playback score tutorial scenario11", "playback home" },
        { "won epilogue score tutorial", "epilogue ranking home" },
        { "won score memory scenario10", "home+list" },
        { "won duel", "home" },
        { "won scenario11 memory", "memory story" },
        { "won scenario14", "story" },
        { "won scenario1", "home" },
        { "won scenario11 invited", "home" },
        { "won scenario2 section", "home+list" },
        { "won scenario4 section", "home+list" },
        { "won scenario5 section invited", "home" },
        { "won scenario2 section quest70001", "home" },
        { "won scenario2", "home" },
        { "won scenario20 section", "home" },
        { "won score room", "ranking lobby" },
        { "won raid lobby", "lobby" },
        { "won raid score epilogue", "raidEvent7" },

        { duelWon, "ranking duel memory home" },
        { duelWon, "ranking duel memory home", fault::answer("{}") },
        { duelWon, "ranking ! memory home", fault::noAnswer() },
        { duelWon, "ranking ! memory home", fault::status(500) },
        { duelWon, "ranking ! memory home", fault::wrongSignature() },
        { duelWon, "ranking ! memory home", fault::error(10520101) },
        { duelWon, "ranking memory home", fault::error(10400101) },
        { duelWon, "ranking ! title", fault::maintenance() },
        { duelWon, "ranking ! update returnToHome", fault::error(10100205) },

        { "won raid reward", "raidResult" },
        { "won raid reward", "raidResult", fault::answer("{}") },
        { "won raid reward", "! ! ! ! raidResult", fault::cut(), 2 },
        { "won raid reward", "! ! raidResult", fault::error(10650134) },
        { "won raid reward", "! returnToHome", fault::error(10650113) },
        { "won raid reward", "! title", fault::maintenance() },
        { "won raid reward", "! ! ! ! ! ! ! ! ! title", fault::noAnswer(), 5 },
    };

    fillScenes();
    for (const Case& each : cases) {
        SCOPED_TRACE(testing::Message() << "row " << &each - cases << ": " << each.outcome);
        // An empty fault counts as false and leaves the server as it is. The script has to be in
        // place before endBattle, which starts the road.
        if (each.fault)
            screen.server.script("*", each.fault, each.times);
        endBattle(each.outcome);
        EXPECT_EQ(walk(), each.visited);
        EXPECT_FALSE(screen.findFront<LoadingLayer>());
        // The capital H keeps "returnToHome" out of this check, and "home+list" does not end in
        // "home" either. In the rows that remain, the battle and the scenes along the road must
        // all be gone, leaving one scene.
        if (each.visited.ends_with("home") || each.visited.ends_with("lobby")) {
            EXPECT_EQ(Director::getInstance().getSceneCount(), 1);
            EXPECT_EQ(manager->getBattleEndState(), State::END);
        }
    }
}

TEST_F(BattleEndRoadTest, EntersOneStateAFrameAndStopsTheBattlesTimers)
{
    fillScenes();
    int ticks = 0;
    // A timer like those of a battle, on the scene that is running when the road starts. It must
    // not fire even in the first frame after that.
    engine::runningScene()->scheduleEveryFrame("battle", [&](float) { ++ticks; });
    params = SceneParams::create();
    params->setBikeQuest(makeQuest("10101", KIOKU_NOW));
    manager->startBattleEnd(params);

    // One step for each state. Nothing was gained, yet both memory states are entered and passed
    // within their own frame.
    for (State expected : { State::START, State::WORLD_MEMORY_START, State::WORLD_MEMORY_END, State::CHECK_LOGGER,
             State::RESTORE_HOME, State::RESTORE_HOME_START }) {
        screen.step();
        EXPECT_EQ(manager->getBattleEndState(), expected);
    }
    EXPECT_EQ(ticks, 0);
}

TEST_F(BattleEndRoadTest, GoesHomeWithoutParametersAndForgetsTheLastBattle)
{
    fillScenes();
    endBattle("won scenario11");
    walk();
    EXPECT_EQ(manager->getLastScenario(), "11");

    // The trail is not cleared here, as endBattle would do, so "story" from the battle before
    // still stands in front of "home".
    manager->startBattleEnd(nullptr);
    EXPECT_EQ(walk(), "story home");
    EXPECT_EQ(manager->getLastScenario(), "");
}

TEST_F(BattleEndRoadTest, PassesOverADuelWithoutRecordsAndARaidEventThatHasGone)
{
    fillScenes();
    openers::duelResultScene.create = [](auto&, auto&) { return nullptr; };
    openers::raidEventSceneAfterBattle.create = [](auto&, auto&) { return nullptr; };
    for (auto [outcome, visited] :
        { std::pair("won duel score", "ranking home"), std::pair("won raid", "returnToHome") }) {
        endBattle(outcome);
        EXPECT_EQ(walk(), visited);
    }
}

TEST_F(BattleEndRoadTest, GivesTheResultsWhatTheBattleAndTheServerSaid)
{
    screen.server.script("death_party/result", fault::answer(R"({ "get_grade_reward_ids": ["1"],
        "bonus_list": { "sc1": 300, "user_experience": 20, "unit_experience": 50 } })"));
    fillScenes();
    // The final score does not fit into 32 bits, so a narrower type on the way would change it.
    // The time of 61.5 is exact as a float and can be compared directly.
    const JsonPtr frozen = json::object({ { "scoreFrozen", true }, { "frozenRawScore", 900 },
        { "frozenFinalScore", 5'000'000'000 }, { "difficulty", 3 }, { "frozenClearTime", 61.5 } });
    score = BikeScore(frozen.get(), nullptr, nullptr);
    endBattle("won score duel");
    walk();
    // The ranking was not asked to be shown, so the result carries the difficulty and a given-up
    // mark, and none of the frozen points.
    EXPECT_EQ(ranking.score, (FrozenScore{ .difficulty = 3, .gaveUp = true }));
    EXPECT_FALSE(ranking.rankChange);
    EXPECT_EQ(std::tie(duel.bonusSc1, duel.bonusRankExp, duel.bonusUnitExp), std::tuple(300, 20, 50));
    EXPECT_EQ(duel.rewardIds, std::vector<std::string>{ "1" });

    endBattle("won score");
    // Setting these after the start still works, because the road shares the parameters and reads
    // them in later frames. The walk must come last.
    params->setShowRanking(true);
    params->setRankChange(true);
    params->setPlayerOldRank(8);
    params->setOtherOldRank(7);
    walk();
    EXPECT_EQ(ranking.score, (FrozenScore{ .raw = 900, .total = 5'000'000'000, .difficulty = 3, .clearTime = 61.5f }));
    EXPECT_EQ(ranking.rankChange.value().playerOldRank, 8);
    EXPECT_EQ(ranking.rankChange.value().otherOldRank, 7);

    endBattle("won raid reward");
    params->setRaidScore(51000);
    walk();
    auto sent = screen.server.arrivals("raid/reward/earn").at(0).params();
    EXPECT_EQ(LazyJSON::getStringByPath(sent.get(), "raid_id"), "r9");
    // The total comes from the parameters and the player's own 48000 below from the raid on the
    // server, so the two must not be mixed up.
    EXPECT_EQ(std::tie(raid.totalScore, raid.totalDefeat), std::tuple(51000, 1));
    EXPECT_EQ(raid.raidPoint, UserData::getInstance()->getRaidTotalPoint());
    EXPECT_EQ(raid.scores.at(UserData::getInstance()->getID()).score, 48000);

    // Scores that the room brought along take the place of the server's.
    const RaidScoreMap ofTheRoom{ { "5", { "5", "Mira", 700 } } };
    endBattle("won raid reward");
    params->setRaidScoreMap(ofTheRoom);
    walk();
    EXPECT_EQ(raid.scores, ofTheRoom);
}

TEST_F(BattleEndRoadTest, HoldsTheFilesOfEarlierScenesUntilTheHomeButNotIntoTheLobby)
{
    fillScenes();
    // Only the novel's opener asks for this file, so whether the last scene's token holds it tells
    // if an earlier stop's files were kept.
    const std::string novelFile = Resources::getPath(Resources::Layout::MessageContents01);
    auto noteFile = [&](const AssetToken& token, auto&) {
        return stop(token->getFiles().contains(novelFile) ? "held" : "dropped");
    };
    openers::novelScene.addAssets = [&](AssetNames& files, auto&) { files.insert(novelFile); };
    openers::homeSceneAfterBattle.create = noteFile;
    openers::lobbyScene.create = noteFile;

    // The middle battle shows no novel. Its "dropped" proves that the file held for the battle
    // before has been let go.
    for (auto [outcome, visited] : { std::pair("won epilogue score", "epilogue ranking held"),
             std::pair("won", "dropped"), std::pair("won epilogue lobby", "epilogue dropped") }) {
        endBattle(outcome);
        EXPECT_EQ(walk(), visited);
    }
}

TEST_F(BattleEndRoadTest, TellsTheHomeOfNewMusicAndOfTheSection)
{
    fillScenes();
    // Left over from before the battle. The road has to empty it, or the home would find the old
    // layer still named.
    engine::Settings::getInstance()->setString("key_rightmenu_opened_layer", "deck");
    endBattle("won music scenario5 section");
    params->setIsSendDeathPartyInvitation(true);
    walk();

    EXPECT_TRUE(home.showsOpenMusicLineMessage && home.showsQuestSection && home.sendsDeathPartyInvitation);
    EXPECT_EQ(home.questList.value().sectionId, "201");
    EXPECT_EQ(manager->getOneLineMessages(), std::vector{ tableText("common_music_open") });
    EXPECT_EQ(engine::Settings::getInstance()->getString("key_rightmenu_opened_layer"), "");
}

TEST_F(BattleEndRoadTest, WaitsForTheAnswerAboutTheBattleLog)
{
    fillScenes();
    auto* logger = BikeLoggerManager::getInstance();
    logger->setDebug(true);
    logger->setup(json::object());

    // "No" has to come first, as the arrivals are counted over the whole test: none after the
    // first round, one after the second.
    for (auto [button, uploads] : { std::pair("No", 0u), std::pair("Yes", 1u) }) {
        logger->pushBikeLogData(BikeLogTag(1), "");
        screen.step(3);
        endBattle("won");
        screen.settle();
        screen.settle();
        screen.savePicture("battle-log-dialog");
        // The back key must not answer the question, so the road still stands and the trail is
        // empty.
        screen.back();
        EXPECT_EQ(screen.trail, "");

        ASSERT_TRUE(screen.answer("common_quest_operation_message", button));
        EXPECT_EQ(walk(), "home");
        EXPECT_EQ(screen.server.arrivals("web/performance_logger").size(), uploads);
    }
}

}
