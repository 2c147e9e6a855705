/*
 * Holds the node numbers of the artifact layout as compile-time constants, which have to match the
 * numbering in that layout.
 */
#pragma once

#include "game/ui/units/detailPage.h"

#include <initializer_list>

// The nodes of the layout about an artifact.
namespace korvan::artifactTags {

inline constexpr int HEADING = 50;
// PICTURE_AREA is what a touch is tested against, apart from PICTURE, the node that shows the
// picture.
inline constexpr int PICTURE = 42, FULL_SCREEN_PICTURE = 12, PICTURE_AREA = 113;
// Handed to the heart as a pair in this order, marking first.
inline constexpr int MARK_FAVORITE = 2, UNMARK_FAVORITE = 3;
inline constexpr int HP = 62, ATTACK = 56, HEAL = 53;
inline constexpr int SKILL_NAME = 65, SKILL_DESCRIPTION = 71, DESCRIPTION = 76;

// Passed whole to the detailPage helpers, which pick the nodes they need.
inline constexpr detailPage::Tags DETAILS{
    .name = 5,
    .number = 78,
    .races = 77,
    .element = 44,
    .elementIcons = { 49, 48, 47, 45, 46 },
    .rarities = { 10, 9, 11, 8, 7, 6 },
    .keepsColors = true,
};

// The frames and headings of each part.
inline constexpr std::initializer_list<int> STATUS_FRAME{ 1, 15, 14, 64, 63, 58, 57, 80, 54 };
inline constexpr std::initializer_list<int> SKILL_FRAME{ 43, 83, 67, 66 };
inline constexpr std::initializer_list<int> DESCRIPTION_FRAME{ 79, 24 };
inline constexpr std::initializer_list<int> FOOTER_FRAME{ 88, 84 };

}
