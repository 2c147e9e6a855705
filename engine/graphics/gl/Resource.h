#pragma once

#include "engine/base/Ref.h"

#include <cstdint>

namespace engine::gl {

// Something that quads are drawn with. The draw list keeps it alive until they have been painted.
class Resource : public RefCounted {
public:
    // True the first time it is asked for one list, so that thousands of sprites take one reference between them.
    bool joinList(uint32_t list) { return std::exchange(lastList, list) != list; }

private:
    uint32_t lastList = 0;
};

}
