#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

class UnitMaster;

// A special unit that a quest may drop, at a rate that a campaign can raise.
class SpecialRewardUnitMaster : public JsonRow<SpecialRewardUnitMaster, MasterTypes::TYPE_SPECIAL_REWARD_UNIT> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getMasterId() const { return text("master_id"); }
    int getLevel() const { return integer("level"); }
    int getSkillLevel() const { return integer("skill_level"); }

    // Null when the id names no unit.
    std::shared_ptr<UnitMaster> getUnitMaster() const;

    // The rate in force now.
    int getAvailableDropRate() const;
};

}
