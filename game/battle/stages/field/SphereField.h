#pragma once

#include "engine/graphics/nodes/SpriteBatchNode.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/field/BikeWarningSign.h"
#include "game/battle/stages/field/FieldGeometry.h"
#include "game/battle/stages/field/NodePool.h"
#include "game/battle/stages/field/OneShotEffects.h"
#include "game/battle/stages/field/SphereSpriteNode.h"

namespace korvan {

// The spheres on the road, drawn in one batch, with the signs that announce them and the wave that changes them.
class SphereField {
public:
    using SphereHandler = BikeActionLayer::SphereHandler;

    static void getRequiredAssets(AssetNames& names);
    static void getRequiredContentAssets(AssetNames& names, const std::string& sphereSetId);

    SphereField(const AssetToken& token, engine::Node& parts);

    // Without a sphere set and its picture, no sphere is laid.
    void setUp(const std::string& sphereSetId);

    // The ride's Chain hears of every sphere that the bike gets. It may do anything to the field.
    void setOnGotSphere(SphereHandler handler) { onGotSphere = std::move(handler); }

    void lay(const BikeReadMapData& block, float x, float cameraY);
    void slide(const field::Slide& slide, float cameraY);
    void update(float dt, engine::Point bike);
    void checkCollisions(engine::Point bikePoint);
    void collectAround(engine::Point bike);

    void changeElement(Element element);
    void changeAgility(Element element, const SkillComponentMaster& component, float value);

    void clear();
    void clearSigns();

    // In the order in which they were laid.
    const std::vector<SphereSpriteNode*>& getSpheres() const { return spheres; }
    const std::vector<BikeWarningSign*>& getSigns() const { return signs; }

private:
    // A sphere that has changed, and will show it when the wave reaches it. The flash comes where it lay on the road.
    struct ChangeSphereEffect {
        SphereSpriteNode* sphere; // null once it has been taken
        engine::Point place;
        float delay;
    };

    void announce(const BikeWarningSign::Group& group, float y, float cameraY);
    void slideSigns(float cameraY);
    template <class IsTaken>
    void takeIf(IsTaken isTaken);
    void remove(size_t index);
    float getLeftmostX() const;
    void sendWaveTo(SphereSpriteNode& sphere, float fromX);

    AssetToken token;
    engine::Ref<engine::SpriteBatchNode> batch = engine::make<engine::SpriteBatchNode>();
    engine::Ref<engine::Node> signLayer = engine::Node::create();
    engine::Ref<OneShotEffects> changeEffects;
    engine::Size cellSize;
    SphereHandler onGotSphere;
    BikeWarningSign::Pictures signPictures;

    std::vector<SphereSpriteNode*> spheres;
    std::vector<BikeWarningSign*> signs; // hidden ones are free
    std::vector<ChangeSphereEffect> changes;
    NodePool<SphereSpriteNode> spareSpheres;
};

}
