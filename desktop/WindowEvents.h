#pragma once

namespace engine {
class Application;
}

namespace desktop {

class GlSurface;

// Makes a phone of the window: the mouse is a finger, Escape is the back key, minimising is the background, and
// closing ends the application.
void handleWindowEvents(GlSurface& surface, engine::Application& application);

}
