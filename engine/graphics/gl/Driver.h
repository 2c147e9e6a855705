#pragma once

#include <string_view>

// What the graphics card can do besides OpenGL ES 2. On the thread that has the context.
namespace engine::gl {

// The names of the driver's extensions, with spaces between. None while the context is awaited.
std::string_view getExtensions();

// Whether it draws textures that are compressed in this format, as OpenGL numbers it.
bool canDecompress(unsigned format);

}
