/*
 * Builds a skill from its row and answers questions that depend on its effects taken together.
 * Some rows list components by id, others list none and describe a single effect themselves.
 * SingleEffectSkill brings the second kind into the same members, so the methods after the
 * constructor need not tell them apart.
 */
#include "game/master/skills/SkillMaster.h"

#include "game/master/bikes/BikePartsSkillMaster.h"
#include "game/master/skills/SingleEffectSkill.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr std::string_view NORMAL_ATTACK_IDS[] = { "1", "2", "3", "4", "5" };

}

SkillMaster::SkillMaster(Source source)
    : SharedRow(std::move(source))
    , components(getExisting<SkillComponentMaster>(row.skill_component_master_id_list()))
    , waitGrowth(getNamed<SkillWaitGrowthMaster>(row.skill_wait_growth_master_id()))
{
    // The row's list decides, not components: a row with ids that lead to no component is still
    // not read as a single-effect one.
    if (row.skill_component_master_id_list().empty()) {
        const SingleEffectSkill old(row);
        components = old.makeComponents();
        waitGrowth = old.makeWaitGrowth();
        isAlwaysContinuous = old.isContinuous();
    }
    // Must follow the block above, which may replace the components. The test for empty guards
    // front().
    if (!components.empty() && isNormalAttack(getID()))
        components.front()->markAsNormalAttack();
}

bool SkillMaster::isNormalAttack(std::string_view id)
{
    return std::ranges::count(NORMAL_ATTACK_IDS, id) > 0;
}

std::shared_ptr<SkillComponentMaster> SkillMaster::generateSkillComponentByBikePartsSkill(
    const BikePartsSkillMaster& skill)
{
    // No growth is set, so getSkillPowerGrowthMaster gives null on the result.
    return std::make_shared<SkillComponentMaster>(SkillComponentMaster::Fields{
        .type = SkillComponentType::DEBUFF_SLOW,
        .periodType = SkillPeriodType::SECOND,
        .effectType = SkillEffectType::NONE_EFFECT,
        .elements = skill.getSkillElementList(),
        .targetElements = skill.getTargetElementList(),
        .targetRaceIds = skill.getTargetRaceMasterIdList(),
    });
}

bool SkillMaster::isContinuousSkill() const
{
    const auto needsTheHitBefore = [](const auto& component) {
        return component->getType() == SkillComponentType::RISK_DAMAGE_BY_SUBJECT_HP
            || component->getType() == SkillComponentType::HEAL_BY_DAMAGE;
    };
    // A lone effect is not continuous even with the flag set. With two, one HEAL_BY_DAMAGE in
    // either place is enough.
    return components.size() >= 2 && (isAlwaysContinuous || std::ranges::any_of(components, needsTheHitBefore));
}

bool SkillMaster::isMultiSkill() const
{
    return std::ranges::any_of(components, &SkillComponentMaster::getIsMultiSkillComponent);
}

}
