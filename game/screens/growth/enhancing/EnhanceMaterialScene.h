#pragma once

#include "game/ui/unitbox/ControlableSceneBase.h"

namespace korvan {

class EnhanceBaseUnitLayer;
class EnhanceMaterialBoxLayer;
class EnhanceMaterialUnitBoxLayer;

// The choice of up to ten materials, under what they would make of the unit. Only OK takes the choice over.
class EnhanceMaterialScene : public ControlableSceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& assets);

    bool shouldStartTutorial() override;
    void startTutorial() override;

private:
    void addUnitBox();
    void addMaterialBox();
    void setListsEnabled(bool enable);
    void takeOverChoice();
    void openTab(Tab tab);
    void onUnitPressed();
    void renew();
    void onOkPressed();
    void onClearPressed();
    void pointAtMaterial();

    engine::Ref<LayoutLoaderNode> layout;
    EnhanceBaseUnitLayer* baseUnitLayer = nullptr;
    EnhanceMaterialUnitBoxLayer* unitBoxLayer = nullptr;
    EnhanceMaterialBoxLayer* materialBoxLayer = nullptr;
    bool isLeaving = false;
};

}
