#pragma once

#include "game/base/saturatingInt.h"

#include <cmath>

namespace korvan {

// What a winning streak of duels and a monthly ticket add to the gains of a run. The server pays by these rules, and
// the results count by them.
struct RunBonuses {
    int wins = 0; // of the streak; 0 unless it counts in this run

    // The streak's shares, in percent.
    int sc1Percent = 0;
    int userExperiencePercent = 0;
    int unitExperiencePercent = 0;

    // The ticket's factors.
    float userExperienceWeight = 1;
    float unitExperienceWeight = 1;

    bool hasStreak() const { return wins > 1; }
    bool raisesUserExperience() const { return userExperienceWeight > 1; }
    bool raisesUnitExperience() const { return unitExperienceWeight > 1; }

    int getBonusSc1(int gained) const { return static_cast<int>(int64_t(gained) * sc1Percent / 100); }
    double getUserExperienceFactor() const { return userExperienceWeight + userExperiencePercent / 100.0; }

    int withUserBonus(int experience) const { return raise(experience, userExperienceWeight, userExperiencePercent); }
    int withUnitBonus(int experience) const { return raise(experience, unitExperienceWeight, unitExperiencePercent); }

private:
    static int raise(int experience, float weight, int percent)
    {
        const float ticketBonus = weight > 1 ? std::ceil(weight * float(experience)) - float(experience) : 0;
        return saturatingInt(experience + std::floor(ticketBonus + experience * (percent / 100.0)));
    }
};

}
