#pragma once

namespace korvan::field {

// The z-orders of all that the ride field's parts layer holds.
enum Depth : int {
    SPEED_LINES = 0,
    SEGMENTS = 99,
    ITEMS = 100,
    LAMP_LIGHTS = 101,
    SPHERES = 200,
    SPHERE_CHANGES = 300,
    HEROINE = 399,
    BIKE = 400,
    REAPER = 500,
    ROAD_EFFECTS = 600,
    TRAPS = 700,
    BIKE_EFFECTS = 800,
    WARNING_SIGNS = 900,
    FOREGROUND = 1000,
};

}
