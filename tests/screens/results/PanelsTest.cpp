/*
 * Shows single panels of the result screen after a won run: rewards, units, event missions and the
 * dialog about the lender of a unit. A test wins a battle with the helper it wants, builds a panel
 * from the finished quest and looks at the screen, at the amounts passed to callbacks and at the
 * requests the server received. What has to be known at the win, such as the player's level or
 * friends, is changed before it; what happens during the ride is changed between the win and the
 * dialog.
 */
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/TreasureBox.h"
#include "game/master/events/points/EventPointMissionMaster.h"
#include "game/screens/results/friends/BikeResultFriendDialog.h"
#include "game/screens/results/missions/BikeResultEventPointMissionLayer.h"
#include "game/screens/results/rewards/BikeResultRewardListLayer.h"
#include "game/screens/results/units/BikeResultUnitLayer.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/quests/MissionData.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "server/game/state/Friendships.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Rider.h"
#include "tests/support/WonRun.h"

#include <cstring>

using namespace korvan;
using namespace support;

namespace {

class ResultPanels : public testing::Test, protected WonRun {
protected:
    // Reads the quest of the latest win, so a battle must have been won before. The second of
    // waiting lets the dialog come in.
    engine::Ref<BikeResultFriendDialog> meetStranger()
    {
        const auto dialog = BikeResultFriendDialog::create(token(), quest);
        dialog->show();
        wait(1);
        return dialog;
    }

    // Refused requests count too, since they have arrived all the same.
    size_t requests() const { return server.arrivals("friend/request").size(); }
};

}

TEST_F(ResultPanels, BoxesThatCannotBeShownStillPay)
{
    ASSERT_TRUE(win("10102"));
    const JsonPtr boxes =
        json::parse(R"([{"type": "GOLD", "sc1": 1}, {"type": "wooden", "sc1": 20}, {"type": "gold"}])");
    for (int more = 0; more < 32; ++more)
        json::append(boxes, json::object({ { "type", "bronze" }, { "sc1", 100 } }));
    // The won quest serves as a template: it is written to JSON, gets the odd boxes in place of
    // its own and is read back as a new record.
    const JsonPtr saved = quest->toJson();
    json::set(saved, "treasureBoxList", boxes);

    int paid = 0;
    int ended = 0;
    const auto record = BikeQuest::createFromJson(saved.get());
    // The first index without a box ends the loop, so each box is gained once.
    for (int box = 0; record->getTreasureBoxAt(box); ++box)
        record->gainTreasureBoxAt(box);
    int held = 0;
    for (const auto& box : record->getGainedTreasureBoxList())
        held += box->getSc1();
    const auto list = add(BikeResultRewardListLayer::create(token(), record));
    // The amounts arrive in parts while the list plays, so they are summed up and compared at the
    // end.
    list->setUpdateRewardCallback([&](int, int sc1, int) { paid += sc1; });
    list->startAnimation([&] { ++ended; });
    wait(20);
    EXPECT_EQ(ended, 1);
    // The 32 bronze boxes make 3200, so a larger sum proves that at least one of the odd boxes has
    // paid as well.
    EXPECT_GT(held, 3200);
    EXPECT_EQ(paid, held);
}

TEST_F(ResultPanels, AllThatStandsOverTheUnitsFadesInWithThem)
{
    ASSERT_TRUE(win("10102"));
    const engine::Image empty = capture();
    const auto panel = add(BikeResultUnitLayer::create(token(), quest, true));
    panel->startAnimation([] {});
    // No frame passes between the start and this picture, so a part of the panel that does not
    // begin invisible would show up in it.
    const engine::Image begun = capture();
    const size_t bytes = sizeof(engine::Rgba) * empty.getWidth() * empty.getHeight();
    // Compares the whole picture in one go from its first row, which relies on the rows lying in
    // memory without gaps.
    EXPECT_EQ(std::memcmp(begun.getRow(0), empty.getRow(0), bytes), 0) << "something is there at once";
    wait(0.2f);
    // Without this an empty panel would pass the comparison as well.
    EXPECT_TRUE(shows("Practice"));
}

TEST_F(ResultPanels, PartsForBikesAreAmongTheRewards)
{
    ASSERT_TRUE(win("10603"));
    const auto list = add(BikeResultRewardListLayer::create(token(), quest));
    int ended = 0;
    list->startAnimation([&] { ++ended; });
    ASSERT_TRUE(waitUntil([&] { return ended == 1; }));
    savePicture("result-bike-parts");
    int parts = 0;
    list->forEachInSubtree(
        [&](engine::Node& node) { parts += dynamic_cast<BikePartsThumbnailNode*>(&node) != nullptr; });
    EXPECT_EQ(parts, 2);
}

// A friendship may have ended since the lender was chosen.
TEST_F(ResultPanels, TheTipForALentUnitIsTheOneThatWasPaid)
{
    for (const Help help : { Help::FRIEND, Help::FORMER_FRIEND, Help::STRANGER }) {
        ASSERT_TRUE(win("10102", help));
        int tip = 0;
        const auto dialog = BikeResultFriendDialog::create(token(), quest);
        // The tip is read right after show, with no frame in between, so the callback has to be in
        // place before the dialog is shown.
        dialog->setUpdateSupporterRewardCallback([&](int, int, int sc2) { tip = sc2; });
        dialog->show();
        // A friend tips 10 and a stranger 5; a friendship that has ended counts as none.
        EXPECT_EQ(tip, help == Help::FRIEND ? 10 : 5);
    }
}

TEST_F(ResultPanels, InTheLessonAboutFriendsAFriendTipsLikeAStranger)
{
    constexpr int FRIENDS_LESSON = 7;
    // The lesson has to be set before the battle, because the tip is already part of the server's
    // answer to the win.
    editPlayer([](server::Player& player) {
        player.info().set("tutorial_progress", FRIENDS_LESSON);
        player.sections.append("quest_book", json::object({ { "b", "10603" }, { "a", "cleared" } }));
    });
    const int before = UserData::getInstance()->getSC2();
    ASSERT_TRUE(win("10102", Help::FRIEND));
    int tip = 0;
    const auto dialog = BikeResultFriendDialog::create(token(), quest);
    dialog->setUpdateSupporterRewardCallback([&](int, int, int sc2) { tip = sc2; });
    dialog->show();
    EXPECT_EQ(tip, 5);
    // The server lists the tips by the lender's ID, and its number must be the one that the dialog
    // told.
    EXPECT_EQ(JsonFields(quest->getQuestEndResponse()).integer("gain_sc2_list." + quest->getSupporter()->getID()), 5);
    // Only a lower bound is checked, so other gains of the run do not matter.
    EXPECT_GE(UserData::getInstance()->getSC2(), before + 5);
}

TEST_F(ResultPanels, TheHighestRankHasNoneAfterIt)
{
    constexpr int HIGHEST = 30;
    editPlayer([](server::Player& player) { player.info().set("level", HIGHEST); });
    ASSERT_TRUE(win("10102"));
    showResult();
    // Each frame is looked at, since the words could flash up for a moment and be gone from the
    // final picture.
    for (int frame = 0; frame < 300; ++frame) {
        step();
        ASSERT_FALSE(shows("to the next rank")) << frame;
    }
    savePicture("result-highest-rank");
}

// Whoever was asked before may say yes during the ride.
TEST_F(ResultPanels, AStrangerWhoHasBecomeAFriendIsOnlyThanked)
{
    ASSERT_TRUE(win("10102", Help::STRANGER));
    const std::string lender = quest->getSupporter()->getID();
    // The friendship is made on the server alone, and the refresh below is what brings the news to
    // the client.
    Rider::withId(server, UserData::getInstance()->getID()).act([&](server::Call& call) {
        server::befriend(call.findPlayer(lender), call.player, call.now);
    });
    call("friend/refresh");
    meetStranger();
    EXPECT_FALSE(shows("Yes"));
    EXPECT_TRUE(shows("OK"));
}

TEST_F(ResultPanels, AStrangerIsAskedOnce)
{
    ASSERT_TRUE(win("10102", Help::STRANGER));
    const auto dialog = meetStranger();
    // The three answers come with no frame between them, before the server can have replied. The
    // first one must win, with a single request and no second thoughts.
    dialog->onYesClicked();
    dialog->onYesClicked();
    dialog->onNoClicked();
    settle();
    EXPECT_FALSE(dialog->isShown());
    EXPECT_EQ(requests(), 1u);
}

TEST_F(ResultPanels, AStrangerWithoutRoomForFriendsIsOnlyThanked)
{
    ASSERT_TRUE(win("10102", Help::STRANGER_WITHOUT_ROOM));
    const auto dialog = meetStranger();
    savePicture("result-no-room-for-friends");
    EXPECT_TRUE(shows("Hazel"));
    EXPECT_FALSE(shows("Yes"));
    ASSERT_TRUE(tapText("OK"));
    settle();
    EXPECT_FALSE(dialog->isShown());
    EXPECT_EQ(requests(), 0u);
}

TEST_F(ResultPanels, APlayerWithoutRoomForFriendsIsOfferedMoreAndMayAnswerAgain)
{
    // Twelve friends, 90028 to 90039, fill the player's list before the battle.
    Rider::withId(server, UserData::getInstance()->getID()).act([](server::Call& call) {
        for (int rider = 90028; rider < 90040; ++rider)
            server::befriend(call.player, call.findPlayer(std::to_string(rider)), call.now);
    });
    ASSERT_TRUE(win("10102", Help::STRANGER));
    const auto dialog = meetStranger();
    for (int time = 0; time < 2; ++time) {
        // With a full list Yes sends nothing and opens the offer of more room. Closing that must
        // lead back to the dialog, which the second round answers again.
        dialog->onYesClicked();
        ASSERT_TRUE(waitForText("Friends that fit in"));
        wait(0.4f);
        back();
        wait(0.4f);
        EXPECT_FALSE(shows("Friends that fit in"));
        EXPECT_TRUE(dialog->isShown());
    }
    dialog->onNoClicked();
    wait(0.4f);
    EXPECT_FALSE(dialog->isShown());
    EXPECT_EQ(requests(), 0u);
}

TEST_F(ResultPanels, ARefusedRequestCanBeRepeatedUnlessTheirBoxIsFull)
{
    allowInLog("");
    ASSERT_TRUE(win("10102", Help::STRANGER));
    const auto dialog = meetStranger();
    // Each script spoils one request. After the first error the dialog stays for another try;
    // after the second, a full box at the other side, it closes because asking again would not
    // help.
    server.script("friend/request", fault::error(10460104), 1);
    dialog->onYesClicked();
    ASSERT_TRUE(answer("api_already_sent_friend_request_error"));
    EXPECT_TRUE(dialog->isShown());
    server.script("friend/request", fault::error(10460102), 1);
    dialog->onYesClicked();
    ASSERT_TRUE(answer("api_target_friend_box_size_over_error"));
    EXPECT_FALSE(dialog->isShown());
    EXPECT_EQ(requests(), 2u);
}

TEST_F(ResultPanels, EventMissionsComeByTheirPoints)
{
    ASSERT_TRUE(win("10102"));
    ResultMissionPage::Missions missions;
    for (const auto& mission : EventPointMissionMaster::getAll()) {
        missions.push_back(MissionData::create(mission));
        // The size is read after the push, so the second mission alone stays unachieved and the
        // page shows both kinds.
        if (missions.size() != 2)
            missions.back()->setMissionState(MissionData::EVENT_POINT_MISSION_ACHIEVED);
        if (missions.size() == ResultMissionPage::ROWS)
            break;
    }
    int ended = 0;
    const auto page = add(BikeResultEventPointMissionLayer::create(token(), missions));
    page->startAnimation([&] { ++ended; });
    // The picture is taken while the page may still be moving, and the longer wait then gives a
    // second ending time to show itself.
    wait(2.5f);
    savePicture("result-event-missions");
    wait(10);
    EXPECT_EQ(ended, 1);
}
