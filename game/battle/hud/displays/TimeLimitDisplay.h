#pragma once

#include "game/battle/hud/panel/CentrePanel.h"

namespace korvan {

// The clock of a quest with a time limit, which pulses red in the last minute. Other quests don't show it.
class TimeLimitDisplay {
public:
    explicit TimeLimitDisplay(CentrePanel& panel);

    void updateTimeLimit(float seconds);

private:
    bool hasLimit;
    engine::Label* clock;
    engine::Label* hundredths;
    engine::Node* warning;
    float warningTime = 0;
};

}
