#pragma once

#include "engine/base/Geometry.h"

#include <array>
#include <climits>
#include <string>
#include <vector>

namespace korvan {

// How a place draws its road, as plain data. A frame's name in the atlas is the prefix and what stands here; one that
// is empty, or that the atlas lacks, is left out. Lists of three go by the road's rows, from the ground up.
struct RoadStyle {
    // The left end, the middle, the right end, and a piece that is both ends.
    using Pieces = std::array<std::string, 4>;
    using ZOrders = std::array<int, 3>;

    // Which decks are drawn a point wider, to overlap the next.
    enum Widened { NONE, LEFT_END, LEFT_END_AND_MIDDLE };

    // The lowest row as a strip without end, with holes drawn over it. Without one, that row has decks as well.
    struct Ground {
        std::string strip;
        Pieces holes = { "hole_left.png", "hole_center.png", "hole_right.png", "hole_one.png" };
        std::string garland; // a second strip, of lights
        std::string lantern; // a light on each copy of the strip, which flickers
    };

    // They hang from the second deck of a stretch, from every fifth after it, and from all single ones.
    struct Pillars {
        std::array<std::string, 3> frames;
        ZOrders z{};
        float lift = 0; // into the deck
        bool needGround = false; // none stands over a hole
        std::string overHole; // stands there instead
        std::string fence; // hangs to the left of each, but for the first of a stretch
    };

    // Light that is added over the road, from where the lamp's row has its surface.
    struct Glow {
        std::string frame;
        engine::Point offset;
        engine::Point anchor = engine::ANCHOR_CENTER;
    };

    // They stand on the third deck of a stretch and on every seventh after it, where nothing is overhead.
    struct Lamps {
        std::string frame;
        engine::Point offset; // likewise from the surface
        ZOrders z{};
        std::vector<Glow> glows;
    };

    Pieces decks;
    ZOrders z{};
    Widened widened = NONE;
    std::string bent; // now and then in place of a middle deck
    std::string plate; // now and then over one
    Ground ground;
    Pillars pillars;
    Lamps lamps;
    float shadowFactor = 1;
    bool undergroundDrag = false;
    int drawnForms = INT_MAX; // the first so many kinds of step; all but for a master row that lists fewer

    std::string atlas;
    std::string prefix;
    std::string layerName; // for the log
};

}
