#pragma once

#include "game/ui/unitbox/MaterialBoxControlLayer.h"

namespace korvan {

// The player's stacks as materials. Veiled are those that would add nothing to the unit in EnhanceUnitSelection.
class EnhanceMaterialBoxLayer : public MaterialBoxControlLayer {
public:
    static engine::Ref<EnhanceMaterialBoxLayer> create(const AssetToken& assets, FastScrollView* view)
    {
        return engine::create<EnhanceMaterialBoxLayer>(assets, view);
    }
    bool init(const AssetToken& assets, FastScrollView* view);

private:
    bool shouldShowGrayout(const Unit& unit) override;
    // Whether one more piece would bring the unit to its highest level.
    bool isNextEnhanceOverflow(const Unit& unit) override;
};

}
