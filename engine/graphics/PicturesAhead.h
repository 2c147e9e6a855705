#pragma once

#include "engine/graphics/Image.h"

#include <string>

namespace engine {

// Pictures that have been checked but not drawn yet. Other threads decode them meanwhile, unless frames aren't painted.
// Engine thread only.
class PicturesAhead {
public:
    // The size of a picture file. Nothing, and one line in the log, when it is missing or damaged. Any thread may ask.
    static std::optional<Size> measure(const std::string& path);

    // The same for a picture that will be drawn.
    static std::optional<Size> start(const std::string& path);

    // As Image::load, once it is needed. Waits for the thread that is at it, and decodes here what none has begun.
    static std::optional<Image> load(const std::string& path);

    // Its pixels aren't needed any more.
    static void drop(const std::string& path);

    // Decodes here and now what is left: for whoever measures what a frame costs.
    static void finish();
};

}
