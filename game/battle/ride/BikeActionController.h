#pragma once

#include "game/battle/ride/BikeRide.h"
#include "game/battle/ride/controller/Chain.h"
#include "game/battle/ride/controller/EnemyAhead.h"
#include "game/battle/ride/controller/Fever.h"
#include "game/battle/ride/controller/Flight.h"
#include "game/battle/ride/controller/Invincibility.h"
#include "game/battle/ride/controller/Knockback.h"
#include "game/battle/ride/controller/Magnets.h"
#include "game/battle/ride/controller/PartsSkills.h"
#include "game/battle/ride/controller/RideItems.h"
#include "game/battle/ride/controller/RideLesson.h"
#include "game/battle/ride/controller/Traps.h"
#include "game/battle/ride/controller/Travel.h"
#include "game/battle/rules/BikeSceneState.h"

namespace korvan {

class BikeAssetFeature;
class BikeTouchController;

// The ride of one run: turns touches into jumps and drops, slides the course under the bike, and answers what the
// bike meets on it. The scene steps it, and hears from it through the callbacks. What happens in each state of the ride
// is told in BikeActionController.cpp, and done by the objects below.
class BikeActionController : public engine::RefCounted, private BikeMotion::Owner {
public:
    // What the ride moves and sounds. Only the second background may be null.
    struct Stage {
        AssetToken token;
        BikeActionLayer* actionLayer = nullptr;
        BikeBackgroundLayer* backgroundLayer = nullptr;
        BikeBackgroundLayer* backgroundSubLayer = nullptr;
        BikeSoundController* soundController = nullptr;
        std::shared_ptr<SoulGaugeController> soulGaugeController;
    };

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

    const BikeMotion& getMotion() const { return ride.motion; }
    RideState getRideState() const { return ride.motion.getState(); }
    const BikeMapSequence& getMapSequence() const { return ride.course; }
    bool isSpecificMap() const { return ride.course.isSpecificStage(); }
    void loadBattleStage(int battle);
    // Once the battle is decided, touches do nothing.
    bool getEndingMode() const { return endingMode; }
    void setEndingMode(bool isEnding) { endingMode = isEnding; }
    void requestToReleaseFloating() { releaseFloatRequested = true; }
    void stopBikeSound() { travel.stopBikeSound(); }

    // Items. An item skill that can't start now waits in the battle state's queue.
    void startItem(const RideItems::Component& component, float value) { items.startItem(component, value); }
    bool isItemSkillExecutable(SkillComponentType type) const { return items.isItemSkillExecutable(type); }
    void startChangeSphere(Element element, float seconds) { items.startChangeSphere(element, seconds); }
    // True when this skill of the bike's parts has taken effect, or is used up without.
    bool execBikePartsSkill(const std::shared_ptr<BikePartsSkill>& skill)
    {
        return partsSkills.execBikePartsSkill(skill);
    }

    // Traps and invincibility
    bool getIsVulnerableToTrap() const { return invincibility.getIsVulnerableToTrap(); }
    int getCurrentTrapDamage() const { return ride.course.getTrapDamageFromMap(ride.motion.position.x); }
    void startEternalInvincible() { invincibility.startInvincible(false, true); }
    void startBikeInvincibleByEnemyInterrupt() { invincibility.startBikeInvincibleByCollision(false); }
    void destroyInvincibleBarrier() { invincibility.destroyInvincibleBarrier(); }

    // Chain and fever
    void startChainUp(int count) { chain.startChainUp(count); }
    void startChainDown(int count) { chain.startChainDown(count); }
    void startChainDownFromEnemySkill(int count) { chain.decreaseChainCount(count); }
    bool isFeverDue() const { return fever.isDue(); }

    // The fight
    bool mapIsFlatten() const { return ride.mapIsFlatten(); }
    void setFlatMode(bool isFlat) { ride.course.setFlatGroundMode(isFlat); }
    void beginKnockback(float seconds) { knockback.begin(seconds); }
    bool isBeingKnockedBack() const { return knockback.isBeingKnockedBack(); }
    bool doesKnockbackStateAllowEnemySkill() const { return knockback.doesKnockbackStateAllowEnemySkill(); }
    void addEnemyDistanceOffset(float distance, float seconds) { enemy.addEnemyDistanceOffset(distance, seconds); }
    void setChangingEnemyMode(bool isChanging) { enemy.setChangingEnemyMode(isChanging); }
    void insertEnemyStagePart(const std::string& partsId, int slideSpeed, int trapDamage)
    {
        ride.course.insertEnemyStage(partsId, slideSpeed, trapDamage);
    }
    void startPlayingStageInsertionSound(const EnemySkillMaster& skill, int index)
    {
        enemy.startPlayingStageInsertionSound(skill, index);
    }
    void hideStageInsertionEffectOnMapChange(const EnemySkillMaster& skill)
    {
        enemy.hideStageInsertionEffectOnMapChange(skill);
    }
    void startMultiSkillBackground(bool isTransformation);

    // A lesson's events
    bool executeTutorialEvent(const std::shared_ptr<TutorialEventMaster>& event)
    {
        return lesson.executeTutorialEvent(event);
    }
    void finishTutorial() { lesson.finishTutorial(); }
    void enableTutorialControl() { lesson.enableTutorialControl(); }
    const std::shared_ptr<TutorialEventMaster>& getTutorialEvent() const { return lesson.getTutorialEvent(); }

protected:
    ~BikeActionController() override;

private:
    void updateFloat();
    void updateRideState(float dt);
    void updateEntering(float dt);
    void updateRiding(float dt);
    void updateMiniFlight(float dt);
    void placeBike();

    bool onJumpHandler(bool goDown, float delay);
    void onGoDownHandler(bool force);

    void onMotion(BikeMotion::Event event) override;
    void onFallenDown();
    bool isInvincible() const override { return invincibility.hasBarrier(); }
    float getJumpingStoppedTime() const override;
    bool undergroundDragEnabled() const override;

    BikeRide ride{ *this };
    Knockback knockback{ ride };
    Invincibility invincibility{ ride };
    Travel travel{ ride, knockback, invincibility };

    Chain chain{ ride };
    Traps traps{ ride, chain, invincibility };
    Magnets magnets{ ride };
    Flight flight{ ride, travel, invincibility };
    Fever fever{ ride, travel, flight, knockback };
    RideItems items{ ride, knockback, invincibility, chain, magnets, flight, fever };
    PartsSkills partsSkills{ ride, chain, magnets };

    EnemyAhead enemy{ ride, knockback, flight };
    RideLesson lesson{ ride };
    std::unique_ptr<BikeTouchController> touchController;

    RideState loggedRideState = RideState::Entering;
    bool endingMode = false;
    bool enemyAppeared = false;
    bool releaseFloatRequested = false;
};

}
