/*
 * Makes the emitter its own follower in QAVBinding, and starts the following whenever it enters
 * the scene, after the emitter's own onEnter.
 */
#include "game/ui/animation/QAVBindParticleSystemQuad.h"

namespace korvan {

using namespace engine;

Ref<QAVBindParticleSystemQuad> QAVBindParticleSystemQuad::create(const std::string& path)
{
    auto node = make<QAVBindParticleSystemQuad>();
    return node->initWithFile(path) ? node : nullptr;
}

QAVBindParticleSystemQuad::QAVBindParticleSystemQuad()
    : QAVBinding(static_cast<Node&>(*this))
{
}

void QAVBindParticleSystemQuad::onEnter()
{
    ParticleSystem::onEnter();
    scheduleFollowing();
}

}
