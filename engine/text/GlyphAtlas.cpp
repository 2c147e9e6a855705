/*
 * Packs pictures from left to right in rows, on the newest page only.
 */
#include "engine/text/GlyphAtlas.h"

namespace engine {

namespace {
constexpr int GAP = 2; // pixels, so that filtering never reaches a neighbour
}

void GlyphAtlas::add(Image picture, Glyph& glyph)
{
    int width = picture.getWidth() + GAP;
    int height = picture.getHeight() + GAP;
    if (picture.isEmpty() || std::max(width, height) > pageSide)
        return;

    // A row is as tall as its tallest picture. exchange moves down by that height and starts the
    // new row at zero.
    if (column + width > pageSide) {
        column = 0;
        row += std::exchange(rowHeight, 0);
    }
    if (pages.empty() || row + height > pageSide) {
        pages.push_back(Texture::create(Image(pageSide, pageSide)));
        column = row = rowHeight = 0;
    }

    // The page's reference stays in pages; the glyph only points at it.
    glyph.texture = pages.back();
    glyph.source = { Point(column, row), picture.getSize() };
    glyph.texture->paste(std::move(picture), column, row);
    column += width;
    rowHeight = std::max(rowHeight, height);
}

}
