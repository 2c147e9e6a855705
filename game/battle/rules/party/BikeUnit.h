#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Json.h"
#include "game/battle/rules/BattleRecords.h"
#include "game/battle/rules/party/SkillState.h"
#include "game/master/elements/Element.h"

#include <map>

namespace korvan {

class BikeAssetFeature;
class Unit2;
class UnitVoiceMaster;

// A member of a party in a run: an owned unit, which keeps the stats, and the gauge, wait and skill that the battle
// adds to it.
class BikeUnit {
public:
    enum class BattleVoiceType { NORMAL_ATTACK, SKILL_EXECUTION, TRANSFORMATION, DAMAGE, ENEMY_APPEARANCE };

    BikeUnit(std::shared_ptr<Unit2> unit, int index, int deckPosIndex, bool isSupporter = false,
        bool forMultiplayer = false, bool skipStartAbility = false);

    // The form that the unit transforms into, at its place in the party. Null when it has none.
    static std::shared_ptr<BikeUnit> createAfterTransformUnit(
        const std::shared_ptr<BikeUnit>& before, bool forMultiplayer);

    // Who it is

    const std::shared_ptr<Unit2>& getUnit() const { return unit; }
    void setUnit(std::shared_ptr<Unit2> value);
    int getIndex() const { return index; } // in the party, which has no gaps
    int getDeckPosIndex() const { return deckPosIndex; } // 5 for the supporter
    bool isLeader() const { return index == 0; }
    bool getIsSupporter() const { return isSupporter; }
    bool isOwn() const { return playerNr < 0; }
    int getPlayerNr() const { return playerNr; } // -1 for the local player's
    void setPlayerNr(int value) { playerNr = value; }
    Element getElement() const;
    const std::vector<Element>& getSubElements() const;
    const std::vector<std::string>& getRaceMasterIdList() const { return raceIds; }
    float getAgilityByElement(Element sphere) const;
    const BikeLeaderSkillComponents& getLeaderSkillComponents() const { return leaderSkillComponents; }
    const std::shared_ptr<BikeUnit>& getBeforeTransformationUnit() const { return beforeTransformationUnit; }
    void setBeforeTransformationUnit(std::shared_ptr<BikeUnit> value) { beforeTransformationUnit = std::move(value); }
    bool isBeforeOrAfterTransformationUnit() const;

    // Its normal attack

    float getActionGaugeValue() const { return actionGaugeValue; }
    void setActionGaugeValue(float value) { actionGaugeValue = value; }
    static std::shared_ptr<SkillMaster> getNormalAttackSkill(Element element);

    // That of its best element against the current enemy; null without an enemy.
    std::shared_ptr<SkillMaster> getNormalAttack() const;

    // Its skill. Each may be null.

    const std::shared_ptr<SkillMaster>& getSkill() const { return skill; }
    std::shared_ptr<SkillMaster> getSkill(bool transformed) const;
    std::shared_ptr<SkillMaster> getTransformationSkill() const { return getSkill(true); }
    std::shared_ptr<SkillMaster> getTransformationSingleSkillMaster() const;
    std::shared_ptr<SkillMaster> getTransformationMultiSkillMaster() const;
    void stepUpToNextSkill();
    void stepDownToPrevSkill();

    // Only a leader has a multi skill. The shorter names also ask whether the running quest is multiplayer.
    bool canUseMultiSkillAtMultiQuest() const;
    bool canUseTransformationMultiSkillAtMultiQuest() const;
    bool canUseMultiSkillAtMultiQuest(bool transformed) const;
    bool canUseMultiSkill(bool transformed = false) const;
    bool canUseTransformationMultiSkill() const { return canUseMultiSkill(true); }

    SkillState getSkillState() const { return skillState; }
    void setSkillState(SkillState value) { skillState = value; }
    int getSkillWait() const { return skillWait; } // attacks until it is ready
    void setSkillWait(int value) { skillWait = value; }
    int getCurrentSkillInitialWaitCount() const;
    void resetSkillWaitCount();
    int countDownSp();

    // The unit's guard ability may resist a raise, by a draw of the battle's.
    void skillWaitUpByEnemySkill(int turns);

    int getRemainingSkillCount() const { return remainingSkillCount; } // -1 for no limit
    void setRemainingSkillCount(int value) { remainingSkillCount = value; }
    void incrementRemainingSkillCount();
    void decrementRemainingSkillCount();

    // What a saved run keeps of it. False for no patch, or one whose skill the tables don't know.
    JsonPtr toStatePatchJson() const;
    bool applyStatePatchJson(json_t* patch);

    // Files and voices: BikeUnitAssets.cpp

    // Both take in its transformation and every skill that it can step up to.
    void getRequiredAssets(AssetNames& assets) const;
    void updateAssetFeature(const std::shared_ptr<BikeAssetFeature>& features) const;

    // A leader skill may give the whole party another voice.
    const std::shared_ptr<UnitVoiceMaster>& getChangeUnitVoiceMaster() const { return changeUnitVoiceMaster; }
    void setChangeUnitVoiceMaster(std::shared_ptr<UnitVoiceMaster> value) { changeUnitVoiceMaster = std::move(value); }
    bool canSayChangeVoice(BattleVoiceType type) const;
    void sayChangeVoice(const AssetToken& token, BattleVoiceType type) const;

    bool canSayNormalAttackVoice() const;
    bool canSaySkillExecutionVoice() const;
    bool canSayDamageVoice() const;
    bool canSayEnemyAppearanceVoice() const;
    void sayNormalAttackVoice(const AssetToken& token) const;
    void saySkillExecutionVoice(const AssetToken& token) const;
    void sayTransformationVoice(const AssetToken& token) const;
    void sayDamageVoice(const AssetToken& token) const;
    void sayEnemyAppearanceVoice(const AssetToken& token) const;

private:
    static void visitSavedFields(auto& unit, auto visit);
    void takeFirstSkill(bool forMultiplayer);
    void addNormalAttack(Element element);
    std::vector<std::shared_ptr<SkillMaster>> getReachableSkills() const;

    using OwnVoice = void (Unit2::*)(const AssetToken&) const;
    void say(const AssetToken& token, BattleVoiceType type, OwnVoice sayOwn) const;

    std::shared_ptr<Unit2> unit;
    std::vector<std::string> raceIds; // kept, as every buff asks for them at every blow
    int index;
    int deckPosIndex;
    bool isSupporter;
    int playerNr = -1;
    std::shared_ptr<BikeUnit> beforeTransformationUnit;
    std::shared_ptr<UnitVoiceMaster> changeUnitVoiceMaster;
    BikeLeaderSkillComponents leaderSkillComponents;

    float actionGaugeValue = 0;
    std::map<Element, std::shared_ptr<SkillMaster>> normalAttackSkillByElement;

    std::shared_ptr<SkillMaster> skill;
    std::string prevSkillMasterId;
    SkillState skillState = SkillState::NONE;
    int skillWait = 0;
    int remainingSkillCount = -1;
};

}
