/*
 * Builds a road-wide effect from a unit's or artifact's skill component, an enemy skill or a saved
 * JSON object, and counts it down. The factories that start from a skill go through one template,
 * which copies what both kinds of skill offer; those for units and artifacts then add who laid it.
 * Saving and loading share one list of fields, so the two can't drift apart.
 */
#include "game/battle/rules/buffs/BikeFieldBuff.h"

#include "game/base/saturatingInt.h"
#include "game/battle/rules/formulas/skillPower.h"
#include "game/battle/rules/run/savedFields.h"
#include "game/master/enemies/EnemySkillMaster.h"

namespace korvan {

template <class Skill>
std::shared_ptr<BikeFieldBuff> BikeFieldBuff::createFrom(const Skill& skill, std::string id, float value, int period)
{
    auto field = std::make_shared<BikeFieldBuff>();
    field->skillId = std::move(id);
    field->fieldType = SkillUtil::convertSkillTypeToFieldBuffType(skill.getType());
    field->valueType = skill.getValueType();
    field->value = value;
    field->expireType = skill.getPeriodType();
    // The period type must be set by now, since it decides whether the period is kept.
    field->setUpExpiration(period);
    // Only the first element is kept; a skill that lists none leaves the default of -1.
    if (const auto& elements = skill.getTargetElementList(); !elements.empty())
        field->targetElement = elements.front();
    return field;
}

std::shared_ptr<BikeFieldBuff> BikeFieldBuff::create(
    const std::shared_ptr<SkillComponentMaster>& component, int level, int playerNr, int unitIndex)
{
    const SkillPowerGrowthRow& power = powerOf(*component, level);
    auto field = createFrom(*component, component->getID(), power.getValue(), power.getPeriod());
    field->playerNr = playerNr;
    field->unitIndex = unitIndex;
    return field;
}

std::shared_ptr<BikeFieldBuff> BikeFieldBuff::create(
    const std::shared_ptr<SkillComponentMaster>& component, int playerNr, int afIndex)
{
    // An artifact's component is read at level 1, and the unit index of -1 keeps the field from
    // passing for a unit's.
    auto field = create(component, 1, playerNr, -1);
    field->afIndex = afIndex;
    return field;
}

std::shared_ptr<BikeFieldBuff> BikeFieldBuff::create(const SharedEnemySkill& skill)
{
    // A null skill gives a null field. No index is set, which is how isEnemy recognises the
    // result.
    return skill ? createFrom(*skill, skill->getId(), skill->getValue(), saturatingInt(skill->getPeriod())) : nullptr;
}

void BikeFieldBuff::visitSavedFields(auto& field, auto visit)
{
    // These keys are the saved format; a field left out here is neither written nor restored.
    visit("playerNr", field.playerNr);
    visit("unitIndex", field.unitIndex);
    visit("afIndex", field.afIndex);
    visit("fieldType", field.fieldType);
    visit("targetElement", field.targetElement);
    visit("valueType", field.valueType);
    visit("value", field.value);
    visit("expireType", field.expireType);
    visit("expiration", field.expiration);
    visit("subValueList", field.subValueList);
    visit("skillId", field.skillId);
}

std::shared_ptr<BikeFieldBuff> BikeFieldBuff::create(json_t* saved)
{
    auto field = std::make_shared<BikeFieldBuff>();
    visitSavedFields(*field, FieldReader{ JsonFields(saved) });
    return field;
}

JsonPtr BikeFieldBuff::toJson() const
{
    const JsonPtr saved = json::object();
    visitSavedFields(*this, FieldWriter{ saved });
    return saved;
}

void BikeFieldBuff::setUpExpiration(int duration)
{
    // A duration of 10 becomes 10 seconds under SECOND. Under another type it is dropped, and the
    // 0 stored instead doesn't end the field, because hasExpired looks at the type first.
    expiration = expireType == SkillPeriodType::SECOND ? static_cast<float>(duration) : 0;
}

void BikeFieldBuff::update(float seconds)
{
    if (expireType == SkillPeriodType::SECOND)
        expiration -= seconds;
}

}
