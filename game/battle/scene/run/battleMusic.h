#pragma once

#include "game/assets/AssetToken.h"

#include <optional>

namespace korvan {

class BikeState;

struct BattleMusic {
    std::string masterId;
    std::string file;
    std::optional<float> volume; // only for the ringing of a time limit's last seconds

    bool isNamed() const { return !masterId.empty() || !file.empty(); }
};

// What fits the run now: the time limit's, a boss's, a transformed unit's or the battle's own.
BattleMusic chooseBattleMusic(const BikeState& battle);

void playBattleMusic(const AssetToken& token, const BattleMusic& music);

}
