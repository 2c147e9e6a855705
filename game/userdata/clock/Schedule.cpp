/*
 * Answers whether schedules are open, from their master rows and a time. The canPlay() that takes
 * a row holds the rule, and the versions for ids, lists and objects look up rows and end there. An
 * object keeps only its id, so its row is looked up anew for each question. isInSamePeriod() adds
 * window arithmetic of its own, because it counts a window's end as inside.
 */
#include "game/userdata/clock/Schedule.h"

#include "game/master/MasterData.h"
#include "game/master/schema/schedules_generated.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/windowStart.h"

#include <algorithm>
#include <optional>

namespace korvan {

namespace {

using Row = korvanfbs::Schedule;

const Row* findRow(const std::string& id)
{
    return MasterData::getInstance()->getSchedule(id);
}

long secondsOf(long hours)
{
    // Negative hours count as 0, and the cap is applied before the multiplication to keep the
    // product bounded.
    return std::clamp(hours, 0L, Time::NEVER) * Time::HOUR;
}

bool repeats(const Row& row)
{
    return row.interval() > 0;
}

// For a repeating schedule that has opened; 0 or less between two windows.
long secondsLeftInWindow(const Row& row, long time)
{
    // With an opening at 0, an interval of 24 hours and a period of 2, time 3600 gives 0 + 7200 -
    // 3600 = 3600 seconds left, and time 10800 gives -3600.
    return windowStart(row.open_at(), row.interval(), time) + secondsOf(row.period()) - time;
}

// 0 or less when the schedule is closed, is in its closing second, or has no end.
long secondsLeft(const Row* row, long time)
{
    // canPlay() also rejects a null row, so the row can be read after it.
    if (!Schedule::canPlay(row, time) || row->close_at() == time)
        return 0;
    // Without an end, close_at() is 0 and the difference comes out negative.
    return repeats(*row) ? secondsLeftInWindow(*row, time) : row->close_at() - time;
}

const Row* findLastOpen(const Schedule::Ids& ids, long time)
{
    const Row* last = nullptr;
    for (const std::string& id : ids) {
        // Empty ids are passed over, and the last open one in the list wins.
        if (const Row* row = findRow(id); !id.empty() && Schedule::canPlay(row, time))
            last = row;
    }
    return last;
}

}

Schedule::Schedule(std::string id)
    : id(std::move(id))
{
}

std::shared_ptr<Schedule> Schedule::get(const std::string& id)
{
    return std::make_shared<Schedule>(id);
}

long Schedule::getOpenAt() const
{
    const Row* row = findRow(id);
    return row ? row->open_at() : 0;
}

long Schedule::getCloseAt() const
{
    const Row* row = findRow(id);
    return row ? row->close_at() : 0;
}

long Schedule::getInterval() const
{
    const Row* row = findRow(id);
    return row ? row->interval() : 0;
}

long Schedule::getPeriod() const
{
    const Row* row = findRow(id);
    return row ? row->period() : 0;
}

bool Schedule::canPlay() const
{
    return canPlay(id, Time::now());
}

bool Schedule::canPlay(long time) const
{
    return canPlay(id, time);
}

std::string Schedule::getLimitTime() const
{
    return Time::getRoughDuration(secondsLeft(findRow(id), Time::now()));
}

bool Schedule::isAlert() const
{
    const Row* row = findRow(id);
    const long left = secondsLeft(row, Time::now());
    // `left` is 0 for a null row, so the row is read only when there is one.
    return left > 0 && left < Time::DAY && repeats(*row);
}

bool Schedule::canPlay(const Row* row, long time)
{
    if (!row || time < row->open_at() || (row->close_at() != 0 && time > row->close_at()))
        return false;
    // A window excludes its end: exactly one period after its start 0 seconds are left and it is
    // closed, whereas the schedule as a whole is still open at close_at().
    return !repeats(*row) || secondsLeftInWindow(*row, time) > 0;
}

bool Schedule::canPlay(const std::string& id)
{
    return canPlay(id, Time::now());
}

bool Schedule::canPlay(const std::string& id, long time)
{
    return canPlay(findRow(id), time);
}

bool Schedule::canPlay(const Ids& ids)
{
    return canPlay(ids, Time::now());
}

bool Schedule::canPlay(const Ids& ids, long time)
{
    return ids.empty() || std::ranges::any_of(ids, [time](const std::string& id) { return canPlay(id, time); });
}

bool Schedule::canPlay(const RowIds* ids, long time)
{
    // any_of() would give false for an empty list and can't walk an absent one.
    if (!ids || ids->size() == 0)
        return true;
    return std::any_of(ids->begin(), ids->end(), [time](const auto* id) { return canPlay(id->str(), time); });
}

bool Schedule::isCurrentOrFuture(const Ids& ids)
{
    return isCurrentOrFuture(ids, Time::now());
}

bool Schedule::isCurrentOrFuture(const Ids& ids, long time)
{
    return ids.empty() || std::ranges::any_of(ids, [time](const std::string& id) {
        const Row* row = findRow(id);
        // A repeating schedule that is between two windows counts as neither.
        return row && (row->open_at() > time || canPlay(row, time));
    });
}

bool Schedule::isInSamePeriod(long first, long second, const Ids& ids)
{
    if (ids.empty())
        return true;
    const Row* row = findLastOpen(ids, first);
    // Rows are compared by address. Past this line both moments are known to be in open windows of
    // the same schedule, though perhaps in different ones.
    if (!row || row != findLastOpen(ids, second))
        return false;
    if (!repeats(*row))
        return true;

    // The earliest window that reaches `second`; here a window includes its end.
    const long interval = secondsOf(row->interval());
    const long period = secondsOf(row->period());
    const long pastFirstWindow = std::max(second - row->open_at() - period, 0L);
    // Rounds up to whole intervals. With an opening at 0, an interval of 86400 and a period of
    // 7200, a `second` of 90000 is 82800 past the first window, which makes one interval and a
    // start of 86400. A `second` of 7200 is 0 past it and stays with the window at 0.
    const long start = row->open_at() + (pastFirstWindow + interval - 1) / interval * interval;
    return start <= first && first <= start + period;
}

long Schedule::getOpenAt(const Ids& ids, long time)
{
    std::optional<long> earliest;
    for (const std::string& id : ids) {
        // canPlay() rejects a null row before its opening is read.
        if (const Row* row = findRow(id); canPlay(row, time))
            earliest = std::min<long>(earliest.value_or(row->open_at()), row->open_at());
    }
    return earliest.value_or(0);
}

}
