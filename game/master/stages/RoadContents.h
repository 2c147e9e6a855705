#pragma once

#include "game/master/stages/ItemMaster.h"
#include "game/master/stages/TrapMaster.h"

#include <set>

namespace korvan {

enum class BikeMapStepType { NONE, NORMAL, PULSAR_ON, PULSAR_OFF, PULSAR_ALT_ON, PULSAR_ALT_OFF };

// Everything that can show up on some stretch of road, so that a run loads only those sprites.
struct RoadContents {
    std::set<BikeMapStepType> stepTypes;
    std::set<TrapMaster::Type> trapTypes;
    std::set<ItemMaster::BikeMapItemType> itemTypes;
    bool hasTreasureBox = false;

    void add(const RoadContents& other)
    {
        stepTypes.insert(other.stepTypes.begin(), other.stepTypes.end());
        trapTypes.insert(other.trapTypes.begin(), other.trapTypes.end());
        itemTypes.insert(other.itemTypes.begin(), other.itemTypes.end());
        hasTreasureBox = hasTreasureBox || other.hasTreasureBox;
    }
};

}
