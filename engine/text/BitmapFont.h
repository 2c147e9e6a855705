#pragma once

#include "engine/text/TrueTypeFont.h"

#include <map>
#include <unordered_map>

namespace engine {

// A font that was drawn beforehand: a ".fnt" text of "common", "page", "char" and "kerning" lines, with its pages
// beside it. Letters that it lacks, as players' names may hold them, come from the system font.
class BitmapFont : public Font {
public:
    // Null, with one line in the log, when the text or a page is missing or damaged.
    static Ref<BitmapFont> load(const std::string& path);

    const Glyph* findGlyph(char32_t character) override;
    float getKerning(char32_t left, char32_t right) const override;
    float getLineHeight() const override { return lineHeight; }

    // Gives back the letters of the system font. Only for a font that no label uses.
    void returnGlyphs();

private:
    class Line;

    bool parse(std::string_view file);
    bool addGlyph(const Line& line);
    bool loadPages(const std::string& path);
    Glyph borrowGlyph(char32_t character);

    struct Page {
        std::string fileName;
        Ref<Texture> texture;
    };
    struct PagedGlyph : Glyph {
        int page = 0;
    };

    std::map<int, Page> pages;
    std::unordered_map<char32_t, PagedGlyph> glyphs;
    std::map<std::pair<char32_t, char32_t>, float> kernings;
    std::unordered_map<char32_t, Glyph> borrowed;
    Ref<TrueTypeFont> lender;
    float size = 0;
    float baseline = 0;
    float lineHeight = 0;
};

}
