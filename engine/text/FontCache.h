#pragma once

#include "engine/text/BitmapFont.h"
#include "engine/text/TrueTypeFont.h"

namespace engine {

// The fonts in use, loaded once. Labels keep theirs when it is dropped here.
class FontCache {
public:
    static FontCache& getInstance();

    // Both give null, and one line in the log, when the font can't be loaded.
    Ref<Font> loadBitmapFont(const std::string& path);

    // `name` is the path of a ".ttf", ".ttc" or ".otf" file. Any other name ("Arial") means the system font.
    Ref<TrueTypeFont> loadTrueTypeFont(const std::string& name, float size);

    // The one file that stands for every system font. It starts as the one in the package.
    void setSystemFontPath(const std::string& path) { systemFontPath = path; }

    void remove(const std::string& path);
    // The sizes of TrueType fonts that no label uses, with all the glyphs that they have drawn. Bitmap fonts stay, but
    // give back the letters that they have borrowed.
    void removeUnused();
    void removeAll();

private:
    struct Sizes {
        Ref<TrueTypeFont::Typeface> typeface;
        std::map<float, Ref<TrueTypeFont>> fonts;
    };

    std::string systemFontPath = "preload/files/fonts/default.ttf";
    std::map<std::string, Ref<BitmapFont>> bitmapFonts;
    std::map<std::string, Sizes> trueTypeFonts;
};

}
