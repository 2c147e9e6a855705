/*
 * Reads and writes the device's settings, with an optional cache in front of the store. A
 * setting's access decides the path: a read asks the store or the cache, and a write goes to the
 * store directly or through the main queue, updating the cache first where there is one. Each
 * value type has its own cache, guarded by its own mutex.
 */
#include "game/userdata/settings/Setting.h"

#include "engine/dispatch/Queue.h"
#include "engine/settings/Settings.h"

#include <map>
#include <mutex>

namespace korvan::settings {

namespace {

constexpr std::string_view PLACE_OF_ID = "{}";

engine::Settings& store()
{
    return *engine::Settings::getInstance();
}

template <class Value>
Value readStore(const std::string& key, const Value& missing)
{
    if constexpr (std::is_same_v<Value, bool>)
        return store().getBool(key, missing);
    else if constexpr (std::is_same_v<Value, int>)
        return store().getInt(key, missing);
    else
        return store().getString(key, missing);
}

template <class Value>
void writeStore(const std::string& key, const Value& value)
{
    if constexpr (std::is_same_v<Value, bool>)
        store().setBool(key, value);
    else if constexpr (std::is_same_v<Value, int>)
        store().setInt(key, value);
    else
        store().setString(key, value);
}

// The values of one type that were read or written through the cache. A read that hits allocates no key.
template <class Value>
class Cache {
public:
    // Never destroyed, so code that still runs while the program exits can use it.
    static Cache& get()
    {
        static auto* cache = new Cache;
        return *cache;
    }

    Value read(std::string_view key, const Value& missing)
    {
        std::lock_guard lock(mutex);
        auto entry = values.find(key);
        // A missing setting is cached too, with the default of this first read. The lock is held
        // during the store read, so no write can slip in between the search and the insertion.
        if (entry == values.end())
            entry = values.emplace(key, readStore(std::string(key), missing)).first;
        return entry->second;
    }

    void write(const std::string& key, const Value& value)
    {
        std::lock_guard lock(mutex);
        values[key] = value;
    }

    void erase(const std::string& key)
    {
        std::lock_guard lock(mutex);
        values.erase(key);
    }

private:
    std::mutex mutex;
    std::map<std::string, Value, std::less<>> values;
};

// Only the first "{}" is replaced: "raid_idea_{}_event_id" with id "7" gives
// "raid_idea_7_event_id". A key without one ignores the id.
std::string keyWithId(std::string_view key, std::string_view id)
{
    std::string whole(key);
    if (const size_t place = whole.find(PLACE_OF_ID); place != whole.npos)
        whole.replace(place, PLACE_OF_ID.size(), id);
    return whole;
}

}

template <class Value>
Value Setting<Value>::get(std::string_view id) const
{
    if (access != CACHED)
        return readStore(keyWithId(key, id), Value(missing));
    // A key without an id is looked up as it stands, which avoids building a string.
    if (key.find(PLACE_OF_ID) == key.npos)
        return Cache<Value>::get().read(key, Value(missing));
    return Cache<Value>::get().read(keyWithId(key, id), Value(missing));
}

template <class Value>
void Setting<Value>::set(const Value& value, std::string_view id) const
{
    const std::string wholeKey = keyWithId(key, id);
    if (access == AT_ONCE)
        return writeStore(wholeKey, value);

    // The cache changes before the write is posted, so a CACHED read in the same frame finds the
    // new value.
    if (access != POSTED)
        Cache<Value>::get().write(wholeKey, value);
    engine::mainQueue().async([wholeKey, value] { writeStore(wholeKey, value); });
}

template <class Value>
void Setting<Value>::remove(std::string_view id) const
{
    const std::string wholeKey = keyWithId(key, id);
    // The store comes first: if the cache were erased earlier, a read in between could fill it
    // with the old value again.
    store().remove(wholeKey);
    Cache<Value>::get().erase(wholeKey);
    // A write of the same frame may still be on its way.
    if (access != AT_ONCE)
        engine::mainQueue().async([wholeKey] { store().remove(wholeKey); });
}

// The members are defined in this file, so a further value type needs its own line here or it
// won't link.
template struct Setting<bool>;
template struct Setting<int>;
template struct Setting<std::string>;

}
