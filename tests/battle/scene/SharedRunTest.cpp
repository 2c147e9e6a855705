#include "game/battle/room/RoomKeys.h"
#include "game/battle/rules/QuestStart.h"
#include "game/battle/scene/BikeLoadingScene.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/screens/home/HomeScene.h"
#include "game/userdata/UserData.h"
#include "tests/battle/scene/LosingScreen.h"
#include "tests/support/SharedRoom.h"

using namespace korvan;
using namespace support;
using enum BikeSceneState;

namespace {

class SharedRun : public testing::Test, protected LosingScreen {
protected:
    bool load(const engine::Ref<BikeLoadingScene>& loading)
    {
        open(loading);
        return waitUntil(BikeScene::getRunning, 3 * PATIENCE);
    }

    // The host starts it for everybody who is in the room.
    bool startTogether(const std::string& questId)
    {
        std::shared_ptr<BikeQuest> quest;
        room.game.callbacks.onStartQuest = [&](auto, auto, auto, auto row, auto& session, int, auto answer) {
            quest = BikeQuest::create({ .questMaster = row, .isMultiplay = true, .qsid = session },
                json_object_get(answer.get(), UserData::getInstance()->getID().c_str()));
        };
        room.game.sendStartQuest("2", "2", "2001", questId, -1, nullptr);
        if (!waitUntil([&] { return quest != nullptr; }))
            return false;
        room.game.setState(PhotonState::IN_BATTLE);
        return load(BikeLoadingScene::createWithQuest(quest, false, true, false));
    }

    bool openRaid()
    {
        const auto start = QuestStart::of("450101");
        start->raid = { .id = "r1", .enemy = RaidEnemyMaster::get("1") };
        JsonPtr answer;
        HttpClient::getInstance()->send(
            start->buildRequest(), [&](GameServerRequest& answered) { answer = answered.getResponse(); }, {});
        if (!waitUntil([&] { return answer != nullptr; }))
            return false;
        const auto loading = BikeLoadingScene::createWithQuest(start->accept(answer), false, true, true);
        loading->setRaid({ .isOneself = true, .isHost = true });
        return load(loading);
    }

    // The peers keep up meanwhile.
    bool rideTogetherTo(BikeSceneState wanted)
    {
        const auto isThere = [&] { return scene().getSceneState() == wanted; };
        for (int seconds = 0; seconds < 120 && !rider.rideUntil(isThere, 1); ++seconds) {
            if (room.game.isInRoom())
                room.settle();
        }
        return isThere();
    }

    SharedRoom room;
};

}

TEST_F(SharedRun, TwoRidersWaitForOneAnotherFromTheFirstBattleToTheEnd)
{
    room.host("20001");
    RelayPeer& guest = room.addPeer(server.addPlayer());
    ASSERT_TRUE(startTogether("20001"));
    ASSERT_TRUE(rideTogetherTo(WaitForBattle));
    room.settle();
    EXPECT_EQ(guest.received(RoomEvent::READY_FOR_BATTLE).size(), 1u);
    for (int battle = 0; battle < std::ssize(state.getQuest()->getEnemies()); ++battle)
        guest.send(RoomEvent::READY_FOR_BATTLE, { { RoomKeys::_pBattleCountKey, battle } });
    ASSERT_TRUE(rideTogetherTo(Idle));

    back();
    scene().willResignActive();
    EXPECT_FALSE(scene().isPaused());
    ASSERT_TRUE(lose());
    shown.back().onContinue();
    ASSERT_TRUE(waitUntil([&] { return state.getHp() > 0; }));
    ASSERT_TRUE(rideTogetherTo(AnimationUnit));
    wait(0.5f);
    savePicture("battle-shared");

    ASSERT_TRUE(rideTogetherTo(WaitForRemotePlayerQuestCleared));
    room.settle();
    EXPECT_FALSE(guest.received(RoomEvent::PLAYER_DATA).empty());
    EXPECT_EQ(guest.received(RoomEvent::TOP_INFO).size(), 2u);
    ASSERT_EQ(guest.received(RoomEvent::QUEST_END).size(), 1u);
    guest.send(RoomEvent::QUEST_END, guest.received(RoomEvent::QUEST_END).front());
    ASSERT_TRUE(waitUntil(engine::runningSceneAs<HomeScene>));
    EXPECT_EQ(server.arrivals("multi/quest/end").size(), 1u);
    EXPECT_FALSE(room.game.isInRoom());
}

TEST_F(SharedRun, ARaidsTimeRunsOutUnderThePauseMenuAndItsLastStateIsReported)
{
    ASSERT_TRUE(openRaid());
    ASSERT_TRUE(rideTogetherTo(Idle));
    savePicture("battle-raid");
    back();
    ASSERT_TRUE(scene().isPaused());
    state.setTotalPlayRaidLimitTime(RaidEnemyMaster::get("1")->getBattleTimeLimit() - 1.f);
    ASSERT_TRUE(waitForState(RaidTimeUp));
    EXPECT_FALSE(scene().isPaused());
    wait(1.5f);
    savePicture("battle-raid-time-up");

    ASSERT_TRUE(waitForState(LoseDialog));
    EXPECT_FALSE(shown.back().onContinue);
    allowInLog("raidEventSceneAfterBattle");
    shown.back().onGiveUp();
    ASSERT_TRUE(waitUntil([&] { return !BikeScene::getRunning() || trail == "returnToHome"; }));
    EXPECT_EQ(server.arrivals("quest/raid_snapshot").size(), 1u);
    EXPECT_EQ(server.arrivals("quest/end").at(0).status, 200);
    EXPECT_EQ(state.load(), "");
}
