#pragma once

namespace korvan {

class EnemySkillMaster;
class Flight;
class Knockback;
struct BikeRide;

// The enemy ahead of the bike, as the road feels it: the road goes flat for its actions, it comes nearer or falls back,
// and it may lay a piece of road of its own.
class EnemyAhead {
public:
    static constexpr float DISTANCE_PER_POINT = 0.022f; // in the measure of a far enemy

    EnemyAhead(BikeRide& ride, Knockback& knockback, Flight& flight)
        : ride(ride)
        , knockback(knockback)
        , flight(flight)
    {
    }

    void updateMapFlatMode();

    void updateEnemyDistance(float dt);
    void addEnemyDistanceOffset(float distance, float seconds);
    void setChangingEnemyMode(bool isChanging) { changingEnemyMode = isChanging; }

    void startPlayingStageInsertionSound(const EnemySkillMaster& skill, int index);
    void hideStageInsertionEffectOnMapChange(const EnemySkillMaster& skill);
    void checkStageInsertionEnd();

private:
    struct DistanceOffset {
        float distance = 0;
        float time = 0; // over which it is still to be spread
    };

    bool decideFlatMode();
    bool isEnemyAboutToAct() const;

    BikeRide& ride;
    Knockback& knockback;
    Flight& flight;
    DistanceOffset enemyDistanceOffset;
    bool flatForEnemyAction = false;
    bool changingEnemyMode = false; // between near and far
};

}
