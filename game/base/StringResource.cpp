#include "game/base/StringResource.h"

#include <fmt/format.h>
#include <jansson.h>

namespace korvan {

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
        return fmt::vformat(text, values);
    } catch (const fmt::format_error&) {
        return text;
    }
}

}
