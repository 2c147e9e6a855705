/*
 * Follows the chains of multi skills that start at the units, then compares each skill with the
 * one after it. A fault is gathered where a skill has no component for others but its next one
 * does; the opposite order is fine.
 */
#include "content/builder/master/checkMultiSkills.h"

#include "content/builder/source/Faults.h"
#include "game/master/row/JsonFields.h"

#include <algorithm>
#include <set>

namespace content {

using korvan::JsonFields;

namespace {

// One component with is_multi_skill is enough.
bool reachesOthers(const SourceRow& skill, const SourceTable& components)
{
    const auto ids = JsonFields(skill.value).texts("skill_component_master_id_list");
    return std::ranges::any_of(
        ids, [&](const std::string& id) { return JsonFields(components.at(id).value).flag("is_multi_skill"); });
}

// What the leaders use in rooms, one after the other.
std::set<std::string> findMultiSkills(const MasterSources& sources)
{
    const SourceTable& skills = sources.getTable("skill");
    std::set<std::string> found;
    for (const auto& [id, unit] : sources.getTable("unit")) {
        std::string step = JsonFields(unit.value).text("multi_skill_master_id");
        // insert() refuses a skill that was found before, which ends a chain that loops (A, B, A
        // stops at the second A) and one that joins another unit's chain.
        while (!step.empty() && found.insert(step).second)
            step = JsonFields(skills.at(step).value).text("next_skill_master_id");
    }
    return found;
}

}

void checkMultiSkills(const MasterSources& sources)
{
    const SourceTable& skills = sources.getTable("skill");
    const SourceTable& components = sources.getTable("skill_component");
    Faults faults;
    for (const std::string& id : findMultiSkills(sources)) {
        const SourceRow& skill = skills.at(id);
        // The last skill of a chain finds no next row and passes.
        const auto next = skills.find(JsonFields(skill.value).text("next_skill_master_id"));
        if (next != skills.end() && !reachesOthers(skill, components) && reachesOthers(next->second, components))
            faults.gather([&] {
                skill.fail("the other riders of a room don't hear of this skill, and so miss its next one",
                    "next_skill_master_id");
            });
    }
    faults.report();
}

}
