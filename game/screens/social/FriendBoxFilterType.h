#pragma once

namespace korvan {

// What a list of friends or supporters can be narrowed down to. The settings store these numbers.
enum class FriendBoxFilterType : int {
    FAVORITE,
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
    RARE7,
};

}
