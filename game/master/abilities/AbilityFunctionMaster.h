#pragma once

#include "game/master/abilities/AbilityFunctionGrowthMaster.h"
#include "game/master/abilities/AbilityUtil.h"
#include "game/master/elements/ElementUtil.h"
#include "game/master/row/Relations.h"
#include "game/master/units/RaceMaster.h"

namespace korvan {

// One effect of an ability. An empty list of target elements or races means all of them.
class AbilityFunctionMaster : public JsonRow<AbilityFunctionMaster, MasterTypes::TYPE_ABILITY_FUNCTION> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    AbilityFunctionType getType() const { return type; }
    AbilityPeriodType getPeriodType() const { return AbilityUtil::convertToPeriodType(text("period_type")); }
    std::string getAbilityFunctionGrowthMasterId() const { return text("ability_function_growth_master_id"); }
    const auto& getAbilityFunctionGrowthMaster() const { return growth; }
    const std::vector<Element>& getTargetElementList() const { return elements; }
    const std::vector<std::string>& getTargetRaceMasterIdList() const { return raceIds; }
    auto getTargetRaceMasterList() const { return getEach<RaceMaster>(raceIds); }

    int getExtraArtifactSlot(int level) const
    {
        const auto* numbers = growth->findLevel(level);
        return numbers && type == AbilityFunctionType::ADD_ARTIFACT_SLOT ? static_cast<int>(numbers->getValue()) : 0;
    }

    // Whether it puts another skill, or leader skill, in the place of the unit's own.
    bool changesSkill() const
    {
        return type == AbilityFunctionType::CHANGE_SKILL || type == AbilityFunctionType::CHANGE_LEADER_SKILL;
    }
    // That skill; "" when the tables don't say.
    std::string getNewSkillId(int level) const
    {
        const auto* numbers = growth->findLevel(level);
        return numbers && !numbers->getSubValueStringList().empty() ? numbers->getSubValueStringList().front() : "";
    }

private:
    // Read once, as every ability sum of every unit walks them.
    AbilityFunctionType type = AbilityUtil::converttoAbilityFunctionType(text("type"));
    std::vector<Element> elements = ElementUtil::getElementsFromStrings(texts("target_element_list"));
    std::vector<std::string> raceIds = texts("target_race_master_id_list");
    std::shared_ptr<AbilityFunctionGrowthMaster> growth =
        AbilityFunctionGrowthMaster::get(getAbilityFunctionGrowthMasterId());
};

}
