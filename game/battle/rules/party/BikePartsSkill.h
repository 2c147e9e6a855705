#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/master/bikes/BikePartsSkillMaster.h"

namespace korvan {

// The skill of a bike part in a run: whom it aims at, whether its conditions hold, and how often it may still run.
class BikePartsSkill {
public:
    explicit BikePartsSkill(std::shared_ptr<BikePartsSkillMaster> master);

    const std::shared_ptr<BikePartsSkillMaster>& getBikePartsSkillMaster() const { return master; }
    int getRestCount() const { return restCount; }
    void setRestCount(int value) { restCount = value; }
    int getIsExecuted() const { return isExecuted; }
    void setIsExecuted(int value) { isExecuted = value; }

    // Takes one use, and returns how many are left.
    int updateRestCount();

    bool targets(
        Element element, const std::vector<Element>& subElements, const std::vector<std::string>& raceIds) const;
    bool targets(const std::shared_ptr<BikeUnit>& unit) const;
    bool targets(const std::shared_ptr<BikeEnemy>& enemy) const;

    // A "rate" condition draws anew each time, and not from the battle's generator.
    bool canExecuteByBikePartsSkillConditions() const;
    bool canExecuteByBikePartsSkillCondition(const std::shared_ptr<BikePartsSkillConditionMaster>& condition) const;
    bool compareBikePartsSkillConditionValue(float actual, float wanted,
        BikePartsSkillConditionValueCompareType comparison, BikePartsSkillConditionOffType offType) const;

private:
    std::shared_ptr<BikePartsSkillMaster> master;
    int restCount;
    int isExecuted = 0;
};

}
