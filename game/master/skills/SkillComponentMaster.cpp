/*
 * Turns a row of the component table, or a bare type, into an object with its own copy of the
 * values. Both ways fill a Fields and hand it to the one constructor, which derives the category
 * from the type. Texts for types, periods and the like become enum values on the way.
 */
#include "game/master/skills/SkillComponentMaster.h"

namespace korvan {

SkillComponentMaster::SkillComponentMaster(Fields fields)
    : fields(std::move(fields))
{
    // In this body the name fields means the parameter, which has been moved from. The call reads
    // the member instead.
    setupSkillCategory();
}

std::shared_ptr<SkillComponentMaster> SkillComponentMaster::get(const std::string& id)
{
    return create(rows::SkillComponent::find(id));
}

std::shared_ptr<SkillComponentMaster> SkillComponentMaster::create(rows::SkillComponent row)
{
    // get has no test of its own and leaves a missing row to this one.
    if (!row)
        return nullptr;

    // Designated initialisers must keep the order in which Fields declares its members, so a new
    // column goes into the same place in both.
    return std::make_shared<SkillComponentMaster>(Fields{
        .id = row.id(),
        .type = SkillUtil::convertToComponentType(row.type()),
        .valueType = SkillUtil::convertToSkillValueType(row.value_type()),
        .periodType = SkillUtil::convertToPeriodType(row.period_type()),
        .effectType = SkillUtil::convertToEffectType(row.effect_type()),
        .powerGrowth = SkillPowerGrowthMaster::get(row.skill_power_growth_master_id()),
        .qavSubject = row.qav_subject_path_list(),
        .qavBullet = row.qav_bullet_path_list(),
        .qavTarget = row.qav_target_path_list(),
        .soundSubject = row.sound_subject_path_list(),
        .soundBullet = row.sound_bullet_path_list(),
        .soundTarget = row.sound_target_path_list(),
        .elements = ElementUtil::getElementsFromFbsElements(row.skill_component_element()),
        .targetElements = ElementUtil::getElementsFromFbsElements(row.target_element_list()),
        .targetRaceIds = row.target_race_master_id_list(),
        .subValueStrings = row.sub_value_string_list(),
        .conditionIds = row.skill_condition_master_id_list(),
        .conditionOffType = SkillConditionMaster::convertToSkillConditionOffType(row.skill_condition_off_type()),
        .description = row.description(),
        .isMultiSkill = row.is_multi_skill(),
        .canDuplicate = row.can_duplicate(),
    });
}

std::shared_ptr<SkillComponentMaster> SkillComponentMaster::create(SkillComponentType type)
{
    return std::make_shared<SkillComponentMaster>(Fields{ .type = type });
}

}
