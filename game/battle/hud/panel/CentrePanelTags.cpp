/*
 * Holds the layout tags of the face slots and picks among them by mode and number of artifacts.
 * Both lookups use the same row for the same count, which keeps unit and artifact faces from
 * overlapping arrangements. The spans point into constant tables, so they stay valid after the
 * call.
 */
#include "game/battle/hud/panel/CentrePanelTags.h"

#include <algorithm>

namespace korvan::centre {

namespace {

constexpr int MOST_AFS = 3;

// Each by the number of artifacts, from one.
constexpr FaceSlot SOLO_UNITS[MOST_AFS][6] = {
    { { 91, 90 }, { 89, 88 }, { 87, 86 }, { 85, 84 }, { 83, 82 }, { 81, 80 } },
    { { 77, 76 }, { 75, 74 }, { 73, 72 }, { 71, 70 }, { 69, 68 }, { 67, 66 } },
    { { 61, 60 }, { 59, 58 }, { 57, 56 }, { 55, 54 }, { 53, 52 }, { 51, 50 } },
};
constexpr FaceSlot MULTI_UNITS[MOST_AFS][5] = {
    { { 199, 198 }, { 197, 196 }, { 195, 194 }, { 193, 192 }, { 191, 190 } },
    { { 185, 184 }, { 183, 182 }, { 181, 180 }, { 179, 178 }, { 177, 176 } },
    { { 169, 168 }, { 167, 166 }, { 165, 164 }, { 163, 162 }, { 161, 136 } },
};
constexpr FaceSlot SOLO_AFS[MOST_AFS][MOST_AFS] = {
    { { 79, 78 } },
    { { 65, 64 }, { 63, 62 } },
    { { 49, 48 }, { 47, 46 }, { 45, 44 } },
};
constexpr FaceSlot MULTI_AFS[MOST_AFS][MOST_AFS] = {
    { { 189, 188 } },
    { { 175, 174 }, { 173, 172 } },
    { { 135, 134 }, { 133, 132 }, { 131, 201 } },
};

// A count of 0 uses the row for one artifact, and 5 the row for three.
size_t getRow(int afCount)
{
    return std::clamp(afCount, 1, MOST_AFS) - 1;
}

}

std::span<const FaceSlot> getFaceNodeTags(int afCount, bool isMulti)
{
    if (isMulti)
        return MULTI_UNITS[getRow(afCount)];
    return SOLO_UNITS[getRow(afCount)];
}

std::span<const FaceSlot> getAfNodeTags(int afCount, bool isMulti)
{
    // Shorter rows are filled up with zero tags, so the span is cut to the row's real length: row
    // 1 has two slots.
    return { (isMulti ? MULTI_AFS : SOLO_AFS)[getRow(afCount)], getRow(afCount) + 1 };
}

}
