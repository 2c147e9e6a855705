#pragma once

#include "engine/text/Font.h"

namespace engine {

enum class HorizontalAlignment { Left, Center, Right };
enum class VerticalAlignment { Top, Center, Bottom };

struct TextStyle {
    Size dimensions; // a side that isn't 0 is fixed; lines wrap at a fixed width and are left out below a fixed height
    float maxLineWidth = 0; // lines wrap here, but the text is only as wide as its longest line
    bool breaksAnywhere = false; // and not only at spaces and around Chinese and Japanese characters
    HorizontalAlignment horizontal = HorizontalAlignment::Left;
    VerticalAlignment vertical = VerticalAlignment::Top;

    bool operator==(const TextStyle&) const = default;
};

// Where each character of a text stands.
struct TextLayout {
    struct Letter {
        char32_t character = 0;
        const Glyph* glyph = nullptr; // null when nothing is to be seen
        Point pen; // at the top of its line, from the text's bottom left

        // Where a glyph of this character goes.
        Rect boxOf(const Glyph& shown) const
        {
            return { pen + Point(shown.box.minX(), -shown.box.maxY()), shown.box.size };
        }
    };

    // Keeps its memory, so that a number which changes every frame allocates nothing.
    void arrange(std::string_view text, Font& font, const TextStyle& style);

    std::vector<Letter> letters; // spaces and line breaks included
    Size size;
    int lineCount = 0;
};

}
