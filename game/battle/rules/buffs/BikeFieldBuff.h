/*
 * Holds the kind, target, strength, origin and remaining time of an effect on the road. The static
 * create overloads differ in who lays it, and one of them reads back what toJson wrote. A timed
 * field ends only if update is fed the elapsed seconds, after which hasExpired turns true.
 */
#pragma once

#include "game/base/Json.h"
#include "game/battle/rules/BattleRecords.h"
#include "game/master/elements/Element.h"
#include "game/master/skills/vocabulary/SkillTypes.h"

namespace korvan {

// An effect on the whole road, laid by a unit, an artifact or the enemy. There is one at a time.
class BikeFieldBuff {
public:
    static std::shared_ptr<BikeFieldBuff> create(
        const std::shared_ptr<SkillComponentMaster>& component, int level, int playerNr, int unitIndex);
    // Three arguments mean an artifact and four a unit. The trailing ones are plain ints, so a
    // call for a unit that forgets the level still compiles and lands here.
    static std::shared_ptr<BikeFieldBuff> create(
        const std::shared_ptr<SkillComponentMaster>& component, int playerNr, int afIndex);
    static std::shared_ptr<BikeFieldBuff> create(const SharedEnemySkill& skill);
    static std::shared_ptr<BikeFieldBuff> create(json_t* saved);

    FieldBuffType getFieldType() const { return fieldType; }
    Element getTargetElement() const { return targetElement; } // -1 for none
    SkillValueType getValueType() const { return valueType; }
    float getValue() const { return value; }
    const std::vector<float>& getSubValueList() const { return subValueList; }

    const std::string& getSkillId() const { return skillId; }
    int getPlayerNr() const { return playerNr; }
    int getUnitIndex() const { return unitIndex; }
    int getAfIndex() const { return afIndex; }
    // A unit's field carries a unit index and an artifact's an artifact index, so two negatives
    // mean the enemy. A field still at its defaults counts as the enemy's too.
    bool isEnemy() const { return unitIndex < 0 && afIndex < 0; }

    // Only a field that is counted in seconds ends by itself.
    SkillPeriodType getExpireType() const { return expireType; }
    // Can fall below 0 after the last update of a timed field.
    float getExpiration() const { return expiration; }
    void setUpExpiration(int duration);
    void update(float seconds);
    bool hasExpired() const { return expireType == SkillPeriodType::SECOND && expiration <= 0; }

    JsonPtr toJson() const;
    std::string toString() const { return json::dump(toJson()); }

private:
    static void visitSavedFields(auto& field, auto visit);
    template <class Skill>
    static std::shared_ptr<BikeFieldBuff> createFrom(const Skill& skill, std::string id, float value, int period);

    FieldBuffType fieldType = FieldBuffType::NONE;
    Element targetElement = Element(-1);
    SkillValueType valueType = SkillValueType::UNKNOWN;
    float value = 0;
    std::vector<float> subValueList;
    std::string skillId;
    int playerNr = -1;
    int unitIndex = -1;
    int afIndex = -1;
    SkillPeriodType expireType = SkillPeriodType::UNKNOWN;
    float expiration = 0;
};

}
