#pragma once

#include "engine/graphics/TextureCache.h"
#include "engine/text/FontCache.h"
#include "engine/timeline/TimelineCache.h"

namespace korvan {

// Drops the animations, glyphs and textures that no node holds. Textures go last, since the others hold some.
inline void freeUnusedPictures()
{
    engine::QAV::TimelineCache::getInstance().removeUnused();
    engine::FontCache::getInstance().removeUnused();
    engine::TextureCache::getInstance().removeUnused();
}

}
