#pragma once

#include "engine/text/Font.h"

namespace engine {

// Textures that fill up with glyphs, row by row, as texts ask for them.
class GlyphAtlas {
public:
    explicit GlyphAtlas(int pageSide)
        : pageSide(pageSide)
    {
    }

    // Sets the glyph's texture and source. A picture too large for a page leaves it blank.
    void add(Image picture, Glyph& glyph);

private:
    int pageSide;
    std::vector<Ref<Texture>> pages;
    int column = 0;
    int row = 0;
    int rowHeight = 0;
};

}
