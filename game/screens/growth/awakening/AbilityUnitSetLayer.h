#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/growth/awakening/AbilityStep.h"
#include "game/ui/grid/GridViewLayer.h"

namespace korvan {

// The abilities of a unit that can still rise.
class AbilityUnitSetLayer : public ListViewLayer<AbilityStep> {
public:
    using UnitCallback = std::function<void(std::shared_ptr<Unit2>)>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::shared_ptr<Unit2>& unit);

    // Fills the scroll view.
    bool init(const AssetToken& granted, FastScrollView* view, const std::shared_ptr<Unit2>& unit);

    void setOnWakeupPressed(std::function<void(AbilityStep)> callback) { onWakeupPressed = std::move(callback); }
    void setOnMaterialUnitPressed(UnitCallback callback) { onMaterialUnitPressed = std::move(callback); }
    void setOnLongUnitPressed(UnitCallback callback) { onLongUnitPressed = std::move(callback); }

    bool hasItems() const { return getItemCount() > 0; }
    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;
    float getItemHeight() override;

private:
    AssetToken token;
    std::function<void(AbilityStep)> onWakeupPressed;
    UnitCallback onMaterialUnitPressed;
    UnitCallback onLongUnitPressed;
};

}
