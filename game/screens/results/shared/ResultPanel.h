#pragma once

#include "engine/scene/Layer.h"

namespace korvan {

// One step of a result. It plays, then rests for as long as its owner lets the player look, and leaves.
class ResultPanel : public engine::Layer {
public:
    using Callback = std::function<void()>;

    virtual void startAnimation(Callback onEnd) = 0;
    virtual void playEndAnimation(Callback onHidden) = 0;
};

}
