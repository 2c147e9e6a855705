#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/grid/GridViewLayer.h"

namespace korvan {

class MultiEvolveUnit;
class Unit2;

// The forms that the unit in MultiEvolveUnitSelection may choose from.
class MultiEvolveUnitSetLayer : public ListViewLayer<std::shared_ptr<MultiEvolveUnit>> {
public:
    using Unit = std::shared_ptr<Unit2>;
    using UnitCallback = std::function<void(Unit)>;
    using FormCallback = std::function<void(std::shared_ptr<MultiEvolveUnit>)>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Unit& evolving);

    // Fills the scroll view.
    bool init(const AssetToken& granted, FastScrollView* view);

    void setOnMultiEvolveUnitPressed(FormCallback callback) { onMultiEvolveUnitPressed = std::move(callback); }
    void setOnMaterialUnitPressed(UnitCallback callback) { onMaterialUnitPressed = std::move(callback); }
    void setOnLongUnitPressed(UnitCallback callback) { onLongUnitPressed = std::move(callback); }

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;
    float getItemHeight() override;

private:
    Unit findMaterial(int index, int material) const;

    AssetToken token;
    FormCallback onMultiEvolveUnitPressed;
    UnitCallback onMaterialUnitPressed;
    UnitCallback onLongUnitPressed;
};

}
