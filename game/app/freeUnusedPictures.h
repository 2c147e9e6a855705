#pragma once

#include "engine/graphics/TextureCache.h"
#include "engine/timeline/TimelineCache.h"

namespace korvan {

// Drops the animations and textures that no node holds. Animations go first, since they hold textures.
inline void freeUnusedPictures()
{
    engine::QAV::TimelineCache::getInstance().removeUnused();
    engine::TextureCache::getInstance().removeUnused();
}

}
