#pragma once

#include "game/screens/growth/common/GrowthTopScene.h"
#include "game/screens/growth/evolving/SortableSceneBase.h"

namespace korvan {

class LayoutLoaderNode;
class Unit2;
class UnitBoxLayer;

// The way into multi-evolving: the units that may choose between several next forms.
class MultiEvolveTopScene : public GrowthTopScene<SortableSceneBase> {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& assets);
    void onEnter() override;

private:
    void addUnits(LayoutLoaderNode& layout);
    void onUnitPressed(const std::shared_ptr<Unit2>& unit);

    UnitBoxLayer* unitBoxLayer = nullptr;
};

}
