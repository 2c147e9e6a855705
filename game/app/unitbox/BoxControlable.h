#pragma once

#include <vector>

namespace korvan {

// What a list offers the dialog that sorts and filters it. It remembers the choice, so that a change of one half is
// applied together with the other. Nothing is written to the settings: the dialog does that.
template <class SortType, class FilterType>
class BoxControlable {
public:
    using FilterTypes = std::vector<FilterType>;

    virtual ~BoxControlable() = default;

    void sortBy(SortType type, bool inReverse) { controlBy(filterTypes, type, inReverse); }
    virtual void filterBy(const FilterTypes& types) { controlBy(types, sortType, isInReverse); }

    // Starts again from the full list: filters it, sorts it, shows it and stores the choice.
    virtual void controlBy(FilterTypes types, SortType type, bool inReverse) = 0;

    SortType getSortType() const { return sortType; }
    bool isSortedInReverse() const { return isInReverse; }
    const FilterTypes& getFilterTypes() const { return filterTypes; }

protected:
    SortType sortType{};
    bool isInReverse = false;
    FilterTypes filterTypes;
};

}
