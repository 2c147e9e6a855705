/*
 * Names the numbers under which the profile page's nodes are found, grouped as the code that fills
 * the page takes them. It holds constants only, and each has to match the layout.
 */
#pragma once

#include "game/ui/units/AbilityRow.h"
#include "game/ui/units/detailPage.h"

#include <initializer_list>

// The nodes of the profile page's layout.
namespace korvan::bookTags {

inline constexpr int SCROLL = 1, SCROLL_WINDOW = 2;
inline constexpr int PICTURE = 42, FULLSCREEN_PICTURE = 16, PICTURE_TOUCH_AREA = 41, PICTURE_COVER = 32;
inline constexpr int ABILITY_AREA = 114, ABILITY_INFO = 17;
inline constexpr int VOICE_ACTOR = 55;
inline constexpr std::initializer_list<int> UNUSED{ 21, 22, 23 };
inline constexpr int BASE_FORM_LABEL = 65, TRANSFORMED_FORM_LABEL = 67;
inline constexpr int TRANSFORMATION_BUTTON = 68, TRANSFORMATION_BUTTON_AREA = 69;

inline constexpr detailPage::Tags DETAILS{
    .name = 25,
    .number = 29,
    .races = 27,
    .element = 44,
    .elementIcons = { 49, 48, 47, 45, 46 },
    .rarities = { 10, 9, 11, 8, 7, 6, 70 },
    .elementPair = 3,
    .mainElementIcons = { 15, 14, 13, 43, 12 },
    .subElementIcons = { 54, 53, 52, 50, 51 },
};

// Eight numbers in each list, but not in one run: the levels jump from 20 to 92, so they can't be
// counted up from the first.
inline constexpr AbilityRow::Tags ABILITIES{
    .icons = { 97, 98, 99, 100, 101, 102, 103, 104 },
    .levels = { 18, 19, 20, 92, 93, 94, 95, 96 },
    .info = ABILITY_INFO,
};

// Of each tab, from the left.
struct TabButton {
    int label;
    int idle;
    int active;
};
// The place in this array is the tab's place on the page. The numbers don't rise with it: 35
// stands before 33.
inline constexpr TabButton TAB_BUTTONS[] = { { 35, 37, 40 }, { 33, 38, 39 }, { 59, 63, 64 }, { 57, 61, 62 } };

}
