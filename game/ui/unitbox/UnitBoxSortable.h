#pragma once

#include "game/userdata/settings/UnitBoxSortType.h"

namespace korvan {

// A list of units that can be sorted, but not filtered.
class UnitBoxSortable {
public:
    virtual ~UnitBoxSortable() = default;

    virtual void sortBy(UnitBoxSortType type, bool inReverse) = 0;

    UnitBoxSortType getSortType() const { return sortType; }
    bool isSortedInReverse() const { return isInReverse; }

protected:
    UnitBoxSortType sortType{};
    bool isInReverse = false;
};

}
