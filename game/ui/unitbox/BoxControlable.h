#pragma once

#include <vector>

namespace korvan {

// What a list offers the dialog that filters it. It remembers the choice. Nothing is written to the settings: the
// dialog does that.
template <class FilterType>
class BoxFilterable {
public:
    using FilterTypes = std::vector<FilterType>;

    virtual ~BoxFilterable() = default;

    virtual void filterBy(const FilterTypes& types) { controlBy(types); }

    void controlBy(FilterTypes types)
    {
        filterTypes = std::move(types);
        showChoice();
    }

    const FilterTypes& getFilterTypes() const { return filterTypes; }

protected:
    // Starts again from the full list, and shows what the filter leaves of it, in the chosen order.
    virtual void showChoice() = 0;

    FilterTypes filterTypes;
};

// The same for a list that can be sorted too. A change of one half keeps the other.
template <class SortType, class FilterType>
class BoxControlable : public BoxFilterable<FilterType> {
public:
    using typename BoxFilterable<FilterType>::FilterTypes;

    void sortBy(SortType type, bool inReverse) { controlBy(this->filterTypes, type, inReverse); }

    void controlBy(FilterTypes types, SortType type, bool inReverse)
    {
        sortType = type;
        isInReverse = inReverse;
        BoxFilterable<FilterType>::controlBy(std::move(types));
    }

    SortType getSortType() const { return sortType; }
    bool isSortedInReverse() const { return isInReverse; }

protected:
    SortType sortType{};
    bool isInReverse = false;
};

}
