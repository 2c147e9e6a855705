#pragma once

#include "engine/base/Geometry.h"

#include <memory>
#include <optional>
#include <string>

struct SDL_Window;

namespace desktop {

// Something to draw on: a window, or pixels in memory, with a current OpenGL ES 2 context that has a stencil buffer.
// One at a time; textures and programs move on to the next by themselves.
class GlSurface {
public:
    // Null when there is no display, or it gives no such context. The reason is in the log.
    // `place` is the window's on the display, from { 0, 0 }, the upper left corner, to { 1, 1 }, the lower right one.
    static std::unique_ptr<GlSurface> openWindow(const std::string& title, engine::Size size, engine::Point place);
    static std::unique_ptr<GlSurface> openOffscreen(engine::Size pixels);

    GlSurface(const GlSurface&) = delete;
    GlSurface& operator=(const GlSurface&) = delete;
    ~GlSurface();

    // Shows what has been drawn.
    void swap();

    engine::Size getPixelSize() const;
    // Nothing where there is no display, or it doesn't tell.
    std::optional<float> getDotsPerInch() const;
    SDL_Window* getWindow() const { return window; }

    // Throws the context away and makes a new one, as a phone may while the game is in the background.
    bool recreateContext();

private:
    GlSurface() = default;
    static std::unique_ptr<GlSurface> open(
        const std::string& title, engine::Size size, std::optional<engine::Point> placeOnDisplay);

    SDL_Window* window = nullptr;
    void* context = nullptr;
};

}
