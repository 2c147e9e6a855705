/*
 * Lays a white silhouette over the sprite, fades it in from nothing over 0.16 seconds, removes it
 * and then calls back.
 */
#include "game/screens/results/shared/whiteFlash.h"

#include "engine/actions/Actions.h"
#include "game/ui/widgets/silhouette.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

void flashWhite(Sprite* sprite, std::function<void()> onWhite)
{
    constexpr float SECONDS = 0.16f;
    const auto white = addSilhouette(sprite, Color::WHITE);
    white->setOpacity(0);
    white->runAction(sequence({ fadeIn(SECONDS), removeSelf(), call(std::move(onWhite)) }));
}

}
