#pragma once

#include "game/base/Json.h"
#include "game/battle/rules/BattleRecords.h"
#include "game/master/elements/Element.h"
#include "game/master/skills/vocabulary/EnemySkillType.h"
#include "game/master/skills/vocabulary/SkillComponentType.h"

#include <map>
#include <set>

namespace korvan {

class BikeAssetFeature;
class EnemyMaster;
class EnemySkillFlow;
class EnemySkillFlowMaster;
class EnemyStats;
class EnhanceEnemyMaster;
class OpticalCamouflageMaster;
class RankingEnemyMaster;
class UnitMaster;

// One enemy of a run: its HP, its distance, the skill that it is waiting to use, the effects on it and what it yields.
// Each group of members below has a source file of its own.
class BikeEnemy {
public:
    using DebuffHitCounts = std::map<SkillComponentType, int>;

    // What it is: BikeEnemy.cpp

    // Each is null for an enemy that the tables don't know, and else draws its first skill at once.
    static std::shared_ptr<BikeEnemy> createFromResponseJson(json_t* listed, bool isMultiplay);
    static std::shared_ptr<BikeEnemy> createFromEnemyMasterId(const std::string& id);
    static std::shared_ptr<BikeEnemy> createModeChangeEnemy(
        const std::string& id, const std::shared_ptr<BikeEnemy>& replaced);

    BikeEnemy(std::shared_ptr<EnemyMaster> master, bool isMultiplay);

    // A row replaces the stats and the skill flow; an unhurt enemy gets the new maximum. Null changes nothing.
    void overwriteParamsByRankingEnemyMaster(std::shared_ptr<RankingEnemyMaster> row);
    void overwriteParamsByEnhanceEnemyMaster(std::shared_ptr<EnhanceEnemyMaster> row, bool forMultiplay);
    void overwriteParamsByMultiplay();

    const std::shared_ptr<EnemyMaster>& getSrcEnemy() const { return srcEnemy; }
    std::string getEnemyMasterId() const;
    std::string getName() const;
    Element getElement() const;
    const std::string& getRaceMasterId() const { return raceIds.front(); }
    const std::vector<std::string>& getRaceMasterIdList() const { return raceIds; } // just that one
    std::string getImagePath() const;
    std::string getFrameImagePath() const;
    std::string getFlyingImagePath() const;
    bool isInvisibleByOpticalCamouflage() const;
    int getAvoidanceRateByOpticalCamouflage() const;
    void getRequiredAssets(std::set<std::string>& assets) const;
    void updateAssetFeature(const std::shared_ptr<BikeAssetFeature>& features) const;

    int getMaxHp() const;
    int getAttack() const;
    int getDefense() const;
    int getHp() const { return hp; }

    // Falling past a threshold of its flow interrupts what the enemy was about to do.
    void setHp(int value);

    float getDistance() const { return distance; } // 0 is close
    void setDistance(float value) { distance = value; }
    void initializeDistance();
    float getScaleFromDistance() const { return getScaleFromDistance(distance); }
    float getScaleFromDistance(float at) const;

    int getSc1() const { return yield.sc1; }
    int getUserExperience() const { return yield.userExperience; }
    int getUnitExperience() const { return yield.unitExperience; }
    const std::string& getDropUnitMasterId() const { return yield.dropUnitMasterId; }
    int getDropUnitRarity() const { return yield.dropUnitRarity; }
    int getDropUnitLevel() const { return yield.dropUnitLevel; }
    int getDropUnitSkillLevel() const { return yield.dropUnitSkillLevel; }

    // Only what changes in a battle; it is restored into an enemy that was built as this one was.
    JsonPtr saveStateToJson() const;
    void restoreSavedState(json_t* saved);

    // Its next skill: BikeEnemySkills.cpp

    // Null when its flow has none to give: then the enemy only waits.
    const SharedEnemySkill& getCurrentSkill() const { return currentSkill; }
    const SharedEnemySkill& getInterrupttedSkill() const { return interrupttedSkill; }
    bool getIsCurrentSkillImmediate() const { return isCurrentSkillImmediate; }
    bool getIsCurrentSkillInterrupt() const { return isCurrentSkillInterrupt; }
    bool getIsExecutingSkill() const { return isExecutingSkill; } // from the queuing to the end of its playing
    void setIsExecutingSkill(bool flag) { isExecutingSkill = flag; }
    bool getCurrentSkillDone() const { return currentSkillDone; }
    void setCurrentSkillDone(bool flag) { currentSkillDone = flag; }
    bool getActedAtLeastOnce() const { return actedAtLeastOnce; } // since it was slowed
    void setActedAtLeastOnce(bool flag) { actedAtLeastOnce = flag; }
    bool getAnimating() const { return animating; }
    void setAnimating(bool flag) { animating = flag; }

    float getWait() const { return wait; }
    void setWait(float value) { wait = value; }
    float getChangedWait() const { return changedWait; } // the whole wait, if a ratio has changed it; else -1
    void setChangedWait(float value) { changedWait = value; }
    bool getIsWaitChanged() const { return isWaitChanged; }
    void setIsWaitChanged(bool flag) { isWaitChanged = flag; }
    float getChangeWaitRatio() const { return changeWaitRatio; }
    void setChangeWaitRatio(float value) { changeWaitRatio = value; }
    float getWaitRatio() const;
    float getSlowRatio() const;
    bool isSlow() const { return haveBuff(SkillComponentType::DEBUFF_SLOW); }

    const std::shared_ptr<EnemySkillFlow>& getEnemySkillFlow() const { return enemySkillFlow; }
    const std::shared_ptr<EnemySkillFlow>& getEnemySkillFlowCloseMode() const { return enemySkillFlowCloseMode; }
    void initializeEnemySkillFlow();
    void configureSkillFlow(const std::shared_ptr<EnemySkillFlow>& flow);
    void changeSkillFlowToCloseMode() { changeSkillFlow(enemySkillFlowCloseMode); }
    void changeSkillFlowToDistanceMode() { changeSkillFlow(enemySkillFlow); }

    // Takes the next skill, except in the last seconds of a quest with a time limit.
    void updateEnemySkill(int timeLimit, float totalPlayLimitTime, bool isInterruptCheck);
    void checkAndUpdateHpThresholdForInterrupt();

    // The effects on it: BikeEnemyBuffs.cpp

    const BikeBuffs& getBuffs() const { return buffs; }

    // One that aims at other elements and races is dropped; one of a kind that is there replaces it.
    void addBuff(const std::shared_ptr<BikeBuff>& buff);
    void updateBuffBySecond();

    // Expired ones don't count.
    bool haveBuff(EnemySkillType type) const;
    bool haveBuff(SkillComponentType type) const;

    void removeBuff(EnemySkillType type);
    void removeBuff(SkillComponentType type);
    void removeBuff(std::shared_ptr<BikeBuff> buff);
    void removeBuffIfExpired(std::shared_ptr<BikeBuff> buff);
    void removeAllBuff();
    void removeBuffByDespel();
    void removeDebuffByEsuna();

    // Raised by the rules, and lowered by whoever has shown the change.
    bool getApplyDefPlus() const { return applyDefPlus; }
    void setApplyDefPlus(bool flag) { applyDefPlus = flag; }
    bool getApplyShield() const { return applyShield; }
    void setApplyShield(bool flag) { applyShield = flag; }

    // How often each debuff has hit; a raid boss grows resistant by it.
    const DebuffHitCounts& getDebuffHitCountMap() const { return debuffHitCountMap; }
    void setDebuffHitCountMap(DebuffHitCounts value) { debuffHitCountMap = std::move(value); }
    int getDebuffHitCount(SkillComponentType type) const;
    void incrementDebuffHitCount(SkillComponentType type) { ++debuffHitCountMap[type]; }

private:
    struct Yield {
        int sc1 = 0;
        int userExperience = 0;
        int unitExperience = 0;
        std::string dropUnitMasterId;
        int dropUnitRarity = 0;
        int dropUnitLevel = 0;
        int dropUnitSkillLevel = 0;
    };

    static std::shared_ptr<BikeEnemy> create(const std::string& id, bool isMultiplay);
    static Yield readYield(json_t* listed);
    static void visitSavedFields(auto& enemy, auto visit);
    const EnemyStats& getUnrankedStats() const;
    void replaceSkillFlow(std::shared_ptr<EnemySkillFlowMaster> master);
    void restoreSkills(json_t* saved);
    void changeSkillFlow(const std::shared_ptr<EnemySkillFlow>& flow);
    void takeNextSkill(EnemySkillFlow& flow, bool isInterruptCheck);
    float getFullWait() const;
    void sufferPoison(const BikeBuff& poison);

    std::shared_ptr<EnemyMaster> srcEnemy;
    std::shared_ptr<UnitMaster> unitMaster;
    std::vector<std::string> raceIds;
    std::shared_ptr<RankingEnemyMaster> rankingEnemyMaster;
    std::shared_ptr<EnhanceEnemyMaster> enhanceEnemyMaster;
    std::shared_ptr<OpticalCamouflageMaster> opticalCamouflageMaster;
    bool isMultiplay;
    Yield yield;
    int hp = 0;
    float distance = 0;

    std::shared_ptr<EnemySkillFlow> enemySkillFlow;
    std::shared_ptr<EnemySkillFlow> enemySkillFlowCloseMode;
    std::shared_ptr<EnemySkillFlow> activeSkillFlow;
    SharedEnemySkill currentSkill;
    SharedEnemySkill interrupttedSkill;
    bool isCurrentSkillImmediate = false;
    bool isCurrentSkillInterrupt = false;
    bool isExecutingSkill = false;
    bool currentSkillDone = false;
    bool actedAtLeastOnce = true;
    bool animating = false;
    float wait = 0;
    float changedWait = -1;
    bool isWaitChanged = false;
    float changeWaitRatio = 0;

    BikeBuffs buffs;
    bool applyDefPlus = false;
    bool applyShield = false;
    DebuffHitCounts debuffHitCountMap;
};

}
