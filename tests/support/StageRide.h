#pragma once

#include "game/assets/BikeAssetFeature.h"
#include "game/battle/rules/road/BikeReadMapData.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeBackgroundLayer.h"
#include "game/battle/stages/BikeTrapLayer.h"

namespace support {

// A stage on the running scene, built from nothing but the files that it lists, and moved as the ride moves it: but
// at a given speed, over a course that the test writes, and with a bike that stays where it is put. It needs a Screen.
//
//     StageRide ride(7);
//     ride.course = [](int number, korvan::BikeReadMapData& block) { block.step[1] = NORMAL; };
//     ride.ride(2, 900);
class StageRide {
public:
    // Gets each block with its number from 0, as plain road on the lowest row.
    using Course = std::function<void(int number, korvan::BikeReadMapData& block)>;

    static constexpr float FRAME = 1.f / 60;

    static korvan::BikeAssetFeature allThatLiesOnRoads();
    // Holes, decks on both rows, tap steps, spheres, items and traps, over and over.
    static void showcase(int number, korvan::BikeReadMapData& block);

    explicit StageRide(int stageId = 1, const korvan::BikeAssetFeature& features = allThatLiesOnRoads());
    ~StageRide();

    bool isBuilt() const { return field && background; }

    void step(float speed, float dt = FRAME);
    void ride(float seconds, float speed, float dt = FRAME);

    // Lays the rest of the road now, without moving.
    void fill();

    korvan::AssetToken token;
    engine::Ref<korvan::BikeActionLayer> field;
    engine::Ref<korvan::BikeBackgroundLayer> background;
    engine::Ref<korvan::BikeBackgroundLayer> subLayer;

    Course course;
    const korvan::BikeMapPartsInstance* parts = nullptr;
    bool isVulnerable = true;
    korvan::BikeActionLayer::SphereHandler onGotSphere;
    korvan::BikeActionLayer::DamageHandler onFieldDamage;

private:
    int blocksLaid = 0;
};

}
