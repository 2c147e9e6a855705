/*
 * Changes the raid tables and the story book step by step and checks when the controller reports a
 * new area and which transition it names. What was entered stays known from one step to the next,
 * so the steps depend on their order.
 */
#include "game/screens/raid/RaidIdeaAreaController.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

using namespace korvan;
using support::Masters;

TEST(RaidIdeaAreas, ARaidIsNewUntilItIsEnteredAndAgainInItsNextSeason)
{
    support::Screen screen;
    const auto put = [](const char* firstSchedule, const char* secondSchedule) {
        Masters::put("raid_event_master",
            fmt::format(R"([
            {{ "id": "10001", "schedule_id": "{}" }},
            {{ "id": "10002", "schedule_id": "{}", "required_raid_story_master_id": "1" }}])",
                firstSchedule, secondSchedule));
    };
    const auto enter = [&](const char* eventId) {
        RaidIdeaAreaController::get()->getIdeaAreaMap().at(eventId)->play(true);
        screen.step();
    };
    put("400000", "400000");
    EXPECT_TRUE(RaidIdeaAreaController::hasNewArea());
    enter("10001");
    EXPECT_FALSE(RaidIdeaAreaController::hasNewArea()) << "nobody has read of the second yet";
    EXPECT_EQ(RaidIdeaAreaController::get()->getTransitionLabel(), "_area2_build");
    screen.device.update("raid_story_book", R"({ "raid_story_master_id": "1" })");
    EXPECT_TRUE(RaidIdeaAreaController::hasNewArea());
    enter("10002");

    put("400000", "none");
    EXPECT_FALSE(RaidIdeaAreaController::hasNewArea());
    EXPECT_EQ(RaidIdeaAreaController::get()->getTransitionLabel(), "_area1_onlybuild");
    // The second raid was entered under 400000, so the new schedule alone makes it count as new
    // again.
    put("400000", "400001");
    EXPECT_TRUE(RaidIdeaAreaController::hasNewArea());
}
