/*
 * Finds a bitmap font's drawn size in its description file and remembers it by path.
 */
#include "game/ui/layout/FontBaseSizes.h"

#include "game/userdata/storage/LocalStorage.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr float DEFAULT_SIZE = 38;
constexpr float STROKE_CORRECTION = 38.f / 36; // the outline is drawn around smaller letters
constexpr std::string_view SCALABLE_FONTS[] = { "UI.fnt", "UI_Stroke.fnt", "Map.fnt", "Map_Stroke.fnt",
    "UI_Stroke_Unit_Thumbnail.fnt" };

// Takes the number after the first "size=", so "size=36 bold=0" gives 36. A missing file or key,
// or a number that isn't positive, gives the default.
float readSize(const std::string& localPath)
{
    constexpr std::string_view KEY = "size=";
    std::string description = LocalStorage::getInstance()->getResourcesFileData(localPath).value_or("");
    size_t key = description.find(KEY);
    float size = key == description.npos ? 0 : std::strtof(description.c_str() + key + KEY.size(), nullptr);
    return size > 0 ? size : DEFAULT_SIZE;
}

}

bool FontBaseSizes::isScalableFont(std::string_view font)
{
    return std::ranges::find(SCALABLE_FONTS, font) != std::end(SCALABLE_FONTS);
}

float FontBaseSizes::get(std::string_view font, const std::string& localPath)
{
    auto [entry, isNew] = sizes.try_emplace(localPath);
    // The path alone is the key, so the file is read again only after a reset. A UI_Stroke.fnt
    // described as 36 counts as 38.
    if (isNew)
        entry->second = readSize(localPath) * (font == "UI_Stroke.fnt" ? STROKE_CORRECTION : 1);
    return entry->second;
}

}
