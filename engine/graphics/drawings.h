#pragma once

namespace engine {

class Image;
class Texture;

// What was drawn into textures exists on the graphics card alone. Read back while the old context is there, it comes
// again in the next one.
namespace drawings {

// A texture that will be drawn into.
void add(Texture& texture);

// When the application leaves the screen.
void keepAll();

// What was kept of that texture, as the card held it; blank when nothing was.
Image restore(const Texture& texture);

}
}
