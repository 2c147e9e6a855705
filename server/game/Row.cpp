/*
 * Holds the parts of Row that read lists and times, and those that make a missing array or object
 * before use.
 */
#include "server/game/Row.h"

#include "game/base/leadingNumber.h"

#include <algorithm>

namespace server {

std::vector<Row> Row::list(std::string_view key) const
{
    std::vector<Row> elements;
    for (json_t* element : json::items(value(key)))
        elements.emplace_back(element);
    return elements;
}

bool Row::lists(std::string_view key, std::string_view text) const
{
    return std::ranges::count(texts(key), text) > 0;
}

std::time_t Row::time(std::string_view key) const
{
    // An integer is taken as it is; anything else is read as text, of which the leading number
    // counts.
    return json_is_integer(value(key)) ? integer64(key) : korvan::leadingNumber<std::time_t>(text(key));
}

void Row::append(std::string_view key, const json::Value& element) const
{
    if (!has(key))
        set(key, json::array());
    // Looked up anew, since the array may just have been made.
    json::append(value(key), element);
}

Row Row::open(std::string_view key) const
{
    // The key is taken whole as one member's name. The lookup runs again after set() to return the
    // object that is now in place.
    auto find = [&] { return json_object_getn(get(), key.data(), key.size()); };
    if (!find())
        set(key, json::object());
    return find();
}

}
