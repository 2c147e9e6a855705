#pragma once

#include "engine/scene/Layer.h"
#include "game/ui/animation/ParticleBatch.h"

namespace korvan {

// The petals, snow or sparks of a stage that a master row describes: they cross the screen vertically, spin, and drift
// with the road. In the lightweight battle mode nothing appears and nothing moves.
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
    void addNewParticle();
    bool moveInsideBand(ParticleBatch::Particle& particle, float seconds, float scroll) const;

    engine::Ref<ParticleBatch> batchNode;
    engine::Point velocity;
    int particlesPerSecond = 0;
    bool rotationEnabled = false;
};

}
