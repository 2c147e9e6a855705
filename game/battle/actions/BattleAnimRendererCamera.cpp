// The camera of an action. It moves by moving the layers that show the fighters, each about its middle.
#include "game/battle/actions/BattleAnimRenderer.h"

#include "engine/actions/Actions.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/hud/designArea.h"
#include "game/battle/stages/BikeActionLayer.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr float CAMERA_EASE = 3;

// The move is relative but the scale absolute, so running this twice shifts a layer twice and
// leaves its size alone. An ease around the pair keeps both in step.
Ref<Action> moveAndScale(float duration, Point offset, float scale)
{
    return parallel({ moveBy(duration, offset), scaleTo(duration, scale) });
}

}

std::array<Node*, 4> BattleAnimRenderer::getZoomedLayers() const
{
    return { unitLayer, enemyLayer, unitEffectLayer, hudEffectLayer };
}

void BattleAnimRenderer::zoomInTo(Point target, float duration, float scale, bool withBackground)
{
    const Point toCenter = getDesignArea().center() - target;
    // The background grows less than the fighters but never drops below its own size: scale 2
    // gives 1.2, while 1.5 would give 0.9 and is raised to 1.
    const float backgroundScale = withBackground ? std::max(1.f, scale * ZOOM_BACKGROUND_RATIO) : 1;
    zoomScale = scale;
    // Scaling about the middle stretches the target's distance from it as well. A target 100 right
    // of the centre lands 200 right of it at scale 2, so the shift has to be -200, not -100.
    zoomOffset = toCenter * scale;
    backgroundZoomOffset = withBackground
        ? toCenter * backgroundScale + Point(ScreenResolution::getOffsetXForSuperWideScreen(), 0)
        : Point();

    for (Node* layer : getZoomedLayers()) {
        // Has to come before startZoom, which records the current position as the one to restore.
        layer->setPosition(getDesignAreaCenter());
        startZoom(layer, zoomOffset, scale, duration);
    }
    startZoom(backgroundLayer, backgroundZoomOffset, backgroundScale, duration);
    actionLayer->frameOutActionPatrs(duration);
    sunkenRoad = actionLayer;
}

void BattleAnimRenderer::restoreWhenDropped(Node* layer)
{
    // Holds the layer and its position by value instead of `this`, as it may run while the
    // renderer is going.
    undoWhenDropped([layer = Ref(layer), rest = layer->getPosition()] {
        layer->setPosition(rest);
        layer->setScale(1);
    });
}

void BattleAnimRenderer::pullBack(Node* layer, Point offset, float duration)
{
    actionUpdater.registerAction(layer, easeIn(moveAndScale(duration, -offset, 1), CAMERA_EASE));
}

void BattleAnimRenderer::startZoom(Node* layer, Point offset, float scale, float duration)
{
    restoreWhenDropped(layer);
    actionUpdater.registerAction(layer, easeOut(moveAndScale(duration, offset, scale), CAMERA_EASE));
}

void BattleAnimRenderer::zoomOut(float duration)
{
    for (Node* layer : getZoomedLayers())
        pullBack(layer, zoomOffset, duration);
    pullBack(backgroundLayer, backgroundZoomOffset, duration);
    actionLayer->frameInActionParts(duration);
    sunkenRoad = nullptr;
}

void BattleAnimRenderer::moveCamera(Point offset, float duration)
{
    const Point shift = -offset * zoomScale;
    // Summed up so that zoomOut takes back the whole way: at scale 2, an offset of 50 turns a
    // zoomOffset of -200 into -300.
    zoomOffset += shift;
    for (Node* layer : getZoomedLayers())
        actionUpdater.registerAction(layer, easeOut(moveBy(duration, shift), CAMERA_EASE));
}

}
