#include "game/base/StringResource.h"

#include "game/base/NumberUtil.h"

#include <fmt/format.h>
#include <jansson.h>

#include <charconv>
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

// `{0:L}` becomes "1,500" where the value 0 reads "1500". What is no whole number, or has its commas, stays as it is.
std::string groupDigits(std::string text, fmt::format_args values)
{
    static const std::regex GROUPED(R"(\{(\d+):L\})");
    for (std::smatch found; text.find(":L}") != text.npos && std::regex_search(text, found, GROUPED);) {
        const std::string field = "{" + found.str(1) + "}";
        const std::string value = fmt::vformat(field, values);
        const char* end = value.data() + value.size();
        long long number = 0;
        const auto [rest, error] = std::from_chars(value.data(), end, number);
        const bool isWhole = error == std::errc() && rest == end;
        text.replace(found.position(), found.length(), isWhole ? NumberUtil::getNumberStringWithCommas(number) : field);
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
        return fmt::vformat(groupDigits(chooseNumberForms(text, values), values), values);
    } catch (const fmt::format_error&) {
        return text;
    }
}

}
