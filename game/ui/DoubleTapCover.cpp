/*
 * Lays an invisible, short-lived node over a screen that swallows a touch near the last one and
 * lets others through.
 */
#include "game/ui/DoubleTapCover.h"

#include "engine/actions/Actions.h"
#include "engine/input/Input.h"
#include "engine/input/fingers.h"
#include "game/ui/ZOrder.h"

namespace korvan {

using namespace engine::actions;

namespace {
constexpr int TAG = 9100; // one is enough for a screen

bool isWhereTheLastWas(const engine::Touch& touch)
{
    return touch.location.distanceTo(engine::Input::getInstance().getLastStart()) < engine::DOUBLE_TAP_REACH;
}
}

void DoubleTapCover::lay(engine::Node& screen)
{
    // Such screens get no cover, so quick taps on one spot all reach them.
    if (dynamic_cast<TakesTouchesAtOnce*>(&screen))
        return;
    const auto cover = engine::make<DoubleTapCover>();
    cover->addListener({ .swallows = true, .onBegan = isWhereTheLastWas });
    cover->runAction(sequence({ delay(engine::DOUBLE_TAP_SECONDS), removeSelf() }));
    // A cover still lying there is replaced, so the time starts anew.
    screen.removeChildByTag(TAG);
    screen.addChild(cover, ZOrder::TOP, TAG);
}

}
