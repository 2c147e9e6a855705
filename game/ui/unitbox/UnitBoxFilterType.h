#pragma once

namespace korvan {

// What a list of units can be narrowed down to. The settings store these numbers. Types of one group (element, rarity,
// race) widen one another; everything else narrows.

enum class UnitBoxFilterType : int {
    FAVORITE,
    MULTI_SKILL,
    VOICE,
    ELEMENT_FIRE,
    ELEMENT_WATER,
    ELEMENT_FOREST,
    ELEMENT_LIGHT,
    ELEMENT_DARK,
    RARE6,
    RARE5,
    RARE4,
    RARE3,
    RARE2,
    RARE1,
    RACE_ID2,
    RACE_ID3,
    RACE_ID4,
    RACE_ID5,
    RACE_ID6,
    RACE_ID7,
    RACE_ID8,
    RACE_ID9,
    RACE_ID10,
    RARE7,
};

// For the profile book.
enum class UnitProfileBoxFilterType : int {
    PROFILE,
    GAINED,
    MULTI_SKILL,
    VOICE,
    ELEMENT_FIRE,
    ELEMENT_WATER,
    ELEMENT_FOREST,
    ELEMENT_LIGHT,
    ELEMENT_DARK,
    RARE6,
    RARE5,
    RARE4,
    RARE3,
    RARE2,
    RARE1,
    RACE_ID2,
    RACE_ID3,
    RACE_ID4,
    RACE_ID5,
    RACE_ID6,
    RACE_ID7,
    RACE_ID8,
    RACE_ID9,
    RACE_ID10,
    STORY,
    RARE7,
};

// For the stacks of material.
enum class MaterialBoxFilterType : int {
    ELEMENT_FIRE,
    ELEMENT_WATER,
    ELEMENT_FOREST,
    ELEMENT_LIGHT,
    ELEMENT_DARK,
    RACE_ID8,
    RACE_ID9,
    RACE_ID10,
};

}
