#pragma once

#include "engine/particles/ParticleDefinition.h"
#include "engine/scene/Node.h"

#include <random>

namespace engine {

// An emitter of particles, which runs by itself while it is on the stage. Its colour and opacity tint them all.
// Particles stay behind when the emitter moves, but go along with its parent.
class ParticleSystem : public Node {
public:
    // Null when the file or its picture is missing or damaged. An owner that steps it calls `update`.
    static Ref<ParticleSystem> create(const std::string& path, bool isSteppedByOwner = false);

    bool initWithFile(const std::string& path);

    // The living particles live on.
    void stop() { emitting = false; }
    // Begins anew, without particles.
    void restart();

    int getParticleCount() const { return static_cast<int>(particles.size()); }

    void onEnter() override;
    void update(float seconds) override;
    void draw(Renderer& renderer, const Transform& nodeToWorld, bool moved) override;

private:
    // A value that passes evenly from its start to its end over a particle's life.
    struct Ramp {
        float start = 0;
        float end = 0;

        float at(float progress) const { return start + (end - start) * progress; }
    };

    struct Particle {
        float age = 0;
        float life = 0;
        Point birthplace; // where the emitter stood in its parent
        Point position;
        Point velocity;
        float radialAcceleration = 0;
        float tangentialAcceleration = 0;
        float radians = 0;
        float radiansPerSecond = 0;
        Ramp radius;
        Ramp size;
        Ramp spin;
        std::array<Ramp, 4> color;
    };

    void emit(float seconds);
    Particle makeParticle();
    void move(Particle& particle, float seconds) const;
    float pick(ParticleDefinition::Spread spread);
    Ramp pickLength(ParticleDefinition::Spread start, ParticleDefinition::Spread end);

    ParticleDefinition definition;
    std::vector<Particle> particles;
    std::minstd_rand random;
    float elapsed = 0;
    float particlesDue = 0;
    bool emitting = false;
    bool playsByItself = true;
};

}
