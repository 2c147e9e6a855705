/*
 * Empties SDL's event queue and turns what it finds into touches, keys and text for Input, a new
 * frame size for View, and changes between foreground and background for the application. It keeps
 * no state of its own: whether the game is in the foreground is asked of the Director. Session
 * calls it before it runs the Director's frame, so that frame already sees the input.
 */
#include "desktop/WindowEvents.h"

#include "desktop/GlSurface.h"
#include "engine/input/Input.h"
#include "engine/scene/Application.h"
#include "engine/scene/Director.h"

#include <SDL.h>

namespace desktop {

using namespace engine;

namespace {

// Keys that write a character aren't listed, since they arrive as SDL_TEXTINPUT.
constexpr std::pair<SDL_Keycode, Key> KEYS[] = {
    { SDLK_ESCAPE, Key::Back },
    { SDLK_AC_BACK, Key::Back },
    { SDLK_BACKSPACE, Key::Backspace },
    { SDLK_RETURN, Key::Enter },
    { SDLK_KP_ENTER, Key::Enter },
};

void postTouch(GlSurface& surface, Input::TouchPhase phase, int x, int y, Uint32 milliseconds)
{
    // On a dense display the mouse counts in larger units than the pixels.
    int width = 1;
    SDL_GetWindowSize(surface.getWindow(), &width, nullptr);
    // A window 1136 units wide with 2272 pixels gives the factor 2, so the mouse at (100, 50) is
    // at pixel (200, 100). The ratio of the widths serves both axes.
    Point pixel = Point{ x, y } * (surface.getPixelSize().width / static_cast<float>(width));
    Input::getInstance().postTouch(phase, 0, View::getInstance().pixelToWorld(pixel), milliseconds / 1000.0);
}

void handleButton(GlSurface& surface, const SDL_MouseButtonEvent& button)
{
    bool isDown = button.state == SDL_PRESSED;
    if (button.button == SDL_BUTTON_LEFT)
        postTouch(surface, isDown ? Input::TouchPhase::Began : Input::TouchPhase::Ended, button.x, button.y,
            button.timestamp);
    else if (button.button == SDL_BUTTON_RIGHT && !isDown)
        Input::getInstance().postKey(Key::Back);
}

void paste()
{
    // SDL allocates this copy for the caller, who has to give it back with SDL_free.
    char* text = SDL_GetClipboardText();
    Input::getInstance().postText(text);
    SDL_free(text);
}

// Keys act as they go down, as letters do, or quick typing would get out of order. Held down, only Backspace repeats.
void handleKey(const SDL_KeyboardEvent& pressed)
{
    const SDL_Keycode code = pressed.keysym.sym;
    if (code == SDLK_v && (pressed.keysym.mod & KMOD_CTRL))
        return paste();
    for (auto [known, key] : KEYS) {
        if (known == code && (!pressed.repeat || key == Key::Backspace))
            Input::getInstance().postKey(key);
    }
}

void handleWindow(GlSurface& surface, Application& application, const SDL_WindowEvent& change)
{
    // Read once, before the calls below can change it.
    bool isInForeground = Director::getInstance().isAnimating();
    if (change.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
        View::getInstance().setFrameSize(surface.getPixelSize());
    } else if (change.event == SDL_WINDOWEVENT_MINIMIZED && isInForeground) {
        // Touches are cancelled before the application leaves, while it is still in the
        // foreground.
        Input::getInstance().cancelAllTouches();
        application.didEnterBackground();
    } else if (!isInForeground && !(SDL_GetWindowFlags(surface.getWindow()) & SDL_WINDOW_MINIMIZED)) {
        application.willEnterForeground();
    }
}

}

void handleWindowEvents(GlSurface& surface, Application& application)
{
    for (SDL_Event event; SDL_PollEvent(&event);) {
        switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: handleButton(surface, event.button); break;
        case SDL_MOUSEMOTION:
            // Motion without the left button held isn't a touch, as a finger in the air isn't.
            if (event.motion.state & SDL_BUTTON_LMASK)
                postTouch(surface, Input::TouchPhase::Moved, event.motion.x, event.motion.y, event.motion.timestamp);
            break;
        case SDL_KEYDOWN: handleKey(event.key); break;
        case SDL_TEXTINPUT: Input::getInstance().postText(event.text.text); break;
        case SDL_WINDOWEVENT: handleWindow(surface, application, event.window); break;
        // This marks the end, and the rest of the queue is still handled. Session::isOver()
        // notices it after the frame.
        case SDL_QUIT: Director::getInstance().end(); break;
        }
    }
}

}
