#include "game/userdata/rows/JsonCache.h"

namespace korvan {

namespace {
constexpr long PLAIN_VALUE_BYTES = 8;
constexpr long ENTRY_BYTES = 4;
}

JsonCache::~JsonCache()
{
    trimToSize(-1);
}

JsonPtr JsonCache::getAllKeyValue() const
{
    JsonPtr rows = json::object();
    forEach([&](const std::string& key, const JsonPtr& row) { json::set(rows, key, row); });
    return rows;
}

long JsonCache::getSize(json_t* value)
{
    long size = 0;
    if (json_is_object(value)) {
        for (auto [name, member] : json::members(value))
            size += std::ssize(name) + getSize(member);
    } else if (json_is_array(value)) {
        for (json_t* element : json::items(value))
            size += getSize(element);
    } else if (value) {
        size = PLAIN_VALUE_BYTES + static_cast<long>(json_string_length(value));
    }
    return size;
}

void JsonCache::entryRemoved(bool evicted, std::string_view key, const JsonPtr& oldValue, const JsonPtr& newValue)
{
    if (onEntryRemoved)
        onEntryRemoved(evicted, key, oldValue, newValue);
}

long JsonCache::sizeOf(std::string_view key, const JsonPtr& value) const
{
    return std::ssize(key) + getSize(value.get()) + ENTRY_BYTES;
}

}
