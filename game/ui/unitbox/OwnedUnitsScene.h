#pragma once

#include "game/ui/unitbox/ControlableSceneBase.h"

namespace korvan {

class MaterialBoxControlLayer;
class UnitBoxControlLayer;
struct ScreenFrame;

// A screen with all that the player owns: units on one tab, stacks of material on the other. The subclass says what a
// touch on them does.
class OwnedUnitsScene : public ControlableSceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);

protected:
    // The frame has the layout EnhanceBaseSelect.
    bool init(const AssetToken& assets, const ScreenFrame& frame, const char* captionKey);

    UnitBoxControlLayer* units = nullptr;
    MaterialBoxControlLayer* stacks = nullptr;
};

}
