/*
 * Turns a text description of glyphs and the page pictures beside it into lookup tables. load runs
 * parse, which fills the tables line by line, and then loadPages, which points the finished glyphs
 * at their textures. findGlyph answers from the font's own table first and then, for higher
 * characters, from a second one that is filled on demand from a TrueType font. Callers get
 * pointers into both tables, so an entry must stay as long as a label shows it.
 */
#include "engine/text/BitmapFont.h"

#include "engine/files/Files.h"
#include "engine/files/UnusableFiles.h"
#include "engine/graphics/TextureCache.h"
#include "engine/text/FontCache.h"

#include <charconv>

namespace engine {

namespace {
constexpr char32_t LAST_PLAIN_SIGN = '~'; // fonts for numbers leave plain letters out
constexpr float BOLDNESS = 0.02f; // of the size: what drawn letters have more than the system font's, on each side
}

// A word and its values: `char id=65 x=12`, `page id=0 file="UI 1.png"`.
class BitmapFont::Line {
public:
    explicit Line(std::string_view text)
        : text(text)
    {
    }

    std::string_view kind() const { return text.substr(0, text.find(' ')); }

    // from_chars stops at the first sign that isn't part of the number, so `12 y=5` gives 12. A
    // missing key leaves nothing to read and gives no value.
    std::optional<int> number(std::string_view key) const
    {
        std::string_view rest = after(key);
        int value = 0;
        bool isRead = std::from_chars(rest.data(), rest.data() + rest.size(), value).ec == std::errc();
        return isRead ? std::optional(value) : std::nullopt;
    }

    std::string_view quoted(std::string_view key) const
    {
        std::string_view rest = after(key);
        // For `"UI 1.png"` the closing quote is at 9, so 8 characters are taken. Without a closing
        // quote the rest of the line is taken.
        return rest.starts_with('"') ? rest.substr(1, rest.find('"', 1) - 1) : "";
    }

private:
    std::string_view after(std::string_view key) const
    {
        // The space before and the `=` after keep `id` from matching inside `width`, and `x`
        // inside `xoffset`. Starting at 1 makes sure that there is a character before the match.
        for (size_t at = text.find(key, 1); at != text.npos; at = text.find(key, at + 1)) {
            if (text[at - 1] == ' ' && text.substr(at + key.size()).starts_with('='))
                return text.substr(at + key.size() + 1);
        }
        return "";
    }

    std::string_view text;
};

Ref<BitmapFont> BitmapFont::load(const std::string& path)
{
    auto font = make<BitmapFont>();
    auto file = files::read(path);
    if (!file || !font->parse(*file)) {
        files::reportUnusable("font", path);
        return nullptr;
    }
    return font->loadPages(path) ? font : nullptr;
}

bool BitmapFont::parse(std::string_view file)
{
    // Finds a text that was cut short: a count of 3 followed by two "char" lines leaves 1, and the
    // font is refused. The "chars" line has to come before the glyphs that it counts.
    int charactersToCome = 0;
    for (size_t start = 0, end = 0; start < file.size(); start = end + 1) {
        // The last line may lack its line break; find then gives npos, and the end of the file is
        // used.
        end = std::min(file.find('\n', start), file.size());
        Line line(file.substr(start, end - start));
        std::string_view kind = line.kind();
        if (kind == "char") {
            if (!addGlyph(line))
                return false;
            --charactersToCome;
        } else if (kind == "common") {
            lineHeight = static_cast<float>(line.number("lineHeight").value_or(0));
            baseline = static_cast<float>(line.number("base").value_or(0));
        } else if (kind == "info") {
            size = static_cast<float>(line.number("size").value_or(0));
        } else if (kind == "page") {
            pages[line.number("id").value_or(0)].fileName = line.quoted("file");
        } else if (kind == "chars") {
            charactersToCome = std::max(line.number("count").value_or(0), 0);
        } else if (kind == "kerning") {
            kernings[{ line.number("first").value_or(0), line.number("second").value_or(0) }] =
                static_cast<float>(line.number("amount").value_or(0));
        }
    }
    return lineHeight > 0 && !glyphs.empty() && charactersToCome <= 0;
}

bool BitmapFont::addGlyph(const Line& line)
{
    bool isComplete = true;
    auto required = [&](std::string_view key) {
        auto value = line.number(key);
        isComplete &= value.has_value();
        return value.value_or(0);
    };

    PagedGlyph& glyph = glyphs[required("id")];
    glyph.source = { required("x"), required("y"), required("width"), required("height") };
    glyph.box = { Point(required("xoffset"), required("yoffset")), glyph.source.size };
    glyph.advance = static_cast<float>(required("xadvance"));
    // A glyph without a page number belongs to page 0. Its page must already be known, so "page"
    // lines have to stand before "char" lines.
    glyph.page = line.number("page").value_or(0);
    return isComplete && pages.contains(glyph.page);
}

bool BitmapFont::loadPages(const std::string& path)
{
    for (auto& [id, page] : pages) {
        // Only the last part of the page's name counts: `art/ui.png` named in `fonts/menu.fnt` is
        // loaded as `fonts/ui.png`.
        auto pagePath = std::filesystem::path(path).replace_filename(std::filesystem::path(page.fileName).filename());
        page.texture = TextureCache::getInstance().load(pagePath);
        if (!page.texture)
            return false;
    }
    // Glyphs hold plain pointers, and the references in pages keep the textures alive.
    for (auto& [character, glyph] : glyphs)
        glyph.texture = glyph.source.size.isEmpty() ? nullptr : pages[glyph.page].texture.get();
    return true;
}

const Glyph* BitmapFont::findGlyph(char32_t character)
{
    auto found = glyphs.find(character);
    if (found != glyphs.end())
        return &found->second;
    if (character <= LAST_PLAIN_SIGN)
        return nullptr;

    // The entry is made before the letter is borrowed, so a letter that can't be had is remembered
    // as a blank and not looked for again.
    auto [entry, isNew] = borrowed.try_emplace(character);
    if (isNew)
        entry->second = borrowGlyph(character);
    return &entry->second;
}

Glyph BitmapFont::borrowGlyph(char32_t character)
{
    if (!lender)
        lender = FontCache::getInstance().loadTrueTypeFont("", std::abs(size));
    // At size 32 the letter grows by 0.64 points on each side.
    const Glyph* found = lender ? lender->findOutline(character, BOLDNESS * std::abs(size)) : nullptr;
    if (!found)
        return {};
    Glyph glyph = *found;
    // Both boxes count from the top of the line, so the difference brings the baselines together:
    // with 26 here and 30 in the lender, the letter moves up by 4.
    glyph.box.origin.y += baseline - lender->getBaseline();
    return glyph;
}

void BitmapFont::returnGlyphs()
{
    // Borrowed glyphs point at textures that the lender owns, so the two have to go together.
    borrowed.clear();
    lender = nullptr;
}

float BitmapFont::getKerning(char32_t left, char32_t right) const
{
    auto found = kernings.find({ left, right });
    return found == kernings.end() ? 0 : found->second;
}

}
