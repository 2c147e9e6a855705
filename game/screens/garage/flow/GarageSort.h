#pragma once

#include "game/ui/unitbox/dialogs/sortPanel.h"

#include <algorithm>

namespace korvan {

// How one of the garage's lists is arranged. The player's choice is kept on this device.
struct GarageSort {
    enum BikeBoxSortType { PARTS_LEVEL = 1, TOTAL_LEVEL };
    enum BikePartsSortType { COUNT = 1, RARITY };
    static constexpr int GET_ORDER = 3; // of both

    int getType() const;
    bool isReversed() const;
    std::string getLabel() const; // "" for a type that there isn't
    void setType(int type) const;
    void setReversed(bool reversed) const;

    // `keyOf` gives an item's number by the type: the highest comes first, unless reversed. A type without one changes
    // nothing, and equal items keep their order.
    template <class Item, class KeyOf>
    void sort(std::vector<Item>& items, KeyOf keyOf) const
    {
        const int type = getType();
        if (type < 1 || type > GET_ORDER)
            return;
        const bool reversed = isReversed();
        std::ranges::stable_sort(items, [&](const Item& first, const Item& second) {
            return reversed ? keyOf(first, type) < keyOf(second, type) : keyOf(second, type) < keyOf(first, type);
        });
    }

    const char* typeSetting;
    const char* reverseSetting;
    std::vector<SortChoice<int>> choices;
};

extern const GarageSort BIKE_SORT;
extern const GarageSort PARTS_SELECT_SORT;
extern const GarageSort PARTS_LIST_SORT;

}
