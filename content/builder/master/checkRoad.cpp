/*
 * Checks each piece of road for ground to ride on, flat places for battles, and things that lie
 * where the game can read them. Steps come first, then safety zones, spheres and slots, and the
 * first fault ends it all. The checks read the JSON directly through listOf and numberOf, for
 * which a missing field is an empty list or 0.
 */
#include "content/builder/master/checkRoad.h"

#include "game/master/stages/BikeMapSphereGroup.h"
#include "game/master/stages/StagePartsMaster.h"

#include <fmt/format.h>

#include <algorithm>

namespace content {

namespace {

constexpr int LEVELS = 3;

// The entries are borrowed from the array, so they may only be used as long as the row lives.
std::vector<json_t*> listOf(json_t* object, const char* key)
{
    std::vector<json_t*> entries;
    json_t* array = json_object_get(object, key);
    for (size_t index = 0; index < json_array_size(array); ++index)
        entries.push_back(json_array_get(array, index));
    return entries;
}

long long numberOf(json_t* object, const char* key)
{
    return json_integer_value(json_object_get(object, key));
}

// A piece without steps is plain road.
bool hasGround(json_t* part, long long block)
{
    const auto steps = listOf(part, "steps");
    return steps.empty() || std::ranges::any_of(steps, [block](json_t* step) {
        const char* type = json_string_value(json_object_get(step, "type"));
        const long long inStep = block - numberOf(step, "column");
        // A step in column 4 with a width of 3 carries blocks 4, 5 and 6. One of another type than
        // normal is no ground, while one without a type counts as normal.
        return (!type || std::string_view(type) == "normal") && inStep >= 0 && inStep < numberOf(step, "width");
    });
}

void checkSteps(const SourceRow& row)
{
    for (json_t* step : listOf(row.value.get(), "steps")) {
        if (numberOf(step, "level") < 0 || numberOf(step, "level") >= LEVELS)
            row.fail("a step's level is 0, 1 or 2", "steps");
    }
    if (!hasGround(row.value.get(), 0))
        row.fail("a piece begins with a normal step in column 0", "steps");
}

void checkSafetyZones(const SourceRow& row)
{
    const auto zones = listOf(row.value.get(), "safety_zones");
    // Has to be asked for itself, as the loop below would pass a piece without zones.
    if (zones.empty())
        row.fail("without a safety zone the road can't go flat, so no enemy would act");
    for (json_t* zone : zones) {
        const long long left = numberOf(zone, "column");
        // A zone without a width still covers its own column. One in column 5 with a width of 2
        // needs ground in 5 and 6.
        for (long long block = left; block < left + std::max(numberOf(zone, "width"), 1LL); ++block) {
            if (!hasGround(row.value.get(), block))
                row.fail("a safety zone lies over a hole, in column " + std::to_string(block), "safety_zones");
        }
    }
}

// At a place that there isn't, the game stops reading the piece.
void checkPlaces(const SourceRow& row, const char* field, json_t* owner, const char* list, const char* key, int places)
{
    for (json_t* thing : listOf(owner, list)) {
        // With 3 places, 0 to 2 are allowed. A thing that leaves the key out reads as 0 and
        // passes.
        if (numberOf(thing, key) < 0 || numberOf(thing, key) >= places)
            row.fail(fmt::format("\"{}\" takes a {} from 0 to {}", field, key, places - 1), field);
    }
}

void checkSpheres(const SourceRow& row)
{
    for (json_t* group : listOf(row.value.get(), "sphere_groups")) {
        const auto columnOf = [](json_t* sphere) { return numberOf(sphere, "column"); };
        const auto spheres = listOf(group, "positions");
        if (spheres.empty())
            row.fail("a group needs spheres", "sphere_groups");
        // Spheres may share a column, as equal neighbours still count as sorted.
        if (!std::ranges::is_sorted(spheres, {}, columnOf))
            row.fail("a group lists its spheres from left to right", "sphere_groups");
        checkPlaces(row, "sphere_groups", group, "positions", "row", korvan::BikeMapSphereGroup::ROWS);
    }
}

void checkSlots(const SourceRow& row)
{
    using korvan::StagePartsMaster;
    // Treasure boxes have the same slots as items; only traps have a number of their own. The
    // first entry spells out std::pair, which gives the others their type.
    for (const auto& [field, slots] : { std::pair("items", StagePartsMaster::ITEM_SLOTS),
             { "treasure_box_items", StagePartsMaster::ITEM_SLOTS }, { "traps", StagePartsMaster::TRAP_SLOTS } })
        checkPlaces(row, field, row.value.get(), field, "slot", slots);
}

}

void checkRoad(const SourceTable& stageParts)
{
    for (const auto& [id, row] : stageParts) {
        checkSteps(row);
        checkSafetyZones(row);
        checkSpheres(row);
        checkSlots(row);
    }
}

}
