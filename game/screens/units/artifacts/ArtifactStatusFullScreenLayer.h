#pragma once

#include "game/screens/units/artifacts/ArtifactPageLayer.h"

namespace korvan {

// The large picture of an artifact under its name.
class ArtifactStatusFullScreenLayer : public ArtifactPageLayer {
public:
    static engine::Ref<ArtifactStatusFullScreenLayer> create(const AssetToken& token, const Shown& artifact)
    {
        return engine::create<ArtifactStatusFullScreenLayer>(token, artifact);
    }
    bool init(const AssetToken& assets, const Shown& shown);
};

}
