#pragma once

#include "engine/base/Ref.h"
#include "game/assets/AssetToken.h"
#include "game/battle/ride/BikeActionControllerCallbacks.h"

#include <string>

namespace korvan {

class BikePartsSkill;
class EnemySkillMaster;
class SkillComponentMaster;

// The ride of one run: turns touches into jumps and drops, slides the course under the bike, and answers what the
// bike meets on it. The scene steps it, and hears from it through the callbacks.
class BikeActionController : public engine::RefCounted {
public:
    // An item skill that can't start now waits in the battle state's queue.
    void startItem(const std::shared_ptr<SkillComponentMaster>& component, float value);
    void startChangeSphere(Element element, float seconds);
    void startEternalInvincible();
    void startBikeInvincibleByEnemyInterrupt();
    void destroyInvincibleBarrier();

    void startChainUp(int count);
    void startChainDown(int count);
    void startChainDownFromEnemySkill(int count);

    bool mapIsFlatten() const;
    void setFlatMode(bool isFlat);
    void beginKnockback(float seconds);
    bool isBeingKnockedBack() const;
    void addEnemyDistanceOffset(float distance, float seconds);

    void insertEnemyStagePart(const std::string& partsId, int slideSpeed, int trapDamage);
    void startPlayingStageInsertionSound(const EnemySkillMaster& skill, int index);
    void hideStageInsertionEffectOnMapChange(const EnemySkillMaster& skill);

    void executeTutorialEvent(const std::shared_ptr<TutorialEventMaster>& event);
    void finishTutorial();
    void enableTutorialControl();
    void startMultiSkillBackground(bool isTransformation);
};

}
