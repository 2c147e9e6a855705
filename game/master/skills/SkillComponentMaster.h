/*
 * Keeps the values of one effect and hands them out, whether they came from a row or were put
 * together in code. A caller fills a Fields with what it knows, and the constructor takes it over
 * and works out the category from the type. Races and conditions are kept as ids and looked up
 * when asked for. After that the type stays fixed, while the value type, period, effect type,
 * category and the two attack flags can still be changed.
 */
#pragma once

#include "game/master/skills/conditions/SkillConditionMaster.h"
#include "game/master/skills/growth/SkillPowerGrowthMaster.h"
#include "game/master/skills/vocabulary/SkillUtil.h"

namespace korvan {

// One effect of a skill. It holds its values itself, as many effects have no row: those of items on the road, of bike
// parts and of single-effect skills.
class SkillComponentMaster {
public:
    using Paths = std::vector<std::string>;

    // An open aggregate, so that a caller can name just the members it needs. Those left out are
    // empty, null, false or zero.
    struct Fields {
        std::string id;
        SkillComponentType type{};
        // The braces give zero, which is REAL_NUMBER here and ONE_SHOT for the period, not
        // UNKNOWN.
        SkillValueType valueType{};
        SkillPeriodType periodType{};
        SkillEffectType effectType{};
        // Stays null for an effect made from a bare type, so test it before asking for the numbers
        // of a level.
        std::shared_ptr<SkillPowerGrowthMaster> powerGrowth;
        Paths qavSubject;
        Paths qavBullet;
        Paths qavTarget;
        Paths soundSubject;
        Paths soundBullet;
        Paths soundTarget;
        std::vector<Element> elements;
        std::vector<Element> targetElements;
        std::vector<std::string> targetRaceIds;
        std::vector<std::string> subValueStrings;
        std::vector<std::string> conditionIds;
        // Zero is OFF, so an effect built without this member has OFF, while a row gives ON for
        // any text but "off".
        SkillConditionOffType conditionOffType{};
        std::string description;
        bool isMultiSkill = false;
        bool canDuplicate = false;
    };

    explicit SkillComponentMaster(Fields fields);

    // Each makes a new object. Null for no row.
    static std::shared_ptr<SkillComponentMaster> get(const std::string& id);
    static std::shared_ptr<SkillComponentMaster> create(rows::SkillComponent row);
    static std::shared_ptr<SkillComponentMaster> create(SkillComponentType type);

    // Getters that return a reference point into this object, and the reference lasts no longer
    // than the object does.
    const std::string& getID() const { return fields.id; }
    SkillComponentType getType() const { return fields.type; }
    const std::string& getDescription() const { return fields.description; }
    bool getCanDuplicate() const { return fields.canDuplicate; }
    const auto& getSkillPowerGrowthMaster() const { return fields.powerGrowth; }
    const Paths& getQavSubjectPathList() const { return fields.qavSubject; }
    const Paths& getQavBulletPathList() const { return fields.qavBullet; }
    const Paths& getQavTargetPathList() const { return fields.qavTarget; }
    const Paths& getSoundSubjectPathList() const { return fields.soundSubject; }
    const Paths& getSoundBulletPathList() const { return fields.soundBullet; }
    const Paths& getSoundTargetPathList() const { return fields.soundTarget; }
    const std::vector<Element>& getSkillComponentElement() const { return fields.elements; }
    const std::vector<Element>& getTargetElementList() const { return fields.targetElements; }
    const std::vector<std::string>& getTargetRaceMasterIdList() const { return fields.targetRaceIds; }
    // Nothing is kept between calls: the ids go through the lookup again each time.
    auto getTargetRaceMasterList() const { return getEach<RaceMaster>(fields.targetRaceIds); }
    const std::vector<std::string>& getSubValueStringList() const { return fields.subValueStrings; }
    const std::vector<std::string>& getSkillConditionMasterIdList() const { return fields.conditionIds; }
    auto getSkillConditionMasterList() const { return getEach<SkillConditionMaster>(fields.conditionIds); }
    SkillConditionOffType getSkillConditionOffType() const { return fields.conditionOffType; }

    SkillValueType getValueType() const { return fields.valueType; }
    // Components are held by shared pointers, so a change made through a setter shows for all who
    // hold this one, such as the SkillMaster that lists it.
    void setValueType(SkillValueType value) { fields.valueType = value; }
    SkillPeriodType getPeriodType() const { return fields.periodType; }
    void setPeriodType(SkillPeriodType value) { fields.periodType = value; }
    SkillEffectType getEffectType() const { return fields.effectType; }
    void setEffectType(SkillEffectType value) { fields.effectType = value; }
    bool getIsMultiSkillComponent() const { return fields.isMultiSkill; }
    void setIsMultiSkillComponent(bool value) { fields.isMultiSkill = value; }
    SkillCategory getCategory() const { return category; }
    void setCategory(SkillCategory value) { category = value; }
    // Runs in the constructor. A later call throws away what setCategory has put there.
    void setupSkillCategory() { category = SkillUtil::getCategory(fields.type); }
    bool isNormalAttack() const { return normalAttack; }
    // SkillMaster calls this for the first effect of a plain attack. Nothing here takes the mark
    // away again.
    void markAsNormalAttack() { normalAttack = true; }

private:
    Fields fields;
    // Kept outside Fields because it follows from the type, so a caller who fills a Fields can't
    // give one that disagrees.
    SkillCategory category{};
    bool normalAttack = false;
};

}
