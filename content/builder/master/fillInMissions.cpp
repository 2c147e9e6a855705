/*
 * Writes the ids of all skills but normal attacks into the quest_mission rows of type
 * "unused_skill", changing their JSON in place although the sources are const. A row that has the
 * key keeps its value, even an empty one.
 */
#include "content/builder/master/fillInMissions.h"

#include "game/master/skills/SkillMaster.h"

namespace content {

void fillInMissions(const MasterSources& sources)
{
    std::vector<std::string> skillIds;
    for (const auto& [id, skill] : sources.getTable("skill")) {
        if (!korvan::SkillMaster::isNormalAttack(id))
            skillIds.push_back(id);
    }
    for (const auto& [id, mission] : sources.getTable("quest_mission")) {
        json_t* row = mission.value.get();
        if (korvan::json::text(json_object_get(row, "mission_type")) == "unused_skill"
            && !json_object_get(row, "mission_value_extra"))
            korvan::json::set(row, "mission_value_extra", skillIds);
    }
}

}
