#pragma once

#include <flatbuffers/string.h>
#include <flatbuffers/vector.h>

#include <memory>
#include <string>
#include <vector>

namespace korvanfbs {
struct Schedule;
}

namespace korvan {

// Says when a time-limited thing is open. A schedule runs from its opening to its close (0: no end), both included;
// one with an interval is open only for the first `period` hours of every `interval` hours.
// An id without a master row is closed. A list is open when one of its schedules is, and an empty list always.
// Without a time, the question is about the server clock's now.
class Schedule {
public:
    using Ids = std::vector<std::string>;
    using RowIds = flatbuffers::Vector<flatbuffers::Offset<flatbuffers::String>>;

    explicit Schedule(std::string id);
    static std::shared_ptr<Schedule> get(const std::string& id);

    long getOpenAt() const;
    long getCloseAt() const;
    long getInterval() const;
    long getPeriod() const;

    bool canPlay() const;
    bool canPlay(long time) const;
    // What is left of the open window, in days, hours or minutes; "" when it is closed or has no end.
    std::string getLimitTime() const;
    // Whether the open window of a repeating schedule ends within a day.
    bool isAlert() const;

    static bool canPlay(const korvanfbs::Schedule* row, long time);
    static bool canPlay(const std::string& id);
    static bool canPlay(const std::string& id, long time);
    static bool canPlay(const Ids& ids);
    static bool canPlay(const Ids& ids, long time);
    // For the one optional schedule of a master row: an empty id is always open.
    static bool isOpenOrUnset(const std::string& id) { return id.empty() || canPlay(id); }
    // For a list as it stands in a master row; an absent one counts as empty.
    static bool canPlay(const RowIds* ids, long time);

    // Whether one of the schedules is open or has its first opening ahead.
    static bool isCurrentOrFuture(const Ids& ids);
    static bool isCurrentOrFuture(const Ids& ids, long time);
    // Whether both moments lie in one window of one schedule.
    static bool isInSamePeriod(long first, long second, const Ids& ids);
    // The earliest opening among the schedules that are open at `time`; 0 when none is.
    static long getOpenAt(const Ids& ids, long time);

private:
    std::string id;
};

}
