#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/master/stages/TrapMaster.h"

#include <memory>

namespace korvan {

class BikeAssetFeature;
class BikeMapPartsInstance;
class BikeSoundController;
class BikeTrapNode;
class LaidRoad;
class OneShotEffects;
class PlumecrashFlock;
struct BikeReadMapData;

// Every trap of the ride. A trap arms and moves itself so that it reaches its cell just as the cell passes the bike.
// What each type does is a row of traps/TrapKinds.cpp. `bike` is always the centre of the bike's collision circle.
class BikeTrapLayer : public engine::Layer {
public:
    enum class Collision { NONE, HIT, BOUNCE, LASER, KNOCK_BACK };

    using DamageHandler = std::function<void(int damage)>;

    static void getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features);

    BikeTrapLayer();
    // Feathers of stomped birds go into `effectLayer`, whose owner steps them.
    bool init(const AssetToken& token, OneShotEffects& effectLayer);
    void setBikeSoundController(BikeSoundController* controller) { soundController = controller; }

    // What the bike has touched in this frame. `hitType` gets the type of the trap that decided it.
    Collision checkTrapsCollision(engine::Point bike, bool stomping, bool airborne, bool bounceUnderWay,
        const BikeMapPartsInstance* instance, TrapMaster::Type* hitType);

    // The share of the course's speed that gravitational fields leave the bike: 1 outside them.
    float getGravitationalFactor(engine::Point bike) const;
    // The volume from 0 to 1 and the pitch in semitones. Either may be null.
    void getGravitationalFieldSoundFactor(engine::Point bike, float* volume, float* pitch) const;

    // For when the speed jumps: armed traps go on by their own motion for good, and so do those that arm before
    // `enableTrapInterpolation`.
    void disableTrapInterpolationUntilEnabledAgain();
    void enableTrapInterpolation() { trapInterpolationEnabled = true; }

    void removeAllTraps();

    // The ride field's calls
    void pushNewSprites(const BikeReadMapData& block, float x);
    void updateTrapActivation(const BikeMapPartsInstance* instance, float speed);
    void updateTraps(float dt, float speed, float courseSpeed, engine::Point bike, const DamageHandler& onFieldDamage,
        bool vulnerable, const LaidRoad& road, const BikeMapPartsInstance* instance);
    void slide(float dx);

    // The traps that lie on the road, birds included, for whoever wants to steer clear of them.
    void forEachTrap(const std::function<void(TrapMaster::Type, const engine::Node&)>& visit) const;

protected:
    ~BikeTrapLayer() override;

private:
    bool place(TrapMaster::Type type, engine::Point cell, int parameter);
    void placeBird(TrapMaster::Type type, engine::Point cell);
    BikeTrapNode* findUnusedObject(TrapMaster::Type type); // a new one when all are in use

    AssetToken token;
    BikeSoundController* soundController = nullptr;
    OneShotEffects* effects = nullptr;
    std::vector<BikeTrapNode*> traps; // in use or not; children of this layer, in their order
    PlumecrashFlock* birds = nullptr; // a child, from the first bird on
    bool trapInterpolationEnabled = true;
};

}
