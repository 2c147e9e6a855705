#pragma once

#include "engine/graphics/Image.h"

#include <string>
#include <vector>

namespace engine {

// While one of these lives, other threads decode the picture files that the engine thread is about to load.
//
//     const PicturesAhead ahead(paths);
//     buildScreen();
class PicturesAhead {
public:
    explicit PicturesAhead(std::vector<std::string> paths);
    PicturesAhead(const PicturesAhead&) = delete;
    PicturesAhead& operator=(const PicturesAhead&) = delete;
    // What nobody has loaded by now is dropped.
    ~PicturesAhead();

    // As Image::load. Waits for a thread that is at it, and decodes here what none has begun.
    static std::optional<Image> load(const std::string& path);

private:
    std::vector<std::string> started;
};

}
