/*
 * Shows handmade battle results on the result scene and follows the player from the counting of
 * the score through the list of riders to the raids. makeResult() gives the battle's outcome
 * without any riders, and a test that needs company adds makeScores() before the scene is created.
 * Friend requests go through the scripted server, so errors and a full friend list can be brought
 * about at will. The last test needs no screen and checks the ranking alone.
 */
#include "game/Openers.h"
#include "game/net/GameServerError.h"
#include "game/screens/raid/RaidEventScene.h"
#include "game/screens/raid/RaidResultScene.h"
#include "game/screens/raid/result/RaidResultListNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/friendBox.h"
#include "tests/screens/raid/RaidScreen.h"
#include "tests/support/Ears.h"
#include "tests/support/Rider.h"

#include <gmock/gmock.h>

using namespace korvan;
using engine::visibleSize;
using testing::ElementsAre;

namespace {

class RaidResultTest : public RaidScreen {
protected:
    // The scores are left empty, which stands for a player who rode alone. The fifteen rewards
    // name only three ids, and "2" comes twelve times, so the repeated ones are shown too.
    RaidResult makeResult(bool isWin)
    {
        return { .isWin = isWin,
            .bossUnitId = "32",
            .rewardIds = { "2", "1", "3", "2", "2", "3", "2", "2", "2", "2", "2", "2", "2", "2", "2" },
            .totalScore = 1234567,
            .totalDefeat = 12,
            .raidPoint = 600 };
    }

    // With the player the tenth, and all names as long as a name may be.
    RaidScoreMap makeScores()
    {
        const std::string own = UserData::getInstance()->getID();
        RaidScoreMap scores{ { other.id, { other.id, "Somebody", 2345678 } }, { own, { own, "Old Hand", 1000 } } };
        // The whole-number division makes pairs of equal scores: 4 and 5 both get 1234565, 6 and 7
        // get 1234564, and so on. With "Somebody" first, the pairs share ranks 2, 4, 6 and 8,
        // which leaves rank 10 to the player's 1000.
        for (const std::string id : { "4", "5", "6", "7", "8", "9", "10", "11" })
            scores[id] = { id, "港町の夜を駆ける星くず騎士団長" + id, 1234567 - std::stoi(id) / 2 };
        return scores;
    }

    // A second player on the same server, so that the row of "Somebody" carries the id of a real
    // account.
    support::Rider other{ server };
};

}

TEST_P(RaidResultTest, CountsUpAndThenListsTheRidersAndLeadsToTheRaids)
{
    RaidResult result = makeResult(true);
    result.scores = makeScores();
    engine::Director::getInstance().replaceScene(RaidResultScene::create(token(), result, false));
    wait(1.6f);
    savePicture("raid-result-boss");
    UserSettings::setLastAccessedRaidEvent("10001");
    // A tap during the counting must not bring up the list early; the same tap does so once the
    // counting is over.
    tap(visibleSize().center());
    EXPECT_FALSE(shows("OK")) << "not yet";
    wait(6.5f);
    savePicture("raid-result");
    EXPECT_TRUE(shows("1,234,567"));
    EXPECT_TRUE(shows("A higher score brings goods as well."));
    back();
    EXPECT_TRUE(shows("1,234,567"));
    tap(visibleSize().center());
    wait(0.5f);
    savePicture("raid-result-list");

    // Starts as true so that the check below also fails if the update is never asked for. The
    // replaced opener only notes its argument and opens nothing, which keeps the list on the
    // screen for the second request.
    bool leavesForHome = true;
    openers::pushMasterDataUpdate = [&](bool returnHome, auto) { leavesForHome = returnHome; };
    server.script("friend/request", server::fault::error(GameServerError::MASTER_UPDATE_REQUIRED), 1);
    ASSERT_TRUE(tapText("Befriend"));
    EXPECT_TRUE(answer("api_master_update_required_error"));
    settle();
    EXPECT_FALSE(leavesForHome) << "the update leads back to the list";
    wait(1);
    ASSERT_TRUE(tapText("Befriend"));
    step();
    EXPECT_THAT(support::Ears::hear(), testing::HasSubstr("decide01"));
    settle();
    EXPECT_TRUE(waitForText("Asked"));
    savePicture("raid-result-asked");
    drag(visibleSize().center() - engine::Point(0, 100), visibleSize().center() + engine::Point(0, 200));
    wait(1);
    savePicture("raid-result-end");
    EXPECT_TRUE(shows("Old Hand"));
    // Two taps with no wait between them: the second must not disturb the way to the raids.
    tapText("OK");
    tapText("OK");
    EXPECT_TRUE(waitUntil(engine::runningSceneAs<RaidEventScene>));
}

TEST_P(RaidResultTest, ALostBattleHasALastLaugh)
{
    engine::Director::getInstance().replaceScene(RaidResultScene::create(token(), makeResult(false), false));
    wait(8);
    savePicture("raid-result-lost");
    EXPECT_FALSE(shows("A higher score brings goods as well."));
    tap(visibleSize().center());
    wait(0.5f);
    savePicture("raid-result-alone");
    // No scores were passed in, so this row has to come from the player's own data.
    EXPECT_TRUE(shows(UserData::getInstance()->getName())) << "whoever rode alone is in the list as well";
}

TEST_P(RaidResultTest, WhoHasNoRoomForFriendsIsOfferedMore)
{
    // Fills the list until it calls itself full, whatever its limit is. The ids start at 100 to
    // keep clear of the riders 4 to 11.
    for (int id = 100; !friendBox::isFull(); ++id)
        device.update("friend_box", fmt::format(R"({{ "id": "{}" }})", id));
    RaidResult result = makeResult(false);
    result.scores = makeScores();
    engine::Director::getInstance().replaceScene(RaidResultScene::create(token(), result, false));
    wait(8);
    tap(visibleSize().center());
    wait(0.5f);
    savePicture("raid-result-no-room-for-friends");
    ASSERT_TRUE(tapText("Befriend"));
    EXPECT_TRUE(waitForText("Friends that fit in"));
}

INSTANTIATE_TEST_SUITE_P(Displays, RaidResultTest, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));

// The 9 comes first, both 7s share rank 2, and the 5 gets rank 4 because three riders are ahead of
// it. Of the equal two, id 3 stands before id 2.
TEST(RaidPlaces, EqualScoresShareARankAndTheNextOneSkipsIt)
{
    std::vector<std::string> order;
    for (const auto& place : RaidPlace::listAll(
             { { "1", { "1", "", 5 } }, { "2", { "2", "", 7 } }, { "3", { "3", "", 7 } }, { "4", { "4", "", 9 } } }))
        order.push_back(fmt::format("{}:{}", place->rank, place->rider.userId));
    EXPECT_THAT(order, ElementsAre("1:4", "2:3", "2:2", "4:1"));
}
