#pragma once

#include "game/battle/hud/panel/CentrePanel.h"
#include "game/ui/animation/ManualActionUpdater.h"

#include <deque>

namespace korvan {

// The score. Each gain slides in under it as a "+" label and waits its turn; then it rises into the score, which counts
// up. A loss shows at once.
class ScoreDisplay {
public:
    explicit ScoreDisplay(CentrePanel& panel);

    void updateBikeScore(float seconds);

private:
    struct Addition {
        engine::Label* label;
        int64_t total;
    };

    void addAddition(int64_t gain, int64_t total);
    void slide(engine::Label* label, engine::Point distance);
    void dissolveIfItsTurn(int askingActions);
    void dissolveScoreAddition();
    void absorb(int64_t total);
    void countUp(float seconds);

    AssetToken token;
    LayoutLoaderNode& root;
    engine::Label* scoreLabel;
    engine::Label* pattern; // for the additions
    ManualActionUpdater updater;
    std::deque<Addition> pending;
    bool isDissolving = false;
    int64_t shownScore = 0;
    int64_t targetScore = 0;
    float countUpSeconds = 0;
};

}
