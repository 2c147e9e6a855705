/*
 * Simulates an emitter's particles and draws each one as a tinted, turned square. `update` drops
 * those whose life ends, moves the rest and then lets `emit` add new ones, while `draw` only reads
 * the result. What differs between particles is picked once, in `makeParticle`. Positions count
 * from where the emitter stood at the particle's birth, so those already flying don't follow when
 * it moves.
 */
#include "engine/particles/ParticleSystem.h"

#include "engine/graphics/Renderer.h"

#include <numbers>

namespace engine {

namespace {

constexpr float RADIANS_PER_DEGREE = std::numbers::pi_v<float> / 180;

Point direction(float radians)
{
    return { std::cos(radians), std::sin(radians) };
}

uint8_t toByte(float share)
{
    // Variance can push a share out of range, hence the clamp. The fraction is cut off: 0.5
    // becomes 127.
    return static_cast<uint8_t>(std::clamp(share, 0.f, 1.f) * 255);
}

}

Ref<ParticleSystem> ParticleSystem::create(const std::string& path, bool isSteppedByOwner)
{
    auto system = make<ParticleSystem>();
    // When the owner steps it, `onEnter` schedules nothing and the owner has to call `update`.
    system->playsByItself = !isSteppedByOwner;
    return system->initWithFile(path) ? system : nullptr;
}

bool ParticleSystem::initWithFile(const std::string& path)
{
    auto loaded = ParticleDefinition::load(path);
    if (!loaded)
        return false;

    // No two emitters alike, yet every run of a test the same.
    static std::mt19937 seeds;
    random.seed(seeds());
    definition = std::move(*loaded);
    setBlend(definition.blend);
    restart();
    return true;
}

void ParticleSystem::onEnter()
{
    Node::onEnter();
    if (playsByItself)
        scheduleUpdate();
}

void ParticleSystem::restart()
{
    particles.clear();
    elapsed = 0;
    particlesDue = 0;
    // Before a definition is loaded the count is 0, which also keeps `emit` from dividing by a
    // lifespan of 0.
    emitting = definition.maxParticles > 0;
}

void ParticleSystem::update(float seconds)
{
    // Looks ahead by this step, so that `age / life` stays below 1 for all that are moved and
    // drawn.
    std::erase_if(particles, [seconds](const Particle& particle) { return particle.age + seconds >= particle.life; });
    for (Particle& particle : particles)
        move(particle, seconds);
    if (emitting)
        emit(seconds);
}

// At the rate that keeps the greatest number alive.
void ParticleSystem::emit(float seconds)
{
    auto most = static_cast<float>(definition.maxParticles);
    // With 100 particles of 2 seconds, a step of 0.1 s makes 5 due, and fractions carry over. The
    // cap is the room that is left, so a long step can't exceed the greatest number.
    particlesDue = std::min(particlesDue + seconds * most / definition.life.middle, most - particles.size());
    // A move by no time gives an orbiting particle its first position, which comes from its angle
    // and radius.
    for (; particlesDue >= 1; --particlesDue)
        move(particles.emplace_back(makeParticle()), 0);

    elapsed += seconds;
    // Checked after emitting, so even a duration of 0 gets one step.
    emitting = definition.duration < 0 || elapsed < definition.duration;
}

ParticleSystem::Particle ParticleSystem::makeParticle()
{
    // Keeps `age / life` from dividing by zero when the variance reaches the whole lifespan.
    constexpr float SHORTEST_LIFE = 0.001f;
    float radians = pick(definition.angle) * RADIANS_PER_DEGREE;
    // The initializers run in the order written, so reordering the picks changes what a given seed
    // produces.
    Particle particle{
        .life = std::max(pick(definition.life), SHORTEST_LIFE),
        .birthplace = getPosition(),
        .position = { pick({ 0, definition.sourceVariance.x }), pick({ 0, definition.sourceVariance.y }) },
        .velocity = direction(radians) * pick(definition.speed),
        .radialAcceleration = pick(definition.radialAcceleration),
        .tangentialAcceleration = pick(definition.tangentialAcceleration),
        .radians = radians,
        .radiansPerSecond = pick(definition.degreesPerSecond) * RADIANS_PER_DEGREE,
        .radius = pickLength(definition.startRadius, definition.endRadius),
        .size = pickLength(definition.startSize, definition.endSize),
        .spin = { pick(definition.startSpin), pick(definition.endSpin) },
    };
    for (size_t channel = 0; channel < particle.color.size(); ++channel)
        particle.color[channel] = { pick(definition.startColor[channel]), pick(definition.endColor[channel]) };
    return particle;
}

void ParticleSystem::move(Particle& particle, float seconds) const
{
    particle.age += seconds;
    if (definition.motion == ParticleDefinition::Motion::Orbit) {
        // The position follows from angle and radius alone; velocity, gravity and the source
        // variance have no effect in this motion.
        particle.radians += particle.radiansPerSecond * seconds;
        particle.position = direction(particle.radians) * particle.radius.at(particle.age / particle.life);
        return;
    }

    float distance = particle.position.length();
    // At the very centre no direction is outward, and only gravity is left to act.
    Point outward = distance > 0 ? particle.position / distance : Point();
    // A quarter turn counter-clockwise: outward (1, 0) gives (0, 1).
    Point around{ -outward.y, outward.x };
    Point acceleration =
        definition.gravity + outward * particle.radialAcceleration + around * particle.tangentialAcceleration;
    particle.velocity += acceleration * seconds;
    particle.position += particle.velocity * seconds;
}

float ParticleSystem::pick(ParticleDefinition::Spread spread)
{
    return spread.middle + spread.variance * std::uniform_real_distribution<float>(-1, 1)(random);
}

ParticleSystem::Ramp ParticleSystem::pickLength(ParticleDefinition::Spread start, ParticleDefinition::Spread end)
{
    float first = std::max(pick(start), 0.f);
    // The middle is tested before its variance is added, so an end that merely varies below 0 is
    // cut to 0 and doesn't fall back to the start.
    return { first, end.middle < 0 ? first : std::max(pick(end), 0.f) };
}

void ParticleSystem::draw(Renderer& renderer, const Transform& nodeToWorld, bool)
{
    Material material{ definition.texture, getProgram(), getBlend() };
    Rgba tint = getDisplayedTint();
    Transform parentToNode = getNodeToParentTransform().inverted();
    Point here = parentToNode.apply(getPosition());

    for (const Particle& particle : particles) {
        float progress = particle.age / particle.life;
        auto channel = [&](int index) { return toByte(particle.color[index].at(progress)); };
        Rgba color = modulate(Rgba{ channel(0), channel(1), channel(2), channel(3) }, tint);
        // One vector holds both turn and size: it is the square's lower edge, and a quarter turn
        // of it gives the other side.
        Point across = direction(-particle.spin.at(progress) * RADIANS_PER_DEGREE) * particle.size.at(progress);
        // The birthplace is a point in the parent, so it is brought into the node's space. Born at
        // x 100 with the emitter now at 130, unturned and unscaled, a particle is drawn 30 further
        // left.
        Point center = particle.position + parentToNode.apply(particle.birthplace) - here;
        Transform particleToNode{ across.x, across.y, -across.y, across.x, center.x, center.y };
        renderer.draw(material, Quad::covering({ -0.5, -0.5, 1, 1 }, { 0, 0, 1, 1 }, color),
            nodeToWorld * particleToNode, getGlobalZOrder());
    }
}

}
