#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace engine {

// A dictionary of an XML property list (".plist"), the form in which sheets and particle definitions come.
// What is missing or of another type reads as empty, false or the given default.
class PropertyList {
public:
    // Nothing when the bytes are no property list with a dictionary at the top.
    static std::optional<PropertyList> parse(std::string_view file);

    bool has(const std::string& key) const { return texts.contains(key); }
    std::string getText(const std::string& key) const;
    bool getFlag(const std::string& key) const { return getText(key) == "true"; }
    float getNumber(const std::string& key, float otherwise = 0) const;

    // The numbers of a text like "{{0, 12}, {64, 48}}".
    std::vector<float> getNumbers(const std::string& key) const;

    const PropertyList& getDictionary(const std::string& key) const;
    const std::map<std::string, PropertyList>& getDictionaries() const { return dictionaries; }

private:
    friend struct PropertyListReader;

    std::map<std::string, std::string> texts;
    std::map<std::string, PropertyList> dictionaries;
};

}
