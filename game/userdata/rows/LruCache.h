#pragma once

#include <list>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

namespace korvan {

// Values by text key under a size limit: what was used least recently leaves first. An empty `Value` stands for
// "none". Any thread may call it, and `entryRemoved` runs outside the lock.
template <class Value>
class LruCache {
public:
    explicit LruCache(long limit)
        : maxSize(limit)
    {
    }
    virtual ~LruCache() = default;

    Value get(std::string_view key)
    {
        std::lock_guard lock(mutex);
        auto found = index.find(key);
        if (found == index.end())
            return {};
        entries.splice(entries.begin(), entries, found->second);
        return found->second->value;
    }

    // Returns the value that it replaces.
    Value put(std::string_view key, Value value) { return store(key, std::move(value), false); }

    // The same, but raises the limit where `put` would evict.
    Value putAndResize(std::string_view key, Value value) { return store(key, std::move(value), true); }

    Value remove(std::string_view key)
    {
        std::optional<Entry> removed = take(key);
        if (!removed)
            return {};
        entryRemoved(false, key, removed->value, {});
        return removed->value;
    }

    // A limit below 1 is ignored.
    void resize(long limit)
    {
        if (limit < 1)
            return;
        {
            std::lock_guard lock(mutex);
            maxSize = limit;
        }
        trimToSize(limit);
    }

    // -1 empties the cache.
    void trimToSize(long limit)
    {
        while (std::optional<Entry> evicted = takeOldestOver(limit))
            entryRemoved(true, evicted->key, evicted->value, {});
    }

    long safeSizeOf(std::string_view key, const Value& value) const { return sizeOf(key, value); }

    long getTotalSize() const
    {
        std::lock_guard lock(mutex);
        return size;
    }

    long getMaxSize() const
    {
        std::lock_guard lock(mutex);
        return maxSize;
    }

    size_t getCount() const
    {
        std::lock_guard lock(mutex);
        return entries.size();
    }

    // Shows every entry, the most recently used first, without counting as a use.
    void forEach(auto&& visit) const
    {
        std::lock_guard lock(mutex);
        for (const Entry& entry : entries)
            visit(entry.key, entry.value);
    }

    // Keeps other threads out while the caller makes several changes that they must see as one.
    [[nodiscard]] std::unique_lock<std::recursive_mutex> lock() const { return std::unique_lock(mutex); }

protected:
    virtual void entryRemoved(bool evicted, std::string_view key, const Value& oldValue, const Value& newValue) = 0;
    virtual long sizeOf(std::string_view key, const Value& value) const = 0;
    virtual bool validKey(std::string_view key) const = 0;
    virtual bool validValue(const Value& value) const = 0;

private:
    struct Entry {
        std::string key;
        Value value;
        long size;
    };

    Value store(std::string_view key, Value value, bool grows)
    {
        if (!validKey(key) || !validValue(value))
            return {};

        Entry entry{ std::string(key), value, sizeOf(key, value) };
        std::unique_lock lock(mutex);
        std::optional<Entry> previous = take(key);
        size += entry.size;
        entries.push_front(std::move(entry));
        index.emplace(entries.front().key, entries.begin());
        if (grows)
            maxSize = std::max(maxSize, size);
        long limit = maxSize;
        lock.unlock();

        if (previous)
            entryRemoved(false, key, previous->value, value);
        if (!grows)
            trimToSize(limit);
        return previous ? previous->value : Value{};
    }

    std::optional<Entry> take(std::string_view key)
    {
        std::lock_guard lock(mutex);
        auto found = index.find(key);
        if (found == index.end())
            return std::nullopt;

        auto place = found->second;
        index.erase(found);
        Entry entry = std::move(*place);
        entries.erase(place);
        size -= entry.size;
        return entry;
    }

    std::optional<Entry> takeOldestOver(long limit)
    {
        std::lock_guard lock(mutex);
        return entries.empty() || size <= limit ? std::nullopt : take(entries.back().key);
    }

    mutable std::recursive_mutex mutex;
    std::list<Entry> entries;
    std::unordered_map<std::string_view, typename std::list<Entry>::iterator> index; // its keys lie in the entries
    long size = 0;
    long maxSize;
};

}
