#pragma once

#include "engine/actions/Action.h"
#include "engine/scene/Node.h"

namespace korvan {

// The way out of a layer that has been dismissed: it pops out, say, and tells its owner that it has gone. A new scene
// puts that off until the player comes back.
void runLastAction(engine::Node& layer, engine::Ref<engine::Action> action);
bool isOnLastAction(const engine::Node& layer);

// So that a scene doesn't show such layers again when it comes back.
void hideDismissedLayers(engine::Node& scene);

}
