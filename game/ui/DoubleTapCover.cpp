#include "game/ui/DoubleTapCover.h"

#include "engine/actions/Actions.h"
#include "game/ui/ZOrder.h"
#include "game/ui/fingers.h"
#include "game/ui/swallowTouches.h"

namespace korvan {

using namespace engine::actions;

namespace {
constexpr int TAG = 9100; // one is enough for a screen
}

void DoubleTapCover::lay(engine::Node& screen)
{
    if (dynamic_cast<TakesTouchesAtOnce*>(&screen))
        return;
    const auto cover = engine::make<DoubleTapCover>();
    swallowTouches(cover);
    cover->runAction(sequence({ delay(DOUBLE_TAP_SECONDS), removeSelf() }));
    screen.removeChildByTag(TAG);
    screen.addChild(cover, ZOrder::TOP, TAG);
}

}
