#pragma once

#include "engine/graphics/nodes/SpriteBatchNode.h"
#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// The petals, snow or sparks of a stage: sprites of a few kinds that cross the screen vertically, spin, and drift with
// the road. Later kinds are in front and faster. They are drawn additively in one batch and reused. In the lightweight
// battle mode nothing appears and nothing moves.
class GeneralParticleLayer : public engine::Layer {
public:
    // The paths are asset names; each frame that the sheet has is a kind. Null without the texture.
    static engine::Ref<GeneralParticleLayer> create(const AssetToken& token, const std::string& sheet,
        const std::string& texture, const std::vector<std::string>& frameNames, int particlesPerSecond,
        engine::Point velocity);
    bool init(const AssetToken& token, const std::string& sheet, const std::string& texture,
        const std::vector<std::string>& frameNames, int particlesPerSecond, engine::Point velocity);

    // The owner calls this every frame, with the distance that the stage has scrolled.
    void update(float seconds, float scroll);
    using Layer::update;

    void pauseNewParticle();
    void resumeNewParticle();

    // Only stored: particles always spin.
    bool getRotationEnabled() const { return rotationEnabled; }
    void setRotationEnabled(bool enable) { rotationEnabled = enable; }

private:
    struct Kind {
        engine::Ref<engine::SpriteFrame> frame;
        std::vector<engine::Ref<engine::Node>> pool;
    };

    void loadKinds(const std::string& sheetPath, const std::vector<std::string>& frameNames);
    void addNewParticle();
    bool moveInsideBand(engine::Node& particle, float seconds, float scroll) const;

    AssetToken token;
    engine::Ref<engine::SpriteBatchNode> batchNode;
    std::vector<Kind> kinds; // a particle's z-order is its kind's index + 1
    std::vector<engine::Ref<engine::Node>> recycleList;
    engine::Point velocity;
    float maxFrameSize = 0;
    int particlesPerSecond = 0;
    bool rotationEnabled = false;
};

}
