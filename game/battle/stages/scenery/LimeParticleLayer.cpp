/*
 * Carries specks along on two inputs: time moves them up or down, the ride's distance sideways.
 * init runs execute over a whole crossing to fill the screen, so interval, direction and mode have
 * to be set before that call. Later calls go on from the elapsed time that the last one left.
 */
#include "game/battle/stages/scenery/LimeParticleLayer.h"

#include "engine/scene/View.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

bool LimeParticleLayer::init(const AssetToken& token, const std::string& sheet, const std::string& texture,
    const std::vector<std::string>& frameNames, float warmUp, float secondsApart, bool falls)
{
    if (!ParticleBatch::init(token, sheet, texture, frameNames) || !hasKinds())
        return false;

    interval = secondsApart;
    fallEnabled = falls;
    isLightweight = UserSettings::isBattleLightweightMode();
    execute(std::floor(visibleSize().height / POINTS_PER_SECOND), warmUp);
    return true;
}

void LimeParticleLayer::execute(float seconds, float density)
{
    if (isLightweight)
        return;

    float due = seconds * density + elapsed;
    if (due < interval) {
        elapsed = due;
        return verticalSlide(seconds);
    }
    // interval must be above 0, or this never ends. Sliding between additions spreads the
    // particles out: at density 1, interval 0.1 and elapsed 0.04, 0.25 seconds give slides of
    // 0.06, 0.1 and 0.09.
    for (; due >= interval; due -= interval) {
        addParticle(fallEnabled);
        verticalSlide(interval - std::exchange(elapsed, 0));
    }
    elapsed = due;
    verticalSlide(due);
}

void LimeParticleLayer::verticalSlide(float seconds)
{
    // A margin, so that no speck is dropped as soon as its centre crosses the edge.
    const float radius = getLargestSide() / 2;
    const float top = visibleSize().height + radius;
    keepParticlesIf([&](Particle& particle) {
        particle.position.y += particle.getWay(fallEnabled ? -seconds : seconds);
        particle.spin(seconds);
        return fallEnabled ? particle.position.y >= -radius : particle.position.y <= top;
    });
}

void LimeParticleLayer::horizontalSlide(float distance)
{
    // On a screen 800 wide with a radius of 10, x = -12 comes back at 798.
    const float radius = getLargestSide() / 2;
    const float wayRound = visibleSize().width + radius;
    for (Particle& particle : getParticles()) {
        const float x = particle.position.x - distance;
        particle.position.x = x < -radius ? x + wayRound : x;
    }
}

}
