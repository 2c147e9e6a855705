#pragma once

#include "game/battle/rules/road/BikeMapSphereGroupInstance.h"
#include "game/battle/rules/road/Road.h"

#include <memory>

namespace korvan {

struct BikeReadSphereData {
    std::shared_ptr<BikeMapSphereGroupInstance> group; // null where there is no sphere
    bool isFirst = false; // of its group, and so the one that a warning sign announces
    bool isFever = false;
    float value = 1; // its strength
};

// The traps of one column of a block, from the bottom up.
struct TrapInstance {
    struct Slot {
        TrapMaster::Type type = TrapMaster::Type::EMPTY;
        int parameter = 0;
    };

    static constexpr int SLOTS = 10;

    std::array<Slot, SLOTS> slots;
};

// One block of the course, as it is handed to the ride field. Each grid is [column, from the left][slot, upwards].
// A new one is empty.
struct BikeReadMapData {
    static constexpr int SPHERE_COLUMNS = 5;
    static constexpr int SPHERE_SLOTS = 12;
    static constexpr int ITEM_COLUMNS = 5;
    static constexpr int ITEM_SLOTS = 20;
    static constexpr int TRAP_COLUMNS = 4;

    using SphereColumn = std::array<BikeReadSphereData, SPHERE_SLOTS>;
    using ItemColumn = std::array<ItemMaster::BikeMapItemType, ITEM_SLOTS>; // RANDOM is a treasure box

    BikeMapSteps step{};
    std::array<SphereColumn, SPHERE_COLUMNS> spheres;
    std::array<ItemColumn, ITEM_COLUMNS> items{};
    std::array<TrapInstance, TRAP_COLUMNS> traps;
};

}
