#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"
#include "game/ui/animation/ActionSlot.h"
#include "game/ui/animation/EffectSlot.h"

#include <array>

namespace engine {
class Label;
}

namespace korvan {

class BikeAssetFeature;
class BikeSkinMaster;
class QuestMaster;

// The player's bike on the course, with its two riders and the effects around them. Its position is the middle of
// its wheels' line. It only shows what the ride tells it, so any operation may follow any other.
class BikeNode : public engine::Node {
public:
    static constexpr int BIKENODE_SIZE_WIDTH = 133;
    static constexpr int BIKENODE_SIZE_HEIGHT = 128;
    static constexpr int IN_THE_AIR = -1;

    enum class InvincibleColor { Normal, Enhanced };

    using Skin = std::shared_ptr<BikeSkinMaster>;

    static engine::Ref<BikeNode> create(const AssetToken& token) { return engine::create<BikeNode>(token); }
    bool init(const AssetToken& token);

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(
        AssetNames& files, const BikeAssetFeature& features, const std::shared_ptr<QuestMaster>& quest);

    // The quest's own, else that of the player's bike. Null for the plain bike.
    static Skin chooseSkin(const QuestMaster* quest);
    static std::string getCharacterQavPath(std::string_view riderKey);
    // Both are stepped by hand. Without a skin there is the plain bike, and no accessory.
    static engine::Ref<engine::QAVNode> createBikeQav(const AssetToken& token, const Skin& skin);
    static engine::Ref<engine::QAVNode> createBikeQavAccessory(const AssetToken& token, const Skin& skin);

    void updateBikeNode(float seconds);
    // Steps the blinking after a collision.
    void updateInvincible(float seconds);

    // The row of the road that the bike stands on, 0 to 2, or IN_THE_AIR. The ride keeps it.
    int getStepRow() const { return stepRow; }
    void setStepRow(int row) { stepRow = row; }

    // Poses
    void runIdleAction();
    void runFirstJumpAction() { playPose("jump"); }
    void runSecondJumpAction() { playPose("aerial_jump"); }
    void runLandingAction() { playPose("landing"); }
    void runFreeFallAction() { playPose("fall"); }
    void runLandingAfterFreeFallAction() { playPose("fall_landing"); }
    void runRiseAction() { playPose("rise"); }
    void runKnockedBackAction();
    void runFreeFallAfterKnockBackAction() { playPose("knockBackFall"); }
    // Levels the bike before a flight, by turning the container against the body.
    void playPrepareFlight(float duration);
    void runFlightAction();
    void stopFlightAction();

    // Effects
    void runSmokeAction(bool isRunning, float speed);
    void runChainUpAction(int) {}
    void playItemGet();
    void showPoisonEffect();
    void setDeathTimerCount(int count);
    InvincibleColor getInvincibleColor() const { return invincibleColor; }
    void setInvincibleColor(InvincibleColor color);
    // Ending it leaves bike and riders visible.
    void setCollisionBlinking(bool blinks);

    // Riders
    bool isStaticMiruVisible() const { return heroineVisible; }
    void setStaticMiruVisible(bool isVisible);
    void hideKenro();

    // The ride shows, hides and turns these itself. None is null: a missing file leaves an empty node.
    Node* getBikeContainer() const { return container; }
    Node* getFlightEffect() const { return effects[FLIGHT]; }
    Node* getMagnetEffect() const { return effects[MAGNET]; }
    Node* getRubMagnetEffect() const { return effects[RUB_MAGNET]; }
    Node* getInvincibleEffect() const { return effects[INVINCIBLE]; }
    Node* getLevitationEffect() const { return effects[LEVITATION]; }

    // Null when there is none.
    engine::QAVNode* getBike() const { return bodies[BIKE].animation; }
    engine::QAVNode* getCharacter() const { return bodies[CHARACTER].animation; }
    engine::QAVNode* getAccessory() const { return bodies[ACCESSORY].animation; }

private:
    enum BodyKind { BIKE, CHARACTER, ACCESSORY, BODY_COUNT };
    enum EffectKind { FLIGHT, MAGNET, RUB_MAGNET, INVINCIBLE, LEVITATION, LIGHT_SMOKE, STRONG_SMOKE, EFFECT_COUNT };

    // One of the animations that pose, blink and take the poison's colour together.
    struct Body {
        engine::QAVNode* animation = nullptr;
        ActionSlot blink;
        ActionSlot poisonTint;
    };

    void addBodies(const Skin& skin, std::string_view riderKey);
    void addEffects(const Skin& skin);
    void addDeathTimer();
    void playPose(std::string_view label);

    AssetToken token;
    Node* container = nullptr;
    std::array<Body, BODY_COUNT> bodies;
    std::array<Node*, EFFECT_COUNT> effects{};
    EffectSlot itemGet;
    Node* poisonSprite = nullptr;
    engine::Label* deathTimerLabel = nullptr;
    ActionSlot prepareFlight;
    ActionSlot poisonFade;
    ActionSlot knockBackMove;
    int stepRow = IN_THE_AIR;
    InvincibleColor invincibleColor = InvincibleColor::Normal;
    bool collisionBlink = false;
    bool heroineVisible = true;
};

}
