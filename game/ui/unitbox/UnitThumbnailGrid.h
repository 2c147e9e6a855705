#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/grid/GridViewLayer.h"

#include <algorithm>
#include <memory>

namespace korvan {

class Unit2;

// A grid of units' thumbnails.
class UnitThumbnailGrid : public GridViewLayer<std::shared_ptr<Unit2>> {
public:
    using Unit = std::shared_ptr<Unit2>;
    using Units = std::vector<Unit>;

    // Null for a place without a unit.
    Unit findUnitByIndex(int index) const { return index >= 0 && index < getItemCount() ? items[index] : nullptr; }

    float getItemWidth() override { return 125; }
    float getItemHeight() override { return 125; }

protected:
    // With those that a filter hides.
    virtual const Units& getAllUnits() const { return items; }

    // The first with that id, shown or not; null for none.
    template <class GetId>
    Unit findUnit(const std::string& id, GetId getId) const
    {
        auto unit = std::ranges::find(getAllUnits(), id, getId);
        return unit == getAllUnits().end() ? nullptr : *unit;
    }

    AssetToken token;
};

}
