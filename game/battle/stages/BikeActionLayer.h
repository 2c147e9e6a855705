#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/master/elements/Element.h"
#include "game/master/stages/ItemMaster.h"
#include "game/ui/animation/ActionSlot.h"

#include <memory>

namespace engine {
class Sprite;
}

namespace korvan {

class BikeAssetFeature;
class BikeBehavior;
class BikeMapPartsInstance;
class BikeMapSphereGroupInstance;
class BikeNode;
class BikeSoundController;
class BikeTrapLayer;
class ForegroundDecoration;
class GrimReaperNode;
class ItemField;
class QuestMaster;
class RideEffects;
class LaidRoad;
class SkillComponentMaster;
class SphereField;
class SummonMiruNode;
struct BikeReadMapData;
struct RoadStyle;

// The ride field: the road with its spheres, items and traps, and the bike with all that plays around it. It decides
// nothing, and nothing in it goes by the frame's own clock: the ride feeds, slides and steps it, and asks what the bike
// has touched. Its own y is the camera. StageCatalogue makes it.
class BikeActionLayer : public engine::Layer {
public:
    using SphereHandler = std::function<void(const std::shared_ptr<BikeMapSphereGroupInstance>& group, float agility)>;
    using DamageHandler = std::function<void(int damage)>;

    static void getRequiredAssets(AssetNames& names);
    static void getRequiredContentAssets(
        AssetNames& names, const BikeAssetFeature& features, const QuestMaster& quest, const std::string& sphereSetId);

    BikeActionLayer();
    bool init(const AssetToken& token, const RoadStyle& style, const QuestMaster& quest);

    // Until this is called, no spheres are laid. The id is StageCatalogue::getSphereSetId's.
    void setUpSphereNode(const std::string& sphereSetId);
    void setBikeSoundController(BikeSoundController* controller);
    void setForegroundSpritePath(const std::string& path);

    // Every frame. `speed` is the bike's, `mapSpeed` the course's before anything slows the bike.
    void updateActionLayer(float dt, float speed, float mapSpeed, const BikeMapPartsInstance* firstParts,
        const DamageHandler& onGravitationalFieldDamage, bool vulnerable);
    void updateForegroundSprite(float dt, float dx);
    void slideBackgroundSprites(float dx);
    void updateTrapHitEffect(float dt);
    void updateFrameOut(float dt);
    void updateGrimReaper(float dt);

    // Filling the road: ahead from the course, and behind with plain road while the bike is thrown back.
    bool requiresMoreSprites() const;
    void pushNewSprites(const BikeReadMapData& block);
    bool requiresMoreLeftSprites() const;
    void pushNewLeftSprites();
    // From the left edge of the design area to the end of the road.
    float getRemainingSegmentDistance() const;

    bool getTreasureActive() const { return treasureActive; }
    void setTreasureActive(bool placesTreasureBoxes) { treasureActive = placesTreasureBoxes; }
    bool getGameActive() const { return gameActive; }
    void setGameActive(bool placesItems) { gameActive = placesItems; }

    // Spheres and items
    void setOnGotSphere(SphereHandler handler);
    void checkSphereCollisions();
    // At most one item a call; EMPTY for none. RANDOM is a treasure box, which the quest has then gained.
    ItemMaster::BikeMapItemType checkItemCollisions(const BikeBehavior& behavior);
    // The magnet: spheres near the bike fly to it and are reported by `updateActionLayer`.
    void collectSpheres();
    void changeSpheresElement(Element element);
    void changeSpheresAgility(Element element, const SkillComponentMaster& component, float value);
    void clearSpheres();
    void clearSphereWarningSigns();
    void clearItems();

    // The bike and the place
    BikeNode* getBikeNode() const;
    // The centre of the bike's collision circle, where its effects play.
    engine::Point getBikePoint() const;
    BikeTrapLayer* getTrapLayer() const;
    engine::Sprite* getShadowSprite() const;
    engine::Rect getShadowTextureRect() const { return shadowTextureRect; }
    float getShadowFactor() const;
    // Whether a bike that has fallen into a hole is carried back by its wall.
    bool undergroundDragEnabled() const;
    // Tints the road that is there now.
    void setStageColor(engine::Color color);

    // Effects
    void playLandingEffect();
    void playAerialJumpEffect();
    void playItemCircleEffect();
    void playHitTrapEffect();
    void playFlightEffect();
    void stopFlightEffect();
    void playKnockBackEffect();
    void stopKnockBackEffect();
    void showBarrierBreakEffect();
    void setBarrierDeflectionEffectVisible(bool isVisible);
    void showPoisonEffect();

    // The heroine leaves the bike, summons, and returns.
    void runMiruSummonFlyingUpAction();
    void runMiruSummonAnimation();
    void runMiruSummonFlyingDownAction();

    // The road sinks out of the picture while an action plays, and the camera waits until it is back.
    void frameOutActionPatrs(float duration);
    void frameInActionParts(float duration);
    void resetFrameOutImmediately();

    // The bike drives off to the right.
    void girlsGoToNextAdventure(std::function<void()> onGone);

    // What lies on the road, for this area's tests.
    LaidRoad& getRoad() const { return *road; }
    SphereField& getSphereField() const { return *spheres; }
    ItemField& getItemField() const { return *items; }

protected:
    ~BikeActionLayer() override;

private:
    bool addRiders(const QuestMaster& quest);
    void updateCameraPosition(float dt);

    AssetToken token;
    engine::Ref<engine::Node> partsLayer; // holds all the rest
    std::unique_ptr<LaidRoad> road;
    std::unique_ptr<SphereField> spheres;
    std::unique_ptr<ItemField> items;
    std::unique_ptr<RideEffects> effects;

    // Children of the parts layer
    BikeTrapLayer* trapLayer = nullptr;
    BikeNode* bikeNode = nullptr;
    engine::Sprite* shadowSprite = nullptr;
    SummonMiruNode* summonMiruNode = nullptr;
    ForegroundDecoration* foreground = nullptr;
    GrimReaperNode* grimReaperNode = nullptr;

    ActionSlot frameOutAction;
    engine::Rect shadowTextureRect;
    float cameraVelocity = 0;
    bool frameOutActive = false;
    bool treasureActive = true;
    bool gameActive = true;
};

}
