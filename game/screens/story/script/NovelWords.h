#pragma once

#include <optional>
#include <string_view>

// What the words of a story's script stand for. Each is its enumerator's name, in capitals or not.
namespace korvan::novel {

enum class Layout {
    SIDE_BY_SIDE,
    SIDE_BY_SIDE_SEPIA,
    SIDE_BY_SIDE_NO_FILM,
    OVER_SHOULDER,
    OVER_SHOULDER_SEPIA,
    OVER_SHOULDER_NO_FILM,
    OVER_SHOULDER_REVERSE,
    OVER_SHOULDER_REVERSE_SEPIA,
    OVER_SHOULDER_REVERSE_NO_FILM,
    BATTLE,
    BATTLE_SMALL,
    TUTORIAL,
    ENEMY,
};

enum class Camera { FIXED, PAN_LEFT, PAN_RIGHT, ZOOM_IN, ZOOM_OUT };

enum class Type {
    SET,
    SET_UNIT,
    SPEAK,
    MUSIC,
    INTRODUCTION,
    LOCATION,
    DELAY,
    QAV,
    FLASH,
    SHAKE,
    WAIT,
    CLEAR,
    SHOW_IMAGE,
    SHOW_IMAGE_INSTANT,
    HIDE_IMAGE,
    HIDE_IMAGE_INSTANT,
    DETACH,
    SOUND,
    BGM_VOLUME_UP,
    BGM_VOLUME_DOWN,
    PLAY_QAV,
    EXIT_LOOP_QAV,
    STOP_QAV,
};

enum class Target { NONE, LEFT, RIGHT, ON_BG, ON_CHARA, TOP, BIKE };

enum class Balloon {
    NONE,
    NORMAL,
    SHOUT,
    THOUGHT,
    BATTLE,
    BATTLE_SHOUT,
    BATTLE_THOUGHT,
    BATTLE_SMALL,
    LIGHT_OVERLAY,
    FULL_OVERLAY,
    BLACK,
};

// For each of the five enumerations. Nothing for a word that it doesn't have.
template <class Kind>
std::optional<Kind> fromWord(std::string_view word);

// A parameter that reads "none" is an empty one.
inline bool isNone(std::string_view text)
{
    return fromWord<Target>(text) == Target::NONE;
}

// These play over a running battle: without film strips, and without a fade through black.
constexpr bool isOverBattle(Layout layout)
{
    return layout >= Layout::BATTLE;
}

constexpr bool isSide(Target target)
{
    return target == Target::LEFT || target == Target::RIGHT;
}

constexpr bool isOverlay(Balloon balloon)
{
    return balloon == Balloon::LIGHT_OVERLAY || balloon == Balloon::FULL_OVERLAY;
}

}
