/*
 * Lays a dimmed, touch-swallowing layer over a scene and takes it away again. dismiss runs the
 * first callback at once and leaves finishDismissing to a last action, which runs the second
 * callback and removes the layer.
 */
#include "game/ui/layers/ModalLayer.h"

#include "engine/actions/Actions.h"
#include "engine/input/Input.h"
#include "game/app/SceneBase.h"
#include "game/base/callIfSet.h"
#include "game/ui/DoubleTapCover.h"
#include "game/ui/layers/lastAction.h"
#include "game/ui/swallowTouches.h"

namespace korvan {

using namespace engine;

bool ModalLayer::init()
{
    setColor(Color::BLACK);
    setOpacity(DIMMED);
    touchListener = swallowTouches(this);
    return true;
}

void ModalLayer::show()
{
    show(frontScene());
}

void ModalLayer::show(Scene* scene)
{
    if (scene)
        SceneBase::present(*scene, this, getZOrder());
}

void ModalLayer::dismiss()
{
    if (std::exchange(isDismissing, true))
        return;
    // A second tap isn't meant for what lies behind. A layer that goes by itself, or has faded first, expects none.
    if (Node* scene = getParent(); scene && Input::getInstance().isDispatching())
        DoubleTapCover::lay(*scene);
    // The callback may drop the last other reference to this layer, which is still needed on the
    // next line.
    Ref<ModalLayer> self(this);
    callIfSet(onWillDismissCallback);
    runLastAction(*this, actions::call([this] { finishDismissing(); }));
}

void ModalLayer::handleBackKey()
{
    // A callback that is set replaces the layer's own reaction to the key.
    if (onAndroidBackKeyCallback)
        callIfSet(onAndroidBackKeyCallback);
    else
        onAndroidBackKeyPressed();
}

void ModalLayer::finishDismissing()
{
    callIfSet(onDismissedCallback);
    // Comes last, so the callback still finds the layer in its scene.
    removeFromParent();
}

}
