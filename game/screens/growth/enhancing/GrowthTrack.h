#pragma once

#include "game/base/Resources.h"
#include "game/master/growth/levelling.h"

#include <functional>

namespace engine {
class Label;
}

namespace korvan {

class ProgressBarNode;

// One of the two bars of an enhancement's result, which runs level by level to where the unit or its skill stands now.
struct GrowthTrack {
    ProgressBarNode* bar = nullptr;
    engine::Label* remaining = nullptr;
    std::function<int(int level)> nextExperience;
    Growth at{ 1, 0 };
    Growth goal{ 1, 0 };
    int cap = 1;
    float pace = 0; // experience a frame
    Resources::QAV levelUpMovie{};

    bool isAtCap() const { return at.level >= cap; }
    bool isOnLastLevel() const { return at.level >= goal.level; }
    bool hasGrown() const { return at.level != goal.level || at.experience != goal.experience; }

    // Where the bar stands, and where it runs to within the level.
    float getPercent() const;
    float getPercentToReach() const;
    float getSecondsToRun() const;

    void jumpToGoal();
    // Counts down to the next level while the bar runs.
    void writeRemaining(const char* textKey) const;
};

}
