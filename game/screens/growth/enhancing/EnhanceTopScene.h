#pragma once

#include "game/app/unitbox/ControlableSceneBase.h"

namespace korvan {

class MaterialBoxControlLayer;
class Unit2;
class UnitBoxControlLayer;

// The choice of the unit to enhance. The player's materials can be looked at, too.
class EnhanceTopScene : public ControlableSceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& assets);
    void onEnter() override;

    bool shouldStartTutorial() override;
    void startTutorial() override;

private:
    void addUnitBox();
    void addMaterialBox();
    void onUnitPressed(const std::shared_ptr<Unit2>& unit);

    UnitBoxControlLayer* units = nullptr;
    bool isUnitPressed = false;
    bool shouldPlayVoice = true;
};

}
