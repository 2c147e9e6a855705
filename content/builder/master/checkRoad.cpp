#include "content/builder/master/checkRoad.h"

#include <jansson.h>

#include <algorithm>

namespace content {

namespace {

constexpr int LEVELS = 3;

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
    if (zones.empty())
        row.fail("without a safety zone the road can't go flat, so no enemy would act");
    for (json_t* zone : zones) {
        const long long left = numberOf(zone, "column");
        for (long long block = left; block < left + std::max(numberOf(zone, "width"), 1LL); ++block) {
            if (!hasGround(row.value.get(), block))
                row.fail("a safety zone lies over a hole, in column " + std::to_string(block), "safety_zones");
        }
    }
}

void checkSpheres(const SourceRow& row)
{
    for (json_t* group : listOf(row.value.get(), "sphere_groups")) {
        const auto columnOf = [](json_t* sphere) { return numberOf(sphere, "column"); };
        if (!std::ranges::is_sorted(listOf(group, "positions"), {}, columnOf))
            row.fail("a group lists its spheres from left to right", "sphere_groups");
    }
}

}

void checkRoad(const SourceTable& stageParts)
{
    for (const auto& [id, row] : stageParts) {
        checkSteps(row);
        checkSafetyZones(row);
        checkSpheres(row);
    }
}

}
