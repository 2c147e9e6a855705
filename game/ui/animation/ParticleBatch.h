#pragma once

#include "engine/graphics/nodes/SpriteBatchNode.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// Sprites of a few kinds that cross the screen vertically, drawn additively in one batch and reused. Later kinds are
// in front and faster. Its user says when one appears and how they move.
class ParticleBatch : public engine::SpriteBatchNode {
public:
    static constexpr float POINTS_PER_SECOND = 30; // of the first kind

    // The paths are asset names; each listed frame that the sheet has is a kind. False without the texture.
    bool init(const AssetToken& token, const std::string& sheet, const std::string& texture,
        const std::vector<std::string>& frameNames);

    bool hasKinds() const { return !kinds.empty(); }
    float getLargestSide() const { return largestSide; }

    // One of a random kind, somewhere just beyond the top or the bottom edge.
    void addParticle(bool atTheTop);

    // `move` gets each particle and says whether it stays.
    template <class Move>
    void keepParticlesIf(Move move)
    {
        for (size_t index = getChildren().size(); index-- > 0;) {
            if (Node& particle = *getChildren()[index]; !move(particle))
                recycle(particle);
        }
    }

    static float wayOf(const Node& particle, float seconds);
    static void spin(Node& particle, float seconds);

private:
    struct Kind {
        engine::Ref<engine::SpriteFrame> frame;
        std::vector<engine::Ref<Node>> pool;
    };

    void recycle(Node& particle);

    std::vector<Kind> kinds; // a particle's z-order is its kind's index + 1
    float largestSide = 0;
};

}
