#pragma once

#include <fmt/core.h>

#include <optional>
#include <string>
#include <unordered_map>

struct json_t;

namespace korvan {

// The text table: every display text that code supplies, by key. For the engine thread only.
class StringResource {
public:
    static StringResource* getInstance();

    // Replaces the table by a copy of `{"key": {"text": "..."}}`. Null leaves no table.
    void init(json_t* json);
    bool isInitialized() const { return table.has_value(); }

    // "" for a key that the table doesn't have.
    std::string get(const std::string& key) const;

private:
    std::optional<std::unordered_map<std::string, std::string>> table;
};

// Fills the replacement fields of a text, and puts what they count into the singular or the plural. `{0:L}` has commas:
// "{0:L} {0|gem|gems}" gives "1 gem" and "1,500 gems". Texts are downloaded, so one whose fields don't fit the values
// is no reason to stop: it comes back as it is.
std::string formatGuarded(const std::string& text, fmt::format_args values);

// The text of `key`, with its fields filled: `tableText("dialog_retry", reason)`.
template <class... Values>
std::string tableText(const std::string& key, const Values&... values)
{
    return formatGuarded(StringResource::getInstance()->get(key), fmt::make_format_args(values...));
}

}
