#pragma once

#include "game/ui/layout/LayoutLoaderNode.h"

#include <limits>
#include <span>

namespace korvan {

// A part of the tower in a layout, with its glow: by tags. It is there while the tower has so many levels.
struct TowerPart {
    enum Motion { STANDS, DRIFTS, BOBS };
    static constexpr int NO_LIMIT = std::numeric_limits<int>::max();

    int picture;
    int glow;
    int fewestLevels;
    int mostLevels = NO_LIMIT;
    Motion motion = STANDS;
};

// The tower of the raids' story, as it stands in the town and on the map.
class TowerPicture {
public:
    TowerPicture(LayoutLoaderNode& layout, std::span<const TowerPart> parts);

    void show(int levels);

private:
    struct Piece {
        TowerPart part;
        engine::Node* node;
        engine::Point place;
        bool isGlow;
    };
    std::vector<Piece> pieces;
};

}
