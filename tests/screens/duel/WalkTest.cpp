/*
 * Plays duels through the game's own screens against a test server. Named walks bring a game to a
 * certain point, and riders without a screen call the same server to play the other side. What the
 * player reads is then held against the game's own data and, in the last test, against the
 * server's row for the rival.
 */
#include "game/userdata/UserData.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Game.h"
#include "tests/support/Rider.h"

using namespace korvan;
using support::Game;

namespace {

constexpr engine::Point REFRESH{ 1096, 608 }; // above the list of rivals

// Who wins is left open: the text on the screen only has to agree with the stored result, and
// whatever isn't WIN has to read as the rival's medal.
void expectOwnResult(const Game& game)
{
    const int result = UserData::getInstance()->getDeathPartyCurrent()->getMyResult();
    EXPECT_TRUE(game.shows(result == DeathPartyCurrent::WIN ? "You won 1 silver" : "Your rival wins 1 silver"));
}

}

// Rivals take their time, which a walk doesn't wait for.
TEST(DuelWalk, ChallengesARivalAndAcceptsTheLetterThatComesBack)
{
    Game game;
    // Each request for the result moves the server's clock on by 30 before it gets its usual
    // answer, so asking is enough to make the time pass.
    game.server.script("death_party/result", [&game](const server::Request&, const auto& answerAsUsual) {
        game.server.game.advanceTime(30);
        return answerAsUsual();
    });
    EXPECT_TRUE(game.walk("duel"));
}

TEST(DuelWalk, ARivalWhomSomebodyElseChallengesFirstLeavesTheList)
{
    Game game;
    ASSERT_TRUE(game.walk("duel-rivals"));
    const support::Rider abe(game.server, "veteran");
    abe.act([](server::Call& call) { call.player.info().set("name", "Abe"); });
    abe.call("user_data");
    game.tap(REFRESH);
    ASSERT_TRUE(game.waitForText("Abe"));
    game.wait(0.5f);
    game.tapText("Abe");
    ASSERT_TRUE(game.waitForText("A challenge"));
    game.wait(0.5f);
    const auto challenge = server::json::object({ { "quest_id", "440101" }, { "section_id", "4401" },
        { "difficulty", 1 }, { "deck_id", "deck1" }, { "matching_user_id", abe.id } });
    // Abe is taken by a third rider while the dialog about him is already open, so the "Yes" below
    // comes too late. Were this call to fail, he would still be free.
    ASSERT_EQ(support::Rider(game.server, "veteran").call("quest/start", challenge).getErrorCode(), 0);
    game.tapText("Yes");
    ASSERT_TRUE(game.waitForText("Your rival is busy"));
    game.wait(0.5f);
    game.tapText("OK");
    EXPECT_TRUE(game.waitUntil([&] { return !game.shows("Abe"); }));
    EXPECT_TRUE(game.shows("Whom do you challenge?"));
}

// Two phones at one server. Abe doesn't want to be found at first, and is challenged as soon as he does.
TEST(DuelWalk, TwoGamesRideOneDuel)
{
    const std::string abe = "100020"; // the server's first player
    // All four games use this folder, which is how a later one finds the duel that an earlier one
    // has left. The first three run in child processes, since singletons such as UserData would
    // otherwise carry one phone's data into the next.
    support::TempFolder folder;
    ASSERT_TRUE(support::runInChildProcess([&] {
        Game game(folder, support::NORMAL_DISPLAY, "Abe's phone");
        EXPECT_TRUE(game.walk("duel-options"));
        EXPECT_EQ(UserData::getInstance()->getID(), abe);
        game.server.game.act(abe, [](server::Call& call) { call.player.info().set("name", "Abe"); });
    }));
    ASSERT_TRUE(support::runInChildProcess([&] {
        Game game(folder, support::NORMAL_DISPLAY, "host's phone");
        ASSERT_TRUE(game.walk("duel-rivals"));
        EXPECT_FALSE(game.shows("Abe"));
        support::Rider::withId(game.server, abe)
            .call("user/setting", server::json::parse(R"({ "setting_list": [{ "setting_id": 2, "status": 1 }] })"));
        game.tap(REFRESH);
        ASSERT_TRUE(game.waitForText("Abe"));
        game.wait(0.5f);
        EXPECT_TRUE(game.walk("duel-challenge"));
    }));
    ASSERT_TRUE(support::runInChildProcess([&] {
        Game game(folder, support::NORMAL_DISPLAY, "Abe's phone");
        ASSERT_TRUE(game.walk("duel-letter"));
        expectOwnResult(game);
    }));

    Game game(folder, support::NORMAL_DISPLAY, "host's phone");
    ASSERT_TRUE(game.walk("veteran-again"));
    ASSERT_TRUE(game.walk("to-duels"));
    ASSERT_TRUE(game.waitForText("silver medal"));
    expectOwnResult(game);
    // What the server keeps as Abe's own result has to be what the host's game holds as the
    // other's.
    EXPECT_EQ(support::Rider::withId(game.server, abe).look().row("dp_current").integer("my_result"),
        UserData::getInstance()->getDeathPartyCurrent()->getOtherResult());
}
