#pragma once

#include "engine/graphics/SpriteFrame.h"
#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// Pictures of a few kinds that cross the screen vertically. Later kinds are faster. Its user says when one appears and
// how they move. There are hundreds, so they are records instead of nodes; and since they only add light, their order
// doesn't matter.
class ParticleBatch : public engine::Node {
public:
    static constexpr float POINTS_PER_SECOND = 30; // of the first kind

    struct Particle {
        engine::Point position;
        float rotation = 0;
        int kind = 0;

        float getWay(float seconds) const { return seconds * POINTS_PER_SECOND * static_cast<float>(kind + 1); }
        void spin(float seconds);
    };

    // The paths are asset names; each listed frame that the sheet has is a kind. False without the texture.
    bool init(const AssetToken& token, const std::string& sheet, const std::string& textureName,
        const std::vector<std::string>& frameNames);

    bool hasKinds() const { return !kinds.empty(); }
    float getLargestSide() const { return largestSide; }

    // The oldest first.
    std::vector<Particle>& getParticles() { return particles; }

    // One of a random kind, somewhere just beyond the top or the bottom edge.
    void addParticle(bool atTheTop);

    // `move` gets each particle and says whether it stays.
    template <class Move>
    void keepParticlesIf(Move move)
    {
        size_t kept = 0;
        for (Particle& particle : particles) {
            if (move(particle))
                particles[kept++] = particle;
        }
        particles.resize(kept);
    }

    void draw(engine::Renderer& renderer, const engine::Transform& nodeToWorld, bool moved) override;

private:
    struct Kind {
        engine::Quad quad; // around its middle
        float height;
    };

    engine::Ref<engine::Texture> texture;
    std::vector<Kind> kinds;
    std::vector<Particle> particles;
    float largestSide = 0;
};

}
