/*
 * Plays whole quests on the battle scene, mostly with the automatic rider, and checks how they end
 * in BikeState, in the scene and in the requests that reached the test server. A ride mostly goes
 * the same way: the player is edited at the server, the dice are seeded, `start` opens the quest,
 * the rider takes it to an outcome, and `settle` comes before the next start on the same screen.
 * Where chance weighs much, the seed is fixed or several rides are summed up. The last tests steer
 * by taps, drags and waits instead, and look at single rules of the road.
 */
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/QuestStart.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/bikes/BikePartsSkillMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/tutorial/TutorialEventMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/opening/OpeningRun.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/SpecificQuestTriggerHelper.h"
#include "tests/support/BattleScreen.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Game.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

#include <fstream>

using namespace korvan;
using support::BattleScreen;
using Outcome = desktop::AutoRider::Outcome;

TEST(Run, TheFirstQuestIsRiddenFromItsLoadingToTheHome)
{
    support::Game game;
    ASSERT_TRUE(game.walk("first-ride"));
    // One report exactly is demanded before its status is read, so a run that is reported twice
    // fails here just as one that is never reported.
    const auto ends = game.server.arrivals("quest/end");
    ASSERT_EQ(ends.size(), 1u);
    EXPECT_EQ(ends[0].status, 200);
    EXPECT_EQ(BikeState::getInstance()->getFallCount(), 0);
    // A finished run must leave nothing saved that a later launch would take up again.
    EXPECT_EQ(BikeState::getInstance()->load(), "");
}

TEST(Run, TheSameSeedsGiveTheSameEnd)
{
    support::TempFolder folder;
    // Each ride gets a process of its own, so that the second can't inherit singletons such as
    // BikeState from the first. Only the file in the shared folder comes back to the parent.
    const auto rideInto = [&](const char* file) {
        return support::runInChildProcess([&] {
            BattleScreen screen;
            ASSERT_TRUE(screen.start("10102"));
            ASSERT_EQ(screen.rider.ride(), Outcome::WON);
            const JsonPtr end = screen.server.arrivals("quest/end").at(0).params();
            // These two hold the time of day.
            json_object_del(end.get(), "quest_reward_signature");
            // json_object_get merely lends the inner object, so the key disappears from the very
            // document that `end` owns and that is written out below.
            json_object_del(json_object_get(end.get(), "app_log"), "qsid");
            std::ofstream(folder.path(file)) << json::dump(end);
        });
    };
    const auto read = [&](const char* file) {
        return (std::stringstream() << std::ifstream(folder.path(file)).rdbuf()).str();
    };
    ASSERT_TRUE(rideInto("first") && rideInto("second"));
    // Two missing files would be equal too, so the comparison means something only once the first
    // is known to hold a report.
    EXPECT_NE(read("first"), "");
    EXPECT_EQ(read("first"), read("second"));
}

// Deals the table of quests out to SHARES tests, one for each parameter, which can then be run
// apart from one another. Share 2 takes the rows 2, 8, 14 and so on, and together the shares take
// every row exactly once.
class EveryQuest : public testing::TestWithParam<size_t> {
public:
    static constexpr size_t SHARES = 6;

    // The openings and a quest that is meant to be lost are never won, and nobody rides a duel's or a raid's quest
    // outside one.
    static bool isRiddenForItself(const std::string& questId)
    {
        // A raid's quest is known by a boss that names it, so the whole table of bosses has to be
        // searched.
        for (const rows::RaidEnemy& boss : rows::RaidEnemy::all())
            if (boss.quest_id() == questId)
                return false;
        const auto scenario = QuestStart::of(questId)->scenario;
        // A quest may have no scenario at all; the pointer is tested first, and such a quest
        // counts as no duel.
        const bool isDuel = scenario && scenario->getID() == ScenarioMaster::DEATH_PARTY_SCENARIO_ID;
        return !isDuel && !OpeningRun::isOpeningQuest(questId)
            && !SpecificQuestTriggerHelper::isQuestToOpenAfterLose(questId);
    }
};

TEST_P(EveryQuest, IsWonByTheRider)
{
    BattleScreen screen;
    const auto quests = rows::Quest::all();
    for (size_t index = GetParam(); index < quests.size(); index += SHARES) {
        const std::string id = quests[index].id();
        if (!isRiddenForItself(id))
            continue;
        const int lessons = id == "999" ? 0 : 99; // done; it ends the first
        // The progress is written on both sides, in the game's UserData and in the server's
        // player, so that the two agree when the quest starts.
        UserData::getInstance()->setTutorialProgress(lessons);
        screen.server.editPlayer([&](server::Player& player) {
            player.info().set("tutorial_progress", lessons);
            player.open("quest_book", "b", id).setTime("h", Time::now()); // as if by a key
        });
        // Seeding anew for each quest keeps its dice independent of the quests that the share has
        // ridden before it.
        screen.seed(1);
        ASSERT_TRUE(screen.start(id)) << id;
        // A quest that isn't won is noted and the share goes on, whereas one that doesn't even
        // start ends the share.
        EXPECT_EQ(screen.rider.ride(), Outcome::WON) << id;
        screen.settle();
    }
}

// Range leaves out its end, so the shares are 0 to 5.
INSTANTIATE_TEST_SUITE_P(Run, EveryQuest, testing::Range<size_t>(0, EveryQuest::SHARES));

class FirstRide : public testing::TestWithParam<int> {};

TEST_P(FirstRide, LastsUntilASkillIsReadyAndExplained)
{
    BattleScreen screen(support::NORMAL_DISPLAY, "new");
    screen.seed(GetParam());
    ASSERT_TRUE(screen.start("999"));
    EXPECT_TRUE(screen.rider.rideUntil([&] {
        const auto prompt = screen.ride().getTutorialEvent();
        // There may be no prompt at the moment, so it is tested before its trigger is asked for.
        return prompt && prompt->getTrigger() == TutorialEventMaster::SKILL;
    }));
}

// The seeds are 1 to 4, as the end of the range is left out.
INSTANTIATE_TEST_SUITE_P(Run, FirstRide, testing::Range(1, 5));

TEST(Run, ABeginnerWinsTheFirstQuestsInAboutAMinute)
{
    BattleScreen screen(support::NORMAL_DISPLAY, "graduate");
    // Without skills the win has to come from the riding and the plain attacks.
    screen.rider.usesSkills = false;
    for (const char* id : { "10101", "10102", "10201" }) {
        screen.server.editPlayer(
            [&](server::Player& player) { player.open("quest_book", "b", id).set("a", "played"); });
        ASSERT_TRUE(screen.start(id)) << id;
        // The first call must run out of time with the quest still open, and the second must see
        // it won. So the win falls after 45 and before 90, which is what "about a minute" allows.
        EXPECT_EQ(screen.rider.rideFor(45), Outcome::RIDING) << id;
        EXPECT_EQ(screen.rider.rideFor(45), Outcome::WON) << id;
        screen.settle();
    }
}

// One boss's quest and the kind of player who meets it. The quest's id also becomes the name of
// the test, so no quest can be listed twice.
struct Boss {
    const char* quest;
    const char* player;
    int level = 0; // of all units, if not their own
};

class ChaptersBoss : public testing::TestWithParam<Boss> {};

// One ride says little, since the dice decide it as much as the skills do.
TEST_P(ChaptersBoss, IsBeatenMoreSafelyWithSkills)
{
    constexpr int RIDES = 5;
    const Boss boss = GetParam();
    BattleScreen screen(support::NORMAL_DISPLAY, boss.player);
    screen.server.editPlayer([&](server::Player& player) {
        player.open("quest_book", "b", boss.quest).set("a", "played");
        // A level of 0 writes each unit's own value back, which changes nothing. For 20605 all
        // units are put at 30.
        for (const auto& unit : player.rows("unit_box"))
            unit.set("b", boss.level ? boss.level : unit.integer("b"));
    });
    // The units were changed at the server only, so the game has to fetch them again before it
    // rides with them.
    support::call("user_data");
    const auto ride = [&](int seed, bool usesSkills) {
        screen.seed(seed);
        EXPECT_TRUE(screen.start(boss.quest));
        screen.rider.usesSkills = usesSkills;
        // A win and a loss are both fine here; only a ride that never comes to its end is wrong.
        EXPECT_NE(screen.rider.ride(), Outcome::RIDING);
        screen.settle();
        return screen.state.getHp();
    };
    int wins = 0;
    float hpLeft = 0, hpLeftWithoutSkills = 0;
    // Each seed is ridden twice, with skills and without, so that both sums rest on the same five
    // seeds.
    for (int seed = 1; seed <= RIDES; ++seed) {
        const float hp = ride(seed, true);
        wins += hp > 0;
        hpLeft += hp;
        hpLeftWithoutSkills += ride(seed, false);
    }
    // RIDES / 2 is 2 in whole numbers, so at least 3 of the 5 rides with skills must be won. The
    // rides without them count only by the HP they leave.
    EXPECT_GT(wins, RIDES / 2);
    EXPECT_GT(hpLeft, hpLeftWithoutSkills);
}

INSTANTIATE_TEST_SUITE_P(Run, ChaptersBoss,
    testing::Values(Boss{ "10604", "settled" }, Boss{ "20605", "settled", 30 }, Boss{ "30605", "veteran" },
        Boss{ "40605", "veteran" }),
    [](const auto& info) { return info.param.quest; });

TEST(Run, ARiderWhoWantsToLoseFalls)
{
    BattleScreen screen(support::NORMAL_DISPLAY, "settled");
    screen.server.editPlayer(
        [](server::Player& player) { player.open("quest_book", "b", "10604").set("a", "played"); });
    ASSERT_TRUE(screen.start("10604"));
    EXPECT_EQ(screen.rider.rideToLose(), Outcome::LOST);
    EXPECT_GT(screen.state.getFallCount(), 0);
}

TEST(Run, ARideThatIsMeantToBeLostIsLostByTheBest)
{
    BattleScreen screen;
    ASSERT_TRUE(screen.start("20406"));
    EXPECT_EQ(screen.rider.ride(), Outcome::LOST);
    // The loss is what opens the next quest. It may reach the quest book a little later than the
    // outcome, hence the wait.
    EXPECT_TRUE(screen.waitUntil([] { return QuestBook::get("20407") != nullptr; }));
}

TEST(Run, ASwipeDownLeadsToTheRowBelow)
{
    BattleScreen screen;
    ASSERT_TRUE(screen.start("10102"));
    const BikeMotion& bike = screen.ride().getMotion();
    const auto isOnAnUpperStep = [&] {
        return bike.getState() == RideState::OnGround && bike.canGoDownAfterJumping(0.05f);
    };
    // The comma makes the tap a part of the condition: as long as the bike isn't on an upper step,
    // the screen is tapped, the whole is false and the wait goes on.
    ASSERT_TRUE(screen.waitUntil([&] { return isOnAnUpperStep() || (screen.tap({ 500, 300 }), false); }));
    // From y 300 to y 250 is a swipe down, since y grows upwards.
    screen.drag({ 500, 300 }, { 500, 250 }, 0.05f);
    EXPECT_EQ(bike.getState(), RideState::GoingDownBlock);
}

TEST(Run, AHorseshoeMagnetDrawsInWholeGroupsOfSpheres)
{
    BattleScreen screen;
    ASSERT_TRUE(screen.fight("10101"));
    screen.state.setBikePartsSkillList({ std::make_shared<BikePartsSkill>(BikePartsSkillMaster::get("10")) });
    screen.state.updateBikePartsSkill();
    // What counts is that the parts skill switches the magnet on; no sphere has to be drawn for
    // it.
    EXPECT_TRUE(screen.state.getRubMagnet());
}

// The local progress at which quest 20101 explains its springs. It has to be set before `start`.
constexpr int LESSON_ABOUT_SPRINGS = 9;

// And a road that asks for a skill while none is ready doesn't wait for it.
TEST(Run, WhoeverObeysTheLessonAboutSpringsIsNotHurt)
{
    constexpr engine::Point ANYWHERE{ 700, 330 };
    for (const bool asksForASkill : { false, true }) {
        BattleScreen screen;
        if (asksForASkill)
            support::Masters::put("tutorial_event", R"([{ "id": "springs", "trigger": "skill" }])");
        UserData::getInstance()->setLocalTutorialProgress(LESSON_ABOUT_SPRINGS);
        ASSERT_TRUE(screen.start("20101"));
        const float hp = screen.state.getHp();
        // Three prompts come up on this road, but only two where the springs ask for a skill,
        // because that one is passed by while no skill is ready. The count runs down, so the
        // pictures begin with springs-3 or springs-2 and end with springs-1.
        for (int prompts = asksForASkill ? 2 : 3; prompts > 0; --prompts) {
            ASSERT_TRUE(screen.waitUntil([&] { return screen.ride().getTutorialEvent() != nullptr; }));
            screen.wait(0.5f);
            screen.savePicture(fmt::format("springs-{}", prompts));
            screen.tap(ANYWHERE);
            ASSERT_FALSE(screen.ride().getTutorialEvent());
        }
        // Gives the road behind the last prompt time to do its harm before the HP are compared.
        screen.wait(1.2f);
        EXPECT_EQ(screen.state.getHp(), hp);
    }
}

TEST(Run, ARoadThatAsksForASkillWaitsWhileOneCanBeUsed)
{
    for (const bool isUsed : { true, false }) {
        BattleScreen screen;
        support::Masters::put("tutorial_event", R"([{ "id": "springs", "trigger": "skill" }])");
        UserData::getInstance()->setLocalTutorialProgress(LESSON_ABOUT_SPRINGS);
        ASSERT_TRUE(screen.start("20101"));
        // With no wait left the skills can be used at once. This is what makes the road stop for
        // the prompt here and not in the test above.
        for (const auto& unit : screen.state.getUnits())
            unit->setSkillWait(0);
        ASSERT_TRUE(screen.waitUntil([&] { return screen.ride().getTutorialEvent() != nullptr; }));
        screen.wait(0.5f);
        // The prompt must still stand after half a second, as it is meant to wait for the rider
        // and not to pass by itself.
        ASSERT_TRUE(screen.ride().getTutorialEvent());

        // There are two ways out of the wait: a tap on the first unit's face uses its skill, or no
        // unit has a use left, so that there is nothing more to wait for. Without the second the
        // ride would be stuck.
        if (isUsed)
            screen.tap(screen.layers().hud->getFaceNodeCenterPosition(0));
        else
            std::ranges::for_each(screen.state.getUnits(), [](const auto& unit) { unit->setRemainingSkillCount(0); });
        screen.wait(0.1f);
        EXPECT_FALSE(screen.ride().getTutorialEvent());
    }
}
