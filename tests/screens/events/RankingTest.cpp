// Rankings: the panel beside their quests, the page with its lists, and the deck of a rider.
#include "game/userdata/events/Ranking.h"
#include "game/app/openScreen.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/story/ChapterMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/screens/events/RankingQuestMenuLayer.h"
#include "game/screens/events/RankingScene.h"
#include "game/screens/events/rankings/RankingDeckDialog.h"
#include "game/screens/events/rankings/RankingLayer.h"
#include "game/screens/events/rankings/SimpleRankingLayer.h"
#include "game/screens/events/rankings/rankRewards.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "server/game/Schedules.h"
#include "tests/server/Riding.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"

namespace {

using namespace korvan;
using support::NORMAL_DISPLAY;
using support::WIDE_DISPLAY;
namespace fault = support::fault;

constexpr char IN_LEAGUES[] = "1";

class RankingScreens : public testing::TestWithParam<engine::Size> {
protected:
    // Plays on the server's side for the signed-in user, without going through the quest screens.
    // Only the damage varies; the default quest counts for ranking 1, and 410201 for ranking 2.
    void ride(int damage, const char* quest = "410101")
    {
        const auto rider = support::Rider::withId(screen.server, UserData::getInstance()->getID());
        riding::ride(rider, riding::startOf(quest),
            fmt::format(R"({{"score": {{"total_damage": {}, "clear_time": 300, "difficulty": 2}}}})", damage));
    }

    // The place is always built from the first chapter of scenario 2, whichever section is asked
    // for. Settling comes first and the extra second after it, so that the menu is at rest before
    // a test looks or taps.
    void openMenu(const char* sectionId)
    {
        const auto scenario = ScenarioMaster::get("2");
        const QuestPlace place{ scenario, scenario->getChapters().front(), SectionMaster::get(sectionId) };
        openScreen<RankingQuestMenuLayer>(place);
        screen.settle();
        screen.wait(1);
    }

    void openRanking(const char* id)
    {
        RankingScene::open(id);
        screen.settle();
        screen.wait(1);
    }

    // The value of the type is the index here, so the array must keep the order of
    // RANKING_LIST_TYPE and grow with it.
    void openTab(RANKING_LIST_TYPE type)
    {
        constexpr int CLOSED_TABS[] = { 10, 11, 12, 30, 38 };
        screen.tap(screen.find({ 0, CLOSED_TABS[static_cast<int>(type)] }));
        screen.wait(0.5f);
    }

    support::OnlineScreen screen{ GetParam(), "veteran" };
};

// Every rank is followed by a space, the last one too, which the expected texts have to repeat.
std::string ranksOf(const SimpleRankingLayer::Entries& entries)
{
    std::string ranks;
    for (const auto& entry : entries)
        ranks += fmt::format("{} ", entry->getRank());
    return ranks;
}

}

// Before the first ride there is no rank to show, so the menu names a score to reach instead. The
// ride comes between two openings because the second menu has to be built with the new score.
TEST_P(RankingScreens, TheMenuShowsThePlayerBetweenTheNeighbours)
{
    screen.step();
    openMenu("4101");
    EXPECT_TRUE(screen.shows("10,000")) << "the first score that earns a reward";
    screen.savePicture("ranking-menu-new");
    screen.findFront<RankingQuestMenuLayer>()->dismiss();
    screen.wait(0.6f);

    ride(5000);
    openMenu("4101");
    EXPECT_EQ(SimpleRankingLayer::findNeighbours(IN_LEAGUES).size(), 3u);
    screen.savePicture("ranking-menu");
    screen.tapText("The ranking");
    screen.settle();
    screen.wait(1);
    EXPECT_TRUE(screen.findFront<RankingLayer>());
    // Going back from the full page must lead to the menu with its small list again.
    screen.back();
    screen.wait(1);
    EXPECT_TRUE(screen.findFront<SimpleRankingLayer>());
}

TEST_P(RankingScreens, AQuestWhoseHourIsOverSaysSoAtOnce)
{
    screen.step();
    openMenu("4102");
    // Ranking 2 is open for one hour in every two, so an hour added to any moment of an open
    // window lands in the closed hour after it. Only the game's own clock is moved, and the menu
    // is already open when that happens.
    Time::getInstance()->setServerTime(std::to_string(Time::now() + Time::HOUR));
    screen.wait(1.1f);
    screen.tapText("1. The Hourly Dash");
    EXPECT_TRUE(screen.answer("api_unscheduled_error"));
}

TEST_P(RankingScreens, EachTabHasItsList)
{
    screen.step();
    ride(5000);
    openRanking(IN_LEAGUES);
    screen.savePicture("ranking-riders");
    // The list of riders is open from the start and has its picture already, so the loop visits
    // the other four tabs. The first pair is spelled out because the type of the whole list is
    // deduced from it.
    for (const auto& [name, type] :
        { std::pair("ranks", RANKING_LIST_TYPE::RANKING_REWARDS), { "scores", RANKING_LIST_TYPE::SCORE_REWARDS },
            { "top", RANKING_LIST_TYPE::TOP_RANKING }, { "league", RANKING_LIST_TYPE::LEAGUE_INFO } }) {
        openTab(type);
        screen.savePicture(std::string("ranking-") + name);
    }
    screen.back();
    screen.wait(1);

    ride(5000, "410201");
    openRanking("2");
    // Ranking 2 has no tab for the top riders, unlike the one with leagues.
    EXPECT_FALSE(screen.shows("Top"));
    screen.savePicture("ranking-plain");
    openTab(RANKING_LIST_TYPE::RANKING_REWARDS);
    screen.savePicture("ranking-plain-ranks");
}

TEST_P(RankingScreens, ATapOnARiderShowsTheDeck)
{
    screen.step();
    openRanking(IN_LEAGUES);
    const auto list = Ranking::get(IN_LEAGUES);
    const auto first = list->getDetailByUserId(list->getSortedUserIds().front());
    screen.tapText(first->getUserName());
    screen.settle();
    screen.wait(0.5f);
    ASSERT_TRUE(screen.findFront<RankingDeckDialog>());
    EXPECT_TRUE(screen.shows("The deck of " + first->getUserName()));
    screen.savePicture("ranking-deck");

    // A finger that leaves the unit means something else, even if it comes back.
    const engine::Point leader = screen.centerOf(*screen.findFront<UnitNode>());
    // The finger ends where it began, so checking only the point of release would take this for a
    // tap. Having left the unit must be enough to cancel it.
    screen.press(leader);
    screen.moveTo(leader + engine::Point(0, 200));
    screen.moveTo(leader);
    screen.release();
    screen.settle();
    EXPECT_FALSE(engine::runningSceneAs<UnitStatusScene>());
    // A long press opens the page too, but not before the finger is lifted.
    screen.press(leader);
    screen.wait(1);
    screen.settle();
    EXPECT_FALSE(engine::runningSceneAs<UnitStatusScene>()) << "the finger still rests on it";
    screen.release();
    screen.settle();
    ASSERT_TRUE(engine::runningSceneAs<UnitStatusScene>());
    screen.back();
    screen.wait(0.5f);
    screen.tapText("Close");
    screen.wait(0.5f);
    EXPECT_FALSE(screen.findFront<RankingDeckDialog>());

    RankingDeckDialog::open(IN_LEAGUES, UserData::getInstance()->getID(), false);
    EXPECT_TRUE(screen.answer("ranking_no_deck")) << "the player hasn't ridden yet";

    // The server does answer with a deck here, but its leader isn't in the tables. The dialog must
    // refuse it with the same message as a missing deck.
    screen.server.script("ranking/user/deck", fault::answer(R"({ "ranked_deck": [{ "operation": "update", "data": {
        "leader_unit_master_id": "99999999", "leader_unit_level": 3 } }] })"));
    RankingDeckDialog::open(IN_LEAGUES, first->getUserId(), false);
    EXPECT_TRUE(screen.answer("ranking_no_deck")) << "the tables don't know its leader";
}

TEST_P(RankingScreens, AUnitOfADeckHasAPageWithoutItsGrowth)
{
    constexpr int LEADER = 57;
    constexpr int EXPERIENCE = 52;
    screen.step();
    ride(5000);
    RankingDeckDialog::open(IN_LEAGUES, UserData::getInstance()->getID(), false);
    screen.settle();
    screen.wait(0.5f);
    // The search is limited to the dialog, so a node with the same tag elsewhere on the screen
    // can't be tapped by mistake.
    screen.tap(screen.find({ LEADER }, screen.findFront<RankingDeckDialog>()));
    screen.settle();
    screen.wait(1);
    ASSERT_TRUE(engine::runningSceneAs<UnitStatusScene>());
    screen.savePicture("ranking-unit");
    // The node is still part of the page and merely hidden, so it can be found and asked.
    EXPECT_FALSE(screen.find({ EXPERIENCE })->isVisible());
    screen.back();
    screen.wait(1);
    EXPECT_TRUE(screen.findFront<RankingDeckDialog>());
}

TEST_P(RankingScreens, TheMenuForgetsTheScoresOfTheTermBefore)
{
    screen.step();
    ride(5000, "410201");
    // Brings the lists to the device before the menu opens, which is why no request for
    // ranking/list may arrive below. The name changes after that, so the menu has to show the new
    // one beside a score it already had.
    support::call("user_data");
    support::call("user/name", R"({ "name": "Nell" })");
    openMenu("4102");
    EXPECT_EQ(screen.server.arrivals("ranking/list").size(), 0u) << "the device has the lists";
    EXPECT_TRUE(screen.shows("Nell"));
    EXPECT_FALSE(SimpleRankingLayer::findNeighbours("2").empty());
    screen.findFront<RankingQuestMenuLayer>()->dismiss();
    screen.wait(0.6f);

    // Two hours lead to the same second of the next term. The ranking is open again, so the scores
    // must go because they belong to an earlier term, not because the ranking is closed.
    screen.server.game.advanceTime(2 * 3600);
    // The device learns of the server's new time from an answer, so some call has to follow each
    // jump.
    support::call("quest/supporter"); // which tells the time
    screen.wait(1);
    openMenu("4102");
    EXPECT_TRUE(screen.findFront<SimpleRankingLayer>());
    EXPECT_TRUE(SimpleRankingLayer::findNeighbours("2").empty());
    screen.savePicture("ranking-menu-next-term");
    // One more hour leads from the open window into the closed hour behind it.
    screen.server.game.advanceTime(3600);
    support::call("quest/supporter"); // which tells the time
    screen.tapText("The ranking");
    screen.settle();
    screen.wait(1);
    EXPECT_TRUE(screen.findFront<RankingLayer>());
    EXPECT_TRUE(screen.shows("The ranking is closed")) << "nobody is listed between two terms";
    screen.savePicture("ranking-closed");
}

INSTANTIATE_TEST_SUITE_P(Displays, RankingScreens, testing::Values(NORMAL_DISPLAY, WIDE_DISPLAY));

TEST(RankingRefresh, AFailureLeavesTheListsAsTheyWere)
{
    support::OnlineScreen screen(NORMAL_DISPLAY, "veteran");
    // Loads the lists first, so that there is something the failure could destroy. The check that
    // the count isn't 0 keeps the later comparison from passing on two empty lists.
    support::call("user_data");
    const size_t count = Ranking::get(IN_LEAGUES)->getSortedUserIds().size();
    ASSERT_GT(count, 0u);
    screen.server.script("ranking/list", fault::error(10100102), 1);
    RankingScene::open(IN_LEAGUES);
    screen.settle();
    EXPECT_EQ(Ranking::get(IN_LEAGUES)->getSortedUserIds().size(), count);
    EXPECT_TRUE(screen.shows("Your league"));
    EXPECT_FALSE(screen.shows("The scores earn at once")) << "only one tab is open";
    screen.savePicture("ranking-without-lists");
}

TEST(RankingTerms, BeginAndEndInTheSameSecondForTheGameAndTheServer)
{
    constexpr long HOUR = 3600;
    support::OnlineScreen screen(NORMAL_DISPLAY, "veteran");
    const auto ids = RankingMaster::get("2")->getScheduleIds();
    support::Rider::withId(screen.server, UserData::getInstance()->getID()).act([&](server::Call& call) {
        // The server's own start of the current window is the zero point for all the seconds
        // below.
        const long start = server::findWindow(call.tables, ids, call.now).value_or(0);
        // The first second belongs to the window and the last doesn't: open at 0 and 3599, closed
        // from 3600 to 7199, open again at 7200. The game and the server compute this separately,
        // so both are asked for each second.
        for (const auto& [second, isOpen] : { std::pair(-1L, false), { 0, true }, { HOUR - 1, true }, { HOUR, false },
                 { 2 * HOUR - 1, false }, { 2 * HOUR, true } }) {
            EXPECT_EQ(Schedule::canPlay(ids, start + second), isOpen) << second;
            EXPECT_EQ(server::findWindow(call.tables, ids, start + second).has_value(), isOpen) << second;
        }
    });
}

TEST(RankingNeighbours, AlwaysHoldThePlayer)
{
    support::OnlineScreen screen;
    const std::string ownId = UserData::getInstance()->getID();
    const auto list = [&](int count, int own) {
        UserData::getInstance()->registerCreaterAndCacheRankingDataByType(UserData::getTypeOfRankingDetail("9"));
        // Clears the rows of the call before. Otherwise the player's row at rank 1 of one list, or
        // another rider's at rank 3, would mix with the next list.
        UserData::getInstance()->deleteByType(UserData::getTypeOfRankingDetail("9"));
        for (int rank = 1; rank <= count; ++rank) {
            // An own rank of 0 matches no row, which makes a list without the player.
            const std::string id = rank == own ? ownId : "r" + std::to_string(rank);
            RankingDetail(json::object({ { "ranking_id", "9" }, { "user_id", id }, { "rank", rank } }).get()).save();
        }
        return ranksOf(SimpleRankingLayer::findNeighbours("9"));
    };
    EXPECT_EQ(list(1, 1), "1 ");
    EXPECT_EQ(list(2, 2), "1 2 ");
    // Up to three entries are shown with the player in the middle. At either end the three shift
    // instead of shrinking: rank 1 of 5 gives 1 to 3, and rank 5 gives 3 to 5. Without the player
    // there are no neighbours at all.
    EXPECT_EQ(list(5, 1), "1 2 3 ");
    EXPECT_EQ(list(5, 3), "2 3 4 ");
    EXPECT_EQ(list(5, 5), "3 4 5 ");
    EXPECT_EQ(list(5, 0), "");
}

TEST(RankRewards, TellSingleRanksFromBrackets)
{
    support::Masters::loadSample();
    std::string rewards;
    for (const RankReward& reward : listRankRewards(*RankingMaster::get("2"), nullptr))
        rewards += fmt::format("{}-{}{} ", reward.firstRank, reward.lastRank, reward.hasMedal ? "*" : "");
    // A single rank has the same first and last rank, as in 2-2, while 4-10 is a bracket. The star
    // marks a medal, which the first three ranks have and the brackets don't.
    EXPECT_EQ(rewards, "1-1* 2-2* 3-3* 4-10 11-100 ");
}
