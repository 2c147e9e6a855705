#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/ui/header/HeaderNode.h"

namespace korvan {

class Artifact;

// The picture of an artifact alone. Any tap closes it.
class ArtifactStatusFullScreenScene : public SceneBase {
public:
    enum Z { BACKGROUND_Z = 1, PAGE_Z, HEADER_Z };

    static engine::Ref<ArtifactStatusFullScreenScene> create(
        const AssetToken& token, const std::shared_ptr<Artifact>& artifact)
    {
        return engine::create<ArtifactStatusFullScreenScene>(token, artifact);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const std::shared_ptr<Artifact>& artifact);

    // The background and the header of both scenes about an artifact.
    static HeaderNode* addFrame(SceneBase& scene, const AssetToken& token);
};

}
