#pragma once

#include "game/app/unitbox/ControlableSceneBase.h"

namespace korvan {

class Unit2;
class UnitBoxControlLayer;

// The way to the abilities: the units that have one to wake or to raise. Those without the materials are veiled, but
// can be looked at.
class AbilityUnitSelectScene : public ControlableSceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& assets);
    void onEnter() override;

private:
    void addUnits(LayoutLoaderNode& layout);
    void onUnitPressed(const std::shared_ptr<Unit2>& unit);

    UnitBoxControlLayer* unitBoxLayer = nullptr;
    bool isBusy = false;
    bool shouldPlayVoice = true;
};

}
