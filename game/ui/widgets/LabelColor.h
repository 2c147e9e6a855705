#pragma once

#include "engine/base/Color.h"

#include <string>
#include <vector>

namespace engine {
class Label;
}

namespace korvan {

// A text with colour markup, taken apart: "Get [c=red]100[/c] coins". Ranges don't nest.
class LabelColor {
public:
    // In bytes of the raw text.
    struct Range {
        int start = 0;
        int length = 0;
        engine::Color color;
    };

    explicit LabelColor(std::string_view formatted);

    const std::string& getRawString() const { return rawString; }
    const std::vector<Range>& getRanges() const { return ranges; }

    // Black outside the ranges.
    engine::Color colorAtPosition(int position, bool* isColored = nullptr) const;

    // Colours the letters of a label that shows the raw text.
    void applyColor(engine::Label* label) const;
    static void applyFormattedString(std::string_view formatted, engine::Label* label);

    // A name, "#rgb" or "#rrggbb"; anything else is black.
    static engine::Color colorFromString(std::string_view text);

private:
    bool copyUpToTag(std::string_view& rest, std::string_view tag);

    std::string rawString;
    std::vector<Range> ranges;
};

}
