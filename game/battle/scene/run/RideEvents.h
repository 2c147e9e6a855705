#pragma once

#include "engine/base/Geometry.h"
#include "game/battle/ride/BikeActionControllerCallbacks.h"

#include <vector>

namespace korvan {

class BikeBuff;
class Defeat;
class EnemyDistance;
struct BattleRun;

// What the ride and the battle's clocks bring about: spheres that reach the faces, hurts, fevers, and the skills of
// the bike's parts.
class RideEvents {
public:
    RideEvents(BattleRun& run, EnemyDistance& distance, Defeat& defeat);

    BikeActionControllerCallbacks listenToRide();
    void listenToBattleState();

    void update();

    // True while the shock of a hit has the frame to itself.
    bool holdForHit();
    // While the scythe of a death timer falls.
    bool getIsRideStopped() const { return isRideStopped; }
    void releaseRide() { isRideStopped = false; }

private:
    // On its way from the bike to the faces.
    struct SphereGettingDelay {
        Element element;
        float strength;
        float elapsed = 0;
    };

    engine::Point getBikeEffectPoint() const;
    void onGotSphere(Element element, float strength);
    void updateSphereGettingDelay();
    void onGotTreasure();
    void onBikeFallen();
    void onBikeTrapCollision();
    void onBikeRubbleKnockBack();
    void showHurt();
    void onFeverStarted(int threshold, bool isResumed, bool isRaidBoost);
    void onFeverFinished();
    void clearStageInsertionEffects();
    void onPoisonProgression();
    void onDeathTimerFinished(const std::shared_ptr<BikeBuff>& timer);
    void execBikePartsSkill();

    BattleRun& run;
    EnemyDistance& distance;
    Defeat& defeat;
    std::vector<SphereGettingDelay> pendingSphereGets;
    int sphereGetCount = 0; // in this frame
    float hitStopLeft = 0;
    bool isRideStopped = false;
    bool isExecutingBikePartsSkill = false;
};

}
