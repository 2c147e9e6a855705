#pragma once

#include "engine/base/Geometry.h"

namespace engine {

// One finger on the screen. Locations are world points, y up; "in view" they count from the top left, y down.
struct Touch {
    int id = 0;
    Point location;
    Point previousLocation;
    Point startLocation;

    Point getDelta() const { return location - previousLocation; }
    float getDistanceFromStart() const { return location.distanceTo(startLocation); }

    Point getLocationInView() const;
};

}
