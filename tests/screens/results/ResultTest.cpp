/*
 * Checks the result of a quest ridden alone against what the server has stored. A test edits the
 * player on the server, wins a quest and opens the result, then taps through it and looks at the
 * header or the panels whenever they come to rest. The count of endings shows whether the result
 * has handed over, and it must do so once for each result. Practice and the bar of a single unit
 * are tried without a win.
 */
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/QuestStart.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitMaster.h"
#include "game/screens/results/units/BikeResultUnitNode.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "tests/support/Game.h"
#include "tests/support/WonRun.h"

#include <set>

using namespace korvan;
using namespace support;
using server::Player;
namespace json = korvan::json;

namespace {

class AResult : public testing::Test, protected WonRun {};

void setRank(Player& player, int level, int experience)
{
    player.info().set("level", level);
    player.info().set("current_experience", experience);
}

// The window is so wide that the pass is valid whenever the test runs.
void givePass(Player& player)
{
    player.put("monthly_ticket", "amenity_label",
        json::object({ { "amenity_label", "season_pass" }, { "ticket_start_datetime", 1 },
            { "ticket_end_datetime", 2'000'000'000 } }));
}

void giveStreak(Player& player)
{
    player.put("dp_status", "id", json::object({ { "id", player.id }, { "continuous_win_count", 12 } }));
    player.put("dp_current", "id", json::object({ { "id", player.id }, { "death_party_master_id", "1" } }));
}

}

// Each panel counts by its own rules, and all of them must arrive at what the server has paid.
TEST_F(AResult, ArrivesAtWhatTheServerGave)
{
    const struct {
        const char* name;
        const char* questId;
        Edit edit;
        Help help = Help::NONE;
    } runs[] = {
        { "an ordinary run", "10102", {} },
        { "the last rank", "10102", [](Player& player) { setRank(player, 29, 100'000); } },
        { "a first clear with missions and rank-ups", "10604", [](Player& player) { setRank(player, 1, 50); } },
        { "a pass that raises experience", "10102",
            [](Player& player) {
                setRank(player, 20, 0);
                givePass(player);
            } },
        { "a friend's help", "10102", {}, Help::FRIEND },
        { "a stranger's help", "10102", {}, Help::STRANGER },
        { "four missions beside a stranger", "20401", {}, Help::STRANGER },
        { "a streak of duels", "440101", giveStreak },
        { "a full purse", "10102", [](Player& player) { player.info().set("sc1", 99'999'990); } },
    };
    for (const auto& run : runs) {
        SCOPED_TRACE(run.name);
        // All nine runs share one fixture, so the count of endings has to start again for each.
        finished = 0;
        if (run.edit)
            editPlayer(run.edit);
        ASSERT_TRUE(win(run.questId, run.help));
        showResult();
        std::string counted;
        tapThrough([&] {
            // After the end the header shows the player's rows, so reading stops there. What
            // remains is the last sum that the panels themselves had counted up to.
            if (finished == 0)
                counted = readHeader();
        });
        EXPECT_EQ(finished, 1);
        EXPECT_EQ(counted, readHeader()); // which shows the player's rows by now

        // Multisets, because the nodes needn't come in the order of the units, and two units of
        // the same level must count twice.
        std::multiset<int> shownLevels;
        std::multiset<int> levels;
        result->forEachInSubtree([&](engine::Node& node) {
            if (const auto* unit = dynamic_cast<BikeResultUnitNode*>(&node))
                shownLevels.insert(unit->getShownLevel());
        });
        // The units from before the run only lend their ids; the level is looked up afresh and so
        // is the one after the run.
        for (const auto& before : quest->getBeforeUnits())
            levels.insert(Unit2::get(before->getID())->getLevel());
        EXPECT_EQ(shownLevels, levels);
    }
}

// A rank-up has filled the stamina again, but the header doesn't know yet.
TEST_F(AResult, BeginsWithoutTheStaminaThatTheRunHasCost)
{
    editPlayer([](Player& player) {
        // With 59 experience in rank 1 this win is enough for rank 2, and the run uses up all 3
        // points of stamina. The header is therefore expected to go from 0/20 to 20/20 when the
        // rank is full, and to 21/21 once rank 2 with its higher limit is shown.
        setRank(player, 1, 59);
        player.info().set("current_stamina", 3);
    });
    ASSERT_TRUE(win("10102"));
    showResult();
    EXPECT_EQ(header->getInfoStaminaLabel()->getString(), "0/20");
    EXPECT_TRUE(waitUntil([&] { return header->getInfoStaminaLabel()->getString() == "20/20"; })) << "the rank is full";
    rest();
    EXPECT_EQ(header->getInfoStaminaLabel()->getString(), "21/21");
}

TEST_F(AResult, TurnsThePageForAFourthMission)
{
    ASSERT_TRUE(win("20401"));
    showResult();
    std::vector<int> pages;
    tapThrough([&] {
        const std::pair rows(shows("Reach a chain of 3"), shows("Arrive without a scratch"));
        // Neither row means that another panel is at rest. Since each rest on a missions page adds
        // an entry, the expected { 1, 2 } also rules out a page that comes twice or in the wrong
        // order.
        if (!rows.first && !rows.second)
            return;
        pages.push_back(rows.first ? 1 : 2);
        EXPECT_NE(rows.first, rows.second);
        EXPECT_TRUE(shows("Missions"));
        savePicture(fmt::format("result-four-missions-{}", pages.size()));
    });
    EXPECT_EQ(pages, std::vector({ 1, 2 }));
}

TEST_F(AResult, OfPracticeCountsNothing)
{
    // Practice doesn't go through win(): the quest gets its training answer directly, and a plain
    // scene is opened for the result to start from. The header must then read the same at every
    // rest.
    quest = QuestStart::of("20401")->train();
    quest->setQuestEndTrainingResponse();
    open(SceneBase::create());
    showResult(true);
    const std::string before = readHeader();
    int step = 0;
    tapThrough([&] {
        EXPECT_EQ(readHeader(), before);
        savePicture(fmt::format("result-practice-{}", ++step));
    });
    EXPECT_EQ(finished, 1);
}

TEST_F(AResult, HasAnEmptyBarForAUnitAtItsLimit)
{
    // The same unit stands for before and after. At its highest level there is nothing left to
    // fill, so the bar is expected at 0 and not full.
    const auto unit = std::make_shared<Unit2>("1", UnitMaster::get("1")->getMaxLevel(0), 1, 0);
    EXPECT_EQ(BikeResultUnitNode::create(token(), unit, unit)->getProgressBar()->getValue(), 0);
}

// Whoever taps all the time, or only when nothing moves any more, or tries the back key, gets through just once.
TEST_F(AResult, HandsOverOnceHoweverThePlayerTaps)
{
    int frames = 0;
    const struct {
        const char* name;
        std::function<void()> pester;
    } players[] = {
        { "taps in every frame", [this] { tap(engine::visibleSize().center()); } },
        { "tries the back key in every frame",
            [&, this] {
                back();
                // The back key is joined by a tap at every 300th call, which carries the player on
                // where the key does nothing. The counter runs on through all quests.
                if (++frames % 300 == 0)
                    tap(engine::visibleSize().center());
            } },
    };
    for (const auto& player : players) {
        for (const char* questId : { "10604", "10102", "7602" }) {
            SCOPED_TRACE(fmt::format("{}, {}", questId, player.name));
            finished = 0;
            ASSERT_TRUE(win(questId));
            showResult();
            // The condition itself does the pestering, once per check, before it looks at the
            // count.
            EXPECT_TRUE(waitUntil([&] {
                player.pester();
                return finished > 0;
            }));
            // Another 60 goes after the end would reveal a second handover.
            for (int more = 0; more < 60; ++more)
                player.pester();
            EXPECT_EQ(finished, 1);
        }
    }
}

TEST(ResultWalk, ASpecialQuestIsWonAndLeadsBackToItsList)
{
    support::Game game;
    EXPECT_TRUE(game.walk("special-quest"));
}
