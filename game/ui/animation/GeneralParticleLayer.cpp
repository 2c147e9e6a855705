/*
 * Adds particles at a steady rate and moves them across the screen. The two go by different
 * clocks: adding is a repeated action of the layer, while moving happens only in the owner's calls
 * of update. The batch must exist before resumeNewParticle, which asks it for its kinds.
 */
#include "game/ui/animation/GeneralParticleLayer.h"

#include "engine/actions/Actions.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {
constexpr int SPAWN_ACTION = 1;
// A scroll of 100 with a horizontal velocity of 1 shifts a particle by -10.
constexpr float DRIFT_PER_SCROLL = -0.1f;
}

Ref<GeneralParticleLayer> GeneralParticleLayer::create(const AssetToken& token, const std::string& sheet,
    const std::string& texture, const std::vector<std::string>& frameNames, int particlesPerSecond, Point velocity)
{
    return engine::create<GeneralParticleLayer>(token, sheet, texture, frameNames, particlesPerSecond, velocity);
}

bool GeneralParticleLayer::init(const AssetToken& token, const std::string& sheet, const std::string& texture,
    const std::vector<std::string>& frameNames, int rate, Point drift)
{
    particlesPerSecond = rate;
    velocity = drift;

    batchNode = engine::create<ParticleBatch>(token, sheet, texture, frameNames);
    if (!batchNode)
        return false;
    addChild(batchNode);
    resumeNewParticle();
    return true;
}

void GeneralParticleLayer::pauseNewParticle()
{
    stopActionByTag(SPAWN_ACTION);
}

void GeneralParticleLayer::resumeNewParticle()
{
    using namespace actions;
    // A rate of 0 can't be turned into an interval, and a second action beside a running one would
    // double the rate.
    if (!batchNode->hasKinds() || particlesPerSecond <= 0 || getActionByTag(SPAWN_ACTION))
        return;
    // 20 particles per second give 0.05 s.
    float interval = 1 / static_cast<float>(particlesPerSecond);
    runAction(forever(sequence({ call([this] { addNewParticle(); }), delay(interval) })), SPAWN_ACTION);
}

void GeneralParticleLayer::addNewParticle()
{
    // The action keeps running in the lightweight mode, so particles come again once the mode is
    // off.
    if (!UserSettings::isBattleLightweightMode())
        batchNode->addParticle(velocity.y < 0);
}

void GeneralParticleLayer::update(float seconds, float scroll)
{
    if (!UserSettings::isBattleLightweightMode())
        batchNode->keepParticlesIf([&](auto& particle) { return moveInsideBand(particle, seconds, scroll); });
}

// False, without moving it, when the particle would leave at the top or the bottom.
bool GeneralParticleLayer::moveInsideBand(ParticleBatch::Particle& particle, float seconds, float scroll) const
{
    Size screen = visibleSize();
    float maxFrameSize = batchNode->getLargestSide();
    float fall = particle.getWay(seconds);
    // Time moves a particle only vertically; sideways it goes by the scroll alone.
    Point position = particle.position + Point(scroll * DRIFT_PER_SCROLL * velocity.x, fall * velocity.y);
    // The band reaches beyond the screen by the largest frame side. With a height of 640 and a
    // side of 30, a particle goes at -30 or 670.
    if (position.y <= -maxFrameSize || position.y >= screen.height + maxFrameSize)
        return false;

    // One that drifts out on the left comes back on the right: at a width of 1136 and a side of
    // 30, -31 becomes 1135.
    if (position.x < -maxFrameSize)
        position.x += screen.width + maxFrameSize;
    particle.position = position;
    particle.spin(seconds);
    return true;
}

}
