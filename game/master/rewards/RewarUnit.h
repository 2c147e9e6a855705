/*
 * Holds which unit a reward gives and at what levels; until the setters run, the id is empty and
 * both levels are 0.
 */
#pragma once

#include <string>

namespace korvan {

// A unit given as a reward.
class RewarUnit {
public:
    const std::string& getUnitMasterId() const { return unitMasterId; }
    void setUnitMasterId(std::string value) { unitMasterId = std::move(value); }
    int getLevel() const { return level; }
    void setLevel(int value) { level = value; }
    int getSkillLevel() const { return skillLevel; }
    void setSkillLevel(int value) { skillLevel = value; }

private:
    std::string unitMasterId;
    int level = 0;
    int skillLevel = 0;
};

}
