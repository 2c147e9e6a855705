/*
 * Checks what a finished ride leaves behind: the deck last used, kept for the rider, and an entry
 * in the lists that others see. The lists are read before and after one fast win, so the sample
 * riders' entries serve as the measure.
 */
#include "tests/server/Riding.h"

namespace {
using namespace riding;
}

TEST(QuestDecks, TheLastDeckIsRememberedAndAWinningOneIsPublished)
{
    support::LocalServer server;
    const Rider rider(server, "veteran");
    const auto latest = [&](const char* questId, int isMulti) {
        return rider.call("latest_quest_deck", json::object({ { "quest_id", questId }, { "multi", isMulti } }))
            .object("latest_quest_deck");
    };
    // Takes the deck list of the first entry in the section. The entry must exist even when its
    // list is empty, as at() throws otherwise.
    const auto published = [&](const char* section, const char* questId = "20007") {
        const auto answer = rider.call("quest/deck", json::object({ { "quest_id", questId } }));
        return Row(answer.list(section).at(0)).object("data").list("deck_list");
    };
    EXPECT_FALSE(latest("20007", 0));
    EXPECT_EQ(published("quest_deck_list").size(), 6u) << "three sample riders at each of two difficulties";
    EXPECT_EQ(published("quest_deck_multi_list").size(), 12u) << "two parties";
    EXPECT_EQ(published("quest_deck_multi_list", "430301").size(), 0u) << "a quest for one";
    EXPECT_EQ(published("clear_time_ranking").size(), 22u);

    // The start and the log of the end carry the same qsid, and the 30 in that log is the clear
    // time published below.
    ride(rider, startOf("20007", R"({"qsid": "best", "difficulty": 1, "deck_id": "deck1"})"),
        R"({"app_log": {"qsid": "best", "clear_time": 30}})");
    EXPECT_EQ(latest("20007", 0).text("leader"), rider.look().row("deck_box").text("deck1.leader"));
    EXPECT_EQ(latest("20007", 0).integer("quest_id"), 20007);
    EXPECT_FALSE(latest("20007", 1)) << "that was ridden alone";

    // The fastest comes first, and the list stays at 6 entries, so a new one pushes another out.
    const Row best = published("quest_deck_list").at(0);
    EXPECT_EQ(best.text("user_id"), rider.id);
    EXPECT_EQ(best.integer("clear_time"), 30);
    EXPECT_NE(best.text("leader_unit_master_id"), "");
    EXPECT_EQ(published("quest_deck_list").size(), 6u) << "the slowest has gone";
    EXPECT_EQ(Row(published("clear_time_ranking").at(0)).text("user_id"), rider.id);
}
