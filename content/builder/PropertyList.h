/*
 * Collects keys and values as XML text in the order they are added, and wraps them into a whole
 * document on request.
 */
#pragma once

#include <fmt/core.h>

#include <string>

namespace content {

// Writes the dictionary of a ".plist" file. Keys and texts are file names and numbers, which need no escaping.
class PropertyList {
public:
    PropertyList& add(const std::string& key, const std::string& text) { return addElement(key, "string", text); }
    PropertyList& add(const std::string& key, int number) { return addElement(key, "integer", std::to_string(number)); }
    PropertyList& add(const std::string& key, double number)
    {
        // Six significant digits at most: 2.0 is written as 2, and a third as 0.333333.
        return addElement(key, "real", fmt::format("{:g}", number));
    }
    PropertyList& add(const std::string& key, const PropertyList& inner)
    {
        // Copies the inner entries as they are now, so the inner list must be complete before it
        // is added.
        return addElement(key, "dict", "\n" + inner.entries);
    }

    std::string getDocument() const
    {
        return "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\"><dict>\n" + entries
            + "</dict></plist>\n";
    }

private:
    PropertyList& addElement(const std::string& key, const char* type, const std::string& value)
    {
        entries += fmt::format("<key>{0}</key><{1}>{2}</{1}>\n", key, type, value);
        return *this;
    }

    std::string entries;
};

}
