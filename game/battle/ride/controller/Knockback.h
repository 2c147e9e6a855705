#pragma once

namespace korvan {

struct BikeRide;

// Rubble throws the bike back. It is pushed, brakes, and speeds up again on plain road, until the stage is back.
class Knockback {
public:
    static constexpr float SPEED = 3500;

    explicit Knockback(BikeRide& ride)
        : ride(ride)
    {
    }

    void begin(float seconds);
    bool isOver() const { return phase == None; }
    // Until the bike stands still again.
    bool isBeingKnockedBack() const { return phase == PushedBack; }
    bool doesKnockbackStateAllowEnemySkill() const;

    // Its steps, as the bike's speed goes through them in `Travel`
    bool isPushing() const { return secondsLeft > 0; }
    void push(float dt);
    float getBraking() const; // times the usual acceleration
    void clearRoadOnceStopped();
    void onFullSpeed();
    void endWithFlatRoad();

private:
    enum Phase { None, PushedBack, SpeedingUp, OnFlatRoad };

    BikeRide& ride;
    Phase phase = None;
    float secondsLeft = 0; // of the push
};

}
