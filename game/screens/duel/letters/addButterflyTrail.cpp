#include "game/screens/duel/letters/addButterflyTrail.h"

#include "game/assets/assetPath.h"
#include "game/ui/animation/QAVBindParticleSystemQuad.h"

namespace korvan {

engine::Ref<engine::Node> addButterflyTrail(
    engine::Node& layer, int z, const AssetToken& token, engine::QAVNode* flight)
{
    const auto trail =
        QAVBindParticleSystemQuad::create(assetPath(token, Resources::Particle::DeathPartyButterflyEmitter1));
    if (!trail)
        return nullptr;
    trail->bind(flight, "butterfly");
    layer.addChild(trail, z);
    return trail;
}

}
