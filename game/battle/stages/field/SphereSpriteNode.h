#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/battle/rules/road/BikeReadMapData.h"

namespace korvan {

// A sphere on the road: the cell of the sphere set's picture for its group's element, in a larger form when it is
// strong. A magnet makes it fly to the bike.
class SphereSpriteNode : public engine::Sprite {
public:
    void reset(const BikeReadSphereData& cell, engine::Texture* texture, engine::Size cellSize);

    const std::shared_ptr<BikeMapSphereGroupInstance>& getSphereGroupInstance() const { return group; }
    bool getIsFeverSphere() const { return isFeverSphere; }
    float getAgility() const { return agility; }
    void setAgility(float value) { agility = value; }

    // A new element or agility shows only from this call on.
    void changeSpriteTexture();

    bool isBeingCollected() const { return collectStart.has_value(); }
    // Once under way, it flies on.
    void startBeingCollected();
    // True when the flight is over.
    bool updateSphereSprite(float dt, engine::Point target);

private:
    std::shared_ptr<BikeMapSphereGroupInstance> group;
    engine::Size cellSize;
    std::optional<engine::Point> collectStart;
    float collectTime = 0;
    float agility = 1;
    bool isFeverSphere = false;
};

}
