/*
 * Gives each character of a text its glyph and its pen. arrange looks up the glyphs,
 * breakIntoLines cuts them into lines and sets each pen's x from the line's start, and place then
 * shifts the lines to their alignment and height. Lines are spans into the letters, so that vector
 * mustn't change its length while they are in use.
 */
#include "engine/text/TextLayout.h"

#include "engine/text/Utf8.h"

namespace engine {

namespace {

using Letters = std::span<TextLayout::Letter>;

struct Line {
    Letters letters;
    float width = 0;
};

constexpr char32_t FIRST_IDEOGRAPHIC = 0x2E80;
constexpr std::u32string_view NEVER_STARTS_A_LINE = U",.!?:;)，。、！？：；）」』】》…ー";
constexpr std::u32string_view NEVER_ENDS_A_LINE = U"(（「『【《";

bool isSpace(char32_t character)
{
    return character == ' ' || character == U'\u3000';
}

bool mayBreakBetween(char32_t left, char32_t right, const TextStyle& style)
{
    if (style.breaksAnywhere)
        return true;
    if (NEVER_STARTS_A_LINE.find(right) != std::u32string_view::npos
        || NEVER_ENDS_A_LINE.find(left) != std::u32string_view::npos)
        return false;
    // A break comes after a space and not before it, so in `to be` it may only stand before the
    // `b`.
    return isSpace(left) || left >= FIRST_IDEOGRAPHIC || right >= FIRST_IDEOGRAPHIC;
}

// Sets the pens along one line and returns it. Spaces at a wrap hang over the end; a word too long for a line is cut.
Line takeLine(Letters rest, const Font& font, const TextStyle& style)
{
    // A fixed width goes before the maximum; with neither, only line breaks end a line.
    float limit = style.dimensions.width > 0 ? style.dimensions.width : style.maxLineWidth;
    Line upToLastBreak;
    float x = 0;
    float visibleWidth = 0;
    for (size_t index = 0; index < rest.size(); ++index) {
        TextLayout::Letter& letter = rest[index];
        // The line break belongs to the line that it ends. Spaces before it count to the width,
        // unlike those at a wrap.
        if (letter.character == '\n')
            return { rest.first(index + 1), x };
        if (!letter.glyph)
            continue;

        char32_t previous = index > 0 ? rest[index - 1].character : 0;
        letter.pen.x = x + font.getKerning(previous, letter.character);
        x = letter.pen.x + letter.glyph->advance;
        if (isSpace(letter.character))
            continue;

        if (index > 0 && limit > 0) {
            // The chance to break is noted before the limit is checked, so a line can end right
            // before this letter. With a limit of 50 and letters and spaces 10 wide, `aaa bbb`
            // goes past it at the second `b`, at 60; the line takes four characters and is 30
            // wide.
            if (mayBreakBetween(previous, letter.character, style))
                upToLastBreak = { rest.first(index), visibleWidth };
            // The first letter is let through whatever its width, so every line takes at least one
            // character and breakIntoLines comes to an end.
            if (x > limit)
                return upToLastBreak.letters.empty() ? Line{ rest.first(index), visibleWidth } : upToLastBreak;
        }
        visibleWidth = x;
    }
    return { rest, x };
}

// Valid until the next call.
const std::vector<Line>& breakIntoLines(Letters rest, const Font& font, const TextStyle& style)
{
    thread_local std::vector<Line> lines;
    lines.clear();
    for (; !rest.empty(); rest = rest.subspan(lines.back().letters.size()))
        lines.push_back(takeLine(rest, font, style));
    // A text that ends in a line break has one more line, an empty one: `a\n` counts two.
    if (!lines.empty() && lines.back().letters.back().character == '\n')
        lines.emplace_back();
    return lines;
}

// How much of the spare room goes before the text: none, half or all. Whole points keep glyphs sharp.
template <class Alignment>
float indent(Alignment alignment, float spareRoom)
{
    // The alignments count 0, 1 and 2, so centring with 15 points to spare gives 7.
    return std::floor(spareRoom * static_cast<float>(alignment) / 2);
}

void place(const std::vector<Line>& lines, float lineHeight, Size size, const TextStyle& style)
{
    // Here y runs up, so the first line has the highest top. Text that is too tall has no spare
    // room and starts at the top edge, whatever its alignment.
    float top = size.height - indent(style.vertical, std::max(size.height - lineHeight * lines.size(), 0.f));
    for (const Line& line : lines) {
        // With a height of 50 and lines of 20 the tops are 50, 30 and 10, and the third line is
        // left out. The first line stays even when it doesn't fit.
        bool isCutOff = top < lineHeight && &line != &lines.front();
        float left = indent(style.horizontal, size.width - line.width);
        for (TextLayout::Letter& letter : line.letters) {
            letter.pen = { letter.pen.x + left, top };
            // Only now may blank glyphs go, since takeLine needed their advance.
            if (isCutOff || isSpace(letter.character) || (letter.glyph && !letter.glyph->texture))
                letter.glyph = nullptr;
        }
        top -= lineHeight;
    }
}

}

void TextLayout::arrange(std::string_view text, Font& font, const TextStyle& style)
{
    letters.clear();
    letters.reserve(utf8::countCharacters(text));
    while (const auto character = utf8::takeFirst(text))
        letters.push_back({ *character, character == '\n' ? nullptr : font.findGlyph(*character) });

    const std::vector<Line>& lines = breakIntoLines(letters, font, style);
    lineCount = static_cast<int>(lines.size());
    // An empty text has no lines, and max needs at least one.
    float widest = lines.empty() ? 0 : std::ranges::max(lines, {}, &Line::width).width;
    size.width = style.dimensions.width > 0 ? style.dimensions.width : std::ceil(widest);
    size.height = style.dimensions.height > 0 ? style.dimensions.height : font.getLineHeight() * lines.size();
    place(lines, font.getLineHeight(), size, style);
}

}
