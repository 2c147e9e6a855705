/*
 * Keeps one time per user id in a map that is filled from the settings when it is first needed and
 * written back after a change. The functions reach the map through loaded(), which takes an empty
 * map for one that must still be read, so load() and remove() put in a placeholder entry rather
 * than leave it empty.
 */
#include "game/userdata/settings/lastSupported.h"

#include "engine/dispatch/Queue.h"
#include "game/base/leadingNumber.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/player/OfPlayer.h"
#include "game/userdata/settings/SettingKeys.h"

namespace korvan::lastSupported {

namespace {

constexpr long REST_SECONDS = Time::HOUR;
constexpr char NOBODY[] = "-1"; // keeps the map from being empty, which would mean "not loaded"

OfPlayer<Times> times;

Times& loaded()
{
    if (times->empty())
        load();
    return *times;
}

}

void load()
{
    times->clear();
    for (const auto& [userId, time] : settings::LAST_SUPPORTED_AT.get())
        (*times)[userId] = leadingNumber<long>(time);
    if (times->empty())
        (*times)[NOBODY] = Time::NEVER;
}

void save()
{
    loaded();
    // The texts are built when the task runs, not when save() is called, so the first write
    // already holds whatever changed in between.
    engine::mainQueue().async([] {
        settings::Pairs::Values texts;
        for (const auto& [userId, time] : loaded())
            texts[userId] = std::to_string(time);
        settings::LAST_SUPPORTED_AT.set(texts);
    });
}

// A caller that walks the map may meet the placeholder id "-1", which is no user.
const Times& getAll()
{
    return loaded();
}

long get(const std::string& userId)
{
    const auto entry = loaded().find(userId);
    return entry == loaded().end() ? 0 : entry->second;
}

void set(const std::string& userId, long time)
{
    loaded()[userId] = time;
    save();
}

void remove(const std::vector<std::string>& userIds)
{
    loaded();
    for (const std::string& userId : userIds)
        times->erase(userId);
    // Left empty, the map would be loaded again before it is saved, and bring the removed ids back.
    if (times->empty())
        (*times)[NOBODY] = Time::NEVER;
    save();
}

void removeRested()
{
    const long now = Time::now();
    std::vector<std::string> rested;
    // The ids are gathered first because remove() erases from the very map that this loop walks.
    for (const auto& [userId, time] : loaded()) {
        if (time == 0 || now - time >= REST_SECONDS)
            rested.push_back(userId);
    }
    if (!rested.empty())
        remove(rested);
}

}
