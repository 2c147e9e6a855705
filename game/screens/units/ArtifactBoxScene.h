#pragma once

#include "game/ui/unitbox/ArtifactSceneBase.h"

namespace korvan {

// All artifacts of the player. A tap tells about one.
class ArtifactBoxScene : public ArtifactSceneBase {
public:
    static engine::Ref<ArtifactBoxScene> create(const AssetToken& token)
    {
        return engine::create<ArtifactBoxScene>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& assets);
};

}
