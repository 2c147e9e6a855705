#pragma once

#include "game/master/elements/Element.h"

#include <span>
#include <string>
#include <variant>
#include <vector>

namespace korvan {

class Unit2;

// What a unit must be to stay in a filtered list: of the listed elements, rarities and races one each (an empty list
// asks for nothing), and right for every single test.
class UnitCriteria {
public:
    using Test = bool (*)(const Unit2&);
    struct Rarity {
        int value;
    };
    struct Race {
        const char* id;
    };
    using Criterion = std::variant<Test, Element, Rarity, Race>;

    // Of the criteria in `table`, those whose index is one of the types. Other numbers ask for nothing.
    template <class FilterType>
    static UnitCriteria select(std::span<const Criterion> table, const std::vector<FilterType>& types)
    {
        UnitCriteria selected;
        for (FilterType type : types) {
            if (auto index = static_cast<size_t>(type); index < table.size())
                selected.add(table[index]);
        }
        return selected;
    }

    void add(const Criterion& criterion);
    bool accept(const Unit2& unit) const;

private:
    std::vector<Test> tests;
    std::vector<Element> elements;
    std::vector<int> rarities;
    std::vector<std::string> raceIds;
};

}
