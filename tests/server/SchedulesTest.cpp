/*
 * Writes a small schedule table, loads it and checks which end findWindowEnd gives for a list of
 * schedule ids at a given time.
 */
#include "server/game/Schedules.h"
#include "tests/support/TempFolder.h"

#include <gtest/gtest.h>

TEST(Schedules, TellWhenTheOpenWindowEnds)
{
    constexpr std::time_t HOUR = 3600;
    const support::TempFolder folder;
    // Interval and period are hours, the other times seconds. "daily" opens at hour 1 for 12
    // hours, so its window ends at hour 13 and the next begins at hour 25. A close_at of 0 sets no
    // last end.
    folder.write("schedule.json", R"({
        "once": { "id": "once", "open_at": 3600, "close_at": 360000 },
        "daily": { "id": "daily", "open_at": 3600, "close_at": 0, "interval": 24, "period": 12 },
        "two_days": { "id": "two_days", "open_at": 3600, "close_at": 111600, "interval": 24, "period": 12 }
    })");
    server::Tables tables(folder.path());

    // The last schedule closes for good in the middle of its window.
    const struct {
        std::vector<std::string> ids;
        std::time_t time;
        // 0 when no window is open, as for "daily" at hour 14. "two_days" is in its second window
        // at hour 26, which would last until hour 37, but its close_at of 111600 is hour 31.
        std::time_t end;
    } CASES[] = {
        { {}, 2 * HOUR, 0 },
        { { "once" }, 2 * HOUR, 100 * HOUR },
        { { "daily" }, 2 * HOUR, 13 * HOUR },
        { { "daily" }, 14 * HOUR, 0 },
        { { "daily", "once" }, 14 * HOUR, 100 * HOUR },
        { { "two_days" }, 2 * HOUR, 13 * HOUR },
        { { "two_days" }, 26 * HOUR, 31 * HOUR },
    };
    for (const auto& [ids, time, end] : CASES)
        EXPECT_EQ(findWindowEnd(tables, ids, time), end) << testing::PrintToString(ids) << " at " << time;
}
