#pragma once

#include "game/screens/growth/common/EvolutionRowNode.h"

namespace korvan {

class MultiEvolveUnit;

// One of the forms that a unit may choose, with what it takes.
class MultiEvolveUnitSetNode : public EvolutionRowNode {
public:
    static void getRequiredAssets(AssetNames& files);
    explicit MultiEvolveUnitSetNode(const AssetToken& token);

    void setUnit(const MultiEvolveUnit& candidate);

private:
    UnitNode* thumbnail;
};

}
