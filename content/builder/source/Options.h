/*
 * Holds the settings of a line by key and notes each key that is asked for. The caller takes all
 * keys it knows, then calls refuseTheRest, which throws for a key nobody took.
 */
#pragma once

#include "content/builder/source/Line.h"

#include <map>
#include <optional>
#include <set>

namespace content {

// The `key=value` words of a line, of which the last holds. Remembers what was asked for, to refuse typing errors.
class Options {
public:
    explicit Options(const std::vector<Word>& words = {})
    {
        for (const Word& word : words) {
            // Words without a key are passed over without a fault.
            if (!word.key.empty())
                set(word.key, word.value);
        }
    }

    void set(const std::string& key, const std::string& value) { values[key] = value; }

    std::optional<std::string> take(const std::string& key)
    {
        // Noted before the lookup, so asking is enough, whatever the caller does with the value.
        asked.insert(key);
        const auto found = values.find(key);
        return found == values.end() ? std::nullopt : std::optional(found->second);
    }

    std::string take(const std::string& key, const std::string& otherwise) { return take(key).value_or(otherwise); }

    // Belongs after the last take, as a key that is taken later would be refused here.
    void refuseTheRest() const
    {
        for (const auto& [key, value] : values) {
            if (!asked.contains(key))
                throw std::runtime_error(key + "=" + value + " means nothing here");
        }
    }

private:
    std::map<std::string, std::string> values;
    std::set<std::string> asked;
};

}
