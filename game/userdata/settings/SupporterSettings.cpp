// When each supporter was last taken along. Once loaded, the map in memory is the truth and the store holds a copy.
#include "game/userdata/settings/UserSettings.h"

#include "engine/dispatch/Queue.h"
#include "game/base/StringUtil.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

namespace {

constexpr long REST_SECONDS = Time::HOUR;
constexpr char NOBODY[] = "-1"; // keeps the map from being empty, which would mean "not loaded"

std::map<std::string, long> lastSupportedAt;

std::map<std::string, long>& loaded()
{
    if (lastSupportedAt.empty())
        UserSettings::loadLastSupportedAt();
    return lastSupportedAt;
}

}

void UserSettings::loadLastSupportedAt()
{
    lastSupportedAt.clear();
    for (const auto& [userId, time] : getPairs(settings::LAST_SUPPORTED_AT))
        lastSupportedAt[userId] = std::atoi(time.c_str());
    if (lastSupportedAt.empty())
        lastSupportedAt[NOBODY] = Time::NEVER;
}

void UserSettings::saveLastSupportedAt()
{
    loaded();
    engine::mainQueue().async([] {
        Ids entries;
        for (const auto& [userId, time] : lastSupportedAt)
            entries.push_back(userId + ':' + std::to_string(time));
        settings::LAST_SUPPORTED_AT.set(StringUtil::join(entries, ","));
    });
}

long UserSettings::getLastSupportedAt(const std::string& userId)
{
    const auto entry = loaded().find(userId);
    return entry == loaded().end() ? 0 : entry->second;
}

void UserSettings::setLastSupportedAt(const std::string& userId, long time)
{
    loaded()[userId] = time;
    saveLastSupportedAt();
}

std::map<std::string, long> UserSettings::getAllLastSupportedAt()
{
    return loaded();
}

UserSettings::Ids UserSettings::getAllLastSupportedList()
{
    Ids userIds;
    for (const auto& [userId, time] : loaded())
        userIds.push_back(userId);
    return userIds;
}

void UserSettings::refreshLastSupportedAt(const Done& done)
{
    const long now = Time::getInstance()->getCurrentTime();
    Ids rested;
    for (const auto& [userId, time] : loaded()) {
        if (time == 0 || now - time >= REST_SECONDS)
            rested.push_back(userId);
    }
    if (!rested.empty())
        removeLastSupportedAt(rested);
    if (done)
        done();
}

void UserSettings::removeLastSupportedAt(const Ids& userIds, const Done& done)
{
    auto& times = loaded();
    for (const std::string& userId : userIds)
        times.erase(userId);
    // Left empty, the map would be loaded again before it is saved, and bring the removed ids back.
    if (times.empty())
        times[NOBODY] = Time::NEVER;
    saveLastSupportedAt();
    if (done)
        done();
}

}
