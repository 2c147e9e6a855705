#pragma once

#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

// A unit's stat in a run: the leader also has that of every artifact.
inline float partyStat(
    const BikeUnit& unit, int (Unit2::*ofUnit)() const, const BikeAfs& afs, int (Artifact::*ofArtifact)() const)
{
    auto stat = static_cast<float>((*unit.getUnit().*ofUnit)());
    if (unit.isLeader()) {
        for (const auto& af : afs)
            stat += static_cast<float>((*af->getAf().*ofArtifact)());
    }
    return stat;
}

}
