/*
 * Ties an ability to its effects, its texts and the cost of raising it. The effects are looked up
 * once, when the row is made, because sums over them are frequent; the other relations are looked
 * up at each call.
 */
#pragma once

#include "game/master/abilities/AbilityDescriptionMaster.h"
#include "game/master/abilities/AbilityFunctionMaster.h"
#include "game/master/abilities/AbilityWakeupMaster.h"

#include <algorithm>

namespace korvan {

// A passive power of a unit, which the player raises level by level. No relation is ever null: what is missing is
// blank.
class AbilityMaster : public SharedRow<JsonRow<AbilityMaster, MasterTypes::TYPE_ABILITY>> {
public:
    using SharedRow::SharedRow;

    std::string getID() const { return text("id"); }
    int getMaxLevel() const { return integer("max_level"); }
    std::string getIconPath() const { return text("icon_path"); }
    std::string getAbilityWakeupMasterId() const { return text("ability_wakeup_master_id"); }
    std::string getAbilityDescriptionMasterId() const { return text("ability_description_master_id"); }
    std::vector<std::string> getAbilityFunctionMasterIdList() const { return texts("ability_function_master_id_list"); }
    auto getAbilityWakeupMaster() const { return AbilityWakeupMaster::get(getAbilityWakeupMasterId()); }
    auto getAbilityDescriptionMaster() const { return AbilityDescriptionMaster::get(getAbilityDescriptionMasterId()); }
    const auto& getAbilityFunctionMasterList() const { return functions; }

    int getExtraArtifactSlot(int level) const
    {
        // Each effect is cut to a whole number before it is added: two slot effects of 1.5 give 2,
        // not 3. Effects of other types, or without that level, add 0.
        int slots = 0;
        for (const auto& function : functions)
            slots += function->getExtraArtifactSlot(level);
        return slots;
    }

    // The first effect that changes a skill. Null for most abilities.
    std::shared_ptr<AbilityFunctionMaster> findSkillChange() const
    {
        // The order of the table's id list decides, so a second skill change in the same ability
        // is not found here.
        const auto found = std::ranges::find_if(functions, &AbilityFunctionMaster::changesSkill);
        return found == functions.end() ? nullptr : *found;
    }

private:
    // Keeps the order of the ids. The loops above use the entries without a null check, relying on
    // blank rows for unknown ids.
    std::vector<std::shared_ptr<AbilityFunctionMaster>> functions =
        getEach<AbilityFunctionMaster>(getAbilityFunctionMasterIdList());
};

}
