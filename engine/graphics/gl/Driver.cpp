/*
 * Asks the driver for its extensions and compressed formats. Only the question about formats opens
 * a context that is still awaited.
 */
#include "engine/graphics/gl/Driver.h"

#include "engine/graphics/gl/LateContext.h"

#include <GLES2/gl2.h>

namespace engine::gl {

namespace {
std::vector<GLint> askForFormats()
{
    openAwaitedContext();
    GLint count = 0;
    glGetIntegerv(GL_NUM_COMPRESSED_TEXTURE_FORMATS, &count);
    std::vector<GLint> formats(count);
    glGetIntegerv(GL_COMPRESSED_TEXTURE_FORMATS, formats.data());
    return formats;
}
}

std::string_view getExtensions()
{
    const GLubyte* names = isContextAwaited() ? nullptr : glGetString(GL_EXTENSIONS);
    return names ? reinterpret_cast<const char*>(names) : "";
}

bool canDecompress(unsigned format)
{
    // Asked once, at the first call, and kept from then on, also across changes of context.
    static const std::vector<GLint> formats = askForFormats();
    return std::ranges::find(formats, static_cast<GLint>(format)) != formats.end();
}

}
