#pragma once

#include "engine/base/Ref.h"

namespace korvan {

class BikeBackgroundLayer;
class Invincibility;
class Knockback;
struct BikeRide;

// How the bike gets along the course: its speed, with the sound of the engine, and all that slides under and behind it.
class Travel {
public:
    Travel(BikeRide& ride, Knockback& knockback, Invincibility& invincibility);
    ~Travel();
    // Fills the road. Only the second background may be null.
    void begin(BikeBackgroundLayer* background, BikeBackgroundLayer* subBackground);

    void updateSpeed(float dt);
    void updateMap(float dt);
    void slideBackgrounds(float distance, float dt);
    float getMapSpeed() const { return mapSpeed; }

    void changeBikeSound();
    void changeBikeSound(float speed);
    void stopBikeSound();

private:
    float updateGravitationalPull();
    void fillMapSpritesToLayer(bool isBackward);

    BikeRide& ride;
    Knockback& knockback;
    Invincibility& invincibility;
    engine::Ref<BikeBackgroundLayer> backgroundLayer;
    engine::Ref<BikeBackgroundLayer> backgroundSubLayer;
    bool isLightweight = false;
    bool isQuestMemory = false;

    float mapSpeed = 0; // that the course allows
    float soundSpeed = 0;
    bool inGravitationalField = false;
};

}
