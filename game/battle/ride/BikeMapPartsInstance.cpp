/*
 * Turns one row of the stage data into the contents of single blocks. The constructor settles what
 * must stay the same while the piece lives, its sphere groups and their elements. The getters
 * answer for a block counted from the piece's start and leave the piece as it is, so blocks may be
 * read in any order. The saved position of a resumed run decides which spheres and random items
 * stay away.
 */
#include "game/battle/ride/BikeMapPartsInstance.h"

#include "game/master/elements/BattleElementUtil.h"

#include <algorithm>

namespace korvan {

namespace {

using Data = BikeReadMapData;

// Things on a piece count their columns from its start. Null for a column outside the block.
template <class Column, size_t COLUMNS>
Column* findColumn(std::array<Column, COLUMNS>& grid, int block, int column)
{
    // With 4 columns to a block, column 9 is index 1 of block 2, but null for block 1, where it
    // would be index 5.
    const int inBlock = column - block * int(COLUMNS);
    return inBlock >= 0 && inBlock < int(COLUMNS) ? &grid[inBlock] : nullptr;
}

// The first block after the zone: column 5 and width 3 give 8.
int endOf(const StagePartsMaster::SafetyZone& zone)
{
    return zone.column + zone.width;
}

}

// `row` is moved into the member first, so the initialisers after it read the member. That relies
// on `master` being declared before `id` and `partsLength`.
BikeMapPartsInstance::BikeMapPartsInstance(
    std::shared_ptr<StagePartsMaster> row, bool isFever, const SphereMaster* spheres, std::span<const Element> elements)
    : master(std::move(row))
    , id(master->getId())
    , partsLength(master->getPartsLength())
    , isFever(isFever)
{
    for (const BikeMapSphereGroup& group : master->getSphereGroups()) {
        auto instance = std::make_shared<BikeMapSphereGroupInstance>(group.getSphereCount());
        instance->setCurrentSphereCount(group.getSphereCount());
        instance->setFever(isFever);
        // The size of `sphereGroups` is the index of the group being built, so `elements` is
        // matched by position and may be shorter than the row's groups.
        if (sphereGroups.size() < elements.size())
            instance->setElement(elements[sphereGroups.size()]);
        else if (group.getFixedElement())
            instance->setElement(*group.getFixedElement());
        else if (spheres)
            instance->setElement(ElementUtil::getRandomElement(*spheres));
        sphereGroups.push_back(std::move(instance));
    }
}

// In the order of the groups, as the constructor expects its `elements`.
std::vector<Element> BikeMapPartsInstance::getSpheresElement() const
{
    std::vector<Element> elements;
    for (const auto& group : sphereGroups)
        elements.push_back(group->getElement());
    return elements;
}

BikeMapSteps BikeMapPartsInstance::getStepData(int block) const
{
    BikeMapSteps steps{};
    for (const auto& step : master->getSteps()) {
        // Levels outside the road are skipped, and where two steps cover the same level the later
        // one wins.
        if (step.level >= 0 && step.level < road::ROWS && block >= step.column && block < step.column + step.width)
            steps[step.level] = step.type;
    }
    return steps;
}

void BikeMapPartsInstance::getInitialSphereData(Data& data, int block) const
{
    for (size_t index = 0; index < sphereGroups.size(); ++index) {
        const auto& spheres = master->getSphereGroups()[index].getSpheres();
        // A group is left out whole when its first sphere lies before the saved position, even if
        // others lie behind it. The default of -1 leaves out no group that starts at column 0 or
        // later.
        if (spheres.front().column < applicationSavedPosition * Data::SPHERE_COLUMNS)
            continue;
        for (const auto& sphere : spheres) {
            if (auto* column = findColumn(data.spheres, block, sphere.column))
                (*column)[sphere.row] = { sphereGroups[index], &sphere == &spheres.front(), isFever };
        }
    }
}

void BikeMapPartsInstance::getInitialItemData(Data& data, int block) const
{
    for (const auto& item : master->getItems()) {
        auto* column = findColumn(data.items, block, item.column);
        // Before the saved position a random item stays away, while one of a fixed kind is laid
        // again.
        if (!column || (block < applicationSavedPosition && (!item.master || item.master->isGeneratedRandomly())))
            continue;
        (*column)[item.slot] = item.master ? item.master->getRandomType() : ItemMaster::BikeMapItemType::RANDOM;
    }
}

void BikeMapPartsInstance::getTrapData(Data& data, int block) const
{
    for (const auto& trap : master->getTraps()) {
        if (auto* column = findColumn(data.traps, block, trap.column); column && trap.master)
            column->slots[trap.slot] = { trap.master->getRandomType(), trap.extraValue };
    }
}

const BikeMapPartsInstance::SafetyZone* BikeMapPartsInstance::getSafetyZone(int block, bool includesEnd) const
{
    for (const SafetyZone& zone : master->getSafetyZones()) {
        // `includesEnd` adds 0 or 1: a zone of blocks 5 to 7 then also answers for block 8.
        if (block >= zone.column && block < endOf(zone) + includesEnd)
            return &zone;
    }
    return nullptr;
}

const BikeMapPartsInstance::SafetyZone* BikeMapPartsInstance::getSafetyZoneLeftSide(int block) const
{
    if (const SafetyZone* own = getSafetyZone(block, true))
        return own;

    const SafetyZone* nearest = nullptr;
    for (const SafetyZone& zone : master->getSafetyZones()) {
        // Zones that end exactly at `block` were already found above, so the strict comparison
        // misses none.
        if (endOf(zone) < block && (!nearest || endOf(zone) > endOf(*nearest)))
            nearest = &zone;
    }
    return nearest;
}

const BikeMapTutorialEvent* BikeMapPartsInstance::getTutorialEvent(int block) const
{
    const auto& events = master->getTutorialEvents();
    const auto found = std::ranges::find(events, block, &BikeMapTutorialEvent::getEventPositionLeft);
    return found == events.end() ? nullptr : &*found;
}

}
