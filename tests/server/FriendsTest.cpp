/*
 * Follows friendships between two players and with sample riders, from the request to the end, and
 * the lending of units that goes with them. Most steps are calls by one player, followed by a look
 * at what the other one is told. News for the other side travels with the next answer to any call
 * of his and is told once, which is why several tests make the same call twice. Friendships that
 * are not themselves tested are set up directly on the server.
 */
#include "server/game/state/Friendships.h"
#include "tests/server/Riding.h"

namespace {

using namespace riding;

class Friends : public testing::Test {
protected:
    // Gives back the error code alone, 0 when the request was accepted.
    int ask(const std::string& otherId) const
    {
        return rider.call("friend/request", json::object({ { "user_id", otherId }, { "reason", "quest" } }))
            .getErrorCode();
    }

    // Makes friends with sample riders until the box is full.
    static void fillBox(const Rider& player)
    {
        // Goes round the requests and makes the friendships on the server. 90001 is the first of
        // them, which a later check relies on.
        player.act([](server::Call& call) {
            for (int id = 90001; id <= 90040; ++id)
                server::befriend(call.player, call.findPlayer(std::to_string(id)), call.now);
        });
    }

    support::LocalServer server;
    Rider rider{ server };
    Rider other{ server };
};

}

TEST_F(Friends, ARequestWaitsInTheOthersBoxOnce)
{
    EXPECT_EQ(ask(other.id), 0);
    // Read from the state of the other player, who has made no call yet: the request is stored
    // with him at once.
    const auto requests = other.look().rows("friend_request_box");
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(requests.front().text("id"), rider.id);
    EXPECT_TRUE(requests.front().object("leader_unit"));
    EXPECT_EQ(ask(other.id), 10460104);
}

// The order shows which reason wins. With both boxes full the rider's own is named, and for 90001,
// who is already a friend, the friendship is named before the full box.
TEST_F(Friends, ARequestThatLeadsNowhereIsRefused)
{
    EXPECT_EQ(ask("nobody"), server::BAD_REQUEST);
    EXPECT_EQ(ask(rider.id), server::BAD_REQUEST);
    fillBox(other);
    EXPECT_EQ(ask(other.id), 10460102);
    fillBox(rider);
    EXPECT_EQ(ask(other.id), 10460103);
    EXPECT_EQ(ask("90001"), 10460101);
}

TEST_F(Friends, ARequestIsAcceptedOrDeniedOnceAndUnfriendingEndsItForBoth)
{
    const Row fromRider = json::object({ { "user_id", rider.id } });
    ASSERT_EQ(ask(other.id), 0);
    // 90001 has not asked, so there is nothing to accept, though another request is waiting.
    EXPECT_EQ(other.call("friend/accept", json::object({ { "user_id", "90001" } })).getErrorCode(), 10460108);
    // One answer carries both changes: the new friend and the removal of the request.
    const auto accepted = other.call("friend/accept", fromRider);
    EXPECT_EQ(accepted.list("friend_box").front().text("data.id"), rider.id);
    EXPECT_EQ(accepted.list("friend_request_box").front().text("operation"), "delete");
    EXPECT_EQ(other.call("friend/accept", fromRider).getErrorCode(), 10460108);
    EXPECT_EQ(rider.call("friend/refresh").list("friend_box").size(), 1u);

    // The id is the key of the inner object, which is why the text is put together around it.
    const Row mark = json::parse(R"({"target_friends": {")" + rider.id + R"(": true}})");
    EXPECT_TRUE(other.call("friend/favorite", mark).list("friend_box").front().flag("data.favorite"));
    // A favorite is a mark on one's own side and does not show on the other's.
    EXPECT_FALSE(rider.call("friend/refresh").list("friend_box").front().flag("data.favorite"));
    EXPECT_EQ(other.call("friend/rental_frame", fromRider).list("friend_detail").front().text("data.id"), rider.id);

    EXPECT_EQ(other.call("friend/delete", fromRider).list("friend_box").front().text("operation"), "delete");
    // The friendship is over for both, so deleting again and marking a favorite fail with the same
    // code.
    EXPECT_EQ(other.call("friend/delete", fromRider).getErrorCode(), 10460107);
    EXPECT_EQ(other.call("friend/favorite", mark).getErrorCode(), 10460107);
    EXPECT_EQ(rider.call("friend/refresh").list("friend_box").front().text("operation"), "delete");

    // The end of a friendship does not bar a new request. Denying it uses it up, just as accepting
    // did.
    ASSERT_EQ(ask(other.id), 0);
    const Row denied = json::object({ { "user_ids", json::array({ rider.id }) } });
    EXPECT_EQ(other.call("friend/deny", denied).getErrorCode(), 0);
    EXPECT_EQ(other.call("friend/deny", denied).getErrorCode(), 10460108);
}

// A request to somebody who has already asked counts as a yes: the friendship begins at once and
// the waiting request is removed.
TEST_F(Friends, TwoWhoAskEachOtherAreFriends)
{
    ASSERT_EQ(ask(other.id), 0);
    const Row answer = other.call("friend/request", json::object({ { "user_id", rider.id } }));
    ASSERT_EQ(answer.list("friend_box").size(), 1u);
    EXPECT_EQ(answer.list("friend_box").front().text("data.id"), rider.id);
    EXPECT_EQ(answer.list("friend_request_box").front().text("operation"), "delete");
    EXPECT_EQ(rider.call("friend/refresh").list("friend_box").front().text("data.id"), other.id);
}

TEST_F(Friends, SeeWhenOneWasLastThereByAnyCall)
{
    rider.act([&](server::Call& call) { server::befriend(call.player, call.findPlayer(other.id), call.now); });
    // Reads through a call of the rider, so that reading does not itself renew the time of the
    // other.
    const auto readSeen = [&] {
        return rider.call("friend/refresh").list("friend_box").front().time("data.last_accessed_at");
    };
    other.call("friend/refresh");
    const std::time_t before = readSeen();
    server.game.advanceTime(3600);
    other.call("friend/refresh");
    // At least an hour later, and not exactly, as the time of the two calls may differ by more
    // than the shift.
    EXPECT_GE(readSeen(), before + 3600);
}

TEST_F(Friends, TheOtherSideHearsOfAFriendshipAndOfItsEndWithTheNextAnswer)
{
    std::vector<Row> requests;
    // Makes a call that has nothing to do with friends news and keeps both lists of the same
    // answer. A second call would find the news already told, so they cannot be fetched one by
    // one.
    const auto hear = [&] {
        const Row answer = rider.call("friend/search");
        requests = answer.list("friend_request_box");
        return answer.list("friend_box");
    };
    const Row fromRider = json::object({ { "user_id", rider.id } });
    ASSERT_EQ(ask(other.id), 0);
    ASSERT_EQ(other.call("friend/accept", fromRider).getErrorCode(), 0);
    const auto begun = hear();
    ASSERT_EQ(begun.size(), 1u);
    EXPECT_EQ(begun.front().text("operation"), "update");
    EXPECT_EQ(begun.front().text("data.id"), other.id);
    EXPECT_TRUE(begun.front().object("data.leader_unit"));
    ASSERT_EQ(requests.size(), 1u) << "they may have asked each other";
    EXPECT_EQ(requests.front().text("operation"), "delete");
    EXPECT_TRUE(hear().empty());

    ASSERT_EQ(other.call("friend/delete", fromRider).getErrorCode(), 0);
    const auto ended = hear();
    ASSERT_EQ(ended.size(), 1u);
    EXPECT_EQ(ended.front().text("operation"), "delete");
    EXPECT_EQ(ended.front().text("data.id"), other.id);
    EXPECT_TRUE(hear().empty());
}

TEST_F(Friends, WhoeverIsAskedOrHasInvitedSomebodyHearsOfItWithTheNextAnswer)
{
    // Each call uses up the news, so the first one must be kept if more than one thing is checked.
    const auto hear = [&](const char* section) { return other.call("friend/search").list(section); };
    ASSERT_EQ(ask(other.id), 0);
    const auto asked = hear("friend_request_box");
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_EQ(asked.front().text("data.id"), rider.id);
    EXPECT_TRUE(hear("friend_request_box").empty());

    // The invite code is "R" and the id of the player who invited, so the mail goes to the other
    // and not to the rider who enters the code.
    const Row code = json::object({ { "campaign_id", "1" }, { "invite_code", "R" + other.id } });
    ASSERT_EQ(rider.call("invite", code).getErrorCode(), 0);
    EXPECT_EQ(hear("mail_box").size(), 1u);
    EXPECT_TRUE(hear("mail_box").empty());
}

TEST_F(Friends, ASampleRiderIsFoundAndSaysYes)
{
    EXPECT_EQ(rider.call("friend/search", json::object({ { "user_id", "90002" } })).text("user.name"), "Tansy");
    const auto nobody = rider.call("friend/search", json::object({ { "user_id", "7" } }));
    // The key must be there with a null as its value: json_is_null is false for a missing key.
    EXPECT_TRUE(json_is_null(json_object_get(nobody.get(), "user")));
    const Row many = json::object({ { "user_ids", json::array({ "90002", "90010", rider.id }) } });
    EXPECT_EQ(rider.call("friend/multiple_search", many).list("users").size(), 3u);
    // The answer lists the refusals alone. Of the three, 90002 accepts and is missing from it,
    // 90010 refuses with the code of a full box, and the rider cannot ask himself.
    const auto refused = rider.call("friend/multiple_request", many).list("users");
    ASSERT_EQ(refused.size(), 2u);
    EXPECT_EQ(refused[0].integer("code"), 10460102);
    EXPECT_EQ(refused[1].text("id"), rider.id);
    EXPECT_EQ(rider.call("friend/refresh").list("friend_box").front().text("data.id"), "90002");
}

TEST_F(Friends, SampleRidersWaitUntilThereIsRoomForThem)
{
    ASSERT_EQ(ask("90002"), 0);
    ASSERT_EQ(ask("90006"), 0);
    // Starts at 90010 to leave out the two who have been asked, and stops when no place is left,
    // so that they have to wait.
    rider.act([](server::Call& call) {
        for (int id = 90010; server::hasRoomForFriend(call); ++id)
            server::befriend(call.player, call.findPlayer(std::to_string(id)), call.now);
    });
    // Sample riders answer during the refresh, so it has to come before the count. The sum of the
    // two flags is 0, 1 or 2.
    const auto countWhoCame = [&] {
        EXPECT_EQ(rider.call("friend/refresh").getErrorCode(), 0);
        return server::areFriends(rider.look(), "90002") + server::areFriends(rider.look(), "90006");
    };
    EXPECT_EQ(countWhoCame(), 0);
    for (const int came : { 1, 2 }) {
        // Frees one place in each round, by 90009 + 1 = 90010 and then 90011, and one of those
        // waiting moves in each time.
        rider.act(
            [&](server::Call& call) { server::unfriend(call.player, call.findPlayer(std::to_string(90009 + came))); });
        EXPECT_EQ(countWhoCame(), came);
    }
}

TEST_F(Friends, SomebodyAlwaysLendsVesperWhomAQuestAsksFor)
{
    const auto isVesper = [](const Row& lender) {
        const std::string unit = lender.text("data.rental_unit.rental_unit_free.g");
        return unit == "21" || unit == "22";
    };
    // Forty steps of 600 seconds cover 24000 seconds, as the lenders on offer may change with
    // time.
    for (int change = 0; change < 40; ++change) {
        server.game.advanceTime(600);
        EXPECT_TRUE(std::ranges::any_of(rider.call("quest/supporter").list("supporter_box"), isVesper)) << change;
    }
}

TEST_F(Friends, ALenderHearsOnceOfEachBorrowerAndIsThanked)
{
    const int chips = other.count(Good::Sc2);
    const Row start = json::object({ { "supporter_id", other.id } });
    // Two rides with the same lender bring 5 chips together, and the borrower is listed once.
    for (int rides = 0; rides < 2; ++rides)
        ride(rider, startOf("10101", json::dump(start.get())));
    EXPECT_EQ(other.count(Good::Sc2), chips + 5);

    const auto borrowers = other.call("user_data").list("supported_user_box");
    ASSERT_EQ(borrowers.size(), 1u);
    EXPECT_EQ(borrowers.front().text("data.id"), rider.id);
    EXPECT_TRUE(borrowers.front().object("data.leader_unit"));
    // The list is emptied by being told, so the same borrower is not announced again.
    EXPECT_TRUE(other.call("user_data").list("supported_user_box").empty());
}

TEST_F(Friends, ATipIsTheOneThatWasDueWhenTheRideBegan)
{
    // Changes the friendship on the server without a call, so that it can be done in the middle of
    // a ride.
    const auto setFriends = [&](bool areFriends) {
        rider.act([&](server::Call& call) {
            const server::Player lender = call.findPlayer(other.id);
            if (areFriends)
                server::befriend(call.player, lender, call.now);
            else
                server::unfriend(call.player, lender);
        });
    };
    for (const bool wereFriends : { true, false }) {
        setFriends(wereFriends);
        const int chips = rider.count(Good::Sc2);
        const Row start = startOf("10101", json::dump(json::object({ { "supporter_id", other.id } })));
        ASSERT_EQ(rider.call("quest/start", start).getErrorCode(), 0);
        // The friendship is turned round between start and end. A ride begun with a friend still
        // brings 10 and one begun with a stranger 5, so the tip must be settled at the start.
        setFriends(!wereFriends);
        ASSERT_EQ(rider.call("quest/end", endOf(rider, start)).getErrorCode(), 0);
        EXPECT_EQ(rider.count(Good::Sc2) - chips, wereFriends ? 10 : 5);
    }
}
