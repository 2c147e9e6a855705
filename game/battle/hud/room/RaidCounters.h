#pragma once

#include "game/battle/hud/faces/NumberLabel.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

// The corner of a raid's centre panel that shows the time left, the player's score and how many are fighting.
class RaidCounters {
public:
    explicit RaidCounters(LayoutLoaderNode& root);

    void update();

private:
    engine::Label* timeLimit;
    NumberLabel score;
    engine::Label* playerCount;
};

}
