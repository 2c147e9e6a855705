#pragma once

#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/hits/landHit.h"
#include "game/battle/rules/party/SoulGaugeController.h"

namespace support {

// Plays the run that the battle state holds, without a screen. In each frame a rider may take a sphere, every skill
// that is ready is used, and the next action is played at once: by the rules that its renderer calls, in their order.
// What changes the ride, an enemy's mode or the artifacts is left out.
//
//     BikeState::getInstance()->fixRandomSeed(7);
//     BikeState::getInstance()->initializeQuest(quest, false);    // or loadFromSnapshot()
//     BattleLoop loop;
//     EXPECT_EQ(loop.play(), BattleLoop::WON);                    // after LOST: retryQuest(false, 0), and play on
class BattleLoop {
public:
    enum Outcome { RUNNING, WON, LOST };

    static constexpr float FRAME = 1.f / 60;

    Outcome step();

    // Until the run is decided, but no longer than this in the run's time.
    Outcome play(float seconds = 600);

    // When the one that was fought has fallen.
    void meetNextEnemy();
    // The next of what is queued, without letting time pass. False when there is none.
    bool playNext();

    int framesPerSphere = 4; // 0: the rider takes none, so the party never attacks
    float sphereStrength = 10;
    bool usesSkills = true;

    // A line for each action: its type, who acted, and the HP of party and enemy after it.
    std::vector<std::string> played;

private:
    using Action = korvan::BikeBattleAction;

    void ride();
    void useSkills();
    void perform(Action& action);
    void performEffect(const Action& action);
    void strike(const Action& action);
    void strikeOnce(const Action& action, const korvan::HitKind& kind);
    void performEnemyAction(const Action& action);
    void strikeParty(const Action& action);

    korvan::BikeState& state = *korvan::BikeState::getInstance();
    korvan::SoulGaugeController soulGauge;
    int frames = 0;
};

}
