/*
 * Draws glyphs with FreeType when they are first asked for and keeps them in textures. findOutline
 * looks a glyph up by character and outline width, and leaves a new one to drawGlyph, which loads
 * the shape, grows it if need be and hands its picture to the atlas. Pictures have more pixels
 * than points, so boxes and advances are scaled back. A typeface can serve fonts of several sizes,
 * so drawing sets the size each time, and line metrics and kerning come from unscaled font units.
 */
#include "engine/text/TrueTypeFont.h"

#include "engine/files/Files.h"
#include "engine/files/UnusableFiles.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_STROKER_H

#include <bit>

namespace engine {

namespace {

constexpr float PIXELS_PER_POINT = 2; // screens are finer than the design size, and labels get scaled
constexpr float FIXED_POINT = 64; // FreeType counts in 64ths of a pixel
constexpr float GLYPHS_PER_ROW = 10;
constexpr unsigned SMALLEST_PAGE = 256;
constexpr unsigned LARGEST_PAGE = 2048;

FT_Library library()
{
    static FT_Library instance = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return instance;
}

int pageSideFor(float size)
{
    // Room for about ten glyphs side by side: size 20 wants 400 pixels and gets a page of 512.
    auto wanted = static_cast<unsigned>(size * PIXELS_PER_POINT * GLYPHS_PER_ROW);
    return static_cast<int>(std::clamp(std::bit_ceil(wanted), SMALLEST_PAGE, LARGEST_PAGE));
}

void grow(FT_Glyph& shape, float pixels)
{
    FT_Stroker stroker = nullptr;
    if (FT_Stroker_New(library(), &stroker))
        return;
    FT_Stroker_Set(stroker, std::lround(pixels * FIXED_POINT), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    // Takes the outer border only, which gives a filled, fatter letter and not a ring. The new
    // shape replaces the old one, which FreeType frees.
    FT_Glyph_StrokeBorder(&shape, stroker, false, true);
    FT_Stroker_Done(stroker);
}

bool fitsPage(FT_Glyph shape)
{
    FT_BBox box;
    // The shape is measured before it is drawn, so a huge one never becomes a bitmap.
    FT_Glyph_Get_CBox(shape, FT_GLYPH_BBOX_PIXELS, &box);
    return std::max(box.xMax - box.xMin, box.yMax - box.yMin) < LARGEST_PAGE;
}

// White, with a transparent pixel all round for the edges to fade into.
Image toImage(const FT_Bitmap& bitmap)
{
    auto width = static_cast<int>(bitmap.width);
    auto height = static_cast<int>(bitmap.rows);
    if (width == 0 || height == 0)
        return {};

    Image image(width + 2, height + 2);
    for (int row = 0; row < height; ++row) {
        // Each byte is how much of a pixel the shape covers, and becomes its alpha. Rows are pitch
        // bytes apart, which can be more than the width.
        for (int column = 0; column < width; ++column)
            image.setPixel(column + 1, row + 1, withAlpha(Color::WHITE, bitmap.buffer[row * bitmap.pitch + column]));
    }
    return image;
}

}

Ref<TrueTypeFont::Typeface> TrueTypeFont::Typeface::load(const std::string& path)
{
    auto typeface = make<Typeface>();
    FT_New_Face(library(), files::fullPath(path).c_str(), 0, &typeface->face);
    // Glyphs are drawn from outlines, so the font must be scalable. toPoints divides by
    // units_per_EM, so that can't be zero.
    if (!typeface->face || !FT_IS_SCALABLE(typeface->face) || typeface->face->units_per_EM == 0) {
        files::reportUnusable("font", path);
        return nullptr;
    }
    return typeface;
}

TrueTypeFont::Typeface::~Typeface()
{
    FT_Done_Face(face);
}

TrueTypeFont::TrueTypeFont(Ref<Typeface> typeface, float size)
    : typeface(std::move(typeface))
    , size(size)
    , atlas(pageSideFor(size))
{
}

const Glyph* TrueTypeFont::findOutline(char32_t character, float width)
{
    if (character < ' ')
        return nullptr;
    auto [entry, isNew] = glyphs.try_emplace({ character, width });
    // A glyph that can't be drawn is kept as a blank one, so it isn't tried again.
    if (isNew)
        entry->second = drawGlyph(character, width);
    return &entry->second;
}

Glyph TrueTypeFont::drawGlyph(char32_t character, float outlineWidth)
{
    constexpr FT_UInt DOTS_PER_INCH = 72; // at which a point is a pixel
    FT_Face face = typeface->face;
    FT_Glyph shape = nullptr;
    // Size 20 is passed as 2560: 40 pixels in 64ths. The shape is fetched last, so leaving here
    // has none to free.
    if (FT_Set_Char_Size(face, 0, std::lround(size * PIXELS_PER_POINT * FIXED_POINT), DOTS_PER_INCH, DOTS_PER_INCH)
        || FT_Load_Char(face, character, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) || FT_Get_Glyph(face->glyph, &shape))
        return {};

    // An advance of 1280 is 20 pixels or 10 points. It is read from the plain letter, so an
    // outline doesn't spread the text.
    Glyph glyph{ .advance = face->glyph->advance.x / FIXED_POINT / PIXELS_PER_POINT };
    if (outlineWidth > 0)
        grow(shape, outlineWidth * PIXELS_PER_POINT);
    // Turning the shape into a bitmap frees the outline and puts the bitmap in its place, so the
    // one FT_Done_Glyph below fits both outcomes.
    if (fitsPage(shape) && !FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, true)) {
        auto drawn = reinterpret_cast<FT_BitmapGlyph>(shape);
        atlas.add(toImage(drawn->bitmap), glyph);
        // FreeType measures top upwards from the baseline, while the box runs down from the top of
        // the line. The 1 is the transparent rim. With left 3, top 20 and a baseline of 15, the
        // corner is at 1 and 4.5.
        Point corner = Point(drawn->left - 1, -drawn->top - 1) / PIXELS_PER_POINT;
        corner.y += getBaseline();
        // The size comes from the source, so the atlas has to set that first.
        glyph.box = { corner, glyph.source.size / PIXELS_PER_POINT };
    }
    FT_Done_Glyph(shape);
    return glyph;
}

float TrueTypeFont::getKerning(char32_t left, char32_t right) const
{
    FT_Face face = typeface->face;
    FT_Vector kerning{};
    // Unscaled values don't depend on the size that was last set on the shared face.
    if (FT_HAS_KERNING(face))
        FT_Get_Kerning(
            face, FT_Get_Char_Index(face, left), FT_Get_Char_Index(face, right), FT_KERNING_UNSCALED, &kerning);
    return toPoints(kerning.x);
}

float TrueTypeFont::getLineHeight() const
{
    // The descender is normally negative, so subtracting it adds the part below the baseline. With
    // 1900, -500 and 2048 units per EM, size 20 gives 23.4, rounded up to 24.
    return std::ceil(toPoints(typeface->face->ascender - typeface->face->descender));
}

float TrueTypeFont::getBaseline() const
{
    return std::round(toPoints(typeface->face->ascender));
}

float TrueTypeFont::toPoints(long fontUnits) const
{
    return fontUnits * size / typeface->face->units_per_EM;
}

}
