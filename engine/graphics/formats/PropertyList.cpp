/*
 * Turns an XML property list into nested maps: dictionaries in one, everything else as text in the
 * other. Numbers and flags are interpreted only when asked for, so a wrong type shows up in the
 * getters and not in parse.
 */
#include "engine/graphics/formats/PropertyList.h"

#include <fast_float/fast_float.h>
#include <pugixml.hpp>

namespace engine {

namespace {
// Dictionaries below this depth aren't followed but stored as text, which bounds the recursion on
// a hostile or broken file.
constexpr int DEEPEST_NESTING = 8;
constexpr float LARGEST_NUMBER = 1e9f; // beyond it sums overflow, and no sheet or emitter has a use for more
}

struct PropertyListReader {
    static PropertyList read(pugi::xml_node dictionary, int depth)
    {
        PropertyList list;
        for (pugi::xml_node key : dictionary.children("key")) {
            // A value is whatever element follows its key. After a last key without one, pugixml
            // gives an empty node, which is stored as empty text.
            pugi::xml_node value = key.next_sibling();
            std::string_view type = value.name();
            if (type == "dict" && depth < DEEPEST_NESTING)
                list.dictionaries[key.child_value()] = read(value, depth + 1);
            else
                list.texts[key.child_value()] = type == "true" ? "true" : value.child_value();
        }
        return list;
    }
};

std::optional<PropertyList> PropertyList::parse(std::string_view file)
{
    pugi::xml_document document;
    if (!document.load_buffer(file.data(), file.size()))
        return std::nullopt;
    // A child of a missing node is a missing node too, so one check covers both steps.
    pugi::xml_node top = document.child("plist").child("dict");
    if (!top)
        return std::nullopt;
    return PropertyListReader::read(top, 0);
}

std::string PropertyList::getText(const std::string& key) const
{
    auto found = texts.find(key);
    return found == texts.end() ? "" : found->second;
}

float PropertyList::getNumber(const std::string& key, float otherwise) const
{
    std::vector<float> numbers = getNumbers(key);
    return numbers.empty() ? otherwise : numbers.front();
}

std::vector<float> PropertyList::getNumbers(const std::string& key) const
{
    std::string text = getText(key);
    std::vector<float> numbers;
    // Braces, commas and spaces all only separate, so "{{0, 12}, {64, 48}}" gives 0, 12, 64, 48.
    for (size_t at = 0; (at = text.find_first_not_of("{}, \t\r\n", at)) != std::string::npos;) {
        float number = 0;
        auto [end, error] = fast_float::from_chars(text.data() + at, text.data() + text.size(), number);
        // Written as a negation so that NaN, which fails every comparison, is refused as well. One
        // bad number empties the whole result.
        if (error != std::errc() || !(std::abs(number) <= LARGEST_NUMBER))
            return {};
        numbers.push_back(number);
        at = end - text.data();
    }
    return numbers;
}

const PropertyList& PropertyList::getDictionary(const std::string& key) const
{
    // Static, so that the reference stays valid and lookups can be chained through missing
    // dictionaries.
    static const PropertyList EMPTY;
    auto found = dictionaries.find(key);
    return found == dictionaries.end() ? EMPTY : found->second;
}

}
