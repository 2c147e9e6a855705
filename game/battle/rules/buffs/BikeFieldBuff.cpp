#include "game/battle/rules/buffs/BikeFieldBuff.h"

#include "game/base/saturatingInt.h"
#include "game/battle/rules/formulas/skillPower.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/row/JsonFields.h"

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
    field->setUpExpiration(period);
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
    auto field = create(component, 1, playerNr, -1);
    field->afIndex = afIndex;
    return field;
}

std::shared_ptr<BikeFieldBuff> BikeFieldBuff::create(const SharedEnemySkill& skill)
{
    return skill ? createFrom(*skill, skill->getId(), skill->getValue(), saturatingInt(skill->getPeriod())) : nullptr;
}

std::shared_ptr<BikeFieldBuff> BikeFieldBuff::create(json_t* saved)
{
    const JsonFields fields(saved);
    auto field = std::make_shared<BikeFieldBuff>();
    field->playerNr = fields.integer("playerNr");
    field->unitIndex = fields.integer("unitIndex");
    field->afIndex = fields.integer("afIndex");
    field->fieldType = FieldBuffType(fields.integer("fieldType"));
    field->targetElement = Element(fields.integer("targetElement"));
    field->valueType = SkillValueType(fields.integer("valueType"));
    field->value = fields.real("value");
    field->expireType = SkillPeriodType(fields.integer("expireType"));
    field->expiration = fields.real("expiration");
    field->subValueList = fields.reals("subValueList");
    field->skillId = fields.text("skillId");
    return field;
}

JsonPtr BikeFieldBuff::toJson() const
{
    return json::object({
        { "playerNr", playerNr },
        { "unitIndex", unitIndex },
        { "afIndex", afIndex },
        { "fieldType", static_cast<int>(fieldType) },
        { "targetElement", static_cast<int>(targetElement) },
        { "valueType", static_cast<int>(valueType) },
        { "value", value },
        { "expireType", static_cast<int>(expireType) },
        { "expiration", expiration },
        { "subValueList", subValueList },
        { "skillId", skillId },
    });
}

void BikeFieldBuff::setUpExpiration(int duration)
{
    expiration = expireType == SkillPeriodType::SECOND ? static_cast<float>(duration) : 0;
}

void BikeFieldBuff::update(float seconds)
{
    if (expireType == SkillPeriodType::SECOND)
        expiration -= seconds;
}

}
