#pragma once

#include "engine/scene/Node.h"

namespace korvan {

// Keeps an eager finger's second touch from what the first has brought to the front: it was meant for what lay there
// before.
class DoubleTapCover : public engine::Node {
public:
    // Over a scene or a layer, for as long as a double tap may last.
    static void lay(engine::Node& screen);
};

// A screen without such a cover. Any touch counts from the start, as on a ride or in a story.
class TakesTouchesAtOnce {
protected:
    virtual ~TakesTouchesAtOnce() = default;
};

}
