#pragma once

#include "game/battle/hud/BikeUnitLayerBase.h"
#include "game/battle/hud/enemy/CamouflageFlash.h"
#include "game/ui/animation/EffectSlot.h"

namespace korvan {

class BikeActionLayer;
class BikeAssetFeature;
class BikeEnemy;
class EnemyAuras;
class EnemyBuffMarks;
class UnitMaster;

// The enemy's side of a battle. A scaler places the enemy by its distance; inside it the enemy's node is what hits
// push about; inside that the picture floats. Every operation may be called while no enemy is shown.
class BikeEnemyLayer : public BikeUnitLayerBase {
public:
    static engine::Ref<BikeEnemyLayer> create(const AssetToken& token) { return engine::create<BikeEnemyLayer>(token); }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const BikeAssetFeature& features);

    BikeEnemyLayer();
    bool init(const AssetToken& token) override;

    // `actionLayerY` is the height of the ride's field, which a far enemy follows a little.
    void updateEnemyLayer(float seconds, float actionLayerY);

    void showEnemy(const std::shared_ptr<BikeEnemy>& enemy, bool slideIn);

    // Each is null while no enemy is shown.
    Node* getEnemyScalerNode() const { return shown.scaler; }
    Node* getEnemyNode() const { return shown.node; }
    engine::Sprite* getEnemySprite() const { return shown.sprite; }

    // The scaler's: 1 but for a far enemy.
    float getEnemyScale() const { return shown.scaler ? shown.scaler->getScale() : 1; }
    // Where the enemy's node rests in the scaler.
    static constexpr engine::Point getEnemyNodeBasePosition() { return { 0, BASE_LINE_HEIGHT - SCALER_POSITION.y }; }
    // The point on the layer to aim at: the middle of the picture while its node rests.
    engine::Point getEnemySpriteDefaultPosition() const;
    // Where another enemy's picture would stand.
    engine::Point getEnemySpritePosition(engine::Size picture, bool isBigPicture) const;

    // For a renderer that moves the picture itself; the auras go along. The position is on the layer.
    void setEnemyPosition(engine::Point position);
    void setEnemyAlpha(float alpha);
    void setEnemyScaleX(float scale);
    void setEnemyScaleY(float scale);
    void setEnemyRotation(float degrees);
    void resetEnemySprite();
    bool isFloatEnabled() const { return floatEnabled; }
    void setFloatEnabled(bool enable) { floatEnabled = enable; }

    // The charge aura, and that of an interrupt skill.
    void setVisibleAura(bool isVisible);
    void setVisibleInterruptAura(bool isVisible);
    // Switches the charge aura on or off by the enemy's next skill, and shows the other when that interrupts.
    void showAurasOf(const BikeEnemy& enemy);

    void playEnemyDamagedAnimation();
    // Afterwards no enemy is shown.
    void playEnemyDeadAnimation();
    void playEnemyCircleShowAnimation(Element element);
    void playEnemyCircleHideAnimation();
    void fadeToCircle(float opacity, float duration);

    // A long-distance enemy is far, on a path by its distance, or close. The way back out has two halves.
    bool isCloseMode() const { return closeMode; }
    bool isChangingMode() const { return moves.modeChange.isRunning(); }
    void changeToCloseMode(std::function<void()> onSwitched);
    void jumpUpForDistanceMode();
    void moveDownForDistanceMode();
    void toggleEnemyMode();

    // A big enemy's jump attack, in this order.
    void startJumpUpShadowAction();
    void changeToJumpAttackMode();
    void prepareEnemyMovingDown();
    void startMovingDownFromJumpAttacking();
    bool isMovingDownFromJumpAttacking() const { return moves.jumpAttack.isRunning(); }
    void releaseShadowActionAndResetShadowSprite();

    void startFeverMode();
    void finishFeverMode();

    // The backdrop that opens around the enemy while its skill reshapes the course.
    void playStageInsertionEffect();
    void clearStageInsertionEffect();

    // The stranger whom the first lesson brings onto the enemy's side.
    void showTutorialUnit(
        BikeActionLayer* actionLayer, const std::shared_ptr<UnitMaster>& unit, std::function<void()> onArrived);
    void moveEnemyTutorialUnitToRightSide();
    void moveEnemyTutorialUnitToLeftSide();

protected:
    ~BikeEnemyLayer() override;

private:
    static constexpr engine::Point SCALER_POSITION{ 1136 * 4 / 5.f, 255 };
    static constexpr engine::Point CLOSE_MODE_SHIFT{ 165, 0 };
    static constexpr float FAR_FLOAT_SECONDS = 2.5f;

    // The nodes of the enemy that is shown; all hang on the scaler.
    struct Shown {
        Node* scaler = nullptr;
        Node* node = nullptr;
        engine::Sprite* sprite = nullptr;
        engine::Sprite* alternateSprite = nullptr; // a long-distance enemy's other picture
        engine::Sprite* shadow = nullptr;
        engine::QAVNode* circle = nullptr;
        bool isCamouflaged = false;
    };

    struct Moves {
        ActionSlot enter;
        ActionSlot floating;
        ActionSlot shadowFloating;
        ActionSlot shadow;
        ActionSlot circleHide;
        ActionSlot circleShow;
        ActionSlot damageBlink;
        CamouflageFlash camouflageFlash;
        ActionSlot tint;
        ActionSlot death;
        ActionSlot jumpAttack;
        ActionSlot modeChange;
    };

    void releaseEnemyActions();
    void cleanUpEnemyNode();
    void addEnemyNodes();
    engine::Sprite* addPicture(engine::Ref<engine::Sprite> picture, float scaleX);
    void addShadow();
    void addCircle(Element element, int rarity);
    void addLongDistancePictures(const BikeEnemy& enemy);
    void addClosePicture(const BikeEnemy& enemy);
    void slideEnemyIn();
    void startFloating(bool isLongDistance);
    void adoptTutorialUnit(
        engine::Ref<engine::Sprite> picture, const UnitMaster& unit, std::function<void()> onArrived);

    engine::Point getCloseModeShift() const;
    engine::Point toLayer(engine::Point inEnemyNode) const;
    engine::Point getAuraPlace() const;
    // On the picture and the visible auras, which are larger by themselves.
    void changeLook(const std::function<void(Node&, float ownScale)>& change) const;
    void fadeForFever(engine::Ref<engine::Action> shadowFade, engine::Color farTint);

    void updateEnemyDamagedActions(float seconds);
    void updateCircles(float seconds);
    void updateEnemyScalerNode();
    void updateInterruptAuraVisible();
    void updateStageInsertion(float seconds);
    void updateFloating(float seconds);

    Shown shown;
    Moves moves;
    std::unique_ptr<EnemyAuras> auras;
    std::unique_ptr<EnemyBuffMarks> buffMarks;
    EffectSlot camouflageDamage;
    Node* stageInsertionClipNode = nullptr;
    ActionSlot stageInsertionAction;
    float actionLayerOffsetY = 0;
    bool followsDistance = true;
    bool floatEnabled = true;
    bool closeMode = true;
    bool feverMode = false;
    bool lightweightMode = false;
};

}
