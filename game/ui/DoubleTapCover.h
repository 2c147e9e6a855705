#pragma once

#include "engine/scene/Node.h"

namespace korvan {

// Keeps an eager finger's second touch from what the first has brought to the front: it was meant for what lay there
// before. Only a touch where the last one was is such a second one; any other counts at once.
class DoubleTapCover : public engine::Node {
public:
    // Over a scene or a layer, for as long as a double tap may last.
    static void lay(engine::Node& screen);
};

// A screen without such a cover, where taps follow one another on one spot, as on a ride or in a story.
class TakesTouchesAtOnce {
protected:
    virtual ~TakesTouchesAtOnce() = default;
};

}
