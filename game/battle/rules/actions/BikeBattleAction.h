#pragma once

#include "game/base/Json.h"
#include "game/battle/rules/BattleRecords.h"
#include "game/master/elements/Element.h"
#include "game/master/skills/vocabulary/BattleActionType.h"
#include "game/master/skills/vocabulary/SkillComponentType.h"
#include "game/master/skills/vocabulary/SkillEffectType.h"
#include "game/master/skills/vocabulary/SkillTypes.h"

#include <functional>

namespace korvan {

enum class BikeBattleActionState { NOT_STARTED, PLAYING, DONE };

// One step that the battle shows by itself: a summon, a cut-in, one effect of a skill, an enemy's move. It only says
// who does what; its renderer asks the state for the amounts and applies them.
class BikeBattleAction {
public:
    using Shared = std::shared_ptr<BikeBattleAction>;
    using Unit = std::shared_ptr<BikeUnit>;
    using Af = std::shared_ptr<BikeAf>;
    using Enemy = std::shared_ptr<BikeEnemy>;

    static Shared createMiruSummon(Unit unit);
    static Shared createUnitNormalAttack(Unit unit, int componentIndex);
    static Shared createCutIn(Unit unit, SkillComponentType voiceType, bool isTransformation);
    static Shared createCutIn(Af af, SkillComponentType voiceType);
    static Shared createMultiSkillCutIn(Unit unit, SkillComponentType voiceType, int playerNr, bool isTransformation);
    static Shared createSkillFailed(Unit unit);
    static Shared createSkillFailed(Af af);
    static Shared createAfSkill(Af af, int componentIndex);
    static Shared createUnitTransformation(Unit unit);
    static Shared createUnitFinishTransformation(Unit unit);

    // A transformation's skill is used by the transformed form; without one the action has no subject.
    static Shared createUnitSkillAttack(
        Unit unit, int componentIndex, int playerNr, int fixValue, bool isTransformation);

    static Shared createEnemyAttack(Enemy enemy);
    static Shared createEnemyInterruption(Enemy enemy);
    static Shared createEnemyChangeHpPhase(Enemy enemy, const std::string& enemySkillId);
    static Shared createEnemyPoisonDead(Enemy enemy);

    // These take their amounts from the enemy's last buff of the kind.
    static Shared createEnemyReceivedLightningDamage(const Enemy& enemy);
    static Shared createEnemyReceivedRegen(const Enemy& enemy);
    static Shared createEnemyCounterAttack(Enemy enemy);

    explicit BikeBattleAction(BattleActionType type)
        : actionType(type)
    {
    }

    // What `toJson` wrote. One that was playing starts again; one whose subject is gone has none.
    BikeBattleAction(json_t* saved, const BikeUnits& units, const BikeAfs& afs, const Enemy& currentEnemy);
    JsonPtr toJson() const;
    std::string toString() const { return json::dump(toJson()); }

    // Who

    BattleActionType getActionType() const { return actionType; }
    const std::shared_ptr<BikeUnit>& getSubjectUnit() const { return subjectUnit; }
    const std::shared_ptr<BikeAf>& getSubjectAf() const { return subjectAf; }
    const std::shared_ptr<BikeEnemy>& getSubjectEnemy() const { return subjectEnemy; }
    bool hasSubject() const { return subjectUnit || subjectAf || subjectEnemy; }
    void replaceSubjectUnitTo(Unit unit);
    int getPlayerNr() const { return playerNr; } // above 0 for another player's
    bool isRemoteSkill() const;

    // What

    const std::shared_ptr<SkillMaster>& getSkill() const { return skill; }
    const std::shared_ptr<SkillMaster>& getUnitSkill() const { return skill; }
    const std::shared_ptr<SkillMaster>& getAfSkill() const { return skill; }
    const SharedEnemySkill& getEnemySkill() const { return enemySkill; }
    void setUpUnitAndAfSkill();

    // A normal attack follows the enemy's element, so it is chosen again just before it plays.
    void refreshUnitAndAfSkill();

    int getSubjectSkillComponentIndex() const { return skillComponentIndex; }

    // Whether it is one effect of an attack or a skill; nothing else has a component.
    bool isEffect() const;
    std::shared_ptr<SkillComponentMaster> getSubjectSkillComponentMaster() const;
    SkillEffectType getSkillEffectType() const;
    SkillComponentType getVoiceType() const { return voiceType; }
    bool continuesToNextAction() const;
    bool isContinuedFromPreviousAction() const;
    bool getIsTransformation() const { return isTransformation; }
    bool getIsInterrupt() const { return isInterrupt; }
    bool getIsCounterAttack() const { return isCounterAttack; }
    bool getIsChangeHpPhase() const { return isChangeHpPhase; }
    void setIsChangeHpPhase(bool flag) { isChangeHpPhase = flag; }
    bool getIsSpeedUp() const { return isSpeedUp; }
    void setIsSpeedUp(bool flag) { isSpeedUp = flag; }

    // How much

    int getChainCount() const { return chainCount; }
    void setChainCount(int value) { chainCount = value; }
    void applyChainCount();
    int getFixValue() const { return fixValue; } // as another player has worked it out; else -1
    int getLightningDamage() const { return lightningDamage; }
    int getRegenValue() const { return regenValue; }
    SkillValueType getCounterDamageType() const { return counterDamageType; }
    float getCounterDamageValue() const { return counterDamageValue; }
    Element getUnitAttackElementForDamageLabel(const Enemy& enemy) const;
    Element getAfAttackElementForDamageLabel(const Enemy& enemy) const;
    bool isWeakPointForDamageLabel(const Enemy& enemy) const;

    // How far

    BikeBattleActionState getActionState() const { return actionState; }
    void setActionState(BikeBattleActionState state);
    const std::function<void()>& getDoneCallback() const { return doneCallback; }
    void setDoneCallback(std::function<void()> value) { doneCallback = std::move(value); }
    bool getIsCheckedCanExecAction() const { return isCheckedCanExecAction; }
    void setIsCheckedCanExecAction(bool flag) { isCheckedCanExecAction = flag; }
    bool getIsExecutedAction() const { return isExecutedAction; }
    void setIsExecutedAction(bool flag) { isExecutedAction = flag; }

private:
    static void visitSavedFields(auto& action, auto visit);
    static Shared create(BattleActionType type, Unit unit, bool isTransformation = false);
    static Shared create(BattleActionType type, Af af);
    static Shared create(BattleActionType type, Enemy enemy);
    void restoreSubject(json_t* saved, const BikeUnits& units, const BikeAfs& afs, const Enemy& currentEnemy);
    void restoreProgress(json_t* saved);

    BattleActionType actionType;
    Unit subjectUnit;
    Af subjectAf;
    Enemy subjectEnemy;
    int playerNr = -1;

    std::shared_ptr<SkillMaster> skill;
    SharedEnemySkill enemySkill;
    int skillComponentIndex = -1;
    SkillComponentType voiceType = SkillComponentType::UNKNOWN;
    bool isTransformation = false;
    bool isInterrupt = false;
    bool isCounterAttack = false;
    bool isChangeHpPhase = false;
    bool isSpeedUp = false;

    int chainCount = 0;
    int fixValue = -1;
    int lightningDamage = 0;
    int regenValue = 0;
    SkillValueType counterDamageType = SkillValueType::UNKNOWN;
    float counterDamageValue = 0;

    BikeBattleActionState actionState = BikeBattleActionState::NOT_STARTED;
    std::function<void()> doneCallback;
    bool isCheckedCanExecAction = false;
    bool isExecutedAction = false;
};

}
