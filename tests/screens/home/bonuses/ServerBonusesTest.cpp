/*
 * Checks the bonus rules on the server's side: what signing in is refused, on which visits a login
 * bonus is handed out, and whether everything is still there after the game restarts. The first
 * two tests call the server directly and move its clock by hand. The last one plays through the
 * screens in a child process and then reads the same folder with a fresh game.
 */
#include "game/screens/home/signin/DailySignBonusMgr.h"
#include "game/userdata/UserData.h"
#include "game/userdata/bonuses/LoginBonus2.h"
#include "tests/screens/home/bonuses/Calendar.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Device.h"
#include "tests/support/Game.h"
#include "tests/support/GameCalls.h"

namespace {

using namespace korvan;
using namespace support;

constexpr std::time_t HOUR = 3600;

TEST(SignInServer, RefusesWhatThePlayerHasNotEarned)
{
    LocalServer server;
    Device device;
    server.game.setTime(noonOf(21));
    signUp();
    // Two days short of the 20 that the month's reward asks for, with a single gem for making up
    // missed days.
    signDays(server, { 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18 });
    server.editPlayer([](server::Player& player) { json::set(player.row("hard_currency"), "hc", 1); });

    const struct {
        const char* path;
        const char* params;
        int refusal;
    } steps[] = {
        { "sign_in/resign", R"({"day":18})", 19110103 },
        { "sign_in/resign", R"({"day":21})", 19110104 },
        { "sign_in/resign", R"({"day":0})", 19110104 },
        { "sign_in/resign", R"({"day":19,"hc":0})", 0 }, // the price is the server's
        { "sign_in/resign", R"({"day":20})", 19110105 },
        { "sign_in/bonus", "{}", 19110107 },
        { "sign_in/sign", "{}", 0 },
        { "sign_in/sign", "{}", 19110103 },
        { "sign_in/bonus", "{}", 0 },
        { "sign_in/bonus", "{}", 19110108 },
    };
    for (auto [path, params, refusal] : steps) {
        auto answer = call(path, params);
        EXPECT_TRUE(refusal ? answer->hasError(refusal) : answer->isSuccess()) << path << params;
    }
    EXPECT_EQ(UserData::getInstance()->getQuestOpenKey(), 4) << "one more than at the start";

    // Midnight, the first moment of April: the twenty days of March no longer count.
    server.game.setTime(noonOf(1, 4) - 12 * HOUR);
    EXPECT_EQ(
        call("sign_in/list")->getResponseData(), R"({"signed_days":[],"total_signed_bonus":0,"date":"20310401"})");
}

TEST(LoginBonusServer, HandsOutOneForEachDayOnWhichThePlayerComes)
{
    LocalServer server;
    Device device;
    registerPlayer();
    // The amounts are what the player owns after the visit. A new day begins at midnight, so 23:59
    // brings nothing and a minute later the second bonus comes. Days are counted by visits: after
    // a gap of more than two weeks the 20th is still number 3.
    const struct {
        std::time_t time;
        int dayCount; // 0: no bonus
        long coins;
        long chips;
        int keys;
    } visits[] = {
        { noonOf(1), 1, 6000, 200, 3 },
        { noonOf(1) + 12 * HOUR - 60, 0, 6000, 200, 3 },
        { noonOf(1) + 12 * HOUR, 2, 6000, 400, 3 },
        { noonOf(1), 0, 6000, 400, 3 }, // a clock that was set back
        { noonOf(20), 3, 6000, 400, 4 },
    };
    UserData& player = *UserData::getInstance();
    for (auto [time, dayCount, coins, chips, keys] : visits) {
        server.game.setTime(time);
        // Clears the bonus of the visit before, so that a count of 0 means the answer brought
        // none.
        player.deleteByType(UserData::TYPE_LOGIN_BONUS);
        ASSERT_TRUE(call("user_data")->isSuccess());
        EXPECT_EQ(player.getLoginBonus2()->getLoginDayCount(), dayCount);
        EXPECT_EQ(
            std::tuple(player.getSC(), player.getSC2(), player.getQuestOpenKey()), std::tuple(coins, chips, keys));
    }
}

TEST(SignInServer, EverythingReadsBackAfterARestart)
{
    TempFolder folder;
    // The child's memory is gone when it ends, so the second game can know just what was written
    // to the folder.
    ASSERT_TRUE(runInChildProcess([&] {
        Game game(folder);
        game.server.game.setTime(noonOf(24));
        signDays(game.server, { 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18 });
        ASSERT_TRUE(game.walk("to-sign-in"));

        Calendar calendar(game);
        calendar.tapDay(24);
        ASSERT_TRUE(game.waitForText("You got"));
        // The stamp has to finish before the next day is tapped.
        calendar.rest();
        calendar.tapDay(21);
        game.wait(0.3f);
        game.tapText("Yes");
        ASSERT_TRUE(game.waitForText("You got"));
        calendar.rest();
        game.tapText("Claim");
        ASSERT_TRUE(game.waitForText("You got"));
    }));

    Game game(folder);
    // Still the same day, so today has to read as signed.
    game.server.game.setTime(noonOf(24) + HOUR);
    ASSERT_TRUE(game.reachHome());
    const auto& state = *DailySignBonusMgr::getInstance();
    EXPECT_TRUE(state.isTodaySigned() && state.hasGetMonthReward());
    // 18 planted, today, and the 21st made up for.
    EXPECT_EQ(state.getSignedDaysCount(), 20);

    UserData& player = *UserData::getInstance();
    // The 1 is the price of the missed day.
    EXPECT_EQ(player.getHC(), 50 - 1 + 5);
    EXPECT_EQ(player.getSC(), 6000);
    EXPECT_EQ(player.getUnitBoxSize(), 6);
    EXPECT_EQ(player.getNumberOfIdentifier(UserData::TYPE_GACHA_TICKET), 2);
    EXPECT_EQ(player.getLoginBonus2()->getLoginBonusCampaignId(), "");
}

}
