#pragma once

#include "game/app/unitbox/MaterialBoxControlable.h"
#include "game/app/unitbox/MaterialBoxLayerBase.h"
#include "game/ui/scroll/VerticalScrollBar.h"

namespace korvan {

class MaterialUnit;

// A list of stacks that can be filtered, beside its scroll bar. It opens with the player's last choice.
class MaterialBoxControlLayer : public MaterialBoxLayerBase, public MaterialBoxControlable {
public:
    using Stacks = std::vector<std::shared_ptr<MaterialUnit>>;

    static void getRequiredContentAssets(AssetNames& files, const Stacks& stacks);
    // One unit for each stack that isn't empty.
    static Units getUnits(const Stacks& stacks);

    static engine::Ref<MaterialBoxControlLayer> create(
        const AssetToken& assets, FastScrollView* view, VerticalScrollBar* bar, const Stacks& stacks)
    {
        return engine::create<MaterialBoxControlLayer>(assets, view, bar, getUnits(stacks));
    }
    bool init(const AssetToken& assets, FastScrollView* view, VerticalScrollBar* bar, Units units);
    void onEnter() override;

    void controlBy(FilterTypes types) override;
    // Also scrolls to the top.
    void filterBy(const FilterTypes& types) override;

    // Among all stacks, shown or not.
    Unit findUnitByUnitMasterId(const std::string& id) const override;

private:
    void fitScrolling();

    Units allUnits;
    VerticalScrollBar* scrollBar = nullptr;
};

}
