/*
 * Hands out shared fonts, bitmap ones by path and TrueType ones by path and size, with one
 * typeface for all sizes of a file. A failed load leaves an empty entry, so the next request tries
 * again.
 */
#include "engine/text/FontCache.h"

namespace engine {

namespace {
bool isFontFile(std::string_view name)
{
    return name.ends_with(".ttf") || name.ends_with(".ttc") || name.ends_with(".otf");
}

bool isUnused(const Font& font)
{
    // The one reference left is the cache's own.
    return font.getReferenceCount() == 1;
}
}

FontCache& FontCache::getInstance()
{
    static FontCache instance;
    return instance;
}

Ref<Font> FontCache::loadBitmapFont(const std::string& path)
{
    Ref<BitmapFont>& font = bitmapFonts[path];
    if (!font)
        font = BitmapFont::load(path);
    return font;
}

Ref<TrueTypeFont> FontCache::loadTrueTypeFont(const std::string& name, float size)
{
    const std::string& path = isFontFile(name) ? name : systemFontPath;
    Sizes& sizes = trueTypeFonts[path];
    if (!sizes.typeface)
        sizes.typeface = TrueTypeFont::Typeface::load(path);
    if (!sizes.typeface)
        return nullptr;

    // The comparison also turns NaN into 1, which as a key would upset the order of the map.
    size = size >= 1 ? std::min(size, TrueTypeFont::LARGEST_SIZE) : 1;
    Ref<TrueTypeFont>& font = sizes.fonts[size];
    if (!font)
        font = make<TrueTypeFont>(sizes.typeface, size);
    return font;
}

void FontCache::remove(const std::string& path)
{
    bitmapFonts.erase(path);
    trueTypeFonts.erase(path);
}

void FontCache::removeUnused()
{
    // Bitmap fonts go first: once they let go of their lenders, the second loop can drop those
    // too.
    for (auto& [path, font] : bitmapFonts) {
        if (font && isUnused(*font))
            font->returnGlyphs();
    }
    for (auto& [path, sizes] : trueTypeFonts)
        std::erase_if(sizes.fonts, [](const auto& entry) { return isUnused(*entry.second); });
}

void FontCache::removeAll()
{
    bitmapFonts.clear();
    trueTypeFonts.clear();
}

}
