#pragma once

#include "game/ui/unitbox/UnitBoxControlLayer.h"

namespace korvan {

// The player's units as materials. Veiled are those that would add nothing to the unit in EnhanceUnitSelection, that
// unit itself, and all that the player may not part with.
class EnhanceMaterialUnitBoxLayer : public UnitBoxControlLayer {
public:
    static engine::Ref<EnhanceMaterialUnitBoxLayer> create(const AssetToken& assets, FastScrollView* view)
    {
        return engine::create<EnhanceMaterialUnitBoxLayer>(assets, view);
    }
    bool init(const AssetToken& assets, FastScrollView* view);

private:
    void updateEachNodeVisibility(int index, UnitNode* node, const Unit& unit) override;
    bool shouldShowGrayout(int index, const Unit& unit) override;
};

}
