/*
 * Descends through the JSON of every row in every table and holds each nested value's unit, level
 * and rank against the highest level that topLevelOfRank derives from the unit's max_level. Quests
 * get a second pass, because their supporter stands under keys of its own that the descent doesn't
 * read.
 */
#include "content/builder/master/checkUnitLevels.h"

#include "game/master/row/JsonFields.h"
#include "game/master/units/StatCurve.h"

#include <fmt/format.h>

namespace content {

using korvan::JsonFields;

namespace {

void checkLevel(const SourceRow& row, const SourceTable& units, const std::string& unitId, int level, int rank)
{
    const auto unit = units.find(unitId);
    // Every nested value comes through here, whether or not it names a unit, so an id without a
    // row in the table isn't a failure.
    if (unit == units.end())
        return;
    const int highest = korvan::topLevelOfRank(JsonFields(unit->second.value).integer("max_level"), rank);
    if (level > highest)
        row.fail(fmt::format("the unit \"{}\" ends at level {}", unitId, highest), unitId);
}

void checkWithin(const SourceRow& row, const SourceTable& units, json_t* value)
{
    // Arrays and objects are both entered, so a unit is found at whatever depth a table keeps it.
    for (json_t* element : korvan::json::items(value))
        checkWithin(row, units, element);
    for (auto [key, member] : korvan::json::members(value))
        checkWithin(row, units, member);
    const JsonFields unit(value);
    checkLevel(row, units, unit.text("unit_master_id"), unit.integer("level"), unit.integer("limit_break_rank"));
}

}

void checkUnitLevels(const MasterSources& sources)
{
    const SourceTable& units = sources.getTable("unit");
    for (const auto& [type, table] : sources.getTables()) {
        for (const auto& [id, row] : table)
            checkWithin(row, units, row.value.get());
    }
    for (const auto& [id, quest] : sources.getTable("quest")) {
        const JsonFields fields(quest.value);
        checkLevel(quest, units, fields.text("default_supporter_unit_id"),
            fields.integer("default_supporter_unit_level"), fields.integer("default_supporter_unit_limit_break_rank"));
    }
}

}
