#pragma once

#include "engine/base/Geometry.h"
#include "game/screens/story/script/NovelWords.h"

namespace korvan {

// The picture of a balloon, and where things lie on it.
struct BalloonStyle {
    // Lines take turns between two pictures, so that the tails of a pair don't cover each other.
    static BalloonStyle of(novel::Balloon kind, novel::Target target, int index);

    const char* frame = nullptr; // an overlay has none
    engine::Point textOrigin; // from the top left
    engine::Point arrow; // from the bottom left
    float belowTop = 0; // of the screen
    float textScale = 0.76744187f;
};

}
