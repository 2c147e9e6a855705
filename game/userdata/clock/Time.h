#pragma once

#include <atomic>
#include <mutex>
#include <string>

namespace korvan {

// The game's clock, in epoch seconds: the time of the server's last answer plus the real time that has passed since,
// so that setting the device's clock moves nothing. Any thread may read and set it.
class Time {
public:
    // A moment in the device's time zone. Months and days count from 1.
    struct Date {
        int year = 0;
        int month = 0;
        int day = 0;
        int hour = 0;
        int minute = 0;
        int second = 0;
    };

    static constexpr long MINUTE = 60;
    static constexpr long HOUR = 60 * MINUTE;
    static constexpr long DAY = 24 * HOUR;
    static constexpr long NEVER = 2147483647; // what the server and the master data send for "no end"

    static Time* getInstance();

    // The time as of the last tick, without asking the host; `force` takes a fresh reading.
    long getCurrentTime(bool force = false);
    static long now() { return getInstance()->getCurrentTime(); }
    std::string getCurrentTimeString();

    // The tick: scenes call this once a second, and the next reader takes a fresh reading. Dates follow the device into
    // another time zone.
    void notifyUpdate();

    // Takes the decimal time stamp of an answer. Unforced readers see it after the next tick.
    void setServerTime(const std::string& timestamp);
    // What another host says. It is better than the device's clock, and counts until the server has told the time.
    void setProvisionalTime(long time);

    // Notes that the player enters the game now, and returns that time.
    long updateRebootTime();
    // Moves that entry back to `time`, never forward: a run resumed after midnight began on its old day.
    void correctRebootTime(long time);
    // Whether the day (UTC+8) has changed since the entry and it is this player's turn to restart.
    bool shouldReboot();

    // Month, day, hour and minute as a text; "" for no time and for NEVER.
    static std::string getScheduledDateString(long time);
    // The time left until `time` in its largest unit; "" once it has come.
    static std::string getLimitTime(long time);
    // A duration in days, hours or minutes, rounded down; "" for none.
    static std::string getRoughDuration(long seconds);
    // A duration as minutes and two-digit seconds.
    static std::string getLimitTimeAt(long seconds);
    static Date createDate(long time);

private:
    Time();

    void setBase(long time);

    std::mutex mutex; // keeps the next two together, and is never held across a call to the host
    long serverTime = 0;
    long elapsedRealTimeBase = 0;
    std::atomic<bool> followsDeviceClock = false;
    std::atomic<bool> hasHeardServer = false;
    std::atomic<bool> needsUpdate = true;
    std::atomic<long> currentTime = 0;
    long rebootTime = 0;
};

}
