#pragma once

#include "game/master/owned/UnitAbility.h"
#include "game/master/row/JsonFields.h"

#include <array>

namespace korvan {

// A party as the server has recorded it, so that it can be shown without its owner's boxes.
class RecordedParty {
public:
    enum Slot { LEADER, UNIT1, UNIT2, UNIT3, UNIT4, FRIEND, SLOT_COUNT };

    // An empty slot has no master id.
    struct Unit {
        std::string masterId;
        int level = 0;
        int skillLevel = 0;
        int abilityTotalLevel = 0;
        int limitBreakRank = 0;
        std::vector<std::shared_ptr<UnitAbility>> abilities;
    };

    const std::array<Unit, SLOT_COUNT>& getUnits() const { return units; }
    const std::string& getArtifact1() const { return artifacts[0]; }
    const std::string& getArtifact2() const { return artifacts[1]; }
    const std::string& getArtifact3() const { return artifacts[2]; }
    const std::vector<std::string>& getArtifacts() const { return artifacts; } // always three

protected:
    explicit RecordedParty(const JsonFields& record);

    // The object, with the party's keys added.
    JsonPtr withParty(JsonPtr record) const;

private:
    std::array<Unit, SLOT_COUNT> units;
    std::vector<std::string> artifacts;
};

}
