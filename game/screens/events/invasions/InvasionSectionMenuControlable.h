#pragma once

#include "game/ui/unitbox/BoxControlable.h"

namespace korvan {

// The orders of the invasions' sections. The settings store these numbers.
enum class InvasionSectionSortType : int { DIFFICULTY, OPEN, ELEMENT };

// What those sections can be narrowed down to. The settings store these numbers too.
enum class InvasionSectionFilterType : int {
    KOURIN,
    TENSEI,
    ELEMENT_FIRE,
    ELEMENT_WATER,
    ELEMENT_FOREST,
    ELEMENT_LIGHT,
    ELEMENT_DARK,
    DIFFICULTY_1,
    DIFFICULTY_2,
    DIFFICULTY_3,
    DIFFICULTY_4,
    DIFFICULTY_5,
    DIFFICULTY_6,
    DIFFICULTY_7,
    DIFFICULTY_8,
    DIFFICULTY_9, // and above
};

// The menu of sections, as its dialog drives it.
class InvasionSectionMenuControlable : public BoxControlable<InvasionSectionSortType, InvasionSectionFilterType> {};

}
