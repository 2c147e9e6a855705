/*
 * Loads character outlines with FreeType and turns them into SVG path data. getGlyph keeps one
 * lock over both lookup and loading, so the caches and the FreeType library serve one thread at a
 * time. load takes its fonts from open, which keeps each face for later calls.
 */
#include "content/builder/drawing/Typeface.h"

#include <fmt/core.h>
#include <freetype/freetype.h>
#include <freetype/ftoutln.h>

#include <stdexcept>

namespace content {

namespace {

constexpr FT_Pos FALLBACK_THICKENING = 30; // the fallback comes in one weight only

// FreeType reports where a contour starts but not where it ends, so each later M first closes the
// one before. A result other than 0 would stop the walk.
template <char Command, class... Points>
int addSegment(Points... points, void* path)
{
    auto& data = *static_cast<std::string*>(path);
    data += Command == 'M' && !data.empty() ? "ZM" : std::string(1, Command);
    ((data += fmt::format("{} {} ", points->x, points->y)), ...);
    return 0;
}

using Point = const FT_Vector*;
constexpr FT_Outline_Funcs PATH_WRITER{ addSegment<'M', Point>, addSegment<'L', Point>, addSegment<'Q', Point, Point>,
    addSegment<'C', Point, Point, Point> };

}

Typeface::Typeface()
{
    if (FT_Init_FreeType(&library) != 0)
        throw std::runtime_error("FreeType doesn't start");
}

const Glyph& Typeface::getGlyph(const std::string& weight, char32_t character)
{
    static auto& typeface = *new Typeface;
    const std::lock_guard lock(typeface.mutex);
    const std::pair key(weight, character);
    if (const auto found = typeface.glyphs.find(key); found != typeface.glyphs.end())
        return found->second;
    // load runs before the entry is made, so a failure leaves nothing behind. References stay
    // valid, as neither the map nor its entries are ever removed.
    return typeface.glyphs[key] = typeface.load(weight, character);
}

FT_Face Typeface::open(const std::string& file)
{
    FT_Face& face = faces[file];
    if (!face && FT_New_Face(library, file.c_str(), 0, &face) != 0)
        throw std::runtime_error("can't open the font " + file);
    return face;
}

Glyph Typeface::load(const std::string& weight, char32_t character)
{
    const char initial = static_cast<char>(std::toupper(weight.at(0)));
    FT_Face face = open(fmt::format("/usr/share/fonts/opentype/mplus/Mplus2-{}{}.otf", initial, weight.substr(1)));
    const bool isLacking = FT_Get_Char_Index(face, character) == 0;
    if (isLacking)
        face = open(FALLBACK_FILE);
    // Unscaled outlines come in the font's own units, so no size has to be set.
    if (FT_Load_Char(face, character, FT_LOAD_NO_SCALE) != 0)
        return {};

    const double scale = UNITS_PER_EM / face->units_per_EM;
    const auto fixedScale = static_cast<FT_Fixed>(scale * 0x10000);
    // In a font of 2048 units per em the factor is 32000 / 65536, and a point at y 2048 lands at
    // -1000.
    const FT_Matrix toUnitsYDown{ fixedScale, 0, 0, -fixedScale };
    FT_Outline& outline = face->glyph->outline;
    FT_Outline_Transform(&outline, &toUnitsYDown);
    if (isLacking && (weight == "bold" || weight == "black"))
        FT_Outline_Embolden(&outline, FALLBACK_THICKENING);

    FT_BBox box;
    FT_Outline_Get_CBox(&outline, &box);
    Glyph glyph{ "", face->glyph->advance.x * scale, double(box.xMin), double(box.yMin), double(box.xMax),
        double(box.yMax) };
    FT_Outline_Decompose(&outline, &PATH_WRITER, &glyph.path);
    if (!glyph.path.empty())
        glyph.path += 'Z';
    return glyph;
}

}
