/*
 * Lets a quest's road and its two backgrounds roll past at a steady speed. The constructor adds
 * whichever layers could be created to the scene and hides the bike and its shadow; roll(), called
 * with the time passed, then moves them all by the same distance.
 */
#include "game/screens/results/together/RollingStage.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/BikeAssetFeature.h"
#include "game/battle/rules/road/BikeReadMapData.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeBackgroundLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/StageCatalogue.h"

namespace korvan {

namespace {

// In units per second: a frame of 0.02 seconds moves the place by 14.
constexpr float SPEED = 700;

template <class Layer>
Layer* addTo(engine::Node& scene, const engine::Ref<Layer>& layer, int z)
{
    if (layer)
        scene.addChild(layer, z);
    return layer;
}

}

void RollingStage::getRequiredContentAssets(AssetNames& files, const QuestMaster& quest)
{
    StageCatalogue::getRequiredStageAssets(quest, files, {});
}

RollingStage::RollingStage(const AssetToken& token, const QuestMaster& quest, engine::Node& scene, int roadZ)
    : road(addTo(scene, StageCatalogue::createActionLayer(quest, token), roadZ))
    , background(addTo(scene, StageCatalogue::createBackgroundLayer(quest, token), 1))
    , nearBackground(addTo(scene, StageCatalogue::createBackgroundSubLayer(quest, token), 2))
{
    if (!road)
        return;
    road->getShadowSprite()->setVisible(false);
    road->getBikeNode()->setVisible(false);
    // Moves nothing, but lays the first stretch of road, so that it is there before the first
    // frame.
    roll(0);
}

void RollingStage::roll(float seconds)
{
    // The backgrounds follow the height of the road, so without a road they stand still too.
    if (!road)
        return;
    const float distance = seconds * SPEED;
    road->updateForegroundSprite(seconds, distance);
    road->slideBackgroundSprites(distance);
    // A long frame can use up more than one piece, hence a loop.
    while (road->requiresMoreSprites())
        road->pushNewSprites({ .step = { BikeMapStepType::NORMAL } });
    for (BikeBackgroundLayer* layer : { background, nearBackground }) {
        if (layer)
            layer->slide(distance, road->getPositionY(), seconds);
    }
}

}
