#pragma once

#include "game/app/unitbox/UnitBoxFilterType.h"

#include <vector>

namespace korvan {

// A list of material stacks, which can be filtered and has one order.
class MaterialBoxControlable {
public:
    using FilterTypes = std::vector<MaterialBoxFilterType>;

    virtual ~MaterialBoxControlable() = default;

    virtual void filterBy(const FilterTypes& types) { controlBy(types); }

    // Starts again from the full list: filters it, shows it and stores the choice.
    virtual void controlBy(FilterTypes types) = 0;

    const FilterTypes& getFilterTypes() const { return filterTypes; }

protected:
    FilterTypes filterTypes;
};

}
