#pragma once

#include "engine/scene/Node.h"

#include <set>
#include <string>

namespace support {

// Notices pictures and texts that stay while the ground on which they stand fades. Of a layout's parts only a `node`
// hands its opacity on to what the code puts there; others need `setCascadeOpacityEnabled`.
class FadeWatch {
public:
    // To be called each frame.
    void look();

    // By the classes and tags that lead to them from the scene.
    const std::set<std::string>& getLeftBehind() const { return leftBehind; }

private:
    void look(const engine::Node& node, int ground);

    std::set<std::string> leftBehind;
};

}
