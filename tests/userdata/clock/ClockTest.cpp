/*
 * Tests the game's time and the rules that hang on it: time limits, schedules, the daily restart,
 * the stamina rate and how long a supporter is remembered. No test waits, because the host's clock
 * is the variable elapsed and the server's time is set by hand. Time keeps its value until
 * notifyUpdate(), so a new stamp shows only after that call or when getCurrentTime(true) asks for
 * a fresh one. Most moments are given as a distance from MIDNIGHT, the day change in UTC+8.
 */
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/StaminaUpdateController.h"
#include "game/userdata/clock/Time.h"

#include "engine/base/Calendar.h"
#include "game/Openers.h"
#include "game/base/Json.h"
#include "game/base/StringResource.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Device.h"
#include "tests/support/Masters.h"

#include <gmock/gmock.h>

using namespace korvan;
using support::Masters;
using testing::ElementsAre;
using Span = StaminaUpdateController::RecoveryTimeSpan;

namespace {

constexpr long MINUTE = Time::MINUTE;
constexpr long HOUR = Time::HOUR;
constexpr long DAY = Time::DAY;
constexpr long MIDNIGHT = 1'798'732'800; // 1 January 2027, 00:00 in UTC+8

class ClockTest : public testing::Test {
protected:
    ClockTest()
    {
        // The clock reads elapsed whenever the host is asked, so a test moves time by assigning to
        // it. elapsed is declared before device and therefore outlives it.
        device.host.setClock([this] { return elapsed; });
        StringResource::getInstance()->init(json::parse(R"({
            "menu_quest_day": {"text": "{} d"}, "menu_quest_hour": {"text": "{} h"},
            "menu_quest_minute": {"text": "{} min"}, "menu_quest_second": {"text": "{} s"},
            "menu_quest_scheduled_date": {"text": "{}/{} {}:{}"}, "menu_quest_scheduled_time": {"text": "{}:{}"}
        })")
                .get());
        addSchedule("year", MIDNIGHT - 365 * DAY, MIDNIGHT);
        // Interval and period are in hours and a close_at of 0 means no end, so this one is open
        // from 00:00 to 02:00 every night. The next is open without a gap from the day before
        // MIDNIGHT, and the one with a period of 0 is not open at all.
        addSchedule("nightly", MIDNIGHT - 3650 * DAY, 0, 24, 2);
        addSchedule("daily", MIDNIGHT - DAY, 0, 24, 24);
        addSchedule("no period", 0, 0, 24, 0);
    }

    static void addSchedule(const char* id, long openAt, long closeAt, long interval = 0, long period = 0)
    {
        Masters::put("schedule",
            json::dump(json::array({ json::object({ { "id", id }, { "open_at", openAt }, { "close_at", closeAt },
                { "interval", interval }, { "period", period } }) })));
    }

    static Time& clock() { return *Time::getInstance(); }

    static void setNow(long time)
    {
        clock().setServerTime(std::to_string(time));
        clock().notifyUpdate();
    }

    double elapsed = 0;
    support::Device device;
};

}

TEST_F(ClockTest, FollowsTheServerByElapsedTimeAndAsksTheHostOnceATick)
{
    setNow(MIDNIGHT);
    EXPECT_EQ(clock().getCurrentTime(), MIDNIGHT);
    elapsed = 5;
    // The stamp belongs to the moment when elapsed is 5. At 7 the time is thus MIDNIGHT + 102, at
    // 8 it is 103, and at 1, before the stamp, it stays at 100 and doesn't go back to 96.
    clock().setServerTime(std::to_string(MIDNIGHT + 100));
    elapsed = 7;

    device.host.forgetCalls();
    EXPECT_EQ(clock().getCurrentTime(), MIDNIGHT);
    EXPECT_TRUE(device.host.calls().empty());
    clock().notifyUpdate();
    EXPECT_EQ(clock().getCurrentTime(), MIDNIGHT + 102);
    elapsed = 8;
    EXPECT_EQ(clock().getCurrentTime(true), MIDNIGHT + 103);
    elapsed = 1;
    EXPECT_EQ(clock().getCurrentTime(true), MIDNIGHT + 100);
}

TEST_F(ClockTest, FallsBackOnTheDeviceWithoutAUsableStampOrHost)
{
    clock().setServerTime("soon");
    EXPECT_NEAR(clock().getCurrentTime(), engine::secondsSince1970(), 5);
    // Without the host's elapsed time a good stamp can't be carried forward, so even 1000 gives
    // way to the device's clock.
    device.host.leaveOut("KorvanActivity.getElapsedRealTimeMilliseconds");
    setNow(1000);
    EXPECT_NEAR(clock().getCurrentTime(), engine::secondsSince1970(), 5);
}

TEST_F(ClockTest, BelievesAnotherHostUntilTheServerHasToldTheTime)
{
    clock().setProvisionalTime(MIDNIGHT);
    EXPECT_EQ(clock().getCurrentTime(true), MIDNIGHT);
    clock().setServerTime(std::to_string(MIDNIGHT + DAY));
    clock().setProvisionalTime(MIDNIGHT);
    EXPECT_EQ(clock().getCurrentTime(true), MIDNIGHT + DAY);
}

TEST_F(ClockTest, FollowsThePlayerIntoAnotherTimeZone)
{
    for (const auto& [zone, hour] : { std::pair("GAME-8", 0), { "UTC", 16 } }) {
        // In TZ the sign is reversed, so GAME-8 is eight hours ahead of UTC.
        setenv("TZ", zone, true);
        clock().notifyUpdate();
        EXPECT_EQ(Time::createDate(MIDNIGHT).hour, hour);
    }
}

TEST_F(ClockTest, WritesTimesForThePlayer)
{
    setNow(MIDNIGHT);
    // Only the largest unit is written, rounded down: a second less than a day is 23 h. Nothing is
    // written once the time is up.
    const std::pair<long, const char*> limits[] = { { DAY, "1 d" }, { DAY - 1, "23 h" }, { HOUR, "1 h" },
        { HOUR - 1, "59 min" }, { 60, "1 min" }, { 59, "59 s" }, { 0, "" }, { -5, "" } };
    for (const auto& [left, text] : limits)
        EXPECT_EQ(Time::getLimitTime(MIDNIGHT + left), text);
    EXPECT_EQ(Time::getLimitTimeAt(125), "2:05");

    setenv("TZ", "GAME-8", true);
    tzset();
    EXPECT_EQ(Time::getScheduledDateString(MIDNIGHT + 3 * HOUR + 5 * MINUTE), "1/1 3:05");
    EXPECT_EQ(Time::getScheduledDateString(Time::NEVER) + Time::getScheduledDateString(0), "");
}

TEST_F(ClockTest, AllRulesTurnAtTheDayChangeOfUtcPlus8)
{
    struct Moment {
        long afterMidnight;
        const char* yearLeft;
        bool isYearOpen;
        const char* nightlyLeft; // "" when it is closed
        bool isStillYesterday;
        long staminaRate;
        bool mustRestart; // the player 100000001 has the turn of 00:11
    };
    // A schedule doesn't go below minutes, so one second before the end it says 0 min, where
    // Time::getLimitTime() would say 1 s. The rate is 300 while nightly is open and otherwise 600,
    // which is what holds when no row applies.
    const Moment moments[] = {
        { -2 * HOUR, "2 h", true, "", true, 600, false }, { -1, "0 min", true, "", true, 600, false },
        { 0, "", true, "2 h", true, 300, false }, // the last second of a window is the first of the next
        { 1, "", false, "1 h", false, 300, false }, { 11 * MINUTE - 1, "", false, "1 h", false, 300, false },
        { 11 * MINUTE, "", false, "1 h", false, 300, true }, { 2 * HOUR - 1, "", false, "0 min", false, 300, true },
        { 2 * HOUR, "", false, "", false, 600, true },
        { 8 * HOUR, "", false, "", false, 600, true }, // midnight in UTC changes nothing
    };
    Masters::put("stamina_recovery", R"([{ "id": "1", "recovery_time": 300, "schedule_ids": ["nightly"] }])");
    device.signIn();
    openers::isHomeSceneRunning = [] { return true; };
    // The player enters at noon of the day before. updateRebootTime() works from the current time
    // and so must follow setNow(), and signIn() comes earlier because the minute of the restart
    // depends on the player.
    const long entry = MIDNIGHT - 12 * HOUR;
    setNow(entry);
    clock().updateRebootTime();

    for (const Moment& moment : moments) {
        SCOPED_TRACE(moment.afterMidnight);
        const long now = MIDNIGHT + moment.afterMidnight;
        setNow(now);
        bool changed = false;
        EXPECT_EQ(Schedule("year").getLimitTime(), moment.yearLeft);
        EXPECT_EQ(Schedule("year").canPlay(), moment.isYearOpen);
        EXPECT_FALSE(Schedule("year").isAlert());
        EXPECT_EQ(Schedule("nightly").getLimitTime(), moment.nightlyLeft);
        EXPECT_EQ(Schedule("nightly").canPlay(), *moment.nightlyLeft != '\0');
        EXPECT_EQ(Schedule("nightly").isAlert(), *moment.nightlyLeft != '\0');
        EXPECT_EQ(Schedule::isInSamePeriod(entry, now, { "daily" }), moment.isStillYesterday);
        EXPECT_EQ(StaminaUpdateController::getCurrentRecoveryRate(now, now, changed), moment.staminaRate);
        EXPECT_EQ(clock().shouldReboot(), moment.mustRestart);
    }
}

TEST_F(ClockTest, RestartsOnlyFromHomeOrGachaAndCountsAResumedRunForItsOldDay)
{
    openers::isGachaTopSceneRunning = [] { return true; };
    setNow(MIDNIGHT + HOUR);
    EXPECT_FALSE(clock().shouldReboot()) << "the player hasn't entered yet";
    clock().updateRebootTime();
    // A later time must not bring the restart forward. The next correction puts the run before
    // midnight, on the old day, whose restart is already due at 01:00.
    clock().correctRebootTime(MIDNIGHT + DAY);
    EXPECT_FALSE(clock().shouldReboot());
    clock().correctRebootTime(MIDNIGHT - 1);
    EXPECT_TRUE(clock().shouldReboot());
    openers::isGachaTopSceneRunning = [] { return false; };
    EXPECT_FALSE(clock().shouldReboot());
}

TEST_F(ClockTest, AListOfSchedulesIsOpenWhenOneIsOrItIsEmpty)
{
    struct Case {
        Schedule::Ids ids;
        long time;
        bool isOpen;
        bool isCurrentOrFuture;
        long openAt;
    };
    // An empty list is always open, but unknown ids don't make a list empty. In the last row year
    // is over and nightly is between two windows, which counts neither as current nor as future,
    // although it opens again the next night.
    const Case cases[] = {
        { {}, MIDNIGHT, true, true, 0 },
        { { "unknown", "", "no period" }, MIDNIGHT, false, false, 0 },
        { { "daily", "unknown", "year" }, MIDNIGHT, true, true, MIDNIGHT - 365 * DAY },
        { { "daily" }, MIDNIGHT - DAY - 1, false, true, 0 },
        { { "year", "nightly" }, MIDNIGHT + 5 * HOUR, false, false, 0 },
    };
    for (const Case& row : cases) {
        SCOPED_TRACE(testing::PrintToString(row.ids));
        EXPECT_EQ(Schedule::canPlay(row.ids, row.time), row.isOpen);
        EXPECT_EQ(Schedule::isCurrentOrFuture(row.ids, row.time), row.isCurrentOrFuture);
        EXPECT_EQ(Schedule::getOpenAt(row.ids, row.time), row.openAt);
    }
    EXPECT_TRUE(Schedule::isInSamePeriod(MIDNIGHT, MIDNIGHT + HOUR, { "nightly" }));
    EXPECT_FALSE(Schedule::isInSamePeriod(MIDNIGHT - DAY, MIDNIGHT + HOUR, { "nightly" }));
    // Both times are open, the first in year and the second in nightly, but no single schedule
    // covers the two.
    EXPECT_FALSE(Schedule::isInSamePeriod(MIDNIGHT - HOUR, MIDNIGHT + HOUR, { "year", "nightly" }));
}

TEST_F(ClockTest, TheFirstRecoveryRowWinsAndAChangeOfRateIsReported)
{
    // The expected spans fit an order by id as text: 10, 7, 8, 9. Row 10 wins while nightly is
    // open, then row 7 while year is. Row 8 has no schedules and so always applies, and its null
    // gives the usual 600, which keeps row 9 from being reached after 02:00.
    Masters::put("stamina_recovery", R"([
        { "id": "10", "recovery_time": 100, "schedule_ids": ["unknown", "nightly"] },
        { "id": "8", "recovery_time": null },
        { "id": "7", "recovery_time": 300, "schedule_ids": ["year"] },
        { "id": "9", "recovery_time": 1, "schedule_ids": ["daily"] }])");
    EXPECT_THAT(StaminaUpdateController::getRecoveryTimeSpans(MIDNIGHT - 23 * HOUR, MIDNIGHT + 3 * HOUR),
        ElementsAre(Span{ MIDNIGHT + 2 * HOUR, MIDNIGHT + 3 * HOUR, 600 }, Span{ MIDNIGHT, MIDNIGHT + 2 * HOUR, 100 },
            Span{ MIDNIGHT - 22 * HOUR, MIDNIGHT, 300 }, Span{ MIDNIGHT - 23 * HOUR, MIDNIGHT - 22 * HOUR, 100 }));

    // The answer depends on the calls before: the same arguments give true and then false, so the
    // four checks below must keep their order.
    const auto hasChanged = [](long from, long to) {
        bool changed = false;
        StaminaUpdateController::getCurrentRecoveryRate(from, to, changed);
        return changed;
    };
    EXPECT_FALSE(hasChanged(MIDNIGHT - HOUR, MIDNIGHT));
    EXPECT_TRUE(hasChanged(MIDNIGHT, MIDNIGHT + HOUR));
    EXPECT_FALSE(hasChanged(MIDNIGHT, MIDNIGHT + HOUR));
    EXPECT_TRUE(hasChanged(0, MIDNIGHT + HOUR));
}

TEST_F(ClockTest, ASupporterIsForgottenAnHourAfterTheRun)
{
    // Exactly an hour is enough to be forgotten, and a second less is not. The list begins with -1
    // ahead of the ids still held.
    UserSettings::setLastSupportedAt("rested", MIDNIGHT - HOUR);
    UserSettings::setLastSupportedAt("tired", MIDNIGHT - HOUR + 1);
    setNow(MIDNIGHT);
    UserSettings::refreshLastSupportedAt();
    EXPECT_THAT(UserSettings::getAllLastSupportedList(), ElementsAre("-1", "tired"));
}
