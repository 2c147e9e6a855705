#pragma once

#include "game/base/Json.h"
#include "game/master/abilities/AbilityMaster.h"

namespace korvan {

// One ability slot of an owned unit: which ability, and how far it has been raised.
class UnitAbility {
public:
    explicit UnitAbility(std::string abilityMasterId = "", int level = 1);
    explicit UnitAbility(json_t* slot);
    static std::shared_ptr<UnitAbility> create(json_t* slot) { return std::make_shared<UnitAbility>(slot); }

    JsonPtr toJson() const;

    const std::string& getAbilityMasterId() const { return abilityMasterId; }
    int getLevel() const { return level; }
    void setLevel(int value) { level = value; }
    int getExtraArtifactSlot() const { return master->getExtraArtifactSlot(level); }

    // The master is the one that the slot was built with, whatever id is set later.
    const RowOrBlank<AbilityMaster>& getAbilityMaster() const { return master; }
    void setAbilityMasterId(std::string id) { abilityMasterId = std::move(id); }

private:
    std::string abilityMasterId;
    int level;
    RowOrBlank<AbilityMaster> master;
};

}
