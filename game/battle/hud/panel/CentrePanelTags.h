#pragma once

#include <span>

// Where things are in the layout of the HUD's centre panel, which the pause menu loads too.
namespace korvan::centre {

// What exists twice: for a solo run, and for one in a room.
struct ModeTags {
    int leaderHolder, danger;
    int hpLabel, hpBar, hpBed;
    int limitBar, limitMarker, limitFrame, limitFlash, maxHpText, transformableMarker;
    int soulBar, soulLabel, soulFrame, soulGlow;
    int chainGuard;
};

inline constexpr ModeTags SOLO{ 26, 35, 19, 22, 23, 265, 267, 277, 264, 275, 278, 213, 239, 214, 220, 14 };
inline constexpr ModeTags MULTI{ 154, 159, 155, 157, 158, 263, 266, 273, 262, 271, 259, 215, 241, 231, 219, 209 };

enum Tag {
    SCORE_ADDITION = 8,
    SCORE = 9,
    SCORE_PLATE = 10,
    CHAIN_LOCK_LABEL = 11,
    TIME_LIMIT = 15,
    TIME_LIMIT_PLATE = 17,
    TIME_LIMIT_WARNING = 18,
    TIME_LIMIT_HUNDREDTHS = 21,
    STEADY = 28, // stays in place while the HUD shakes
    LOWER_DAMAGE_POINT = 43,
    UPPER_DAMAGE_POINT = 92,
    OWN_DAMAGE_POINT = 94,
    FIELD_BUFF = 95,
    PLAYER_NAME = 152,
    PLAYER_NAME_PLATE = 153,
    SOLO_BUFF_GROUP = 216,
    CHAIN_GROUP_BESIDE_GAUGE = 217,
    MULTI_CHAIN_GROUP = 218,
};

inline constexpr int SOLO_BUFF_SLOTS[] = { 34, 33, 32, 31, 30, 29, 115, 114, 110, 109, 99, 98, 97, 96 };
inline constexpr int MULTI_BUFF_SLOTS[] = { 142, 143, 144, 145, 146, 147, 148, 113, 127, 137, 138, 139, 140, 141 };
inline constexpr int ENEMY_BUFF_SLOTS[] = { 36, 37, 38, 39, 40, 41, 252, 258, 260, 261, 279, 280, 281, 282 };
inline constexpr int DUEL_BUFF_SLOTS[] = { 103, 104, 105, 106, 107, 108 };

// Hidden in a fresh panel: whoever needs one shows it.
inline constexpr int ROOM_NODES[] = { 124, 125, 126, 212, 187, 205, 202, 170, 207, 204, 200, 210, 246, 211 };
inline constexpr int RAID_NODES[] = { 116, 243, 245, 247, 249, 251, 253, 255, 257 };
inline constexpr int UNUSED_NODES[] = { 268, 270 };

// A face's middle, and its touch area.
struct FaceSlot {
    int face, touch;
};

// The faces move aside as the artifacts become more. The supporter has the last of the units' slots.
std::span<const FaceSlot> getFaceNodeTags(int afCount, bool isMulti);
std::span<const FaceSlot> getAfNodeTags(int afCount, bool isMulti);

}
