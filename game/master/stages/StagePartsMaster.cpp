/*
 * Turns a packed piece of road into plain lists and, on the way, gathers into contents which step,
 * trap and item types it can show. Steps come first and never stop the reading; each later reader
 * returns false at the first entry off the grid, which ends it. StagePool merges the contents of
 * its pieces, so a type that isn't recorded here is missing there too.
 */
#include "game/master/stages/StagePartsMaster.h"

#include "game/master/Vocabulary.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr Word<BikeMapStepType> STEP_TYPES[] = {
    { "pulsar_on", BikeMapStepType::PULSAR_ON },
    { "pulsar_off", BikeMapStepType::PULSAR_OFF },
    { "pulsar_alt_on", BikeMapStepType::PULSAR_ALT_ON },
    { "pulsar_alt_off", BikeMapStepType::PULSAR_ALT_OFF },
};

bool isWithin(int slot, int slots)
{
    return slot >= 0 && slot < slots;
}

}

StagePartsMaster::StagePartsMaster(Source source)
    : SharedRow(std::move(source))
{
    readSteps();
    // The chain stops at the first false, so a bad slot among the items leaves treasure boxes,
    // traps, safety zones and tutorial events empty, while the items read before it stay.
    if (!readSphereGroups() || !readItems() || !readTreasureBoxes() || !readTraps())
        return;

    for (auto zone : row.safety_zones())
        safetyZones.push_back({ zone.column(), zone.width() });
    for (auto event : row.tutorial_events())
        tutorialEvents.emplace_back(event);
}

void StagePartsMaster::readSteps()
{
    for (auto step : row.steps())
        steps.push_back(
            { step.column(), step.level(), step.width(), valueOf(STEP_TYPES, step.type(), BikeMapStepType::NORMAL) });
    // The search for the last step below needs at least one step to find.
    if (steps.empty())
        steps.push_back({ 0, 0, USUAL_LENGTH, BikeMapStepType::NORMAL });
    for (const Step& step : steps)
        contents.stepTypes.insert(step.type);

    // The ground of a short piece runs on to the usual length.
    if (getPartsLength() < USUAL_LENGTH) {
        // With a length of 8 and the last step at column 5, that step becomes 13 - 5 = 8 wide.
        // Only the width changes, so getPartsLength still says 8.
        Step& last = *std::ranges::max_element(steps, {}, &Step::column);
        last.width = USUAL_LENGTH - last.column;
    }
}

bool StagePartsMaster::readSphereGroups()
{
    for (auto record : row.sphere_groups()) {
        BikeMapSphereGroup group;
        if (!group.initWithSphereGroup(record))
            return false;
        sphereGroups.push_back(std::move(group));
    }
    return true;
}

bool StagePartsMaster::readItems()
{
    for (auto item : row.items()) {
        if (!isWithin(item.slot(), ITEM_SLOTS))
            return false;
        items.push_back({ item.column(), item.slot(), ItemMaster::get(item.item_master_id()) });
        items.back().master->iterateAvailableItemTypes([this](auto type) { contents.itemTypes.insert(type); });
    }
    return true;
}

bool StagePartsMaster::readTreasureBoxes()
{
    for (auto box : row.treasure_box_items()) {
        if (!isWithin(box.slot(), ITEM_SLOTS))
            return false;
        // Running after readItems is what keeps the boxes at the end of the shared list.
        items.push_back({ box.column(), box.slot(), nullptr });
        contents.hasTreasureBox = true;
    }
    return true;
}

bool StagePartsMaster::readTraps()
{
    for (auto trap : row.traps()) {
        if (!isWithin(trap.slot(), TRAP_SLOTS))
            return false;
        traps.push_back({ trap.column(), trap.slot(), TrapMaster::get(trap.trap_master_id()), trap.extra_value() });
        traps.back().master->iterateAvailableTrapTypes([this](auto type) { contents.trapTypes.insert(type); });
    }
    return true;
}

}
