#pragma once

#include "game/assets/AssetToken.h"

namespace engine {
class Node;
}

namespace korvan {

class BikeActionLayer;
class BikeBackgroundLayer;
class QuestMaster;

// The place of a quest rolling by, with nothing on its flat road. A place whose pictures are missing stays black.
class RollingStage {
public:
    static void getRequiredContentAssets(AssetNames& files, const QuestMaster& quest);

    // It lies in the scene at z 1 and 2, and its road at `roadZ`.
    RollingStage(const AssetToken& token, const QuestMaster& quest, engine::Node& scene, int roadZ);

    void roll(float seconds);

private:
    // Of the scene's children. Any may be null.
    BikeActionLayer* road = nullptr;
    BikeBackgroundLayer* background = nullptr;
    BikeBackgroundLayer* nearBackground = nullptr;
};

}
