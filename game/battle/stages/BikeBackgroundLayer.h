#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"

#include <memory>

namespace korvan {

class SceneryPiece;
struct Scenery;

// What lies behind the road: the pieces that a place's row in the catalogue lists, each moving at its own pace.
class BikeBackgroundLayer : public engine::Layer {
public:
    static void getRequiredAssets(AssetNames& names, const Scenery& scenery);

    BikeBackgroundLayer();
    bool init(const AssetToken& token, const Scenery& scenery);

    // Every frame, with the distance ridden in it and the ride field's y.
    void slide(float dx, float fieldY, float dt);

    // While the enemy flees into the distance, rows that have sunk for him rise quickly.
    void prepareDistanceMode() { preparingDistanceMode = true; }
    void finishPreparingDistanceMode() { preparingDistanceMode = false; }

    // For BikeActionLayer::setForegroundSpritePath; "" for none.
    const std::string& getForegroundSprite() const { return foregroundSprite; }

    // Around the pause menu: stops what goes by the frame's own clock instead of `slide`.
    void pauseAction();
    void resumeAction();

protected:
    ~BikeBackgroundLayer() override;

private:
    std::vector<std::unique_ptr<SceneryPiece>> pieces;
    std::string foregroundSprite;
    bool preparingDistanceMode = false;
};

}
