#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/stages/BikeMapSphereGroup.h"
#include "game/master/stages/BikeMapTutorialEvent.h"
#include "game/master/stages/RoadContents.h"

namespace korvan {

// One piece of road, as plain lists on the road's grid. Reading stops at the first thing that lies off the grid:
// the piece keeps what came before it, in the order of the lists below, so whoever lays it need check nothing.
class StagePartsMaster : public SharedRow<PackedRow<StagePartsMaster, rows::StageParts>> {
public:
    struct Step {
        int column;
        int level;
        int width;
        BikeMapStepType type;
    };

    struct Item {
        int column;
        int slot;
        std::shared_ptr<ItemMaster> master; // null for a treasure box
    };

    struct Trap {
        int column;
        int slot;
        std::shared_ptr<TrapMaster> master;
        int extraValue;
    };

    struct SafetyZone {
        int column;
        int width;
    };

    static constexpr int USUAL_LENGTH = 13; // columns
    static constexpr int ITEM_SLOTS = 20;
    static constexpr int TRAP_SLOTS = 10;

    explicit StagePartsMaster(Source source);

    std::string getId() const { return row.id(); }
    int getPartsLength() const { return row.steps().empty() ? USUAL_LENGTH : row.parts_length(); }
    int getStepCount() const { return static_cast<int>(steps.size()); }
    int getSphereGroupCount() const { return static_cast<int>(sphereGroups.size()); }
    int getItemCount() const { return static_cast<int>(items.size()); }
    int getTrapCount() const { return static_cast<int>(traps.size()); }
    int getSafetyZoneCount() const { return static_cast<int>(safetyZones.size()); }
    int getTutorialEventCount() const { return static_cast<int>(tutorialEvents.size()); }

    const std::vector<Step>& getSteps() const { return steps; }
    const std::vector<BikeMapSphereGroup>& getSphereGroups() const { return sphereGroups; }
    const std::vector<Item>& getItems() const { return items; } // treasure boxes last
    const std::vector<Trap>& getTraps() const { return traps; }
    const std::vector<SafetyZone>& getSafetyZones() const { return safetyZones; }
    const std::vector<BikeMapTutorialEvent>& getTutorialEvents() const { return tutorialEvents; }
    const RoadContents& getContents() const { return contents; }

private:
    void readSteps();
    bool readSphereGroups();
    bool readItems();
    bool readTreasureBoxes();
    bool readTraps();

    std::vector<Step> steps;
    std::vector<BikeMapSphereGroup> sphereGroups;
    std::vector<Item> items;
    std::vector<Trap> traps;
    std::vector<SafetyZone> safetyZones;
    std::vector<BikeMapTutorialEvent> tutorialEvents;
    RoadContents contents;
};

}
