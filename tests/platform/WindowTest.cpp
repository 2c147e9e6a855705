/*
 * Pushes key and text events into SDL's queue, lets the window handler work through them in one
 * go, and checks what the edit box and the scene made of them.
 */
#include "desktop/WindowEvents.h"

#include "desktop/GlSurface.h"
#include "engine/controls/EditBox.h"
#include "engine/scene/Application.h"
#include "tests/support/Stage.h"

#include <SDL.h>

namespace {

struct Nothing : engine::Application {
    void initialize() override {}
    bool didFinishLaunching() override { return true; }
    void didEnterBackground() override {}
    void willEnterForeground() override {}
};

void press(SDL_Keycode key, bool isRepeated = false, Uint16 modifiers = 0)
{
    SDL_Event event{ .key = { .type = SDL_KEYDOWN, .repeat = isRepeated, .keysym = { .sym = key, .mod = modifiers } } };
    SDL_PushEvent(&event);
}

void type(char letter)
{
    SDL_Event event{ .text = { .type = SDL_TEXTINPUT, .text = { letter } } };
    SDL_PushEvent(&event);
}

}

// A quick typist presses the next key before the last one is up.
TEST(Window, KeysKeepTheirOrderAndOnlyBackspaceRepeats)
{
    support::Stage stage;
    const auto window = desktop::GlSurface::openOffscreen({ 40, 20 });
    const auto box = stage.add(engine::EditBox::create({ 200, 40 }, nullptr));
    int backKeys = 0;
    // Counts keys that get past the edit box to the scene.
    engine::runningScene()->addListener({ .onKey = [&](engine::Key) { return ++backKeys; } });
    box->beginEditing();

    // The paste gives "Wick" and the letters "Wickxy", the backspace and its repeat remove two,
    // and the s makes "Wicks". Escape ends the editing, and its repeat must be dropped, or it
    // would reach the scene as a back key.
    SDL_SetClipboardText("Wick");
    press(SDLK_v, false, KMOD_LCTRL);
    type('x');
    type('y');
    press(SDLK_BACKSPACE);
    press(SDLK_BACKSPACE, true);
    type('s');
    press(SDLK_ESCAPE);
    press(SDLK_ESCAPE, true);
    Nothing application;
    desktop::handleWindowEvents(*window, application);
    stage.step();
    EXPECT_EQ(box->getText(), "Wicks");
    EXPECT_FALSE(box->isEditing());
    EXPECT_EQ(backKeys, 0);
}
