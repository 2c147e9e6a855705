// The pieces that fill the air. A background goes on without them when their files are missing.
#include "game/battle/stages/scenery/SceneryPiece.h"

#include "game/assets/findTextureOf.h"
#include "game/battle/stages/scenery/LimeParticleLayer.h"
#include "game/ui/animation/GeneralParticleLayer.h"

namespace korvan {

using namespace engine;

namespace {

// Turns the ride's frame into the layer's two moves, vertical by time and sideways by distance.
class SpecksPiece : public SceneryPiece {
public:
    SpecksPiece(const scenery::Specks& block, Ref<LimeParticleLayer> layer)
        : block(block)
        , layer(std::move(layer))
    {
    }

    void slide(Frame& frame) override
    {
        const float distance = frame.dx * block.speed;
        layer->execute(frame.dt * block.pace, block.density);
        // Without leastSlide both sides are the distance itself, which may be negative. With a
        // leastSlide of 1, dx 10 at speed 0.06 makes only 0.6, so the specks drift by 1.
        layer->horizontalSlide(std::max(distance, block.leastSlide.value_or(distance)));
    }

private:
    scenery::Specks block;
    Ref<LimeParticleLayer> layer;
};

class EmitterPiece : public SceneryPiece {
public:
    explicit EmitterPiece(Ref<GeneralParticleLayer> layer)
        : layer(std::move(layer))
    {
    }

    void slide(Frame& frame) override { layer->update(frame.dt, frame.dx); }
    // slide doesn't look at the pause and goes on updating the layer: only the making of new
    // particles is switched.
    void setPaused(bool pause) override
    {
        if (pause)
            layer->pauseNewParticle();
        else
            layer->resumeNewParticle();
    }

private:
    Ref<GeneralParticleLayer> layer;
};

}

SceneryPiecePtr makePiece(const scenery::Specks& block, const SceneryPiece::Site& site)
{
    const std::string sheet = site.scenery.pathOf(block.sheet);
    // density also serves as the warm-up: at 0.5, the screen starts as after half the slowest
    // speck's crossing.
    auto layer = create<LimeParticleLayer>(
        site.token, sheet, findTextureOf(sheet), block.frames, block.density, block.interval, block.falls);
    // A piece that does nothing, since null would mean that the background can't do without it.
    if (!layer)
        return std::make_unique<SceneryPiece>();

    site.layer.addChild(layer);
    return std::make_unique<SpecksPiece>(block, layer);
}

SceneryPiecePtr makePiece(const scenery::Emitter& block, const SceneryPiece::Site& site)
{
    // The sheet's name is taken as it stands, not through pathOf as for the specks.
    auto layer = GeneralParticleLayer::create(
        site.token, block.sheet, findTextureOf(block.sheet), block.frames, block.perSecond, block.direction);
    if (!layer)
        return std::make_unique<SceneryPiece>();

    layer->setRotationEnabled(block.rotates);
    site.layer.addChild(layer);
    return std::make_unique<EmitterPiece>(layer);
}

}
