#pragma once

#include "engine/graphics/Texture.h"

namespace engine {

// The picture of one character.
struct Glyph {
    Texture* texture = nullptr; // null for a blank
    Rect source; // in pixels from the texture's top left
    Rect box; // in points from the pen, which stands at the top of the line; y runs down
    float advance = 0;
};

// Glyphs of one size. They live as long as the font.
class Font : public RefCounted {
public:
    // Null when the font lacks the character.
    virtual const Glyph* findGlyph(char32_t character) = 0;

    // The glyph grown by `width` points on every side. Null for a font that can't do that.
    virtual const Glyph* findOutline(char32_t, float /*width*/) { return nullptr; }

    virtual float getKerning(char32_t left, char32_t right) const = 0;
    virtual float getLineHeight() const = 0;
};

}
