#pragma once

#include "game/screens/gacha/loop/GachaState.h"

#include <functional>

namespace korvan {

// A node of the gacha screens that follows their state. One that holds others passes each state on to them.
class GachaRenderableNode {
public:
    virtual ~GachaRenderableNode() = default;

    virtual void render(const GachaStatePtr& state)
    {
        if (const auto handler = renderHandlers.find(state->state); handler != renderHandlers.end())
            handler->second(state);
    }

protected:
    // What it does when a state begins.
    std::map<GachaState::State, std::function<void(const GachaStatePtr&)>> renderHandlers;
};

}
