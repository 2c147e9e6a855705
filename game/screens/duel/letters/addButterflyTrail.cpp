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
    // The trail takes its place in the animation, which a wide display moves to the middle.
    const auto place = engine::Node::create();
    place->setPosition({ flight->getPosition().x, 0 });
    place->addChild(trail);
    return layer.add(place, z);
}

}
