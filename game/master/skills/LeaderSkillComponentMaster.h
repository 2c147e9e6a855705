#pragma once

#include "game/master/Vocabulary.h"
#include "game/master/skills/conditions/LeaderSkillConditionMaster.h"
#include "game/master/skills/vocabulary/SkillUtil.h"

#include <limits>

namespace korvan {

// The quantity that must lie between the trigger's minimum and maximum.
enum class LeaderSkillTriggerType { NONE, HP, CHAIN, COMBO, NO_CHAIN };

inline constexpr Word<LeaderSkillTriggerType> LEADER_SKILL_TRIGGERS[] = {
    { "hp", LeaderSkillTriggerType::HP },
    { "chain", LeaderSkillTriggerType::CHAIN },
    { "combo", LeaderSkillTriggerType::COMBO },
    { "no_chain", LeaderSkillTriggerType::NO_CHAIN },
};

// One effect of a leader skill. Races and conditions that name no row are left out of its lists.
class LeaderSkillComponentMaster
    : public JsonRow<LeaderSkillComponentMaster, MasterTypes::TYPE_LEADER_SKILL_COMPONENT> {
public:
    explicit LeaderSkillComponentMaster(Source source);

    // The effects of a leader-skill row of the older form, which describes one effect, or a fixed pair, itself.
    static std::vector<std::shared_ptr<LeaderSkillComponentMaster>> fromSingleEffectRow(const Source& row);

    // Whether the older form had that type, either alone or as one of its pairs. No component has a pair's.
    static bool standsAlone(LeaderSkillType type);
    static bool isPair(LeaderSkillType type);

    LeaderSkillType getType() const { return type; }
    void setType(LeaderSkillType newType) { type = newType; }
    float getValue() const { return value; }
    void setValue(float newValue) { value = newValue; }
    const std::vector<float>& getSubValueList() const { return subValues; }
    const std::vector<std::string>& getSubValueStringList() const { return subValueStrings; }
    const std::vector<Element>& getTargetElementList() const { return elements; }
    const std::vector<std::string>& getTargetRaceIdList() const { return raceIds; }
    auto getTargetRaceList() const { return getEach<RaceMaster>(raceIds); }
    LeaderSkillTriggerType getTriggerType() const { return triggerType; }
    void setTriggerType(LeaderSkillTriggerType newType) { triggerType = newType; }
    float getTriggerMin() const { return triggerMin; }
    void setTriggerMin(float limit) { triggerMin = limit; }
    float getTriggerMax() const { return triggerMax; }
    void setTriggerMax(float limit) { triggerMax = limit; }
    const auto& getLeaderSkillConditionMasterList() const { return conditions; }
    LeaderSkillConditionOffType getLeaderSkillConditionOffType() const { return conditionOffType; }

private:
    LeaderSkillType type;
    float value;
    std::vector<float> subValues;
    std::vector<std::string> subValueStrings;
    std::vector<Element> elements;
    std::vector<std::string> raceIds;
    LeaderSkillTriggerType triggerType;
    float triggerMin = std::numeric_limits<float>::min(); // just above 0, so a quantity of 0 doesn't trigger
    float triggerMax = std::numeric_limits<float>::max();
    std::vector<std::shared_ptr<LeaderSkillConditionMaster>> conditions;
    LeaderSkillConditionOffType conditionOffType;
};

}
