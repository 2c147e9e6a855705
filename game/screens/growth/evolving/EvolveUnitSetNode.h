#pragma once

#include "game/screens/growth/common/EvolutionRowNode.h"
#include "game/userdata/settings/UnitBoxSortType.h"

namespace korvan {

class EvolveUnit;

// A unit of the player's with what it takes to evolve.
class EvolveUnitSetNode : public EvolutionRowNode {
public:
    static void getRequiredAssets(AssetNames& files);
    explicit EvolveUnitSetNode(const AssetToken& token);

    void setUnit(const EvolveUnit& candidate);
    // Shows the value that the list is sorted by.
    void setSortType(UnitBoxSortType type);

private:
    UnitNode* thumbnail;
};

}
