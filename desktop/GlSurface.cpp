/*
 * Opens an OpenGL ES 2 surface through SDL, in a window or offscreen, and owns its window, its
 * context and one use of the video system. Both ways of opening meet in open, which sets hints
 * before the video system starts and attributes before the window is made, and which logs and
 * returns null on failure. recreateContext makes the first context as well as later ones. Whenever
 * a context is made or deleted for good, engine::gl is told.
 */
#include "desktop/GlSurface.h"

#include "engine/base/Log.h"
#include "engine/graphics/gl/Name.h"

#include <SDL.h>
#include <dlfcn.h>
#include <link.h>

#include <algorithm>

namespace desktop {

namespace {

constexpr int STENCIL_BITS = 8;
constexpr int COLOR_BITS = 8;

// Without a display SDL falls back on a driver that shows nothing, which is no window.
bool hasScreen()
{
    // Needs a started video system, as SDL gives null before that, and a string_view can't be made
    // from null.
    std::string_view driver = SDL_GetCurrentVideoDriver();
    return driver != "offscreen" && driver != "dummy";
}

// Starting the video system resets these, so they come after it.
void askForEs2WithStencil()
{
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, STENCIL_BITS);
    for (SDL_GLattr channel : { SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE })
        SDL_GL_SetAttribute(channel, COLOR_BITS);
}

SDL_Rect toWhole(engine::Point corner, engine::Size size)
{
    return { static_cast<int>(corner.x), static_cast<int>(corner.y), static_cast<int>(size.width),
        static_cast<int>(size.height) };
}

// A display that is too small for the window and its frame gets a smaller one of the same shape.
SDL_Rect fitIntoDisplay(engine::Size size, engine::Point place)
{
    constexpr engine::Size FRAME{ 16, 48 }; // nobody knows its size before the window stands
    SDL_Rect display{};
    SDL_GetDisplayUsableBounds(0, &display);
    const engine::Size room(display.w - FRAME.width, display.h - FRAME.height);
    // The 1 keeps a window from being enlarged. With a room of 1264 by 720, a size of 720 by 1440
    // is scaled by 0.5 to 360 by 720.
    size = size * std::min({ 1.f, room.width / size.width, room.height / size.height });
    // The place is a share of the free room: 0 is left or top, 1 is right or bottom, 0.5 the
    // middle. With 1264 of room and a width of 360, 0.5 leaves 452 on the left.
    return toWhole(
        { display.x + (room.width - size.width) * place.x, display.y + (room.height - size.height) * place.y }, size);
}

// The leak checker can tell the driver's own leaks from ours only while it can still name the driver's libraries.
void keepLibrariesLoaded()
{
    std::vector<std::string> paths;
    auto collect = [](dl_phdr_info* library, size_t, void* list) {
        static_cast<std::vector<std::string>*>(list)->emplace_back(library->dlpi_name);
        return 0;
    };
    // The paths are gathered first, so that dlopen isn't called from within the loader's own walk
    // over its libraries.
    dl_iterate_phdr(collect, &paths);
    // RTLD_NOLOAD loads nothing new, and RTLD_NODELETE marks what is already loaded to stay until
    // the process ends.
    for (const std::string& path : paths)
        dlopen(path.c_str(), RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
}

}

std::unique_ptr<GlSurface> GlSurface::openWindow(const std::string& title, engine::Size size, engine::Point place)
{
    return open(title, size, place);
}

std::unique_ptr<GlSurface> GlSurface::openOffscreen(engine::Size pixels)
{
    return open("", pixels, std::nullopt);
}

std::unique_ptr<GlSurface> GlSurface::open(
    const std::string& title, engine::Size size, std::optional<engine::Point> placeOnDisplay)
{
    const bool isOffscreen = !placeOnDisplay;
    // Leaves SIGINT and SIGTERM with their usual effect, where SDL would turn them into quit
    // events.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    // The override outranks a driver named in the environment. Hints last beyond this surface, so
    // without the reset a window opened after an offscreen surface would get the offscreen driver
    // too.
    if (isOffscreen)
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    else
        SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        engine::logWarning("No video: {}", SDL_GetError());
        return nullptr;
    }

    // Made as soon as the video system runs, because its destructor ends that use of it on each
    // return below.
    std::unique_ptr<GlSurface> surface(new GlSurface);
    if (!isOffscreen && !hasScreen()) {
        engine::logInfo("No display to open a window on");
        return nullptr;
    }

    // SDL reads these when it makes the window and the context, so they must be set before both.
    askForEs2WithStencil();
    const SDL_Rect area = isOffscreen ? toWhole({}, size) : fitIntoDisplay(size, *placeOnDisplay);
    surface->window =
        SDL_CreateWindow(title.c_str(), area.x, area.y, area.w, area.h, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    if (!surface->window || !surface->recreateContext()) {
        engine::logWarning("No OpenGL ES 2 surface: {}", SDL_GetError());
        return nullptr;
    }
    return surface;
}

GlSurface::~GlSurface()
{
    // Must come first, since what follows may unload the driver's libraries.
    keepLibrariesLoaded();
    if (context) {
        // Taken down in reverse order: the context needs its window, and both need the video
        // system.
        SDL_GL_DeleteContext(context);
        engine::gl::contextChanged();
    }
    if (window)
        SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool GlSurface::recreateContext()
{
    // The old context goes first, and with it the GL objects that lived in it. If no new one can
    // be made, context is left null and the result is false.
    if (context)
        SDL_GL_DeleteContext(context);
    context = SDL_GL_CreateContext(window);
    engine::gl::contextChanged();
    // Swaps wait for the display's refresh, for which there has to be a display.
    if (context && hasScreen())
        SDL_GL_SetSwapInterval(1);
    return context;
}

void GlSurface::swap()
{
    SDL_GL_SwapWindow(window);
}

std::optional<float> GlSurface::getDotsPerInch() const
{
    float dots = 0;
    // Without a screen SDL isn't asked at all. A density of zero counts as unknown too, so callers
    // never get one to divide by.
    const bool isKnown =
        hasScreen() && SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window), &dots, nullptr, nullptr) == 0;
    return isKnown && dots > 0 ? std::optional(dots) : std::nullopt;
}

engine::Size GlSurface::getPixelSize() const
{
    int width = 0;
    int height = 0;
    // Asks for the pixels drawn to, which can be more than the window's own units on a dense
    // display.
    SDL_GL_GetDrawableSize(window, &width, &height);
    return { width, height };
}

}
