/*
 * Ties each OpenGL name to the number of the context it was made in, so names of a lost context
 * read as 0. Names given up on any thread collect in a locked list, which deleteAbandoned empties
 * where the context is.
 */
#include "engine/graphics/gl/Name.h"

#include "engine/graphics/gl/LateContext.h"

#include <GLES2/gl2.h>

namespace engine::gl {

namespace {

struct Operations {
    void (*generate)(GLsizei count, GLuint* names);
    void (*remove)(GLsizei count, const GLuint* names);
};

// In the order of Name::Kind.
const Operations OPERATIONS[] = {
    { glGenTextures, glDeleteTextures },
    { [](GLsizei, GLuint* name) { *name = glCreateProgram(); },
        [](GLsizei, const GLuint* name) { glDeleteProgram(*name); } },
    { glGenBuffers, glDeleteBuffers },
    { glGenFramebuffers, glDeleteFramebuffers },
    { glGenRenderbuffers, glDeleteRenderbuffers },
};

struct Abandoned {
    std::mutex mutex;
    std::vector<std::pair<Name::Kind, GLuint>> names;
};

// Never destroyed: names in static objects are given up after everything else.
Abandoned& abandoned()
{
    static auto& instance = *new Abandoned;
    return instance;
}

// Starts at 1, so that a new Name, whose context is 0, doesn't match.
std::atomic<unsigned> currentContext = 1;

}

void contextChanged()
{
    std::lock_guard lock(abandoned().mutex);
    // The next context may give the same numbers to new objects, which deleting these would hit.
    abandoned().names.clear();
    ++currentContext;
}

unsigned Name::generate()
{
    openAwaitedContext();
    reset();
    OPERATIONS[static_cast<int>(kind)].generate(1, &name);
    context = currentContext;
    return name;
}

void Name::reset()
{
    std::lock_guard lock(abandoned().mutex);
    // Asks get() and not `name`, so an object that went down with its context isn't queued for
    // deletion.
    if (get())
        abandoned().names.emplace_back(kind, name);
    name = 0;
}

unsigned Name::get() const
{
    return context == currentContext ? name : 0;
}

void Name::deleteAbandoned()
{
    std::lock_guard lock(abandoned().mutex);
    for (auto [kind, name] : abandoned().names)
        OPERATIONS[static_cast<int>(kind)].remove(1, &name);
    abandoned().names.clear();
}

}
