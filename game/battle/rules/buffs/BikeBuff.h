#pragma once

#include "game/base/Json.h"
#include "game/battle/rules/BattleRecords.h"
#include "game/battle/rules/buffs/BuffType.h"
#include "game/battle/rules/buffs/Expiry.h"
#include "game/master/elements/Element.h"
#include "game/master/skills/vocabulary/EnemySkillType.h"
#include "game/master/skills/vocabulary/SkillComponentType.h"

namespace korvan {

class RaceMaster;

// A lasting effect on the party or on an enemy, good or bad. Its kind is a unit's component type or an enemy's skill
// type, and the other of the two is UNKNOWN.
class BikeBuff {
public:
    using Component = std::shared_ptr<SkillComponentMaster>;

    static std::shared_ptr<BikeBuff> createBikeBuffByUnit(int unitIndex, const Component& component, int level,
        int playerNr, bool isMultiBuff, bool isSelfBuff, bool isGenerateAfBuff);
    static std::shared_ptr<BikeBuff> createBikeBuffByAf(int afIndex, const Component& component, int level,
        int playerNr, bool isMultiBuff, bool isSelfBuff, bool isGenerateAfBuff, int useGenerateAfUnitIndex);
    static std::shared_ptr<BikeBuff> createBikeBuffByRaid(const Component& component, int level, bool isSelfBuff);
    static std::shared_ptr<BikeBuff> createBikeBuffByEnemy(
        const SharedEnemySkill& skill, const std::shared_ptr<BikeEnemy>& enemy);

    // A unit's debuff that a raid boss turns into a buff of its own.
    static std::shared_ptr<BikeBuff> createBikeBuffByConvertSkill(
        const Component& component, int level, EnemySkillType type);

    // What `toJson` wrote; a skill lock comes back as a BikeSkillLockBuff.
    static std::shared_ptr<BikeBuff> createFromJson(json_t* saved);

    BikeBuff(const SkillComponentMaster& component, int level); // only its strength, targets and period
    BikeBuff(const EnemySkillMaster& skill, const BikeEnemy& enemy);
    explicit BikeBuff(json_t* saved);
    virtual ~BikeBuff() = default;

    static BuffType convertToBuffType(SkillCategory category);
    static BuffType convertToBuffType(const std::string& word);

    // What it is

    EnemySkillType getEnemySkillType() const { return enemySkillType; }
    SkillComponentType getUnitSkillComponentType() const { return unitSkillComponentType; }
    bool is(EnemySkillType type) const { return enemySkillType == type; }
    bool is(SkillComponentType type) const { return unitSkillComponentType == type; }
    BuffType getBuffType() const { return buffType; }
    float getValue() const { return value; }
    SkillValueType getValueType() const { return valueType; }
    const std::vector<float>& getSubValueList() const { return subValueList; }
    const std::vector<Element>& getTargetElementList() const { return targetElementList; }
    const std::vector<std::string>& getRaceMasterIdList() const { return raceMasterIdList; }
    std::vector<std::shared_ptr<RaceMaster>> getRaceMasterList() const;
    const std::string& getDescription() const { return description; }
    bool getCanDuplicate() const { return canDuplicate; }
    float getEffectTime() const { return effectTime; }

    // Who made it; -1 stands for nobody

    int getUnitIndex() const { return unitIndex; }
    int getAfIndex() const { return afIndex; }
    int getPlayerNr() const { return playerNr; }
    const std::string& getSkillComponentId() const { return skillComponentId; }
    int getSkillLevel() const { return skillLevel; }
    bool getIsSelfBuff() const { return isSelfBuff; }
    bool getIsGenerateAfBuff() const { return isGenerateAfBuff; }
    int getUseGenerateAfUnitIndex() const { return useGenerateAfUnitIndex; }
    int getDebuffStartTime() const { return debuffStartTime; }
    void setDebuffStartTime(int value) { debuffStartTime = value; }

    // When it ends

    SkillPeriodType getExpireType() const { return expiry.type; }
    float getExpiration() const { return expiry.expiration; } // the seconds left, or the uses allowed
    int getUseCount() const { return expiry.useCount; }
    void setupExpiration(int duration);
    virtual void update(float seconds) { expiry.update(seconds); }
    virtual bool isExpired() const;

    // Neither a dispel nor a skill that changes periods touches the agility buffs or that of a generated artifact.
    bool isOutOfReach() const;

    // False when it has expired.
    bool use();

    // Multi buffs of several players stand side by side, and the HUD dims those that a stronger one outdoes.
    bool getIsMultiBuff() const { return isMultiBuff; }
    bool checkiIsAvailable(const BikeBuffs& buffs) const;
    bool getIsAvailable() const { return isAvailable; }
    void setIsAvailable(bool flag) { isAvailable = flag; }

    // An enemy's shield, and its defence that grows second by second

    int getShieldValue() const;
    void setShieldValue(int points);
    float getDefPlusValue() const;
    void addDefPlusValue(int amount);

    // True when the bonus has changed since it was last shown.
    bool updateDefPlus();

    virtual JsonPtr toJson() const;
    std::string toString() const { return json::dump(toJson()); }

protected:
    const Expiry& getExpiry() const { return expiry; }

private:
    static void visitSavedFields(auto& buff, auto visit);
    void takeKindFrom(const SkillComponentMaster& component, int level);
    void aimAtAllUnlessAimed();
    void scaleValueBy(const BikeEnemy& enemy);
    void prepareSubValues();
    bool isOutdoneBy(const BikeBuff& other, bool otherIsEarlier) const;

    EnemySkillType enemySkillType = EnemySkillType::UNKNOWN;
    SkillComponentType unitSkillComponentType = SkillComponentType::UNKNOWN;
    BuffType buffType = BuffType::BUFF;
    float value = 0;
    SkillValueType valueType = SkillValueType::UNKNOWN;
    std::vector<float> subValueList;
    std::vector<Element> targetElementList;
    std::vector<std::string> raceMasterIdList;
    Expiry expiry;
    std::string description;
    bool canDuplicate = false;
    float effectTime = 0;

    int unitIndex = -1;
    int afIndex = -1;
    int playerNr = -1;
    std::string skillComponentId;
    int skillLevel = 0;
    bool isSelfBuff = false;
    bool isGenerateAfBuff = false;
    int useGenerateAfUnitIndex = -1;
    int debuffStartTime = 0;
    bool isMultiBuff = false;
    bool isAvailable = true;
};

}
