/*
 * Describes each background as a list of blocks, where a later block lies in front of an earlier
 * one. Picture names are mostly relative: inFolderOf in Stages.cpp sets the stage's folder, so one
 * scenery can serve several stages with different pictures. Functions such as fourRows, sinking
 * and crystalBridge hold shared layouts and take what varies. Constants that others use, such as
 * PARK_SKY and DUNES, must be defined above them, since initialisation follows the order here.
 */
#pragma once

#include "game/battle/stages/scenery/Scenery.h"

// The backgrounds of the places, each from back to front. scenery/Scenery.h explains the blocks, and Stages.cpp says
// which stage has which. The numbers after a strip's file are its speed and how far it follows the camera.
namespace korvan::sceneries {

using namespace scenery;
using engine::Blend;
using engine::Rect;

// clang-format off

// The farthest strip, which covers whatever is behind it.
inline Strip sky(float speed = 0.025f, const std::string& file = "bg_1.png")
{
    // Blending is off because nothing behind it has to show through. It therefore has to be the
    // first picture in its list, or it would hide the ones before it.
    return { .file = file, .speed = speed, .blend = Blend::OFF };
}

// What is left of a picture without so many points at its top and at its bottom.
constexpr Rect without(float top, float bottom) { return { 0, top, 4096, -bottom }; }
// The negative y counts from the bottom edge, as the negative height does in without: lowest(550)
// is { 0, -550, 4096, 550 }, the last 550 points.
constexpr Rect lowest(float height) { return { 0, -height, 4096, height }; }

// The land has turned to lime, and specks of it rise in front of everything.
inline Scenery calcified(Scenery place) { return place.blocks.push_back(Specks{}), place; }

// Towns

inline const Scenery HIGHWAY { {
    Strip{ .file = "bg_1.png", .speed = 0.025f,                    .y = 300, .blend = Blend::OFF, .crop = without(0, 300) },
    Strip{ .file = "bg_2.png", .speed = 0.0375f, .follows = 0.15f, .y = 200, .crop = without(120, 200) },
    Strip{ .file = "bg_3.png", .speed = 0.05f,   .follows = 0.3f,            .crop = without(260, 0) },
} };

inline const Scenery CLOCKTOWER { {
    Strip{ .file = "bg_1.png", .blend = Blend::OFF, .start = Strip::CENTRED },
    Strip{ .file = "bg_2.png", .speed = 0.0375f, .start = Strip::DESIGN_EDGE, .startX = -425 },
    Strip{ "bg_3.png", 0.05f, 0.3f },
} };

// back is a Block, so a moving sky() and a Still both fit. Towards the front the speed rises from
// 0.033 to 0.05 and the following from 0.3 to 0.6, which gives the depth.
inline Scenery fourRows(Block back, const std::string& close = "bg_3.png")
{
    return { { back, Strip{ "bg_2.png", 0.033f, 0.3f }, Strip{ close, 0.041f, 0.45f }, Strip{ "bg_4.png", 0.05f, 0.6f } } };
}

inline const Scenery CITY              = fourRows(sky());
inline const Scenery FACTORY           = fourRows(sky());
// The stage that uses this has "factory_night" as its folder, so the one picture from elsewhere is
// named by its full path.
inline const Scenery FACTORY_CRATEVIEW = fourRows(sky(), "bike/bg/factory_crateview/bg_3.png");
inline const Scenery BRIDGE_NIGHT      = fourRows(Still{ "bg_1.png" });
// This isn't calcified(BRIDGE_NIGHT), because the back is a moving sky() in place of the Still.
inline const Scenery BRIDGE_NIGHT_LIME = calcified(fourRows(sky()));
// bg_3.png is left out, and the two strips that remain keep the speeds they have in fourRows.
inline const Scenery BRIDGE { { sky(), Strip{ "bg_2.png", 0.033f, 0.3f }, Strip{ "bg_4.png", 0.05f, 0.6f } } };
inline const Scenery SCHOOL { { sky(), Strip{ "bg_2.png", 0.033f, 0.3f }, Strip{ "bg_3.png", 0.041f, 0.45f } } };

// y equals what is cut from the bottom: without those 220 points the rest has to be raised by 220
// to stay where it was. The two numbers change together, as do the 270s of the wheels below.
inline const Strip PARK_SKY { .file = "bg_1.png", .speed = 0.025f, .y = 220, .blend = Blend::OFF, .crop = without(0, 220) };

inline const Scenery PARK { {
    PARK_SKY,
    Wheels{ { .file = "bg_2.png", .speed = 0.0375f, .y = 270, .crop = without(0, 270) }, "bg_3.png" },
    Strip{ .file = "bg_4.png", .speed = 0.05f, .follows = 0.6f, .crop = lowest(550) },
} };

// The moon's offset repeats its crop: 255 points cut at the left and 385 at the bottom are added
// back, so it sits where it was in the full picture.
inline const Scenery PARK_NIGHT { {
    PARK_SKY,
    Still{ .file = "bg_2.png", .anchor = {}, .offset = { 255, 385 }, .crop = Rect(255, 0, 455, -385) }, // the moon
    Wheels{ { .file = "bg_3.png", .speed = 0.0375f, .y = 270, .crop = without(0, 270) }, "bg_4.png" },
    Strip{ .file = "bg_5.png", .speed = 0.05f, .follows = 0.6f, .crop = lowest(550) },
} };

// These strips run at 0.8 and 0.9, against at most 0.05 in the town sceneries above.
inline const Scenery SUBWAY      { { sky(),           Strip{ "bg_2.png", 0.8f, 0.3f }, Train{},                 Strip{ "bg_4.png", 0.9f, 0.6f } } };
// The specks lie behind the strips here, so calcified can't be used: it appends them in front of
// everything.
inline const Scenery SUBWAY_LIME { { sky(), Specks{}, Strip{ "bg_2.png", 0.8f, 0.3f }, Train{ .moves = false }, Strip{ "bg_4.png", 0.9f, 0.6f } } };

inline const Scenery CHURCH { {
    Strip{ .file = "bg_1.png", .speed = 0.025f, .blend = Blend::OFF, .start = Strip::CENTRED },
    Strip{ .file = "bg_2.png", .speed = 0.033f, .follows = 0.05f,    .start = Strip::CENTRED },
} };

inline const Scenery CHRISTMAS { {
    sky(),
    Strip{ .file = "bg_2.png", .speed = 0.029f, .y = 350, .crop = Rect(0, 0, 960, 350) },
    Strip{ "bg_3.png", 0.033f, 0.03f },
    Strip{ "bg_4.png", 0.04f, 0.04f },
    Specks{ .sheet = "snow.plist", .frames = { "snow01.png", "snow01.png", "snow02.png" }, .falls = true },
} };

// The open country

inline const Scenery RUINS       { { sky(),               Strip{ "bg_2.png", 0.0375f, 0.3f }, Strip{ "bg_3.png", 0.05f, 0.6f } } };
// At speed 1 the last strip runs twenty times as fast as the 0.05 it has in RUINS.
inline const Scenery RUINS_NIGHT { { Still{ "bg_1.png" }, Strip{ "bg_2.png", 0.0375f, 0.3f }, Strip{ "bg_3.png", 1, 0.6f } } }; // dust
inline const Scenery SHRINE      { { Alternating{ sky(), "bg_2.png" }, Strip{ "bg_3.png", 0.033f, 0.05f } } };

inline const Strip DUNES { "bg_4.png", 0.041f, 0.45f };
inline const Scenery DESERT_DAY     { { sky(0),                                                                        DUNES, Specks{} } };
inline const Scenery DESERT_EVENING { { Still{ "bg_1.png" }, Strip{ .file = "bg_2.png", .start = Strip::DESIGN_EDGE }, DUNES, Specks{} } };
inline const Scenery DESERT_NIGHT   { { Still{ "bg_1.png" },                                                           DUNES, Specks{} } };

inline const Still BEACH_SKY { .file = "bg_1.png", .blend = Blend::OFF };
inline const Scenery BEACH        { { BEACH_SKY } };
inline const Scenery BEACH_CLOUDY { { BEACH_SKY, Strip{ .file = "bg_2.png", .speed = 0.023f, .y = 640, .hangs = true } } };
// Kept apart from BEACH because it goes into a sub layer. Stages.cpp stores a pointer to this
// constant, so it has to live as long as the table there.
inline const Scenery SEA          { { Strip{ "bg_3.png", 0.023f } } };
inline const Scenery MOONLIT_SEA  { { Strip{ "bg_3.png", 0.023f }, Still{ .file = "bg_4.png", .anchor = { 0.5, 0 }, .blend = Blend::ADDITIVE } } };

// The lost lands. Their pictures draw only inside these clusters.

inline constexpr Rect LOST_SHARDS[]       = { { 936, 131, 3, 4 }, { 346, 517, 54, 71 }, { 376, 488, 29, 17 }, { 90, 110, 60, 80 }, { 620, 60, 44, 58 }, { 770, 250, 70, 92 } };
// The cluster arrays have static storage, so a block may refer to them without owning a copy. The
// numbers are x, y, width and height within the picture; a redrawn picture needs new ones, or
// parts of it stay undrawn.
inline constexpr Rect LOST_SOULS[]        = { { 50, 608, 24, 45 }, { 314, 59, 26, 61 }, { 498, 82, 27, 48 }, { 170, 300, 30, 60 }, { 690, 420, 26, 52 }, { 880, 190, 34, 68 }, { 1060, 540, 24, 48 }, { 1280, 320, 30, 60 } };
inline constexpr Rect COLLAPSING_SHARDS[] = { { 925, 405, 30, 22 }, { 99, 87, 3, 4 }, { 762, 414, 12, 12 }, { 180, 150, 64, 84 }, { 430, 50, 40, 52 }, { 610, 260, 56, 74 } };
inline constexpr Rect SPACE_SHARDS[]      = { { 975, 515, 14, 12 }, { 82, 103, 3, 3 }, { 174, 140, 8, 10 }, { 300, 70, 46, 60 }, { 560, 300, 60, 78 }, { 820, 130, 38, 50 } };

inline const Scenery LOST { {
    sky(),
    Ring{ { .file = "bg_2.png", .speed = 0.0333f, .gap = 1280 } },
    Strip{ "bg_3.png", 0.04f, 0.05f },
    Strip{ .file = "bg_4.png", .speed = 0.05f, .follows = 0.1f, .clusters = LOST_SHARDS },
    Rising{ .file = "bg_5.png", .perSecond = 50, .clusters = LOST_SOULS },
} };

inline const Scenery COLLAPSING_LOST { {
    Still{ "bg_1.png" },
    Strip{ "bg_2.png", 0.015f },
    Strip{ "bg_3.png", 0.032f, 0.1f },
    Strip{ .file = "bg_4.png", .speed = 0.05f, .follows = 0.15f, .clusters = COLLAPSING_SHARDS },
} };

inline const Scenery COLLAPSING_LOST_SPACE { {
    sky(0.015f),
    Still{ "bg_2.png" },
    Strip{ "bg_3.png", 0.023f },
    Strip{ "bg_4.png", 0.031f, 0.05f },
    Strip{ .file = "bg_5.png", .speed = 0.04f, .follows = 0.1f, .clusters = SPACE_SHARDS },
} };

// bg_2.png and bg_3.png run at the same speed in opposite directions, 1 and -1. bg_1.png has
// blending off and so must stay behind them, while the additive blocks only brighten what is
// already there.
inline const Scenery IRONLATTICE { {
    Ticks{},
    Still{ .file = "bg_1.png", .anchor = {}, .blend = Blend::OFF },
    Strip{ .file = "bg_2.png", .speed = 1, .y = 186, .blend = Blend::ADDITIVE },
    Strip{ "bg_3.png", -1 },
    Noise{ { "bg_4.png" } },
    Rising{ .file = "bg_5.png", .speed = 1, .blend = Blend::ADDITIVE },
    Still{ .file = "bg_6.png", .anchor = {} },
} };

// The sixth chapter

inline const Scenery CHAPTER_SIX     { { sky(), Still{ "bg_2.png" }, Strip{ "bg_3.png", 0.041f }, Specks{} } };
inline const Scenery CHAPTER_SIX_ALT { { sky(),                      Strip{ "bg_3.png", 0.041f }, Specks{} } };

inline const Scenery CHAPTER_SIX_01 { {
    Still{ "bg_1.png" },
    Strip{ .file = "bg_2.png", .speed = 0.03f,  .y = 391, .hangs = true, .spacing = 2 },
    Strip{ .file = "bg_3.png", .speed = 0.035f, .y = 422, .hangs = true, .spacing = 2 },
    Strip{ .file = "bg_4.png", .speed = 0.041f, .y = 425, .hangs = true, .spacing = 2 },
} };

inline Scenery sinking(float skySpeed, const std::string& stem = "bg_")
{
    return { {
        sky(skySpeed, stem + "1.png"),
        Sinking{ { stem + "2.png", 0.02f, 0.025f }, 104 },
        Sinking{ { stem + "3.png", 0.04f, 0.05f },  116 },
        Sinking{ { stem + "4.png", 0.08f, 0.1f },   142 },
    } };
}

inline const Scenery CHAPTER_SIX_03     = sinking(0.01f);
inline const Scenery CHAPTER_SIX_05     = sinking(0);
inline const Scenery WHISKERTON_BIGBOSS = sinking(0.01f, "bg_whiskerton_");

// The signs alternate from the back, -0.1, 0.1, -0.05, 0.15, so neighbouring strips drift against
// each other.
inline const Scenery CHAPTER_SIX_BULB { {
    Swing{},
    sky(-0.1f), Strip{ "bg_2.png", 0.1f }, Strip{ "bg_3.png", -0.05f }, Strip{ "bg_4.png", 0.15f }, Strip{ "bg_5.png", 0.3f },
    Specks{ .speed = 0.1f, .pace = 0.5f, .density = 0.2f },
} };

// Crystals

inline const Specks ICE { .frames = { "ice_piece_02_s_00.png", "ice_piece_01_s_04.png" }, .interval = 0.9f, .falls = true, .speed = 0.3f, .leastSlide = 2 };

// Laid three times, one on the other, so that it is less clear than its picture.
inline const Still NEAR_CRYSTALS { .file = "bg_3.png", .offset = { 0, 150 } };

inline const Scenery CRYSTAL         { { sky(), Strip{ "bg_2.png" },               Strip{ "bg_3.png", 0.041f },                       Specks{} } };
inline const Scenery CRYSTAL_DISTANT { { sky(),                                                                                       ICE } };
inline const Scenery CRYSTAL_MIDDLE  { { sky(), Strip{ "bg_2.png" },               NEAR_CRYSTALS, NEAR_CRYSTALS, NEAR_CRYSTALS, ICE } };
inline const Scenery CRYSTAL_CLOSE   { { sky(), Strip{ "bg_2.png", 0.033f, 0.3f }, Strip{ "bg_3.png", 0.041f, 0.6f },                 ICE } };

// The foreground doesn't lie in the stage's folder: "fg_1.png" becomes "bike/fg/fg_1.png". A
// skySpeed of 0 gives a sky that doesn't scroll, as the night and neon stages have it.
inline Scenery crystalBridge(float skySpeed, const std::string& foreground)
{
    return { {
        sky(skySpeed),
        Strip{ "bg_2.png", 0.033f, 0.3f },
        Strip{ "bg_3.png", 0.041f, 0.45f },
        Strip{ "bg_ice_pillar_1.png", 0.051f, 0.45f },
        Strip{ "bg_4.png", 0.06f, 0.6f },
    }, "bike/fg/" + foreground };
}

inline const Scenery CRYSTAL_FACTORY { {
    sky(0), Strip{ "bg_2.png", 0.033f, 0.3f }, Strip{ "bg_3.png", 0.041f, 0.45f }, Strip{ "bg_4.png", 0.06f, 0.6f },
}, "bike/fg/fg_crystal_factory_night.png" };

// Guests

inline const Scenery ONE_PICTURE { { sky() } };
inline const Scenery PLUMECRASH  { { Strip{ "bg_1.png", 0.3f } } };
// clang-format on

}
