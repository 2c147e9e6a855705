/*
 * Fades one oversized black rectangle through a single action slot, which moves only when
 * updateBlackOutLayer() is called.
 */
#include "game/battle/hud/BikeBlackOutLayer.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {
// An opacity out of 255, so about 78 percent.
constexpr int DARKNESS = 200;
constexpr float SCREENS_COVERED = 4; // each way, so that no camera move shows an edge
}

bool BikeBlackOutLayer::init()
{
    blackLayer = add(ColorLayer::create({ 0, 0, 0, 0 }, visibleSize() * SCREENS_COVERED));
    // With its anchor in force the rectangle is centred, and reaches 1.5 screens past each edge.
    blackLayer->setIgnoreAnchorForPosition(false);
    blackLayer->setPosition(visibleSize().center());
    blackLayer->setVisible(false);
    return true;
}

void BikeBlackOutLayer::playBlackOut(float duration)
{
    blackOutAction.start(blackLayer, sequence({ show(), fadeTo(duration, DARKNESS) }));
}

void BikeBlackOutLayer::clearBlackOut(float duration)
{
    // Hiding comes last, or the fade would not be seen.
    blackOutAction.start(blackLayer, sequence({ fadeTo(duration, 0), hide() }));
}

}
