#include "game/base/StringResource.h"

#include <fmt/format.h>
#include <jansson.h>

#include <regex>

namespace korvan {

namespace {

// `{0|gem|gems}` becomes "gem" where the value 0 reads "1", and "gems" elsewhere.
std::string chooseNumberForms(std::string text, fmt::format_args values)
{
    static const std::regex FORMS(R"(\{(\d+)\|([^|{}]*)\|([^|{}]*)\})");
    for (std::smatch found; text.find('|') != text.npos && std::regex_search(text, found, FORMS);) {
        const bool isOne = fmt::vformat("{" + found.str(1) + "}", values) == "1";
        const std::string form = found.str(isOne ? 2 : 3);
        text.replace(found.position(), found.length(), form);
    }
    return text;
}

}

StringResource* StringResource::getInstance()
{
    static StringResource instance;
    return &instance;
}

void StringResource::init(json_t* json)
{
    table.reset();
    if (!json)
        return;

    table.emplace();
    const char* key = nullptr;
    json_t* entry = nullptr;
    json_object_foreach(json, key, entry)
    {
        if (const char* text = json_string_value(json_object_get(entry, "text")); text && *key)
            table->emplace(key, text);
    }
}

std::string StringResource::get(const std::string& key) const
{
    if (!table)
        return "";
    const auto found = table->find(key);
    return found == table->end() ? "" : found->second;
}

std::string formatGuarded(const std::string& text, fmt::format_args values)
{
    try {
        return fmt::vformat(chooseNumberForms(text, values), values);
    } catch (const fmt::format_error&) {
        return text;
    }
}

}
