#pragma once

#include "game/ui/unitbox/OwnedUnitsScene.h"

namespace korvan {

// What the player owns, to look at: either finger on a thumbnail opens its details.
class UnitBoxScene : public OwnedUnitsScene {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& assets);

private:
    template <class Box>
    void showDetailsOf(Box& box);
};

}
