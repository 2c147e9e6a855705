/*
 * Decides whether something is open at a given time from rows of the table "schedule". A schedule
 * is either one span from opening to closing or, with an interval, a series of windows inside that
 * span. The public functions go through a list of ids in order, and the first schedule with an
 * open window decides.
 */
#include "server/game/Schedules.h"

#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/windowStart.h"

#include <algorithm>

namespace server {

namespace {

std::vector<std::string> getScheduleIds(const Row& row)
{
    std::vector<std::string> ids = row.texts("schedule_ids");
    if (!row.text("schedule_id").empty())
        ids.push_back(row.text("schedule_id"));
    return ids;
}

std::optional<std::time_t> findWindowOf(const Row& schedule, std::time_t time)
{
    const std::time_t opening = schedule.integer64("open_at");
    const std::time_t closing = schedule.integer64("close_at");
    // Both ends belong to the span, so the closing second is still open. A closing time of 0 means
    // that it never closes.
    if (!schedule || time < opening || (closing > 0 && time > closing))
        return std::nullopt;
    if (schedule.integer("interval") <= 0)
        return opening;
    const std::time_t start = korvan::windowStart(opening, schedule.integer("interval"), time);
    // Each window lasts `period` hours and excludes its end: one that starts at 10:00 with a
    // period of 2 is open until just before 12:00.
    return time < start + schedule.integer("period") * korvan::Time::HOUR ? std::optional(start) : std::nullopt;
}

}

std::optional<std::time_t> findWindow(Tables& tables, const std::vector<std::string>& scheduleIds, std::time_t time)
{
    for (const std::string& id : scheduleIds) {
        if (auto window = findWindowOf(tables.find("schedule", id), time))
            return window;
    }
    // Having no ids means no restriction, unlike having ids of which none is open.
    return scheduleIds.empty() ? std::optional<std::time_t>(0) : std::nullopt;
}

std::time_t findWindowEnd(Tables& tables, const std::vector<std::string>& scheduleIds, std::time_t time)
{
    for (const std::string& id : scheduleIds) {
        const Row schedule = tables.find("schedule", id);
        const auto opened = findWindowOf(schedule, time);
        if (!opened)
            continue;
        const std::time_t closing = schedule.integer64("close_at");
        // This passes on a closing time of 0 unchanged, as the 0 for never.
        if (schedule.integer("interval") <= 0)
            return closing;
        const std::time_t end = *opened + schedule.integer("period") * korvan::Time::HOUR;
        // The schedule's closing can cut its last window short: a window due to end at 12:00 ends
        // at 11:00 if the schedule closes then.
        return closing > 0 ? std::min(end, closing) : end;
    }
    // The same 0 as for never, so findWindow() is what tells whether a window is open at all.
    return 0;
}

bool isOnSchedule(Tables& tables, const Row& row, std::time_t time)
{
    return findWindow(tables, getScheduleIds(row), time).has_value();
}

bool isOver(Tables& tables, const Row& row, std::time_t time)
{
    const std::vector<std::string> ids = getScheduleIds(row);
    // A schedule that hasn't opened yet, or is between two windows, isn't over. One that the table
    // lacks counts as over, and a row without schedules never is.
    return !ids.empty() && std::ranges::all_of(ids, [&](const std::string& id) {
        const Row schedule = tables.find("schedule", id);
        const std::time_t closing = schedule.integer64("close_at");
        return !schedule || (closing > 0 && time > closing);
    });
}

}
