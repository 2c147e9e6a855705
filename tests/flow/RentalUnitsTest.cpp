/*
 * Checks how SceneManager fetches, keeps and hands out the players who lend a unit for a ride. The
 * fixture gives the player four friends with one lending slot each; the tests start fetches with
 * initRentalUnitMap or wait with checkRentalUnitData, let the server fail or dawdle, and then read
 * the lists, the count of requests and the trail of callbacks.
 */
#include "game/app/SceneBase.h"
#include "game/flow/SceneManager.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/OnlineScreen.h"

namespace {

using namespace korvan;
using namespace support;

constexpr const char* PATH = "supporter/rental_frame";

// Joins the ids without anything between them, so one string shows who is in the list and in what
// order: "32" is friend 3, then friend 2.
template <class Lenders>
std::string idsOf(const Lenders& lenders)
{
    std::string ids;
    for (const auto& lender : lenders)
        ids += lender->getID();
    return ids;
}

class RentalUnitsTest : public testing::Test {
protected:
    RentalUnitsTest()
    {
        screen.server.editPlayer([](server::Player& player) {
            // Each friend lends in one slot alone, so 1, 2 and 3 can turn up under FIRE and 4
            // under FREE.
            auto lend = [&](const char* box, const char* id, const char* slot) {
                player.put(box, "id",
                    json::object({ { "id", id }, { "rental_unit", json::object({ { slot, json::object() } }) } }));
            };
            lend("friend_box", "3", "rental_unit_fire");
            lend("friend_box", "1", "rental_unit_fire");
            lend("friend_box", "2", "rental_unit_fire");
            lend("friend_box", "4", "rental_unit_free");
        });
        screen.settle();
    }

    size_t fetches() const { return screen.server.arrivals(PATH).size(); }
    // Leaves the bare name in the trail if the data came and "no " before it if it didn't. A
    // caller whose callbacks are both dropped leaves nothing.
    void waitAs(const std::string& name)
    {
        manager->checkRentalUnitData([=, this] { screen.note(name); }, [=, this] { screen.note("no " + name); });
    }

    OnlineScreen screen{ NORMAL_DISPLAY, "settled" }; // who has no friends yet
    SceneManager* manager = SceneManager::getInstance();
};

TEST_F(RentalUnitsTest, ListsWhoLendsInASlotAndHasNotJustHelped)
{
    // Friend 1 has helped this very moment, so of the three who lend in FIRE he moves to the
    // resting list and "32" remains.
    UserSettings::setLastSupportedAt("1", Time::now());
    manager->initRentalUnitMap();
    screen.settle();

    EXPECT_EQ(idsOf(manager->getFriendList(RentalUnitType::FIRE)), "32");
    EXPECT_EQ(idsOf(manager->getFriendList(RentalUnitType::FREE)), "4");
    EXPECT_EQ(idsOf(manager->getFriendList(RentalUnitType(6))), "");
    EXPECT_EQ(idsOf(manager->getRestingFriendList(RentalUnitType::FIRE)), "1");
    for (const RentalUnitType slot : RENTAL_SLOTS)
        EXPECT_GT(manager->getSupporterList(slot).size(), 10u) << "most whom the server proposes lend in each slot";
}

TEST_F(RentalUnitsTest, AStrangerWhoHasRiddenAlongIsNotOfferedAgain)
{
    manager->initRentalUnitMap();
    screen.settle();
    const auto strangers = manager->getSupporterList(RentalUnitType::FIRE);
    ASSERT_GT(strangers.size(), 1u);
    QuestSupporter(strangers.front()).setUsed();
    waitAs("ready"); // as the map does
    EXPECT_EQ(screen.trail, "ready");
    // The stranger at the front is gone and the others keep their order. Cutting off five
    // characters takes away exactly one id, as the strangers' ids are that long.
    EXPECT_EQ(idsOf(manager->getSupporterList(RentalUnitType::FIRE)), idsOf(strangers).substr(5));
}

TEST_F(RentalUnitsTest, FetchesAgainOnlyWhenTheListsAreOldOrTheFriendsHaveChanged)
{
    // The answer of initRentalUnitMap tells whether a fetch began. Settling lets it finish, so the
    // next call meets complete lists.
    auto enterHome = [&] {
        bool fetched = manager->initRentalUnitMap();
        screen.settle();
        return fetched;
    };
    EXPECT_TRUE(enterHome());
    EXPECT_FALSE(enterHome());

    screen.device.update("friend_box", R"({ "id": "5" })");
    screen.step();
    EXPECT_TRUE(enterHome());

    // Ten seconds before the lists grow old nothing is fetched; twenty more make them ten seconds
    // too old. With the first fetch and the one after the friends changed, that makes three.
    screen.runFrame(RentalUnits::FRESH_SECONDS - 10);
    EXPECT_FALSE(enterHome());
    screen.runFrame(20);
    EXPECT_TRUE(enterHome());
    EXPECT_EQ(fetches(), 3u);
}

TEST_F(RentalUnitsTest, OneCallerWaitsBehindALoadingLayerThroughThreeRetries)
{
    // Three failures and then a good answer. The second caller comes while the first still waits
    // and hears nothing, neither success nor failure.
    screen.server.script(PATH, fault::status(500), 3);
    manager->initRentalUnitMap();
    waitAs("first");
    waitAs("second");
    EXPECT_TRUE(screen.findFront<LoadingLayer>());

    screen.settle();
    EXPECT_FALSE(screen.findFront<LoadingLayer>());
    waitAs("atOnce");
    EXPECT_EQ(screen.trail, "first atOnce");
}

TEST_F(RentalUnitsTest, TheFourthFailureFreesTheWaitingScreenAndTheNextCallerTriesAgain)
{
    // One failure more than the retries make up for: four requests, then the message, and "no
    // list" for the waiting screen. The script is used up by then, so the later caller succeeds.
    screen.server.script(PATH, fault::status(500), 4);
    manager->initRentalUnitMap();
    waitAs("list");
    ASSERT_TRUE(screen.answer("api_generic_error_communication_traffic"));
    EXPECT_EQ(fetches(), 4u);
    EXPECT_FALSE(screen.findFront<LoadingLayer>());

    waitAs("later");
    screen.settle();
    EXPECT_EQ(screen.trail, "no list later");
}

TEST_F(RentalUnitsTest, AFailureOfWhichNobodyWaitsToHearIsNotToldOverARide)
{
    screen.server.script(PATH, fault::status(500), 4);
    auto ride = SceneBase::create();
    ride->setSkipReboot(true);
    engine::Director::getInstance().replaceScene(ride);
    screen.step();
    // Nobody has called checkRentalUnitData, so the four failures have no one to be told to and no
    // dialog may open.
    manager->initRentalUnitMap();
    screen.settle();
    EXPECT_EQ(fetches(), 4u);
    EXPECT_FALSE(screen.findFront<AbsDialog>());
}

TEST_F(RentalUnitsTest, ARefreshInTheFrameOfTheAnswerDoesNotLoseIt)
{
    waitAs("ready");
    EXPECT_TRUE(screen.waitUntil(
        [&] {
            // Asks for a refresh at every look, also in the frame in which the answer arrives. If
            // that threw the answer away, the list would stay empty until the five seconds are
            // over.
            manager->refreshRentalUnitMap();
            return !manager->getFriendList(RentalUnitType::FIRE).empty();
        },
        std::chrono::seconds(5)));
}

TEST_F(RentalUnitsTest, AnAnswerFromBeforeAResetIsIgnored)
{
    // The delay makes sure that the request is out but unanswered when the reset comes. The late
    // answer must neither fill the lists nor call back, and the loading layer must not stay
    // behind.
    screen.server.script(PATH, fault::slow(std::chrono::milliseconds(100)));
    waitAs("dropped");
    screen.step();
    manager->resetRentalUnitMap();
    screen.settle();

    EXPECT_EQ(fetches(), 1u);
    EXPECT_EQ(idsOf(manager->getFriendList(RentalUnitType::FIRE)), "");
    EXPECT_EQ(screen.trail, "");
    EXPECT_FALSE(screen.findFront<LoadingLayer>());
}

}
