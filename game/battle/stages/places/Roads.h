/*
 * Defines the road styles as constants that the table in Stages.cpp copies into its rows. Frame
 * names here lack the atlas's name: roadOf supplies it later as a prefix, along with the atlas
 * path and the layer name, so one style can serve several stages. Lists of three have one entry
 * for each row of decks. A style made from another must stay below it, since it copies that one
 * while the constants are initialised in order.
 */
#pragma once

#include "game/battle/stages/road/RoadStyle.h"

// The roads of the places. road/RoadStyle.h explains the fields, and Stages.cpp says which stage has which.
namespace korvan::roads {

// clang-format off
inline RoadStyle::Pieces decks(const std::string& stem)
{
    // With the stem "road_" the first piece is "road_left.png", which under the prefix
    // "highway_night_" stands for the frame "highway_night_road_left.png". An empty stem gives
    // "left.png".
    return { stem + "left.png", stem + "center.png", stem + "right.png", stem + "one.png" };
}

inline std::array<std::string, 3> onEveryRow(const std::string& frame) { return { frame, frame, frame }; }

// Decks on pillars

inline const RoadStyle HIGHWAY {
    .decks = decks("road_"), .z = { 13, 9, 5 }, .widened = RoadStyle::LEFT_END_AND_MIDDLE,
    .pillars = { .frames = onEveryRow("pillar.png"), .z = { 15, 11, 7 }, .fence = "fence.png" },
    .lamps = { .frame = "street_lamp.png", .offset = { 75, 40 }, .z = { 12, 8, 4 } },
};

// In each row the pillar is one above its deck in z and the lamp one below: 11, 10 and 9 in the
// first row. Changing one list means changing the others to keep that order.
inline const RoadStyle BRIDGE {
    .decks = decks("steelframe_"), .z = { 10, 7, 4 },
    .pillars = { .frames = onEveryRow("pillar.png"), .z = { 11, 8, 5 } },
    .lamps = { .frame = "lamp.png", .offset = { 100, 34 }, .z = { 9, 6, 3 } },
};

inline const RoadStyle CHURCH {
    .decks = decks("road_"), .z = { 10, 7, 4 },
    .pillars = { .frames = onEveryRow("pillar.png"), .z = { 11, 8, 5 } },
};

inline const RoadStyle SUBWAY {
    .decks = decks("road_"), .z = { 6, 4, 2 },
    .pillars = { .frames = onEveryRow("pillar.png"), .z = { 7, 5, 3 }, .lift = 5 },
};

inline const RoadStyle FACTORY {
    .decks = decks("steelframe_"), .z = { 6, 4, 2 },
    .pillars = { .frames = onEveryRow("pillar.png"), .z = { 7, 5, 3 }, .lift = 4 },
};

// Decks that float

inline const RoadStyle LOST        { .decks = decks("road_") };
inline const RoadStyle CHAPTER_SIX { .decks = decks("") };

// Ground, with decks on pillars over it

inline const RoadStyle CITY {
    .decks = decks("overhead_"), .z = { 0, 4, 2 }, .widened = RoadStyle::LEFT_END,
    .ground = { "road.png" },
    .pillars = { .frames = { "", "pillar.png", "pillar2.png" }, .z = { 0, 3, 1 }, .lift = 24, .needGround = true, .overHole = "pillar3.png" },
    .shadowFactor = 0.7f, .undergroundDrag = true,
};

// The same layout as CITY, number for number; the two differ only in file names.
inline const RoadStyle CHAPTER_SIX_02 {
    .decks = decks("overhead_"), .z = { 0, 4, 2 }, .widened = RoadStyle::LEFT_END,
    .ground = { "earth_1.png" },
    .pillars = { .frames = { "", "overhead_pillar.png", "overhead_pillar2.png" }, .z = { 0, 3, 1 }, .lift = 24, .needGround = true, .overHole = "overhead_pillar3.png" },
    .shadowFactor = 0.7f, .undergroundDrag = true,
};

// The first row has no pillar, hence the empty name. In the other rows the pillar is one below its
// deck in z, 3 against 4 and 1 against 2.
inline const RoadStyle PARK {
    .decks = decks("steelframe_"), .z = { 0, 4, 2 },
    .ground = { "road.png" },
    .pillars = { .frames = { "", "pillar2.png", "pillar.png" }, .z = { 0, 3, 1 }, .lift = 24, .needGround = true },
    .undergroundDrag = true,
};

inline const RoadStyle WHISKERTON {
    .decks = decks("steelframe_"), .z = { 0, 4, 2 },
    .ground = { "earth_1.png" },
    .pillars = { .frames = { "", "pillar2.png", "pillar1.png" }, .z = { 0, 3, 1 }, .lift = 24, .needGround = true },
    .undergroundDrag = true,
};

inline const RoadStyle SHRINE {
    .decks = decks("road_"), .z = { 0, 4, 2 },
    .ground = { "road.png" },
    .pillars = { .frames = { "", "pillar2.png", "pillar.png" }, .z = { 0, 3, 1 }, .lift = 24, .needGround = true },
    .undergroundDrag = true,
};

// The middle deck is at z 5 and its pillar at 4, one higher than in the other styles that have
// ground and pillars.
inline const RoadStyle RUINS {
    .decks = decks("steelframe_"), .z = { 0, 5, 2 }, .widened = RoadStyle::LEFT_END_AND_MIDDLE,
    .bent = "steelframe_parts.png", .plate = "steelframe_connection.png",
    .ground = { "road.png" },
    .pillars = { .frames = { "", "pillar.png", "pillar2.png" }, .z = { 0, 4, 1 }, .lift = 24, .needGround = true },
    .shadowFactor = 0.85f, .undergroundDrag = true,
};

// Ground, with decks that float over it

inline const RoadStyle SCHOOL {
    .decks = decks("road_"), .z = { 0, 2, 1 },
    .ground = { "earth_1.png" },
    .undergroundDrag = true,
};

inline const RoadStyle CHRISTMAS {
    .decks = decks(""), .z = { 0, 2, 1 },
    .ground = { .strip = "earth.png", .garland = "light.png" },
    .undergroundDrag = true,
};

// The roads made here differ only in the stem of their decks and in their ground strip.
inline RoadStyle sandy(const std::string& stem, const std::string& strip)
{
    return {
        .decks = decks(stem), .z = { 0, 2, 1 }, .widened = RoadStyle::LEFT_END,
        .ground = { strip },
        .shadowFactor = 0.7f, .undergroundDrag = true,
    };
}

inline const RoadStyle DESERT         = sandy("", "earth.png");
inline const RoadStyle BEACH          = sandy("road_", "earth_1.png");
inline const RoadStyle BEACH_NIGHT    = sandy("", "earth_1.png");
inline const RoadStyle CHAPTER_SIX_03 = sandy("overhead_", "earth_1.png");

// Another road, with one thing changed

template <class Change>
RoadStyle like(RoadStyle style, Change change) { return change(style), style; }

// like takes the style by value, so the change works on a copy and HIGHWAY keeps its lamps without
// glows. Decks, pillars and the lamp's own frame come over as they are.
inline const RoadStyle HIGHWAY_NIGHT = like(HIGHWAY, [](RoadStyle& road) {
    // The {} sets the third field to its empty value. Leaving it out, as the next two do, takes
    // whatever default the struct gives it.
    road.lamps.glows = { { "light.png", { -160, 24 }, {} }, { "light_road.png", { -100, 10 } }, { "light_source.png", { -5, 200 } } };
});
inline const RoadStyle CLOCKTOWER   = like(HIGHWAY, [](RoadStyle& road) { road.pillars.lift = 15; });
inline const RoadStyle BRIDGE_NEON  = like(BRIDGE,  [](RoadStyle& road) { road.lamps.glows = { { "light.png", { -108, 65 }, {} } }; });
inline const RoadStyle SHRINE_NIGHT = like(SHRINE,  [](RoadStyle& road) { road.ground.lantern = "light.png"; });
// clang-format on

}
