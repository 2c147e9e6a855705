/*
 * Takes a new player through the tutorial, whose steps are finished in order, while its first
 * quest is started with parameters that differ from a usual start. The last test moves the times
 * of schedules to see which quests user_data names as prohibited.
 */
#include "server/game/goods/Units.h"
#include "tests/server/Riding.h"

namespace {

using namespace riding;

class Tutorial : public testing::Test {
protected:
    // Takes the step that is done, so the stored progress is one more: finish(0) makes it 1.
    int finish(int step) const
    {
        return rider.call("tutorial/progress", json::object({ { "current_tutorial_progress", step } })).getErrorCode();
    }
    int progress() const { return rider.look().info().integer("tutorial_progress"); }

    support::LocalServer server;
    const Rider rider{ server, "new" };
};

constexpr int BAD_REQUEST = 10100102;
constexpr int NOT_OPEN = 10380103;

}

TEST_F(Tutorial, ANewPlayerRidesTheFirstQuestFromNoMenuAndMayStopAfterIt)
{
    EXPECT_EQ(server::getMembers(rider.look(), server::getCurrentDeck(rider.look())).size(), 4u);
    EXPECT_EQ(rider.look().rows("unit_box").size(), 5u);

    const Row start = json::parse(R"({ "scenario_id": "1", "chapter_id": "1", "section_id": "99999",
        "quest_id": "999", "supporter_id": "", "deck_id": "deck1", "stamina": 0, "campaign_ids": [] })");
    // The game may be closed during the ride, so the same start has to work again.
    for (int tries = 0; tries < 2; ++tries)
        ASSERT_EQ(rider.call("quest/start", start).list("enemy_list").size(), 1u);
    EXPECT_EQ(finish(0), 0);
    EXPECT_EQ(statusOf(rider, "10101"), "not_played") << "the game may be closed here";

    // The start has no qsid, so the end carries one that the server doesn't know, and is accepted
    // all the same.
    const Row end = endOf(rider, start, R"({ "app_log": { "qsid": "never seen" } })");
    EXPECT_EQ(rider.call("quest/end", end).getErrorCode(), 0);
    EXPECT_EQ(statusOf(rider, "999"), "cleared");
}

TEST_F(Tutorial, GoesOnStepByStep)
{
    EXPECT_EQ(finish(1), BAD_REQUEST);
    EXPECT_EQ(finish(0), 0);
    // Repeating the step just finished is accepted and leaves the progress at 1. Once step 1 is
    // done too, step 0 lies too far back and is refused.
    EXPECT_EQ(finish(0), 0) << "the answer was lost";
    EXPECT_EQ(progress(), 1);
    EXPECT_EQ(finish(1), 0);
    EXPECT_EQ(finish(0), BAD_REQUEST);
    EXPECT_EQ(finish(2), NOT_OPEN) << "its quest isn't cleared";
    EXPECT_EQ(progress(), 2);
}

TEST_F(Tutorial, OnlyAQuestThatNobodyCanOpenAnyMoreIsNamedSoThatItsRunIsNotResumed)
{
    constexpr char OF_A_SECTION[] = "400011"; // with the quest "20006"
    constexpr char OF_A_KEY[] = "400000"; // to the quest "430601", whose own time is over
    // Counts from the server's clock at the time of the call.
    const auto setTime = [this](const char* schedule, const char* key, std::time_t secondsFromNow) {
        rider.act(
            [&](server::Call& call) { call.tables.find("schedule", schedule).set(key, call.now + secondsFromNow); });
    };
    const auto isNamed = [this](const char* quest) {
        return rider.call("user_data").lists("prohibited_quest_id_list", quest);
    };
    EXPECT_FALSE(isNamed("20006"));
    setTime(OF_A_SECTION, "open_at", 60);
    EXPECT_FALSE(isNamed("20006")) << "somebody waits for its hour";
    setTime(OF_A_SECTION, "open_at", -60);
    // Opened a minute ago and closed half a minute ago, so the section is over. One that is still
    // to open, as above, isn't named.
    setTime(OF_A_SECTION, "close_at", -30);
    EXPECT_TRUE(isNamed("20006"));

    // The quest's own time is over, but it is named only when the time of its key is over too.
    EXPECT_FALSE(isNamed("430601")) << "a key still opens it";
    setTime(OF_A_KEY, "close_at", -30);
    EXPECT_TRUE(isNamed("430601"));
}
