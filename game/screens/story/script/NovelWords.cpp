/*
 * Translates the words of a script into enumerators. Each enumeration has a table of its words,
 * `WORDS` picks the table that belongs to the type asked for, and `fromWord` turns a word's place
 * in that table into the enumerator of the same number. Tables and enumerations therefore have to
 * change together: a word put in the middle of one alone would shift the meaning of all that
 * follow.
 */
#include "game/screens/story/script/NovelWords.h"

#include <algorithm>
#include <span>

namespace korvan::novel {

namespace {

// In the order of their enumerations.
constexpr std::string_view LAYOUTS[] = { "side_by_side", "side_by_side_sepia", "side_by_side_no_film", "over_shoulder",
    "over_shoulder_sepia", "over_shoulder_no_film", "over_shoulder_reverse", "over_shoulder_reverse_sepia",
    "over_shoulder_reverse_no_film", "battle", "battle_small", "tutorial", "enemy" };
constexpr std::string_view CAMERAS[] = { "fixed", "pan_left", "pan_right", "zoom_in", "zoom_out" };
constexpr std::string_view TYPES[] = { "set", "set_unit", "speak", "music", "introduction", "location", "delay", "qav",
    "flash", "shake", "wait", "clear", "show_image", "show_image_instant", "hide_image", "hide_image_instant", "detach",
    "sound", "bgm_volume_up", "bgm_volume_down", "play_qav", "exit_loop_qav", "stop_qav" };
constexpr std::string_view TARGETS[] = { "none", "left", "right", "on_bg", "on_chara", "top", "bike" };
// The empty word is the first entry here, so a balloon left blank is found; in the other tables an
// empty word isn't.
constexpr std::string_view BALLOONS[] = { "", "normal", "shout", "thought", "battle", "battle_shout", "battle_thought",
    "battle_small", "light_overlay", "full_overlay", "black" };

// Has no table by itself; each enumeration needs a specialisation below.
template <class Kind>
constexpr std::span<const std::string_view> WORDS;
template <>
constexpr std::span<const std::string_view> WORDS<Layout> = LAYOUTS;
template <>
constexpr std::span<const std::string_view> WORDS<Camera> = CAMERAS;
template <>
constexpr std::span<const std::string_view> WORDS<Type> = TYPES;
template <>
constexpr std::span<const std::string_view> WORDS<Target> = TARGETS;
template <>
constexpr std::span<const std::string_view> WORDS<Balloon> = BALLOONS;

// Changes only A to Z and doesn't depend on the locale.
char toLower(char letter)
{
    return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
}

}

template <class Kind>
std::optional<Kind> fromWord(std::string_view word)
{
    // Only the script's word is lowered, so the tables have to be in lower case. The whole word
    // must match: "Pan_Right" is found, "pan" is not.
    const auto found = std::ranges::find_if(
        WORDS<Kind>, [word](std::string_view known) { return std::ranges::equal(word, known, {}, toLower); });
    // "pan_right" stands at place 2 among the cameras and gives the enumerator with the value 2.
    // An unknown word gives nothing, and the caller chooses the default.
    return found == WORDS<Kind>.end() ? std::nullopt : std::optional(static_cast<Kind>(found - WORDS<Kind>.begin()));
}

// The template's body is visible only here, so these lines make the versions that other files link
// to. A new enumeration needs a line here as well as its table.
template std::optional<Layout> fromWord(std::string_view);
template std::optional<Camera> fromWord(std::string_view);
template std::optional<Type> fromWord(std::string_view);
template std::optional<Target> fromWord(std::string_view);
template std::optional<Balloon> fromWord(std::string_view);

}
