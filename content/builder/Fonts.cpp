/*
 * Turns each line of fonts.txt into two game files: a picture holding the glyphs, and a text that
 * tells where each glyph lies on it. readFont resolves the line against the palette into a Font,
 * layOut sets the glyphs in rows, and drawPage makes a picture of that layout. The two files come
 * from separate jobs that each call layOut, so it must give the same result for the same Font, or
 * the text would no longer fit the picture. A fixed TrueType file is delivered beside them.
 */
#include "content/builder/Steps.h"
#include "content/builder/drawing/Looks.h"
#include "content/builder/drawing/Raster.h"
#include "content/builder/drawing/Typeface.h"
#include "content/builder/source/Options.h"
#include "content/builder/source/Scope.h"
#include "game/base/SourceFile.h"

#include <fmt/core.h>
#include <utf8.h>

#include <bit>
#include <cmath>
#include <set>

namespace content {

namespace {

constexpr const char* TRUE_TYPE_FONT = "fonts/default.ttf";
constexpr int GAP = 2; // pixels around a glyph, so that no neighbour shows when it is scaled

// The square of an icon, in the middle of its line.
const Glyph ICON_SQUARE{ .advance = Typeface::UNITS_PER_EM,
    .top = (-Typeface::BASELINE_DROP - 0.5) * Typeface::UNITS_PER_EM,
    .right = Typeface::UNITS_PER_EM,
    .bottom = (0.5 - Typeface::BASELINE_DROP) * Typeface::UNITS_PER_EM };

// Where the texts that labels may show are written.
const std::pair<const char*, const char*> TEXT_SOURCES[] = {
    { ".", ".txt" },
    { ".", ".json" },
    { "../game", ".cpp" },
    { "../game", ".h" },
    { "../server", ".cpp" },
};

struct Font {
    std::string name;
    std::u32string characters;
    std::string weight;
    int size = 0;
    int lineHeight = 0;
    double outlineWidth = 0;
    // Sideways shift per unit of height: at 0.2, a point 10 pixels above the baseline moves 2
    // pixels to the right.
    double slant = 0;
    std::string color;
    std::string bottomColor;
    std::string outlineColor;
    char32_t iconCharacter = 0; // this one shows an icon
    std::string icon;
};

// The two files of a font.
struct Page {
    std::string description;
    std::string elements;
    PixelSize size;
};

std::u32string findUsedCharacters(const Build& build)
{
    // Sorted and without duplicates, so the same texts give the same recipe in whatever order
    // their characters turn up.
    std::set<char32_t> used;
    for (char32_t character = ' '; character <= '~'; ++character)
        used.insert(character);
    for (const auto& [folder, ending] : TEXT_SOURCES) {
        for (const Path& file : build.findSources(folder, ending)) {
            const std::string text = korvan::sourceFile::readText(file);
            for (const char *at = text.data(), *end = at + text.size(); at != end;) {
                // Bytes below 0x80 are ASCII: the printable ones are in already, and line breaks
                // get no glyph. Other bytes begin a sequence, which utf8::next decodes while it
                // moves past it, or throws when it is malformed: C3 A9 becomes U+00E9.
                if (*at & 0x80)
                    used.insert(utf8::next(at, end));
                else
                    ++at;
            }
        }
    }
    return { used.begin(), used.end() };
}

const Glyph& getGlyph(const Font& font, char32_t character)
{
    return character == font.iconCharacter ? ICON_SQUARE : Typeface::getGlyph(font.weight, character);
}

std::string drawGlyph(const Font& font, char32_t character, int x, int baseline)
{
    const double scale = font.size / Typeface::UNITS_PER_EM;
    const Glyph& glyph = getGlyph(font, character);
    // An icon brings its own colours and line width, so the outline of the surrounding group is
    // switched off for it.
    if (character == font.iconCharacter)
        return fmt::format(R"svg(<g stroke="none" transform="translate({} {})">{}</g>)svg", x,
            baseline + glyph.top * scale, font.icon);
    // The matrix scales the stroke as well, so its width is divided by the scale. It is doubled
    // because half of a stroke falls inside the path. As y points down, the minus makes a positive
    // slant lean to the right.
    return fmt::format(R"svg(<path transform="matrix({0} 0 {1} {0} {2} {3})" stroke-width="{4}" d="{5}"/>)svg", scale,
        -font.slant * scale, x, baseline, 2 * font.outlineWidth / scale, glyph.path);
}

// Sets the glyphs in rows on one picture.
Page layOut(const Font& font)
{
    const double scale = font.size / Typeface::UNITS_PER_EM;
    // From the top of the line to the baseline. ICON_SQUARE is placed by the same drop, which then
    // cancels out: at size 40 and line height 44 the icon reaches from 2 to 42, apart from
    // rounding.
    const int base = static_cast<int>(std::lround(font.lineHeight / 2.0 + Typeface::BASELINE_DROP * font.size));
    const double margin = font.outlineWidth + 1;
    const double side = std::sqrt(font.characters.size()) * (font.size + 2 * margin);
    // The width is a power of two, and the height grows with the rows. With 95 characters of size
    // 38 and no outline, side is about 390, so 312 + 76 = 388 gives a width of 512.
    Page page{ .size = { static_cast<int>(std::bit_ceil(static_cast<unsigned>(side * 0.8 + 2 * font.size))), 0 } };

    std::string entries;
    int x = GAP;
    int y = GAP;
    for (const char32_t character : font.characters) {
        const Glyph& glyph = getGlyph(font, character);
        // The box is relative to the glyph's origin on the baseline and is rounded outwards. With
        // a slant to the right, the bottom edge decides how far left it reaches and the top edge
        // how far right.
        const int left = static_cast<int>(std::floor((glyph.left - font.slant * glyph.bottom) * scale - margin));
        const int top = static_cast<int>(std::floor(glyph.top * scale - margin));
        const int width = static_cast<int>(std::ceil((glyph.right - font.slant * glyph.top) * scale + margin)) - left;
        const int height = static_cast<int>(std::ceil(glyph.bottom * scale + margin)) - top;
        // The height so far includes the tallest glyph of the row and the gap below it, so a new
        // row can start right there.
        if (x + width + GAP > page.size.width) {
            x = GAP;
            y = page.size.height;
        }
        // Moves the origin so that the box, not the glyph's origin, starts at x and y: with left
        // at -3 and x at 2, the origin is drawn at 5.
        page.elements += drawGlyph(font, character, x - left, y - top);
        entries +=
            fmt::format("char id={} x={} y={} width={} height={} xoffset={} yoffset={} xadvance={} page=0 chnl=15\n",
                static_cast<uint32_t>(character), x, y, width, height, left, base + top,
                std::lround(glyph.advance * scale + font.outlineWidth / 2));
        x += width + GAP;
        page.size.height = std::max(page.size.height, y + height + GAP);
    }

    page.description = fmt::format("info face=\"{0}\" size={1} unicode=1 padding=0,0,0,0 spacing={2},{2}\n"
                                   "common lineHeight={3} base={4} scaleW={5} scaleH={6} pages=1 packed=0\n"
                                   "page id=0 file=\"{0}.png\"\nchars count={7}\n{8}",
        font.name, font.size, GAP, font.lineHeight, base, page.size.width, page.size.height, font.characters.size(),
        entries);
    return page;
}

std::string drawPage(const Font& font)
{
    const Page page = layOut(font);
    // The gradient is measured in each glyph's own units, from 700 above the baseline down to it,
    // so every glyph gets the full range of colour. The stroke is painted first and the fill
    // covers its inner half.
    const std::string elements = fmt::format(
        R"svg(<linearGradient id="fill" gradientUnits="userSpaceOnUse" x2="0" y1="-700" y2="0"><stop stop-color="{}"/>)svg"
        R"svg(<stop offset="1" stop-color="{}"/></linearGradient>)svg"
        R"svg(<g fill="url(#fill)" stroke="{}" paint-order="stroke">{}</g>)svg",
        font.color, font.bottomColor, font.outlineColor, page.elements);
    return rasterize(elements, page.size, font.name + ".png");
}

Font readFont(const Line& line, const Looks& looks, const std::u32string& usedCharacters)
{
    const Scope& palette = looks.getPalette();
    const std::vector<Word> words = line.getWords();
    Options options(words);
    Font font{ .name = words.at(0).value, .weight = options.take("weight", "black") };
    const auto characters = options.take("characters");
    font.characters = characters ? utf8::utf8to32(*characters) : usedCharacters;
    // The size comes before the height, which may be a percentage of it.
    font.size = static_cast<int>(palette.number(options.take("size", "38")));
    font.lineHeight = static_cast<int>(palette.number(options.take("height", "115%"), font.size));
    font.outlineWidth = palette.number(options.take("line", "0"));
    font.slant = palette.number(options.take("slant", "0"));
    font.color = palette.value(options.take("color", "white"));
    font.bottomColor = palette.value(options.take("bottom", font.color));
    font.outlineColor = palette.value(options.take("outline", "night"));
    if (const auto icon = options.take("icon")) { // such as "b forest"
        // The first byte is the character to replace and the name starts at index 2, so "b forest"
        // draws "forest" in place of b. The character must also be among the font's characters, as
        // layOut goes through those alone.
        const Drawing drawing = { { "", "icon" }, { "", icon->substr(2) },
            { "line", fmt::to_string(font.outlineWidth) } };
        font.iconCharacter = static_cast<unsigned char>(icon->front());
        font.icon = looks.draw(drawing, { font.size, font.size }, font.name);
    }
    options.refuseTheRest();
    return font;
}

}

void buildFonts(Build& build)
{
    const Looks looks(build);
    const std::u32string usedCharacters = findUsedCharacters(build);
    for (const Line& line : readLines(build.getSourceFolder() / "fonts.txt")) {
        line.blame([&] {
            const Font font = readFont(line, looks, usedCharacters);
            // Holds what can change without the step's code entries changing: the line, the
            // characters found in the texts and the drawn icon. Colours from palette.txt are
            // covered by the step's entry for that file.
            const std::string recipe = line.text + utf8::utf32to8(font.characters) + font.icon;
            // The jobs run after this step has returned, so they hold copies of the font.
            build.make("fonts/" + font.name + ".fnt", recipe, [font] { return layOut(font).description; });
            build.make("fonts/" + font.name + ".png", recipe, [font] { return drawPage(font); });
        });
    }
    build.make(TRUE_TYPE_FONT, "", [] { return readFile(Typeface::FALLBACK_FILE); });
}

}
