#pragma once

#include "engine/input/Listener.h"

namespace korvan {

// Turns touches on the ride into two requests, to jump and to drop a row. The touches only leave marks: the requests
// come from `updateTouch`, inside the frame's step.
class BikeTouchController {
public:
    // With `goDown` it is the hop before a drop that follows after `delay`. True when the bike has jumped.
    using JumpCallback = std::function<bool(bool goDown, float delay)>;
    using GoDownCallback = std::function<void(bool force)>;

    virtual ~BikeTouchController()
    {
        listener->handlers = {};
        listener->remove();
    }

    virtual void updateTouch(float dt, bool bikeOnGround) = 0;
    virtual float getJumpingStoppedTime() const { return 0; }

    void setJumpCallback(JumpCallback callback) { jumpCallback = std::move(callback); }
    void setGoDownCallback(GoDownCallback callback) { goDownCallback = std::move(callback); }

protected:
    JumpCallback jumpCallback;
    GoDownCallback goDownCallback;
    engine::Ref<engine::Listener> listener;
};

}
