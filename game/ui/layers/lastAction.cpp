/*
 * Runs a layer's closing action under a tag of its own, and by that tag tells later which layers
 * are on their way out.
 */
#include "game/ui/layers/lastAction.h"

namespace korvan {

using namespace engine;

namespace {
constexpr int LAST_ACTION = 900;
}

void runLastAction(Node& layer, Ref<Action> action)
{
    layer.runAction(std::move(action), LAST_ACTION);
}

bool isOnLastAction(const Node& layer)
{
    return layer.getActionByTag(LAST_ACTION);
}

void hideDismissedLayers(Node& scene)
{
    for (const Ref<Node>& layer : scene.getChildren()) {
        if (isOnLastAction(*layer))
            layer->setVisible(false);
    }
}

}
