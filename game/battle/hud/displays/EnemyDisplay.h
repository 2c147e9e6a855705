#pragma once

#include "game/battle/hud/buffs/BuffRow.h"
#include "game/battle/hud/panel/CentrePanel.h"
#include "game/battle/hud/panel/hpBars.h"
#include "game/ui/animation/ManualActionUpdater.h"

namespace korvan {

// Keeps the enemy's bars, distance and buff icons in step with the run, and takes them down a while after its death.
class EnemyDisplay {
public:
    explicit EnemyDisplay(CentrePanel& centrePanel);

    void showEnemyBars();
    void dismissEnemyBars();
    void setDismissEnemyBarsAction();

    void update(float seconds, bool blinkPhase);

    int getCurrentEnemyHp() const { return currentEnemyHp; }
    float getCurrentGhostEnemyHpScale() const { return ghostScale; }
    int getDistanceDigit() const { return distance.digit; }

    bool immediateUpdateEnemyHp = true; // unlike the party's, it never has to wait for the blow
    bool isWaitDismissEnemyBars = false;

private:
    // The tenths are made up, so that a distance that hardly changes still looks alive.
    struct Distance {
        std::optional<int> metres; // while it is shown
        int digit = 0;
        float secondsToNextDigit = 0;
    };

    void updateEnemyHpBar(const BikeEnemy& enemy);
    void updateGhostEnemyHpBar(float seconds);
    void updateEnemyDistance(const BikeEnemy& enemy, float seconds);
    void updateDebuffIcons(const BikeEnemy& enemy, float seconds);
    bool isKilledByRoom() const;

    AssetToken token;
    EnemyPanel& panel;
    bool isMulti;
    BuffRow buffRow;
    HpStreaks streaks;
    ManualActionUpdater dismissals;
    Distance distance;
    int currentEnemyHp = 0;
    float ghostScale = 0;
};

}
