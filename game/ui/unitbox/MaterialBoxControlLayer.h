#pragma once

#include "game/ui/unitbox/ControlableUnitGrid.h"
#include "game/ui/unitbox/MaterialBoxControlable.h"
#include "game/ui/unitbox/MaterialBoxLayerBase.h"

namespace korvan {

class MaterialUnit;

// A list of stacks that can be filtered. It opens with the player's last choice.
class MaterialBoxControlLayer : public ControlableUnitGrid<MaterialBoxLayerBase, MaterialBoxControlable> {
public:
    using Stacks = std::vector<std::shared_ptr<MaterialUnit>>;

    static void getRequiredContentAssets(AssetNames& files, const Stacks& stacks);
    // One unit for each stack that isn't empty.
    static Units getUnits(const Stacks& stacks);

    static engine::Ref<MaterialBoxControlLayer> create(
        const AssetToken& assets, FastScrollView* view, const Stacks& stacks)
    {
        return engine::create<MaterialBoxControlLayer>(assets, view, getUnits(stacks));
    }
    bool init(const AssetToken& assets, FastScrollView* view, Units units);

protected:
    void readAgain() override { showAgain(); }
    void showChoice() override;
};

}
