#pragma once

#include "game/base/Json.h"
#include "game/userdata/rows/LruCache.h"

#include <functional>

namespace korvan {

// The rows of one type in memory, limited by an estimate of their bytes. Rows are shared, never copied.
class JsonCache : public LruCache<JsonPtr> {
public:
    using EntryRemovedCallback =
        std::function<void(bool evicted, std::string_view key, const JsonPtr& oldValue, const JsonPtr& newValue)>;

    using LruCache::LruCache;
    ~JsonCache() override;

    JsonPtr getByKey(std::string_view key) { return get(key); }

    // A new object of all rows, the most recently used first.
    JsonPtr getAllKeyValue() const;

    // Set it before other threads use the cache.
    void setEntryRemovedCallback(EntryRemovedCallback callback) { onEntryRemoved = std::move(callback); }

    // Eight bytes for each plain value, plus the lengths of texts and member names.
    static long getSize(json_t* value);

protected:
    void entryRemoved(bool evicted, std::string_view key, const JsonPtr& oldValue, const JsonPtr& newValue) override;
    long sizeOf(std::string_view key, const JsonPtr& value) const override;
    bool validKey(std::string_view key) const override { return !key.empty(); }
    bool validValue(const JsonPtr& value) const override { return value != nullptr; }

private:
    EntryRemovedCallback onEntryRemoved;
};

}
