/*
 * Grows the layer into the front scene and shrinks it away again, leaving the last callback and
 * the removal to finishDismissing once the pop-out has ended.
 */
#include "game/ui/layers/ActionModalLayer.h"

#include "engine/scene/Director.h"
#include "game/ui/layers/lastAction.h"
#include "game/ui/popAnimation.h"

namespace korvan {

using namespace engine;

void ActionModalLayer::show()
{
    if (!frontScene())
        return;
    setScale(0);
    runAction(pop::in());
    frontScene()->addChild(this, ZOrder::MODAL);
}

void ActionModalLayer::dismiss()
{
    // A repeated call during the pop-out does nothing, so the ending isn't started twice.
    if (std::exchange(isDismissing, true))
        return;
    setOpacity(0);
    runLastAction(*this, actions::sequence({ pop::out(), actions::call([this] { finishDismissing(); }) }));
}

}
