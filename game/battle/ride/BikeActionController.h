#pragma once

#include "engine/base/Ref.h"
#include "game/assets/AssetToken.h"
#include "game/battle/ride/BikeActionControllerCallbacks.h"
#include "game/battle/ride/motion/BikeMotion.h"
#include "game/battle/rules/BikeSceneState.h"
#include "game/master/skills/vocabulary/SkillComponentType.h"

#include <optional>
#include <string>

namespace korvan {

class BikeActionLayer;
class BikeAssetFeature;
class BikeBackgroundLayer;
class BikeMapSphereGroupInstance;
class BikeNode;
class BikePartsSkill;
class BikeSoundController;
class BikeState;
class BikeTouchController;
class EnemySkillMaster;
class SkillComponentMaster;
class SoulGaugeController;
class TutorialEventMaster;

// The ride of one run: turns touches into jumps and drops, slides the course under the bike, and answers what the
// bike meets on it. The scene steps it, and hears from it through the callbacks. Each group of members below has a
// source file of its own in controller/.
class BikeActionController : public engine::RefCounted, private BikeMotion::Owner {
public:
    using Component = std::shared_ptr<SkillComponentMaster>;

    // What the ride moves and sounds. Only the second background may be null.
    struct Stage {
        AssetToken token;
        BikeActionLayer* actionLayer = nullptr;
        BikeBackgroundLayer* backgroundLayer = nullptr;
        BikeBackgroundLayer* backgroundSubLayer = nullptr;
        BikeSoundController* soundController = nullptr;
        std::shared_ptr<SoulGaugeController> soulGaugeController;
    };

    static constexpr float KNOCKBACK_SPEED = 3500;
    static constexpr float DISTANCE_PER_POINT = 0.022f; // in the measure of a far enemy

    static void getRequiredAssets(AssetNames& names);
    static void getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features);

    BikeActionController();
    // False when the battle has no road.
    bool init(const Stage& stage, BikeActionControllerCallbacks callbacks, bool isResumed, bool isRetry);

    // The frame
    void updateActionControllerTouchState(float dt);
    void updateActionController(float dt, BikeSceneState sceneState);
    // Rides on over flat road, behind a result.
    void updateForBattleResult(float dt);

    const BikeMotion& getMotion() const { return motion; }
    RideState getRideState() const { return motion.getState(); }
    const BikeMapSequence& getMapSequence() const { return *mapSequence; }
    bool isSpecificMap() const;
    void loadBattleStage(int battle);
    // Once the battle is decided, touches do nothing.
    bool getEndingMode() const { return endingMode; }
    void setEndingMode(bool isEnding) { endingMode = isEnding; }
    void requestToReleaseFloating() { releaseFloatRequested = true; }
    void stopBikeSound();

    // Items. An item skill that can't start now waits in the battle state's queue.
    void startItem(const Component& component, float value);
    bool isItemSkillExecutable(SkillComponentType type) const;
    void startChangeSphere(Element element, float seconds);

    // Traps and invincibility
    bool getIsVulnerableToTrap() const;
    int getCurrentTrapDamage() const;
    void startEternalInvincible() { startInvincible(false, true); }
    void startBikeInvincibleByEnemyInterrupt() { startBikeInvincibleByCollision(false); }
    void destroyInvincibleBarrier();

    // Chain and fever
    void startChainUp(int count);
    void startChainDown(int count);
    void startChainDownFromEnemySkill(int count) { decreaseChainCount(count); }
    // An item or the chain will start one as soon as the bike can.
    bool isFeverDue() const;

    // The skills of the bike's parts. True when this one has taken effect, or is used up without.
    bool execBikePartsSkill(const std::shared_ptr<BikePartsSkill>& skill);

    // The fight
    bool mapIsFlatten() const;
    void setFlatMode(bool isFlat);
    void beginKnockback(float seconds);
    bool isBeingKnockedBack() const { return knockback.phase == Knockback::PushedBack; }
    bool doesKnockbackStateAllowEnemySkill() const;
    void addEnemyDistanceOffset(float distance, float seconds);
    void setChangingEnemyMode(bool isChanging) { changingEnemyMode = isChanging; }
    void insertEnemyStagePart(const std::string& partsId, int slideSpeed, int trapDamage);
    void startPlayingStageInsertionSound(const EnemySkillMaster& skill, int index);
    void hideStageInsertionEffectOnMapChange(const EnemySkillMaster& skill);
    void startMultiSkillBackground(bool isTransformation);

    // A lesson's events. One that is unknown, or comes while another holds the ride, is dropped: false.
    bool executeTutorialEvent(const std::shared_ptr<TutorialEventMaster>& event);
    void finishTutorial();
    void enableTutorialControl() { tutorialControlEnabled = true; }
    const std::shared_ptr<TutorialEventMaster>& getTutorialEvent() const { return tutorialEvent; }

protected:
    ~BikeActionController() override;

private:
    struct Knockback {
        enum Phase { None, PushedBack, SpeedingUp, OnFlatRoad };

        Phase phase = None;
        float time = 0; // what is left of the push
    };

    struct CollisionGuard {
        float time = 0;
        bool safetyZoneReached = false;
    };

    struct DistanceOffset {
        float distance = 0;
        float time = 0; // over which it is still to be spread
    };

    // BikeActionController.cpp
    void updateRideState(float dt);
    void updateRiding(float dt);
    void updateEntering(float dt);
    void updateSpeed(float dt);
    void updateMap(float dt);
    void slideBackgrounds(float distance, float dt);
    void fillMapSpritesToLayer(bool isBackward);
    void updateFloat();
    void placeBike();
    bool isInBattle() const;

    // SightAndSound.cpp
    void onMotion(BikeMotion::Event event) override;
    bool isInvincible() const override;
    float getJumpingStoppedTime() const override;
    bool undergroundDragEnabled() const override;
    void onFallenDown();
    void playBattleVoice(int type) const;
    void changeBikeSound();
    void changeBikeSound(float speed);
    void updateGravitationalFieldSound();

    // Touches.cpp
    bool onJumpHandler(bool goDown, float delay);
    void onGoDownHandler(bool force);

    // Lessons.cpp
    bool isSteeredByTutorial() const;
    void checkTutorialEvents();
    bool answerTutorialEventWithTap(bool goDown);

    // Items.cpp
    void checkSphereCollisions();
    void onGotSphere(const std::shared_ptr<BikeMapSphereGroupInstance>& group, float strength);
    void checkItemCollisions();
    void takeItem(ItemMaster::BikeMapItemType item);
    void executeQueuedItemSkills();
    void startMagnet();
    void stopMagnet();
    void updateBikeMagnet();
    void startSkillWaitDown(const Component& component, int turns);
    void startSoulGaugeUp(int points);
    void startFluctuateBuff(SkillComponentType item, float value);

    // Flights.cpp
    void startFlight();
    void startFlightMini();
    void updateNormalFlight(float dt);
    void updateMiniFlight(float dt);
    float currentMiniFlightRate() const;
    void onFlightCompleted();

    // Traps.cpp
    void checkTrapCollisions(float dt);
    void deflectLaser(float dt);
    void bounceOff(TrapMaster::Type trap);
    void sufferTrap(const std::function<void()>& report, const char* logged);
    void onGravitationalFieldDamage(int damage);
    void startInvincible(bool isEnhanced, bool isEternal);
    void updateBikeInvincibleItem();
    void stopInvincible();
    void startBikeInvincibleByCollision(bool blinks);
    void updateBikeInvincibleByCollision(float dt);

    // ChainAndFever.cpp
    void increaseChainCount(bool isForced, bool bySphere, int count);
    void decreaseChainCount();
    void decreaseChainCount(int count);
    void updateChainStatus();
    std::optional<int> shouldStartFeverByChain() const;
    void startFever(SkillComponentType item);
    void startRestoreFever();
    void updateStartFeverMode();
    void startFeverFlight();
    void updateFeverFlight(float dt);
    void updateFinishFeverMode();
    void updateRemainingFeverTime();

    // PartsSkills.cpp
    void execChainUpByBikePartsSkill(int count);
    void execRubMagnetByBikePartsSkill(float seconds);
    void stopRubMagnet();
    void updateBikePartsSkills();

    // Fight.cpp
    void updateMapFlatMode();
    bool wantsFlatRoad();
    bool isEnemyAboutToAct() const;
    void updateKnockback(float dt);
    void clearRoadAfterKnockback();
    void updateEnemyDistance(float dt);
    void checkStageInsertionEnd();

    BikeState& battle;
    AssetToken assetToken;
    engine::Ref<BikeActionLayer> actionLayer;
    engine::Ref<BikeBackgroundLayer> backgroundLayer;
    engine::Ref<BikeBackgroundLayer> backgroundSubLayer;
    engine::Ref<BikeSoundController> soundController;
    std::shared_ptr<SoulGaugeController> soulGaugeController;
    BikeNode* bike = nullptr;
    BikeActionControllerCallbacks callbacks;
    bool isLightweight = false;
    bool isQuestMemory = false;

    BikeBehavior behavior;
    std::unique_ptr<BikeMapSequence> mapSequence;
    BikeMotion motion;
    std::unique_ptr<BikeTouchController> touchController;
    RideState loggedRideState = RideState::Entering;
    bool endingMode = false;
    float mapSpeed = 0;
    float soundSpeed = 0;
    bool enemyAppeared = false;
    bool releaseFloatRequested = false;

    float itemSeconds = 0; // of this frame: items last only while the fight goes on
    float magnetTime = 0;
    float rubMagnetLeft = 0;
    float invincibleTime = 0;
    float laserTime = 0;
    float flightStartY = 0;
    float miniFlightFlown = 0;
    std::optional<float> afterFlightTime; // while traps still ignore a bike that has flown
    std::optional<CollisionGuard> collisionInvincible;
    bool bounced = false;
    bool inGravitationalField = false;

    bool feverItemRequested = false;
    bool raidFeverItemRequested = false;
    int feverRangeIndex = 0;

    Knockback knockback;
    DistanceOffset enemyDistanceOffset;
    bool flatForEnemyAction = false;
    bool changingEnemyMode = false;

    std::shared_ptr<TutorialEventMaster> tutorialEvent;
    float tutorialTime = 0;
    bool tutorialControlEnabled = false;
};

}
