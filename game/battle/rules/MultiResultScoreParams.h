#pragma once

namespace korvan {

// What one player has contributed to a shared run.
struct MultiResultScoreParams {
    int playerNr = 0;
    int totalDamage = 0;
    int multiSkillCount = 0;
    int chainCount = 0;
    int damageRank = 0; // 1 is the best; 0 until the result has ranked the players
    bool perfectGame = false; // without a collision or a fall
};

}
