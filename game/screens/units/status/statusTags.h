/*
 * Names the numeric tags by which the unit's page finds its nodes, so that the code which writes,
 * hides or tests them need not repeat the numbers. Single constants serve nodes that are handled
 * one at a time, while the lists at the end serve those shown or hidden as one. `ABILITIES`,
 * `DETAILS` and `STATS` arrange tags in the form that the shared ability row and detail page code
 * takes. The numbers must match the layouts, so a change on one side needs the same change on the
 * other.
 */
#pragma once

#include "game/ui/units/AbilityRow.h"
#include "game/ui/units/detailPage.h"

#include <initializer_list>

// The nodes of the two layouts of the unit's page, and the groups that come and go together.
namespace korvan::statusTags {

inline constexpr int PICTURE = 42, FULLSCREEN_PICTURE = 12, PICTURE_TOUCH_AREA = 113, PICTURE_COVER = 84;
inline constexpr int MARK_FAVORITE = 2, UNMARK_FAVORITE = 3;

inline constexpr int LEVEL = 51, EXPERIENCE = 52, EXPERIENCE_GAUGE = 86;

inline constexpr int SKILL_NAME = 65, SKILL_DESCRIPTION = 71, SKILL_WAIT = 70;
inline constexpr int SKILL_LEVEL = 68, SKILL_EXPERIENCE = 69, SKILL_EXPERIENCE_GAUGE = 55;
inline constexpr int SINGLE_SKILL_BUTTON = 132, MULTI_SKILL_BUTTON = 138, SKILL_KIND = 130, SKILL_BUTTON_AREA = 137;
inline constexpr int LEADER_SKILL_NAME = 74, LEADER_SKILL_DESCRIPTION = 76;
inline constexpr int MATERIAL_SKILL_NAME = 154, MATERIAL_SKILL_DESCRIPTION = 156, MATERIAL_LEADER_SKILL = 162;

// `FIRST_ABILITY_ICON` repeats the first entry of `ABILITIES.icons`, so both must change together.
inline constexpr int FIRST_ABILITY_ICON = 97, ABILITY_AREA = 114, ABILITY_INFO = 13;
inline constexpr AbilityRow::Tags ABILITIES{
    .icons = { 97, 98, 99, 100, 101, 102, 103, 104 },
    .levels = { 89, 90, 91, 92, 93, 94, 95, 96 },
    .info = ABILITY_INFO,
};
inline constexpr int LIMIT_BREAK_GAUGE = 128;
inline constexpr int VOICE_ACTOR = 133;

inline constexpr int TRANSFORMATION_SKILL_KIND = 139, TRANSFORMATION_SKILL_NAME = 141;
inline constexpr int TRANSFORMATION_SKILL_DESCRIPTION = 144;
inline constexpr int TRANSFORMATION_BUTTON = 149, TRANSFORMATION_BUTTON_AREA = 153;
inline constexpr int BASE_FORM_LABEL = 150, TRANSFORMED_FORM_LABEL = 148;

// The three icon lists share one order, which is not that of the numbers: 49, 121 and 126 come
// first, 46, 118 and 123 last. Sorting one of them would break the match between them.
inline constexpr detailPage::Tags DETAILS{
    .name = 5,
    .number = 78,
    .races = 77,
    .element = 44,
    .elementIcons = { 49, 48, 47, 45, 46 },
    .rarities = { 10, 9, 11, 8, 7, 6, 160 },
    .elementPair = 115,
    .mainElementIcons = { 121, 120, 119, 117, 118 },
    .subElementIcons = { 126, 125, 124, 122, 123 },
};

inline constexpr detailPage::StatTags STATS{
    .hp = 62,
    .hpBonus = 14,
    .attack = 56,
    .attackBonus = 107,
    .heal = 53,
    .healBonus = 105,
    .cost = 60,
};

// A layout may lack some of a group.
using Group = std::initializer_list<int>;

// These lists stand at namespace scope, so the arrays behind them last for the whole run and a
// `Group` may be passed by value.
inline constexpr Group FAVORITE{ MARK_FAVORITE, UNMARK_FAVORITE, 81, 82 };
// The plain numbers are `DETAILS.number`, `DETAILS.races` and `PICTURE_COVER`, and must follow
// those if they change.
inline constexpr Group NUMBER_AND_RACES{ 78, 77, 84 };
inline constexpr Group LEVEL_GAUGE{ EXPERIENCE, EXPERIENCE_GAUGE, 18 };
// Holds `LEVEL` itself, while the experience and its gauge are in `LEVEL_GAUGE`, so the gauge can
// go and the level stay.
inline constexpr Group WORTH{ LEVEL, STATS.hp, 63, 64, 1, 15, STATS.attack, 57, 58, STATS.heal, 54, 80, STATS.cost, 59,
    61, 43, 83 };
// Node 111 is also in `SKILL_DETAILS`, so when both groups are set, the later call decides whether
// it shows.
inline constexpr Group BONUSES{ STATS.hpBonus, STATS.attackBonus, STATS.healBonus, 109, 111 };
inline constexpr Group SKILL_GAUGE{ SKILL_EXPERIENCE, SKILL_EXPERIENCE_GAUGE, 29 };
inline constexpr Group SKILL_DETAILS{ SKILL_DESCRIPTION, SKILL_LEVEL, SKILL_WAIT, 111 };
inline constexpr Group SKILL_FRAME{ SKILL_NAME, 66, 67, 24, 79 };
// `SKILL_BUTTON_AREA` is left out, which is why the touch code looks at the buttons' visibility
// before it tests the area.
inline constexpr Group SKILL_SWITCH{ SINGLE_SKILL_BUTTON, MULTI_SKILL_BUTTON, SKILL_KIND };
inline constexpr Group LEADER_SKILL{ LEADER_SKILL_NAME, LEADER_SKILL_DESCRIPTION, 73, 75, 33, 87 };
inline constexpr Group LIMIT_BREAK{ 127, LIMIT_BREAK_GAUGE };
inline constexpr Group VOICE{ VOICE_ACTOR, 134, 135 };
inline constexpr Group MATERIAL_SKILL{ MATERIAL_SKILL_NAME, MATERIAL_SKILL_DESCRIPTION, 158, 159 };
inline constexpr Group MATERIAL_LEADER{ MATERIAL_LEADER_SKILL, 164, 165 };
inline constexpr Group TRANSFORMATION{ TRANSFORMATION_SKILL_KIND, TRANSFORMATION_SKILL_NAME,
    TRANSFORMATION_SKILL_DESCRIPTION, 143, 146, 147, TRANSFORMATION_BUTTON, TRANSFORMATION_BUTTON_AREA, BASE_FORM_LABEL,
    TRANSFORMED_FORM_LABEL };

}
