#pragma once

#include "game/master/elements/Element.h"
#include "game/master/schema/stages_rows.h"

#include <optional>

namespace korvan {

// Spheres on a piece of road that share one element.
class BikeMapSphereGroup {
public:
    struct Position {
        int column;
        int row;
    };

    static constexpr int ROWS = 12;

    // False for a group that is empty or reaches outside the rows of the road.
    bool initWithSphereGroup(rows::SphereGroup record);

    int getSphereCount() const { return static_cast<int>(spheres.size()); }
    const std::vector<Position>& getSpheres() const { return spheres; }

    // None when the course draws the element.
    std::optional<Element> getFixedElement() const { return fixedElement; }

private:
    std::vector<Position> spheres;
    std::optional<Element> fixedElement;
};

}
