/*
 * Reads typed values out of a JSON object through jansson. Each reader finds its member with
 * value, and the conversion that follows turns a missing member or one of the wrong kind into a
 * default, so callers need no checks. Nested objects come back as JsonFields of their own.
 */
#include "game/master/row/JsonFields.h"

#include "game/base/Json.h"
#include "game/base/LazyJSON.h"

namespace korvan {

// The caller keeps its own reference, since this takes a separate share. The object method passes
// null here for a member that is no object.
JsonFields::JsonFields(json_t* borrowed)
    : source(json::share(borrowed))
{
}

std::string JsonFields::text(std::string_view key) const
{
    return std::string(json::text(value(key)));
}

int JsonFields::integer(std::string_view key) const
{
    // A real such as 2.5 gives 0, as it isn't an integer. The cast narrows, so values beyond the
    // range of int need integer64.
    return static_cast<int>(json_integer_value(value(key)));
}

int64_t JsonFields::integer64(std::string_view key) const
{
    return json_integer_value(value(key));
}

float JsonFields::real(std::string_view key) const
{
    return static_cast<float>(json_real_value(value(key)));
}

double JsonFields::number(std::string_view key) const
{
    return json_number_value(value(key));
}

bool JsonFields::flag(std::string_view key) const
{
    // Only a literal true counts; the number 1 and the text "true" read as false.
    return json_is_true(value(key));
}

std::vector<std::string> JsonFields::texts(std::string_view key, ListReading reading) const
{
    std::vector<std::string> list;
    for (json_t* element : json::items(value(key))) {
        // This test comes first so that a null ends the list even when other kinds are skipped.
        // From ["a", null, 3, "b"], the default reading gives "a", "", "", "b", ONLY_TEXTS gives
        // "a", "b", and UP_TO_NULL gives "a".
        if (reading.stopAtNull && json_is_null(element))
            break;
        if (json_is_string(element) || !reading.skipOthers)
            list.emplace_back(json::text(element));
    }
    return list;
}

std::vector<int> JsonFields::integers(std::string_view key) const
{
    std::vector<int> list;
    for (json_t* element : json::items(value(key)))
        list.push_back(static_cast<int>(json_integer_value(element)));
    return list;
}

std::vector<float> JsonFields::reals(std::string_view key) const
{
    std::vector<float> list;
    for (json_t* element : json::items(value(key)))
        list.push_back(static_cast<float>(json_real_value(element)));
    return list;
}

std::vector<float> JsonFields::numbers(std::string_view key) const
{
    std::vector<float> list;
    for (json_t* element : json::items(value(key)))
        list.push_back(static_cast<float>(json_number_value(element)));
    return list;
}

JsonFields JsonFields::object(std::string_view key) const
{
    json_t* member = value(key);
    return JsonFields(json_is_object(member) ? member : nullptr);
}

std::vector<JsonFields> JsonFields::objects(std::string_view key) const
{
    std::vector<JsonFields> list;
    for (json_t* element : json::items(value(key)))
        list.emplace_back(element);
    return list;
}

std::vector<std::pair<std::string, JsonFields>> JsonFields::members(std::string_view key) const
{
    std::vector<std::pair<std::string, JsonFields>> list;
    for (auto [name, member] : json::members(value(key)))
        list.emplace_back(name, JsonFields(member));
    return list;
}

// The whole key is tried before the path, so "a.b" is first one key and only then b inside a; a
// null member also falls through to the path. The length is passed along because a string_view
// needn't end in a zero byte.
json_t* JsonFields::value(std::string_view key) const
{
    // The id of a product has dots, and is still the key under which something was stored.
    json_t* member = json_object_getn(source.get(), key.data(), key.size());
    return member && !json_is_null(member) ? member : LazyJSON::getJsonByPath(source.get(), key);
}

}
