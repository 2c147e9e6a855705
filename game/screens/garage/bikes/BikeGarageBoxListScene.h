#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// All of the player's bikes in a list. The one that is chosen becomes the bike at hand.
class BikeGarageBoxListScene : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& token);
};

}
