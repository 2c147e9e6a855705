#pragma once

#include <string>
#include <string_view>
#include <type_traits>

namespace korvan::settings {

// How a setting travels between its caller and the device's settings store.
enum Access {
    AT_ONCE, // written before the setter returns
    POSTED, // written after the frame, so that a read in the same frame still finds the old value
    CACHED, // posted, but readers see the new value at once and never ask the store twice
    CACHED_WRITE, // written as CACHED, read from the store
};

// One row of the table of settings (SettingKeys.h), and the one piece of code that reads and writes them all.
// A setting that exists once per id has "{}" in its key, and its operations take the id last.
template <class Value>
struct Setting {
    std::string_view key;
    Access access = AT_ONCE;
    std::conditional_t<std::is_same_v<Value, std::string>, std::string_view, Value> missing{};

    Value get(std::string_view id = {}) const;
    void set(const Value& value, std::string_view id = {}) const;
    // Takes the value out of the store and the cache, at once.
    void remove(std::string_view id = {}) const;
};

using Flag = Setting<bool>;
using Number = Setting<int>;
using Text = Setting<std::string>;

}
