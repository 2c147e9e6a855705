/*
 * Holds a leader skill's effects, resolved once on construction, so callers needn't know which
 * form the row has. Since `get` shares one object per id, the effects are shared as well.
 */
#pragma once

#include "game/master/row/SharedRow.h"
#include "game/master/skills/LeaderSkillComponentMaster.h"

namespace korvan {

// The lasting bonus that the leader of a deck lends to the whole party.
class LeaderSkillMaster : public SharedRow<JsonRow<LeaderSkillMaster, MasterTypes::TYPE_LEADER_SKILL>> {
public:
    using Components = std::vector<std::shared_ptr<LeaderSkillComponentMaster>>;

    explicit LeaderSkillMaster(Source source)
        : SharedRow(std::move(source))
        , components(getEach<LeaderSkillComponentMaster>(texts("leader_skill_component_list")))
    {
        // An empty component list marks the older form. `source` has been moved into the base by
        // now, hence `getSource`.
        if (components.empty())
            components = LeaderSkillComponentMaster::fromSingleEffectRow(getSource());
    }

    std::string getName() const { return text("name"); }
    std::string getDescription() const { return text("description"); }
    const Components& getLeaderSkillComponentList() const { return components; }

private:
    Components components;
};

}
