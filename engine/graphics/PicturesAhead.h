#pragma once

#include "engine/graphics/Picture.h"

#include <string>

namespace engine {

// Pictures that have been checked but not drawn yet. Other threads decode them meanwhile, unless frames aren't painted.
// Engine thread only.
class PicturesAhead {
public:
    // As Picture::measure, for a picture that will be drawn.
    static std::optional<Picture> start(const std::string& path);

    // As Picture::load, once it is needed. Waits for the thread that is at it, and decodes here what none has begun.
    static std::optional<Picture> load(const std::string& path);

    // Its pixels aren't needed any more.
    static void drop(const std::string& path);

    // Decodes here and now what is left: for whoever measures what a frame costs.
    static void finish();
};

}
