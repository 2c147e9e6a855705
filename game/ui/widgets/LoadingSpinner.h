#pragma once

#include "engine/scene/Node.h"

namespace korvan {

// The busy mark: a ring and a core, from the package, that turn and pulse about the node's origin.
class LoadingSpinner : public engine::Node {
public:
    static engine::Ref<LoadingSpinner> create() { return engine::make<LoadingSpinner>(); }
    LoadingSpinner();

    // Puts a spinner into the middle of a layout's holder, whose own picture disappears.
    static void placeInto(engine::Node* holder);
};

}
