#pragma once

#include "game/screens/growth/common/GrowthTopScene.h"
#include "game/ui/unitbox/ControlableSceneBase.h"

namespace korvan {

class Unit2;

// The way to the abilities: the units that have one to wake or to raise.
class AbilityUnitSelectScene : public GrowthTopScene<ControlableSceneBase> {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& assets);

private:
    void addUnits(LayoutLoaderNode& layout);
    void onUnitPressed(const std::shared_ptr<Unit2>& unit);
};

}
