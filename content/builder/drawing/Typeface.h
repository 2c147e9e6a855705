#pragma once

#include <map>
#include <mutex>
#include <string>

struct FT_LibraryRec_;
struct FT_FaceRec_;

namespace content {

// The outline of one character, in thousandths of the font size, from its place on the baseline, y down.
struct Glyph {
    std::string path; // SVG path data
    double advance = 0;
    double left = 0;
    double top = 0;
    double right = 0;
    double bottom = 0;
};

// The one typeface of the sample content, as outlines. Characters that it lacks come from a Chinese one.
class Typeface {
public:
    static constexpr double UNITS_PER_EM = 1000;

    // How far the baseline lies below the middle of a line, as a share of the font size.
    static constexpr double BASELINE_DROP = 0.37;

    // Holds Latin, Chinese and Japanese characters.
    static constexpr const char* FALLBACK_FILE = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";

    // `weight` is "regular", "medium", "bold" or "black". Any thread may ask.
    static const Glyph& getGlyph(const std::string& weight, char32_t character);

private:
    Typeface();
    FT_FaceRec_* open(const std::string& file);
    Glyph load(const std::string& weight, char32_t character);

    std::mutex mutex;
    FT_LibraryRec_* library = nullptr;
    std::map<std::string, FT_FaceRec_*> faces;
    std::map<std::pair<std::string, char32_t>, Glyph> glyphs;
};

}
