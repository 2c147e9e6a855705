#pragma once

namespace korvan {

// The feature that a lesson teaches.
enum class TutorialType {
    BIKE,
    QUEST,
    DECK,
    GACHA,
    ENHANCE,
    EVOLVE,
    SUPPORTER,
    FRIEND,
    BIKE_TRAP_FIRE,
    BIKE_TRAP_WATER,
    BIKE_TRAP_FOREST,
    BIKE_TRAP_LIGHT,
    BIKE_TRAP_DARK,
    SPECIAL_QUEST,
    NONE, // no lesson, or one that this client doesn't know
};

}
