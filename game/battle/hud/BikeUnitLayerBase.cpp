/*
 * Gives the battle's unit layers their common asset list, the place of a figure in its node, and
 * an endless bobbing motion run through an ActionSlot that the caller supplies.
 */
#include "game/battle/hud/BikeUnitLayerBase.h"

#include "engine/actions/Actions.h"
#include "game/battle/hud/designArea.h"
#include "game/battle/hud/units/StagedEntrance.h"
#include "game/ui/units/circles.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {
constexpr float FLOAT_HEIGHT = 20;
constexpr float FLOAT_EASE = 2.5f;
}

void BikeUnitLayerBase::getRequiredAssets(AssetNames& files)
{
    getCircleAssets(files);
    StagedEntrance::getRequiredAssets(files);
}

BikeUnitLayerBase::BikeUnitLayerBase() = default;
BikeUnitLayerBase::~BikeUnitLayerBase() = default;

bool BikeUnitLayerBase::init(const AssetToken& assets)
{
    token = assets;
    coverDesignArea(*this);
    return true;
}

Point BikeUnitLayerBase::getUnitSpritePosition(Size picture, bool isBigPicture)
{
    // Half of the extra height is taken off: a big picture 640 high gives (640 - 440) / 2 = 100,
    // so y falls from 200 to 100.
    return SPRITE_POSITION - Point(0, isBigPicture ? (picture.height - STANDARD_PICTURE_SIZE.height) / 2 : 0);
}

void BikeUnitLayerBase::startFloatAction(ActionSlot& slot, Node* target, float halfPeriod)
{
    // The two moves are relative and cancel out, so each round of 2 * halfPeriod seconds ends at
    // the height where it began and the target doesn't drift away.
    const auto drift = [=](float height) { return easeInOut(moveBy(halfPeriod, { 0, height }), FLOAT_EASE); };
    slot.start(target, forever(sequence({ drift(FLOAT_HEIGHT), drift(-FLOAT_HEIGHT) })));
}

}
