#pragma once

#include "game/master/quests/difficulty/TimeBonusCurve.h"

#include <cstdint>

namespace korvan {

// What a ranking or a level of difficulty pays. Ratios are percentages of the raw score.
struct ScoreRates {
    int chainValue = 0;
    int64_t difficultyBonus = 0;
    TimeBonusCurve timeBonus;
    int noMissRatio = 0;
    int noDamageRatio = 0;
};

// The score of a run in a ranking or a duel: damage and the longest chain make the raw score, and four bonuses the
// final one. The game shows it by these rules, and the server compares players by them.
struct RunScore {
    int64_t getRawScore() const;
    int64_t getDifficultyBonus() const { return gaveUp ? 0 : rates.difficultyBonus; }
    int64_t getClearTimeBonus() const { return gaveUp ? 0 : rates.timeBonus.getBonus(clearSeconds, getRawScore()); }
    int64_t getNoMissBonus() const { return gaveUp || mistake ? 0 : percentOf(getRawScore(), rates.noMissRatio); }
    int64_t getNoDamageBonus() const
    {
        return gaveUp || damageReceived ? 0 : percentOf(getRawScore(), rates.noDamageRatio);
    }
    int64_t getFinalScore() const;

    static int64_t percentOf(int64_t amount, int percent);

    ScoreRates rates;
    double damage = 0; // as its own ratio weighs it
    int maxChain = 0;
    float clearSeconds = 0;
    bool damageReceived = false;
    bool mistake = false;
    bool gaveUp = false;
};

}
