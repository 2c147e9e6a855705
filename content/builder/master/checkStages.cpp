/*
 * Checks that stages and fevers have one group of pieces for each level of the chain. Stages must
 * also fill every group, while fevers may leave some empty. All faults are gathered and thrown
 * together.
 */
#include "content/builder/master/checkStages.h"

#include "content/builder/source/Faults.h"
#include "game/master/row/JsonFields.h"
#include "game/master/stages/StagePool.h"

#include <fmt/format.h>

#include <algorithm>

namespace content {

namespace {

using korvan::JsonFields;

// Also guards the callers' arithmetic: with the right number of groups, the index of each tells
// its chain.
std::vector<JsonFields> groupsOf(const SourceRow& row)
{
    const auto groups = JsonFields(row.value).objects("groups");
    if (groups.size() != korvan::StagePool::LEVELS)
        row.fail(fmt::format(
                     "\"groups\" takes {} lists of pieces, one for each ten of the chain", korvan::StagePool::LEVELS),
            "groups");
    return groups;
}

// A fever may leave groups out, and then doesn't come at their chain.
void checkStage(const SourceRow& row)
{
    const auto groups = groupsOf(row);
    const auto empty = std::ranges::find_if(
        groups, [](const JsonFields& group) { return group.texts("stage_parts_master_ids").empty(); });
    // If the third group is the first empty one, its index 2 gives a chain of 20.
    if (empty != groups.end())
        row.fail(
            fmt::format("the road ends at a chain of {}, for want of pieces", (empty - groups.begin()) * 10), "groups");
}

}

void checkStages(const MasterSources& sources)
{
    Faults faults;
    for (const auto& [id, stage] : sources.getTable("stage"))
        faults.gather([&] { checkStage(stage); });
    // Only the number of groups matters here, so the result is dropped.
    for (const auto& [id, fever] : sources.getTable("stage_fever"))
        faults.gather([&] { groupsOf(fever); });
    faults.report();
}

}
