#pragma once

#include <cstdint>

namespace engine::gl {

// Says that the OpenGL context has come, gone or been re-created. Every name of the old one becomes empty, and its
// owner makes the object again when it is next needed.
void contextChanged();

// Owns the name of one OpenGL object. It may die on any thread: the object is deleted before the next drawing.
class Name {
public:
    enum class Kind : uint8_t { Texture, Program, Buffer, Framebuffer, Renderbuffer };

    explicit Name(Kind kind)
        : kind(kind)
    {
    }
    Name(const Name&) = delete;
    Name& operator=(const Name&) = delete;
    ~Name() { reset(); }

    // Makes a new object in place of the one held.
    unsigned generate();
    void reset();

    // 0 when there is no object, or when it went down with its context.
    unsigned get() const;

    // Deletes the objects whose owners have died. On the thread that has the context.
    static void deleteAbandoned();

private:
    Kind kind;
    unsigned name = 0;
    unsigned context = 0;
};

}
