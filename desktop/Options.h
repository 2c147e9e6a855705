#pragma once

#include "engine/base/Geometry.h"

#include <optional>
#include <span>
#include <string>

namespace desktop {

// The command line of the desktop program, which ./play hands on. usage.txt explains it.
struct Options {
    bool hasWindow = true;
    engine::Size size{ 1136, 640 };
    engine::Point place = engine::ANCHOR_CENTER; // see GlSurface::openWindow
    float seconds = 0; // 0: until the window is closed or the walk has ended
    std::string pictures;
    std::string walk;
    std::string quest; // to start at once
    std::optional<int> stage;
    std::string device;
    std::string server;
    bool usesBrowser = false;

    // Nothing, after saying why on standard error, when a word can't be understood.
    static std::optional<Options> read(std::span<char*> words);
};

}
