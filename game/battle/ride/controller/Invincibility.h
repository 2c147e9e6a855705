#pragma once

#include <optional>

namespace korvan {

struct BikeRide;

// What protects the bike: an item's barrier, the seconds after a hit or a fall, and a moment after each flight.
class Invincibility {
public:
    explicit Invincibility(BikeRide& ride)
        : ride(ride)
    {
    }

    void update(float dt);

    bool getIsVulnerableToTrap() const;
    bool hasJustFlown() const { return afterFlightTime.has_value(); }
    void startAfterFlight() { afterFlightTime = 0; }
    // For some seconds, and until the bike has passed a safe place.
    void startBikeInvincibleByCollision(bool blinks);

    // The barrier. An enhanced one withstands lasers, an eternal one also time.
    bool hasBarrier() const;
    void startInvincible(bool isEnhanced, bool isEternal);
    void destroyInvincibleBarrier();
    void deflectLaser(float dt);
    void leaveLaser();

private:
    struct CollisionGuard {
        float time = 0;
        bool safetyZoneReached = false;
    };

    void updateBikeInvincibleByCollision(float dt);
    void updateBikeInvincibleItem();
    void stopInvincible();

    BikeRide& ride;
    float invincibleTime = 0;
    float laserTime = 0;
    std::optional<CollisionGuard> collisionInvincible;
    std::optional<float> afterFlightTime;
};

}
