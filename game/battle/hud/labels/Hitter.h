#pragma once

#include "game/battle/hud/DamageLabelArgs.h"
#include "game/battle/rules/BattleRecords.h"

#include <optional>

namespace korvan {

// Whose hit a name plate shows. A normal attack goes under the face of the player's leader.
struct Hitter {
    // Nothing when the player has left, or has no such unit or artifact.
    static std::optional<Hitter> find(const DamageLabelArgs& hit);

    int playerIndex = 0;
    std::string name;
    std::shared_ptr<BikeUnit> unit;
    std::shared_ptr<BikeAf> af; // only of a skill
};

}
