#pragma once

#include "game/app/unitbox/ControlableSceneBase.h"

namespace korvan {

// What the player owns: units on one tab, stacks of material on the other. Either finger on a thumbnail opens its
// details.
class UnitBoxScene : public ControlableSceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& assets);

private:
    void addUnitBox();
    void addMaterialBox();
    template <class Box>
    void showDetailsOf(Box& box);
};

}
