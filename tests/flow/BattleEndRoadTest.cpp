/*
 * Ends battles by way of SceneManager::startBattleEnd and checks which scenes, messages and stored
 * results follow. The fixture's endBattle turns a string of words into parameters and player data,
 * then starts the road over a fresh scene; walk lets it run, tapping and closing messages, and
 * returns the trail of notes for comparison. The manager and the user data are singletons that
 * outlive a single battle, so endBattle sets or deletes again what an earlier one may have left.
 * Tests that add to the parameters do so after endBattle and before they wait for a scene.
 */
#include "engine/dispatch/Queue.h"
#include "engine/settings/Settings.h"
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/app/openScreen.h"
#include "game/assets/TokenInstance.h"
#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/flow/SceneManager.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/multiplayer/MultiplayMatchingScene.h"
#include "game/screens/quest/KiokuGetScene.h"
#include "game/screens/quest/world/StoryScene.h"
#include "game/screens/raid/RaidEventScene.h"
#include "game/screens/raid/RaidResultScene.h"
#include "game/screens/results/BikeDeathPartyResultScene.h"
#include "game/screens/results/BikeRankingResultScene.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/NovelPlaybackScene.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/menu/AbsMenuLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/duels/DeathPartyResult.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Duel.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"
#include "tests/support/putRaid.h"

#include <fmt/format.h>

namespace {

using namespace korvan;
using namespace support;
using engine::Director;
using State = BattleEndRoad::State;
using Callback = std::function<void()>;

// Has to equal the current_kioku that the fixture's constructor gives the player, as makeQuest
// gets its number from before the battle reckoned from this one.
constexpr int KIOKU_NOW = 5;
constexpr engine::Point ANYWHERE{ 400, 100 };

template <class Kind>
bool runs()
{
    return engine::runningSceneAs<Kind>();
}

// A plain function pointer is enough here, so each row can name an instance of runs and the table
// stays constexpr. The flag decides two things in lookAround: whether the stop is tapped, and
// whether the road is said to go on. A stop without it is where walk ends.
struct Stop {
    bool (*isHere)();
    const char* name;
    bool isPassedByTaps = false;
};

// Where the road leads, but for the home and the novels, which go by their ids.
constexpr Stop STOPS[] = {
    { runs<BikeRankingResultScene>, "ranking", true },
    { runs<BikeDeathPartyResultScene>, "duel", true },
    { runs<KiokuGetScene>, "memory", true },
    { runs<RaidResultScene>, "raidResult" },
    { runs<MultiplayMatchingScene>, "lobby" },
    { runs<RaidEventScene>, "raidEvent" },
    { runs<StoryScene>, "story" },
};

// Ends battles, and goes the road as a player would who taps everything away.
class BattleEndRoadTest : public testing::Test {
protected:
    BattleEndRoadTest()
    {
        // Each test starts from the same player: five kioku, a raid event that exists, two novels
        // of a single spoken line, and a won raid r9 whose 48000 is the score shown later when no
        // room brings its own. The doubled braces are fmt's way of writing single ones; only the
        // pair in the id's quotes is filled in.
        screen.device.update("user_kioku", R"({ "current_kioku": 5 })");
        UserSettings::setLastAccessedRaidEvent("10001");
        for (const char* id : { "playback", "epilogue" })
            Masters::put("novel",
                fmt::format(R"([{{ "id": "{}", "items": [{{ "layout": "tutorial",
                    "actions": [{{ "type": "speak", "target": "left", "value": "Hi" }}] }}] }}])",
                    id));
        putWonRaid(screen.server, UserData::getInstance()->getID(), "r9", 48000);
        // Stands in for the real update of the master data. It leaves "update" in the trail, puts
        // another scene on top, and reports the end through the main queue and not from within the
        // call, so the road has to find its way on from a scene that it did not open.
        openers::pushMasterDataUpdate = [this](bool, Callback onFinished) {
            screen.note("update");
            Director::getInstance().pushScene(SceneBase::create());
            engine::mainQueue().async(onFinished);
        };
    }

    // Ends a battle that lies over another scene, of which `outcome` tells in the words of the table below.
    void endBattle(const std::string& outcome)
    {
        // The blanks around both strings make whole words match and no parts of them: " scenario1
        // " isn't found in " won scenario11 ", though "scenario1" would be.
        auto has = [words = " " + outcome + " "](
                       std::string word) { return words.find(" " + word + " ") != words.npos; };
        // The object stays in the fixture, since some tests set more on it once the road has begun
        // and count on the road reading it later.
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
        params->setSectionId(has("section") ? "4301" : "");
        // An id that is missing here is passed over in silence, and the battle then has no
        // scenario at all. A new row with another scenario needs its id in this list first.
        for (std::string id : { "1", "2", "4", "5", "10", "11", "14", "20" }) {
            if (has("scenario" + id))
                params->setScenarioId(id);
        }
        // The room is kept by a singleton and not by the parameters, so it is written for every
        // battle, also as false. Otherwise the row after "won score room" would still be in the
        // lobby.
        BattleResultManager::getInstance()->setIsMultiplayLobby(has("room"));
        // Records from the row before must go before new ones are settled: "won score duel"
        // expects no duel screen, which is true only while there are none.
        UserData::getInstance()->deleteByType(UserData::TYPE_DEATH_PARTY_CURRENT);
        if (has("records"))
            Duel{ { DuelRecords::WIN, 4, 0, 8 }, { DuelRecords::GAVE_UP } }.settle();
        // Rows use the same two novels again and again, so both are made unread before each
        // battle.
        for (const char* id : { "playback", "epilogue" })
            UserSettings::unreadNovelId(id);
        // The invitation changes where a won battle leads: "won scenario11 memory" ends at the
        // story, "won scenario11 invited" at the home. The timeout is the largest signed 32-bit
        // number, so it doesn't run out during the test.
        if (has("invited"))
            params->setDeathPartyCurrent(DeathPartyCurrent::create(
                json::parse(R"({ "matching_status": 2, "matching_timeout": 2147483647 })").get()));
        // The flag counts as 0 or 1. With "memory" the quest began at 5 - 1 = 4 and the player now
        // has 5, so there is one to show; without it both are 5 and the memory scene is left out.
        params->setBikeQuest(makeQuest(has("quest70001") ? "70001" : "10101", KIOKU_NOW - has("memory")));

        // The trail is emptied here and not in walk, so a second walk without a new battle adds to
        // the first one's. Popping to the root keeps the scenes of earlier rows from piling up,
        // and the step gives the pushed scene a frame before the road starts from it.
        screen.trail.clear();
        Director::getInstance().popToRootScene();
        Director::getInstance().pushScene(SceneBase::create());
        screen.step();
        manager->startBattleEnd(params);
    }

    // Every quest names the raid r9, the one that the constructor has put on the server, though
    // only the raid outcomes make use of it.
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
        // A stop stays in front for many frames; remembering its name keeps it from being noted
        // more than once.
        std::string last;
        EXPECT_TRUE(screen.waitUntil([&] {
            // These two ends are read from the trail itself, as lookAround knows no scene for
            // them.
            if (screen.trail.ends_with("title") || screen.trail.ends_with("returnToHome"))
                return true;
            // A message lies over whatever scene is running, so it is dealt with first and the
            // scene beneath is left for a later look.
            if (auto* dialog = screen.findFront<CommonDialog>())
                return closeMessage(*dialog);
            const auto [name, goesOn] = lookAround();
            if (!name.empty() && name != last)
                screen.note(last = name);
            // An empty name means that the road is between two stops, so the wait goes on just as
            // it does after a stop that is passed by taps.
            return !name.empty() && !goesOn;
        }));
        return screen.trail;
    }

    // Tells walk that the road hasn't come to rest, hence the constant false. The message may
    // offer no way out but its OK: neither the back button nor a visible cancel button. The last
    // settle lets it close, so that the next look doesn't find the same message and count it
    // twice.
    bool closeMessage(CommonDialog& dialog)
    {
        screen.settle();
        EXPECT_FALSE(dialog.getAndroidBackButtonEnabled() || dialog.getCancelButton()->isVisible());
        screen.note("!");
        screen.tap(dialog.getOkButton());
        screen.settle();
        return false;
    }

    // The name of the stop, if there is one, and whether the road goes on from it.
    std::pair<std::string, bool> lookAround()
    {
        // The home may be running before the road has finished, so the state has to be END as
        // well. Settling first gives a list of quests the time to open; without that, "home+list"
        // could be taken for "home".
        if (runs<HomeScene>() && manager->getBattleEndState() == State::END) {
            screen.settle();
            return { screen.findFront<AbsMenuLayer>() ? "home+list" : "home", false };
        }
        if (runs<NovelPlaybackScene>()) {
            EXPECT_TRUE(SceneBase::getRunning()->getSkipReboot());
            // Two novels can follow each other in the same kind of scene, and their ids tell them
            // apart. Until the layer is there the name is empty, which walk doesn't note; the tap
            // is made all the same.
            const auto* story = screen.findFront<NovelLayer>();
            const std::string id = story ? story->getNovelId() : "";
            screen.tap(ANYWHERE);
            return { id, true };
        }
        for (const Stop& stop : STOPS) {
            if (!stop.isHere())
                continue;
            if (stop.isPassedByTaps)
                screen.tap(ANYWHERE);
            return { stop.name, stop.isPassedByTaps };
        }
        return {};
    }

    // Members are built in the order of their declaration, so the screen stands before the manager
    // is first asked for, and it goes last.
    OnlineScreen screen;
    SceneManager* manager = SceneManager::getInstance();
    std::shared_ptr<SceneParams> params;
};

// One rides again from the map and from the raids, without passing the home.
TEST_F(BattleEndRoadTest, LendersAreRenewedWhereverItLeads)
{
    for (const char* outcome : { "won scenario11", "raid" }) {
        // The server keeps its arrivals over both rounds, so the number is taken before each
        // battle and one more is expected after it.
        const size_t before = screen.server.arrivals("supporter/rental_frame").size();
        manager->setNeedRefreshRentalUnit(true);
        endBattle(outcome);
        screen.settle();
        EXPECT_EQ(screen.server.arrivals("supporter/rental_frame").size(), before + 1) << outcome;
    }
}

// Each row is a battle, the trail it should leave and, if need be, a fault that answers the
// requests on the way. In the trail "!" is a message closed with OK, and "update", "title" and
// "returnToHome" are notes that no stop of the table gives.
TEST_F(BattleEndRoadTest, LeadsFromEachOutcomeThroughItsScenesWhateverTheServerDoes)
{
    struct Case {
        std::string outcome;
        std::string visited;
        server::Fault fault = {};
        // How many requests get the fault before the server answers as usual.
        int times = 1;
    };
    // The same battle meets each kind of fault, so that the rows differ in nothing but the answer.
    // A failed duel result costs the duel's screen, yet the memory and the home still follow;
    // maintenance alone breaks the road off at the title.
    const std::string duelWon = "won score duel records memory";
    // The rows put words together to show which of them wins. A lost battle shows its epilogue
    // after a playback, but not by itself. A raid goes to its event even with a score and an
    // epilogue. A section opens the list at the home for scenario 2, but not for 20, nor for quest
    // 70001. The reward of a raid is asked for again after a failure: two cut answers make four
    // messages and then the result, five missing ones make nine and then the title.
    const Case cases[] = {
        { "lost", "home" },
        { "lost epilogue score", "ranking home" },
        { "won epilogue", "epilogue home" },
        { "won playback epilogue score memory", "playback epilogue ranking memory home" },
        { "lost playback epilogue", "playback epilogue home" },
        { "won playback score tutorial scenario11", "playback home" },
        { "won epilogue score tutorial", "epilogue ranking home" },
        { "won score memory scenario10 section", "home+list" },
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
        { "won raid score epilogue", "raidEvent" },

        { "won score duel", "ranking home", fault::answer("{}") },
        { duelWon, "ranking duel memory home" },
        { duelWon, "ranking duel memory home", fault::answer("{}") },
        { duelWon, "ranking ! memory home", fault::noAnswer() },
        { duelWon, "ranking ! memory home", fault::status(500) },
        { duelWon, "ranking ! memory home", fault::wrongSignature() },
        { duelWon, "ranking ! memory home", fault::error(10520101) },
        { duelWon, "ranking memory home", fault::error(10400101) },
        { duelWon, "ranking ! title", fault::maintenance() },
        { duelWon, "ranking ! update duel memory home", fault::error(10100205) },

        { "won raid reward", "raidResult" },
        { "won raid reward", "raidResult", fault::answer("{}") },
        { "won raid reward", "! ! ! ! raidResult", fault::cut(), 2 },
        { "won raid reward", "! ! raidResult", fault::error(10650134) },
        { "won raid reward", "! update raidResult", fault::error(10100205) },
        { "won raid reward", "! returnToHome", fault::error(10650113) },
        { "won raid reward", "! title", fault::maintenance() },
        { "won raid reward", "! ! ! ! ! ! ! ! ! title", fault::noAnswer(), 5 },
    };

    for (const Case& each : cases) {
        // The difference of the two pointers is the row's index, counted from 0.
        SCOPED_TRACE(testing::Message() << "row " << &each - cases << ": " << each.outcome);
        // Scripted before the battle ends, since the road may send its requests from the first
        // frame on. The star stands for whatever path is asked.
        if (each.fault)
            screen.server.script("*", each.fault, each.times);
        endBattle(each.outcome);
        EXPECT_EQ(walk(), each.visited);
        EXPECT_TRUE(screen.waitUntil([&] { return !screen.findFront<LoadingLayer>(); }));
        // At the home and in the lobby nothing may be left beneath: the scene pushed by endBattle
        // and those of the road are gone. "home+list" ends in another word and isn't checked here.
        if (each.visited.ends_with("home") || each.visited.ends_with("lobby"))
            EXPECT_EQ(Director::getInstance().getSceneCount(), 1);
    }
}

TEST_F(BattleEndRoadTest, EntersOneStateAFrameAndStopsTheBattlesTimers)
{
    // The timer hangs on the scene from which the road starts, and no frame passes between the two
    // calls. A single tick would therefore mean that the battle went on running after its end.
    int ticks = 0;
    engine::runningScene()->scheduleEveryFrame("battle", [&](float) { ++ticks; });
    params = SceneParams::create();
    // Equal numbers before and now, so there is no memory to show and its two states follow each
    // other without a scene between them.
    params->setBikeQuest(makeQuest("10101", KIOKU_NOW));
    manager->startBattleEnd(params);

    for (State expected : { State::START, State::WORLD_MEMORY_START, State::WORLD_MEMORY_END, State::CHECK_LOGGER,
             State::RESTORE_HOME }) {
        screen.step();
        EXPECT_EQ(manager->getBattleEndState(), expected);
    }
    EXPECT_EQ(ticks, 0);
}

TEST_F(BattleEndRoadTest, GoesHomeWithoutParametersAndForgetsTheLastBattle)
{
    // A first battle with a scenario leaves something to forget; without it the empty last
    // scenario below would prove nothing.
    endBattle("won scenario11");
    EXPECT_EQ(walk(), "story");
    EXPECT_EQ(manager->getLastScenario(), "11");

    screen.open(SceneBase::create());
    manager->startBattleEnd(nullptr);
    // The trail still holds the first walk, as endBattle wasn't called again; "home" is what the
    // second one adds.
    EXPECT_EQ(walk(), "story home");
    EXPECT_EQ(manager->getLastScenario(), "");
}

TEST_F(BattleEndRoadTest, GoesHomeFromARaidWhoseEventHasGone)
{
    // With the event of the constructor the same outcome would lead to the raid's own scene.
    UserSettings::setLastAccessedRaidEvent("no such");
    endBattle("won raid");
    EXPECT_EQ(walk(), "home");
}

TEST_F(BattleEndRoadTest, KeepsWhatTheDuelHasBrought)
{
    // Only this path gets the prepared answer. The bonuses are read after the road has reached the
    // home, so they have to outlast the screen that showed them.
    screen.server.script("death_party/result", fault::answer(R"({ "get_grade_reward_ids": ["1"],
        "bonus_list": { "sc1": 300, "user_experience": 20, "unit_experience": 50 } })"));
    endBattle("won score duel records");
    EXPECT_EQ(walk(), "ranking duel home");
    const auto& duel = *DeathPartyResult::getInstance();
    EXPECT_EQ(std::tuple(duel.getBonusSc1(), duel.getBonusRankExp(), duel.getBonusUnitExp()), std::tuple(300, 20, 50));
    EXPECT_EQ(duel.getGetRewardIds(), std::vector<std::string>{ "1" });
}

TEST_F(BattleEndRoadTest, ShowsTheScoresOfARaidAsItsRoomOrElseTheServerKnowsThem)
{
    // The player's own 51,000 comes from the parameters in both rounds. The others' scores come
    // from the room's map if there is one, known by the name Mira, and otherwise from the server,
    // known by the 48000 of the constructor.
    for (const bool hasRoom : { false, true }) {
        endBattle("won raid reward");
        params->setRaidScore(51000);
        if (hasRoom)
            params->setRaidScoreMap({ { "5", { "5", "Mira", 700 } } });
        EXPECT_EQ(walk(), "raidResult");
        ASSERT_TRUE(screen.waitForText("51,000"));
        // The number of taps that the result needs isn't fixed here, so they are repeated until
        // its OK button shows.
        ASSERT_TRUE(screen.waitUntil([&] {
            screen.tap(ANYWHERE);
            return screen.shows("OK");
        }));
        EXPECT_TRUE(screen.waitForText(hasRoom ? "Mira" : "48000"));
    }
    const auto sent = screen.server.arrivals("raid/reward/earn").at(0).params();
    EXPECT_EQ(LazyJSON::getStringByPath(sent.get(), "raid_id"), "r9");
}

TEST_F(BattleEndRoadTest, HoldsTheFilesOfEarlierScenesUntilTheHome)
{
    const AssetNames ofMemory = filesOf<KiokuGetScene>();
    // The second round passes no memory, so its home must not hold those files any more. The
    // comparison with std::string is one of text; two bare literals would be compared by address.
    for (const char* outcome : { "won memory", "won" }) {
        endBattle(outcome);
        walk();
        const auto& held = engine::runningSceneAs<HomeScene>()->getAssetToken()->getFiles();
        EXPECT_EQ(std::ranges::includes(held, ofMemory), outcome == std::string("won memory"));
    }
}

TEST_F(BattleEndRoadTest, TellsTheHomeOfNewMusicAndOfTheSection)
{
    // A value is put in first, so that the empty string at the end shows that the road has cleared
    // it.
    engine::Settings::getInstance()->setString("key_rightmenu_opened_layer", "deck");
    endBattle("won music scenario5 section");
    params->setIsSendDeathPartyInvitation(true);
    ASSERT_TRUE(screen.waitUntil(runs<HomeScene>));

    const auto* home = engine::runningSceneAs<HomeScene>();
    EXPECT_TRUE(home->getIsShowOpenMusicLineMessage());
    EXPECT_TRUE(home->getIsShowQuestSection());
    EXPECT_TRUE(home->getIsSendDeathPartyInvitation());
    EXPECT_EQ(manager->getOneLineMessages(), std::vector{ tableText("common_music_open") });
    EXPECT_EQ(engine::Settings::getInstance()->getString("key_rightmenu_opened_layer"), "");
}

TEST_F(BattleEndRoadTest, WaitsForTheAnswerAboutTheBattleLog)
{
    auto* logger = BikeLoggerManager::getInstance();
    logger->setDebug(true);
    logger->setup(json::object());

    // "No" goes first and adds no upload, so the running total of arrivals can be compared with 0
    // and then with 1.
    for (auto [button, uploads] : { std::pair("No", 0u), std::pair("Yes", 1u) }) {
        logger->pushBikeLogData(BikeLogTag(1), "");
        screen.step(3);
        endBattle("won");
        screen.settle();
        screen.settle();
        screen.savePicture("battle-log-dialog");
        // The back button must not get past the question. The trail stays empty, and the dialog is
        // still there to be answered below.
        screen.back();
        EXPECT_EQ(screen.trail, "");

        ASSERT_TRUE(screen.answer("common_quest_operation_message", button));
        EXPECT_EQ(walk(), "home");
        EXPECT_EQ(screen.server.arrivals("web/performance_logger").size(), uploads);
    }
}

}
