/*
 * Translates enum values into asset paths by using the value as an index into a table for its
 * kind. Most tables are generated by including a list of ASSET entries under a macro that keeps
 * just the path. An entry's position therefore has to equal its enum value: inserting or moving
 * one without renumbering would shift the paths behind it.
 */
#include "game/base/Resources.h"

#include <span>

namespace korvan {

namespace {

// Drops the number and the name, so nothing here checks that the number fits the position.
#define ASSET(number, name, path) path,
constexpr const char* SOUND_PATHS[] = {
#include "game/base/resources/Sound.def"
};
constexpr const char* MUSIC_PATHS[] = {
#include "game/base/resources/Music.def"
};
constexpr const char* LAYOUT_PATHS[] = {
#include "game/base/resources/Layout.def"
};
constexpr const char* IMAGE_PATHS[] = {
#include "game/base/resources/Image.def"
};
constexpr const char* QAV_PATHS[] = {
#include "game/base/resources/QAV.def"
};
constexpr const char* BACKGROUND_PATHS[] = {
#include "game/base/resources/Background.def"
};
constexpr const char* FONT_PATHS[] = {
#include "game/base/resources/Font.def"
};
constexpr const char* PARTICLE_PATHS[] = {
#include "game/base/resources/Particle.def"
};
constexpr const char* SOUND_BANK_PATHS[] = {
#include "game/base/resources/SoundBank.def"
};
#undef ASSET
// These two tables are written by hand, and their order has to follow the values of Misc and
// Shader.
constexpr const char* MISC_PATHS[] = { "common/strings_list.json" };
constexpr const char* SHADER_PATHS[] = { "shader/blur.vsh", "shader/blur.fsh" };

template <class Kind>
std::string lookUp(std::span<const char* const> paths, Kind value)
{
    // Unsigned, so that a negative value becomes a huge index and one comparison covers both ends:
    // -1 turns into 4294967295.
    const auto index = static_cast<unsigned>(value);
    return index < paths.size() ? paths[index] : "";
}

}

// clang-format off
std::string Resources::getPath(Sound value) { return lookUp(SOUND_PATHS, value); }
// The enum type picks the overload and with it the table, so equal numbers of different kinds
// don't mix.
std::string Resources::getPath(Music value) { return lookUp(MUSIC_PATHS, value); }
std::string Resources::getPath(Layout value) { return lookUp(LAYOUT_PATHS, value); }
std::string Resources::getPath(Image value) { return lookUp(IMAGE_PATHS, value); }
std::string Resources::getPath(QAV value) { return lookUp(QAV_PATHS, value); }
std::string Resources::getPath(Background value) { return lookUp(BACKGROUND_PATHS, value); }
std::string Resources::getPath(Font value) { return lookUp(FONT_PATHS, value); }
std::string Resources::getPath(Particle value) { return lookUp(PARTICLE_PATHS, value); }
std::string Resources::getPath(SoundBank value) { return lookUp(SOUND_BANK_PATHS, value); }
std::string Resources::getPath(Misc value) { return lookUp(MISC_PATHS, value); }
std::string Resources::getPath(Shader value) { return lookUp(SHADER_PATHS, value); }
// clang-format on

std::vector<Resources::Font> Resources::getFontTypeAll()
{
    std::vector<Font> fonts;
    // Counts through the table rather than the enum, so a font added to the list turns up here by
    // itself.
    for (size_t number = 0; number < std::size(FONT_PATHS); ++number) {
        const auto font = static_cast<Font>(number);
        // These two are left out of the result only; getPath still answers for them.
        if (font != Font::Map && font != Font::NumDefense02Again)
            fonts.push_back(font);
    }
    return fonts;
}

}
