/*
 * Tells the game's time as a base moment, from the server or the device, plus the device's elapsed
 * time since it was set. getCurrentTime() does that sum only when notifyUpdate() or `force` asks
 * for it, and otherwise repeats its last answer. Without a usable base it reads the device clock.
 * The remaining functions turn moments and durations into dates and texts.
 */
#include "game/userdata/clock/Time.h"

#include "engine/base/Calendar.h"
#include "game/base/NumberUtil.h"
#include "game/base/StringResource.h"
#include "game/base/leadingNumber.h"
#include "game/platform/host/DeviceInfo.h"

#include <algorithm>
#include <ctime>

namespace korvan {

Time* Time::getInstance()
{
    static auto* instance = new Time;
    return instance;
}

Time::Time()
{
    currentTime = engine::secondsSince1970();
    setBase(currentTime);
}

void Time::setServerTime(const std::string& timestamp)
{
    // From now on setProvisionalTime() has no effect.
    hasHeardServer = true;
    setBase(std::clamp(leadingNumber<long>(timestamp), 0L, NEVER));
}

void Time::setProvisionalTime(long time)
{
    if (!hasHeardServer)
        setBase(time);
}

void Time::setBase(long time)
{
    const long elapsed = DeviceInfo::getInstance()->getElapsedRealTimeSeconds();
    std::lock_guard lock(mutex);
    serverTime = time;
    elapsedRealTimeBase = elapsed;
    // A moment below 1 or an elapsed time that isn't positive can't serve as a base.
    followsDeviceClock = time < 1 || elapsed <= 0;
}

void Time::notifyUpdate()
{
    needsUpdate = true;
    // Makes a changed time zone count in createDate(), as localtime_r() need not look for one
    // itself.
    tzset();
}

long Time::getCurrentTime(bool force)
{
    if (followsDeviceClock)
        return engine::secondsSince1970();
    if (!force && !needsUpdate)
        return currentTime;

    const long elapsed = DeviceInfo::getInstance()->getElapsedRealTimeSeconds();
    std::lock_guard lock(mutex);
    // A base of 1000 set at 50 elapsed seconds gives 1030 at 80. Should the elapsed time fall
    // below its base, the result stays at the base moment.
    currentTime = serverTime + std::max(elapsed - elapsedRealTimeBase, 0L);
    needsUpdate = false;
    return currentTime;
}

std::string Time::getCurrentTimeString()
{
    return std::to_string(getCurrentTime());
}

Time::Date Time::createDate(long time)
{
    const std::time_t moment = time;
    std::tm local{};
    localtime_r(&moment, &local);
    // The C library counts years from 1900 and months from 0.
    return { local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min, local.tm_sec };
}

std::string Time::getScheduledDateString(long time)
{
    if (time < 1 || time == NEVER)
        return "";
    const Date date = createDate(time);
    return tableText("menu_quest_scheduled_date", std::to_string(date.month), std::to_string(date.day),
        std::to_string(date.hour), NumberUtil::twoDigits(date.minute));
}

std::string Time::getLimitTime(long time)
{
    const long seconds = time - getInstance()->getCurrentTime();
    // getRoughDuration() would show 0 minutes here.
    if (seconds > 0 && seconds < MINUTE)
        return tableText("menu_quest_second", int(seconds));
    return getRoughDuration(seconds);
}

std::string Time::getRoughDuration(long seconds)
{
    // Each unit is rounded down: 90000 seconds show as 1 day.
    if (seconds >= DAY)
        return tableText("menu_quest_day", int(seconds / DAY));
    if (seconds >= HOUR)
        return tableText("menu_quest_hour", int(seconds / HOUR));
    return seconds > 0 ? tableText("menu_quest_minute", int(seconds / MINUTE)) : "";
}

std::string Time::getLimitTimeAt(long seconds)
{
    // 125 seconds give 2 minutes and 5 seconds.
    return tableText("menu_quest_scheduled_time", int(seconds / MINUTE), NumberUtil::twoDigits(seconds % MINUTE));
}

}
