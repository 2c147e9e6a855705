#pragma once

#include <optional>

namespace korvan {

struct BattleRun;

// Some bosses fight from afar, and come near once the bike has caught up with them. A knock-back then tears the two
// apart again.
class EnemyDistance {
public:
    explicit EnemyDistance(BattleRun& run)
        : run(run)
    {
    }

    void knockBack();

    // Begins the change of distance that is due.
    void checkEnemyMode();
    // The states of a change
    void updateJumpUp();
    void updateChange();

    // The boss that lands throws its shadow over the party.
    void updateShadow();
    void removeShadow() { shadowTime.reset(); }

private:
    void changeToCloseMode();
    void changeToDistanceMode();
    void afterChange();

    BattleRun& run;
    float knockedBack = 0; // while the boss is near
    std::optional<float> shadowTime;
};

}
