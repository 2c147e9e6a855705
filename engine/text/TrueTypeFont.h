#pragma once

#include "engine/text/GlyphAtlas.h"

#include <map>

struct FT_FaceRec_;

namespace engine {

// A scalable font at one size, whose glyphs are drawn when first asked for.
class TrueTypeFont : public Font {
public:
    static constexpr float LARGEST_SIZE = 400;

    // A font file, which all its sizes share. Only what is drawn is read: the system font has megabytes.
    class Typeface : public RefCounted {
    public:
        // Null, with one line in the log, when the file is missing or damaged.
        static Ref<Typeface> load(const std::string& path);
        ~Typeface() override;

    private:
        friend class TrueTypeFont;

        FT_FaceRec_* face = nullptr;
    };

    // `size` is the height of the em in points.
    TrueTypeFont(Ref<Typeface> typeface, float size);

    const Glyph* findGlyph(char32_t character) override { return findOutline(character, 0); }
    const Glyph* findOutline(char32_t character, float width) override;
    float getKerning(char32_t left, char32_t right) const override;
    float getLineHeight() const override;
    float getBaseline() const; // below the top of the line

private:
    Glyph drawGlyph(char32_t character, float outlineWidth);
    float toPoints(long fontUnits) const;

    Ref<Typeface> typeface;
    float size;
    GlyphAtlas atlas;
    std::map<std::pair<char32_t, float>, Glyph> glyphs;
};

}
