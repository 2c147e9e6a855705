/*
 * Checks the result of quests ridden with partners, from the payment to the way back to the lobby.
 * A test wins through SharedWin, disturbs something where it needs to, such as a connection, an
 * answer or the list of riders, and then taps through the result. Two questions come back
 * throughout: whether the header ends at what the player really owns, and whether the closing call
 * reaches the server as often as it should. Where a fault is scripted, it has to be set before the
 * step that makes the call.
 */
#include "game/base/CurrencyUtil.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/screens/multiplayer/MultiplayMatchingScene.h"
#include "game/screens/multiplayer/StampSelectNode.h"
#include "game/userdata/UserData.h"
#include "tests/screens/results/SharedWin.h"
#include "tests/support/Ears.h"
#include "tests/support/GameCalls.h"

using namespace korvan;
using namespace support;

namespace {

// Written in the same form as the header that SharedWin reads, so that the two can be compared as
// text.
std::string describePlayer()
{
    const auto* player = UserData::getInstance();
    return fmt::format("Rank {}, {} gems, {} drops, {} chips", player->getLevel(),
        CurrencyUtil::getFormatedHc(player->getHC()), CurrencyUtil::getFormatedSc1(player->getSC()),
        CurrencyUtil::getFormatedSc2(player->getSC2()));
}

// All that the result of a won run shows, and back to the lobby.
void playThrough(SharedWin& run)
{
    // Has to be set before the result opens, for this run is to lead back to the lobby.
    BattleResultManager::getInstance()->setIsMultiplayLobby(true);
    ASSERT_TRUE(run.showResult());
    run.wait(3);
    const std::string name = "together-" + run.quest->getQuestId();
    run.savePicture(name + "-arrival");
    int step = 0;
    run.tapThrough([&] { run.savePicture(fmt::format("{}-{}", name, ++step)); });
    const auto isInLobby = engine::runningSceneAs<MultiplayMatchingScene>;
    for (int taps = 0; taps < 10 && !isInLobby(); ++taps) {
        run.settle();
        run.tap(engine::visibleSize().center()); // gained memories have a scene of their own
    }
    EXPECT_TRUE(isInLobby());
    EXPECT_EQ(run.header, describePlayer());
    // One closing call, answered with 200, and afterwards neither the room nor the rider's entry
    // may be left over.
    EXPECT_EQ(run.server.arrivals("multi/quest/reward_result").size(), 1u);
    EXPECT_EQ(run.server.arrivals("multi/quest/reward_result").at(0).status, 200);
    EXPECT_FALSE(run.room.game.isInRoom());
    EXPECT_FALSE(BattleResultManager::getInstance()->getLocalResultUser());
}

}

TEST(Together, ThreeRidersSeeAllThatTheServerGave)
{
    SharedWin run;
    ASSERT_TRUE(run.win(2, "20007"));
    playThrough(run);
}

TEST(Together, TwoRidersSeeItOnAWideDisplayWithFourMissions)
{
    SharedWin run(WIDE_DISPLAY);
    ASSERT_TRUE(run.win(1, "20401"));
    playThrough(run);
}

TEST(Together, ACampaignsPointsComeWithMoreBoxesThanThereArePlaces)
{
    const JsonPtr rewards = json::parse(R"([{ "type": "unit", "unit_master_id": "from a newer version" }])");
    for (int box = 0; box < 12; ++box)
        json::append(rewards, json::parse(R"({ "type": "bike_main_parts", "bike_main_parts_master_id": "1" })"));
    // Marks all 13 rewards, the unknown unit and the 12 parts, as gained together. Each of the two
    // partners then sends the whole list with its end.
    for (json_t* reward : json::items(rewards))
        json_object_set_new(reward, "is_multi", json_true());
    SharedWin run(WIDE_DISPLAY, "veteran");
    run.partnersRewards = json::dump(rewards);
    ASSERT_TRUE(run.win(2, "430201"));
    playThrough(run);
}

TEST(Together, WhoeverIsLeftAloneBeforeTheResultStillSeesAllThatWasPaid)
{
    SharedWin run;
    ASSERT_TRUE(run.win(1));
    // The partner leaves after finish(), so its end has already arrived. The wait makes sure that
    // the game has noticed the loss before the result opens.
    run.partners[0]->client.disconnect();
    ASSERT_TRUE(run.waitUntil([&] { return run.room.game.getRemotePlayers().empty(); }));
    playThrough(run);
}

TEST(Together, WhoeverLosesTheRoomOnTheWayStillSeesTheirOwnPart)
{
    SharedWin run;
    ASSERT_TRUE(run.start(1));
    run.room.game.setState(PhotonState::QUEST_STARTING);
    run.room.loseRelay();
    // With the relay gone, finish() returns right after the payment and exchanges nothing with the
    // partner.
    ASSERT_TRUE(run.finish());
    ASSERT_TRUE(run.showResult());
    // finish() sets this chain itself, so it shows that the player's own part is there.
    EXPECT_TRUE(run.waitForText("37")) << "the longest chain";
    run.tapThrough();
    EXPECT_FALSE(run.scene());
}

TEST(Together, AnUpdateThatLayOverItSkipsNothing)
{
    SharedWin run;
    ASSERT_TRUE(run.win(2, "20007"));
    ASSERT_TRUE(run.showResult());
    run.wait(8);
    // Covers the result in the middle of its course for two steps and uncovers it again. Had a
    // step been skipped, the last header would fall short of what the player owns.
    engine::Director::getInstance().pushScene(SceneBase::create());
    run.step(2);
    engine::Director::getInstance().popScene();
    run.step(2);
    run.tapThrough();
    EXPECT_EQ(run.header, describePlayer());
}

TEST(Together, PartnersSendStampsAndMayBecomeFriends)
{
    constexpr int SWITCH = 11;
    constexpr int SECOND_STAMP = 6;
    SharedWin run;
    ASSERT_TRUE(run.win(2));
    ASSERT_TRUE(run.showResult());
    run.wait(8);
    run.tap(run.find({ SWITCH }));
    run.tap(run.find({ SECOND_STAMP }, run.findFront<StampSelectNode>()));
    run.partners[0]->send(RoomEvent::STAMP_ON_RESULT, { { RoomKeys::_pStampIdKey, "1" } });
    run.partners[1]->send(RoomEvent::STAMP_ON_RESULT, { { RoomKeys::_pStampIdKey, "no such stamp" } });
    run.room.settle();
    // One stamp from the player and one from the first partner.
    EXPECT_EQ(run.partners[1]->received(RoomEvent::STAMP_ON_RESULT).size(), 2u);
    run.wait(1);
    run.savePicture("together-stamps");
    EXPECT_TRUE(run.shows("Teamwork")) << "a tap on the tray leads no further";

    const auto isAsking = [&] { return run.shows("Be friends?") && !run.shows("First rides together"); };
    run.tapThrough({}, isAsking);
    // Refuses the first request only. The question must then still be there, and the next one goes
    // through.
    run.server.script("friend/request", fault::error(10460104), 1);
    run.tapText("Be friends?");
    run.step();
    EXPECT_EQ(Ears::hear(), "decide01");
    run.settle();
    ASSERT_TRUE(run.tapText("OK"));
    run.settle();
    EXPECT_TRUE(isAsking()) << "after a refusal";
    // Two taps in a row may send just one request, which makes two arrivals together with the
    // refused one.
    run.tapText("Be friends?");
    run.tapText("Be friends?");
    run.settle();
    run.savePicture("together-asked");
    EXPECT_FALSE(isAsking());
    EXPECT_EQ(run.server.arrivals("friend/request").size(), 2u);
    run.tapThrough();
    EXPECT_FALSE(run.scene());
}

TEST(Together, NothingIsPaidTwiceOrLostWhateverBecomesOfTheLastCalls)
{
    SharedWin run;
    ASSERT_TRUE(run.start(1));
    // The payment is made but its answer gets lost, so finish() has to ask again. What the player
    // owns after that is the measure for everything below.
    run.server.script("multi/quest/end", fault::lostAnswer(), 1);
    ASSERT_TRUE(run.finish());
    const std::string paid = describePlayer();
    ASSERT_TRUE(run.showResult());
    // The closing call gets no answer at first, and the result must lead on all the same.
    run.server.script("multi/quest/reward_result", fault::noAnswer(), 1);
    run.tapThrough();
    EXPECT_FALSE(run.scene());
    EXPECT_EQ(run.header, paid);
    // Fetches the player afresh, so that the last check compares with the server's own count and
    // not with what the game had remembered.
    call("user_data");
    EXPECT_EQ(describePlayer(), paid);
}

TEST(Together, ARunWhoseRidersAreUnknownEndsWithANotice)
{
    SharedWin run;
    ASSERT_TRUE(run.win(1));
    BattleResultManager::getInstance()->resetData();
    // Holding the scene keeps its address from being used again, so a different pointer below
    // really means a different scene.
    const engine::Ref<engine::Scene> battle(engine::runningScene());
    // Opened directly, because showResult() would wait for a result scene, and without known
    // riders a notice comes instead. The closing call and the leaving of the room are still due.
    BattleResultScene::open(*SceneBase::getRunning(), { run.quest });
    run.wait(1);
    run.savePicture("together-unknown");
    ASSERT_TRUE(run.tapText("OK"));
    EXPECT_TRUE(run.waitUntil([&] { return engine::runningScene() != battle; }));
    EXPECT_EQ(run.server.arrivals("multi/quest/reward_result").size(), 1u);
    EXPECT_FALSE(run.room.game.isInRoom());
}
