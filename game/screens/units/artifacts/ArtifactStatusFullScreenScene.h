/*
 * Declares a scene that is made from an asset token and a shared artifact, fills itself in init,
 * and names the assets it needs through a static method.
 */
#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class Artifact;

// The picture of an artifact alone. Any tap closes it.
class ArtifactStatusFullScreenScene : public SceneBase {
public:
    static engine::Ref<ArtifactStatusFullScreenScene> create(
        const AssetToken& token, const std::shared_ptr<Artifact>& artifact)
    {
        return engine::create<ArtifactStatusFullScreenScene>(token, artifact);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const std::shared_ptr<Artifact>& artifact);
};

}
