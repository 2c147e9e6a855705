/*
 * Checks that a call sent again after its answer was lost is carried out once, and that a call is
 * carried out anew once its answer was heard or the player has gone on to something else. The
 * game's client talks to a local server whose answers can be made to fail by a script, while a
 * rider for the same account looks at the server's side without the client. The client remembers a
 * signature from call to call, so the order of the calls decides what counts as a repeat.
 */
#include "game/userdata/UserData.h"
#include "game/userdata/friends/SupportedUser.h"
#include "tests/server/Riding.h"
#include "tests/support/Device.h"
#include "tests/support/GameCalls.h"
#include "tests/support/TempFolder.h"

#include <thread>

namespace {

using namespace riding;
using korvan::GameServerRequest;
namespace fault = support::fault;

class Repeats : public testing::Test {
protected:
    Repeats()
    {
        support::signUp();
        // Enough for the longest test: its table of cases spends (8 * 1 + 3 * 2) * 2 = 28 gems.
        rider().act([](server::Call& call) { give(call, { Good::Hc, 100 }); });
    }

    // Made anew each time, because a test replaces the server and a Rider that was kept would
    // refer to the old one.
    Rider rider() { return Rider::withId(*server, std::to_string(server::Players::FIRST_ID)); }

    // For a gem.
    static bool buyPlaces() { return support::call("shop/unit_box")->isSuccess(); }

    int getGems() { return rider().count(Good::Hc); }
    int countPlaces() { return rider().look().info().integer("max_number_of_units"); }

    // The folder must outlive the server, whose file lies in it, so it is declared first.
    support::TempFolder folder;
    // Optional so that a test can end the server and start another on the same file.
    std::optional<support::LocalServer> server{ folder.path("server.sqlite") };
    support::Device device;
};

}

TEST_F(Repeats, ACallWhoseAnswerWasLostIsCarriedOutOnceUntilThePlayerHasSeenWhatBecameOfIt)
{
    // The fault meets one call only. The client sees a failure in any case, but with a lost answer
    // the server has carried the call out.
    const auto fail = [this](const char* path, const server::Fault& fault) {
        server->script(path, fault, 1);
        EXPECT_FALSE(support::call(path)->isSuccess());
    };
    const auto succeed = [](const char* path) { EXPECT_TRUE(support::call(path)->isSuccess()); };
    constexpr std::time_t DAY = 24 * 60 * 60;
    constexpr int PLACES = 5; // of an order
    struct Case {
        const char* meanwhile;
        int orders;
        std::function<void()> happens;
    };
    // The orders are how often the purchase is paid in all: 1 if the second try is taken for a
    // repeat, 2 if what happened in between makes it a new one.
    const Case CASES[] = {
        { "nothing", 1, [] {} },
        { "its answer is lost again", 1, [&] { fail("shop/unit_box", fault::lostAnswer()); } },
        { "it doesn't arrive", 1, [&] { fail("shop/unit_box", fault::noAnswer()); } },
        { "it is refused", 1, [&] { fail("shop/unit_box", fault::maintenance()); } },
        { "the answer to all the player's data is lost", 1, [&] { fail("user_data", fault::lostAnswer()); } },
        { "the player's data is refused", 1, [&] { fail("user_data", fault::maintenance()); } },
        { "the server dies", 1, [&] { server.emplace(folder.path("server.sqlite")); } },
        { "a day passes", 1,
            [&] {
                server->game.advanceTime(DAY);
                succeed("time");
            } },
        { "the player looks around in the shop", 2,
            [&] {
                for (const char* list : { "payment/product_list", "supporter/rental_frame", "friend/refresh" })
                    succeed(list);
            } },
        { "another call is refused", 2, [&] { fail("bike/enhance", fault::maintenance()); } },
        { "the answer to another call is lost", 2, [&] { fail("friend/refresh", fault::lostAnswer()); } },
    };
    for (const auto& [meanwhile, orders, happens] : CASES) {
        // The second pass blanks the remembered signature first, so that the lost purchase has no
        // earlier call to refer to.
        for (const bool isAfresh : { false, true }) {
            SCOPED_TRACE(meanwhile);
            if (isAfresh)
                GameServerRequest::setLastSignature(GameServerRequest::BLANK_SIGNATURE);
            const int places = countPlaces();
            const int gems = getGems();
            // This purchase is paid although the client believes that it failed. With 2 orders the
            // try after it pays as well, which makes 2 gems and 10 places.
            fail("shop/unit_box", fault::lostAnswer());
            happens();
            EXPECT_TRUE(buyPlaces());
            EXPECT_EQ(getGems(), gems - orders) << isAfresh;
            EXPECT_EQ(countPlaces(), places + orders * PLACES) << isAfresh;
        }
    }
}

TEST_F(Repeats, ACallIsCarriedOutAgainWhenItsAnswerWasHeard)
{
    const int gems = getGems();
    EXPECT_TRUE(buyPlaces());
    EXPECT_TRUE(buyPlaces());
    EXPECT_EQ(getGems(), gems - 2);

    // Here the call itself fails to take effect, unlike with a lost answer, so the next try is the
    // first to pay and the sum is 3.
    server->script("shop/unit_box", fault::noAnswer(), 1);
    EXPECT_FALSE(buyPlaces());
    EXPECT_TRUE(buyPlaces());
    EXPECT_EQ(getGems(), gems - 3);
}

TEST_F(Repeats, TheDaysBonusIsGivenOnceAndToldUntilTheDeviceHasHeardOfIt)
{
    const auto isTold = [] {
        return json_object_get(support::call("user_data")->getResponse().get(), "login_bonus2") != nullptr;
    };
    const auto countDays = [this] { return rider().look().notes.integer("login_bonus.days"); };
    constexpr std::time_t DAY = 24 * 60 * 60;
    server->game.advanceTime(DAY);
    server->script("user_data", fault::lostAnswer(), 1);
    EXPECT_FALSE(isTold());
    // The bonus was given by the call whose answer was lost, so the days are counted after it. The
    // next call tells of it without giving another.
    const int days = countDays();
    EXPECT_TRUE(isTold());
    EXPECT_FALSE(isTold());
    EXPECT_EQ(countDays(), days);
}

TEST_F(Repeats, WhoHasBorrowedAUnitIsToldUntilItWasSeen)
{
    korvan::UserData* player = korvan::UserData::getInstance();
    const auto countTold = [player](bool isHeard) {
        EXPECT_EQ(support::call("user_data")->isSuccess(), isHeard);
        return player->getSupportedUserBox().size();
    };
    // Another rider names this player as supporter and so borrows the unit.
    ride(Rider(*server), startOf("10101", json::dump(json::object({ { "supporter_id", rider().id } }))));
    server->script("user_data", fault::lostAnswer(), 1);
    EXPECT_EQ(countTold(false), 0u);
    EXPECT_EQ(countTold(true), 1u);
    EXPECT_EQ(countTold(true), 1u) << "the home hasn't shown it yet";

    // Emptying the box is what ends the telling. The check before shows that hearing of it alone
    // doesn't.
    player->deleteByType(korvan::UserData::TYPE_SUPPORTED_USER); // as the home does when it has
    EXPECT_EQ(countTold(true), 0u);
}

// As when the device gives up waiting for a slow server, and sends the call again.
TEST_F(Repeats, ADrawThatArrivesTwiceAtOnceIsPaidOnceAndTheDeviceMayHearEitherAnswer)
{
    constexpr char ONE[] =
        R"({"id": "1", "acquirement_number": 1, "hc": 5, "simple_gacha_id": "1", "ui_type": "single"})";
    for (const size_t heard : { 0, 1 }) {
        // Both calls fail without being carried out, but the server keeps them as arrivals, so the
        // test can deliver them itself.
        server->script("gacha/v2", fault::noAnswer(), 2);
        EXPECT_FALSE(support::call("gacha/v2", ONE)->isSuccess());
        EXPECT_FALSE(support::call("gacha/v2", ONE)->isSuccess());
        auto twins = server->arrivals("gacha/v2");
        // The arrivals of the first round are still in the list, so only the last two are kept.
        twins.erase(twins.begin(), twins.end() - 2);

        const int gems = getGems();
        server::Response answers[2];
        {
            std::jthread first([&] { answers[0] = server->game.answer(twins[0]); });
            std::jthread second([&] { answers[1] = server->game.answer(twins[1]); });
        }
        EXPECT_EQ(answers[0].status, 200) << answers[0].body;
        EXPECT_EQ(answers[0].body, answers[1].body);
        EXPECT_EQ(getGems(), gems - 5);

        // Lets the client go on as if it had heard this one of the two answers. The next call must
        // work with either.
        GameServerRequest::setLastSignature(twins[heard].header("X-KORVAN-SIGNATURE"));
        EXPECT_TRUE(buyPlaces());
    }
}
