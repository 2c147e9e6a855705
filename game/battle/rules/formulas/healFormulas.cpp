// The HP that skills and spheres give back.
#include "game/battle/rules/buffs/buffLists.h"
#include "game/battle/rules/formulas/Aim.h"
#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/formulas/BikeSphereCalculator.h"
#include "game/battle/rules/formulas/partyStat.h"
#include "game/battle/rules/formulas/skillPower.h"
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"

#include <cmath>

namespace korvan {

namespace {

using enum SkillComponentType;

// The party's summed heal stats are divided by this, so 20 points of the stat are worth 1 HP for a
// heal sphere.
constexpr float HEAL_STAT_PER_SPHERE_HP = 20;

float healStatOf(const BikeUnit& unit, const BikeAfs& afs)
{
    return partyStat(unit, &Unit2::getHeal, afs, &Artifact::getHeal);
}

// Unlike other triggers, these have only one bound each.
bool isSphereHealTriggered(const LeaderSkillComponentMaster& row, const PartyStanding& now)
{
    switch (row.getTriggerType()) {
    // Chain and combo skills have only a lower bound, so they stay active however high the count
    // climbs. HP skills have only an upper one.
    case LeaderSkillTriggerType::CHAIN: return now.chain >= row.getTriggerMin();
    case LeaderSkillTriggerType::COMBO: return now.combo >= row.getTriggerMin();
    case LeaderSkillTriggerType::HP:
        // HP as a percentage, held at 100 if it is above the maximum; the inner bound avoids a
        // division by zero. With 3000 of 10000 HP the value is 30, so a skill with a bound of 30
        // is still active.
        return std::min(now.hp * 100 / std::max(now.maxHp, 1), 100.f) <= row.getTriggerMax();
    default: return true;
    }
}

}

// Each OVER_MAX_HP type gives the same amount as its plain twin: nothing here caps a heal at the
// maximum HP. The damage counts only for the HEAL_BY_DAMAGE types.
int BikeDamageCalculator::calcSkillRecover(const Unit& unit, const BikeAfs& afs, const Skill& skill,
    const Components& components, const BikeBuffs& healBuffs, const PartyStanding& standing, int damage)
{
    // A missing unit counts as level 1, so heals that are fixed or go by HP or damage work without
    // one. Only the normal heals need a unit's stat.
    const float growth = powerOf(*skill, unit ? unit->getUnit()->getSkillLevel() : 1).getValue();
    switch (skill->getType()) {
    case HEAL_NORMAL:
    case HEAL_NORMAL_OVER_MAX_HP:
        if (!unit)
            return 0;
        // A growth of 2, a heal stat of 300, buffs of 1.5 and a leader ratio of 1.2 give 1080.
        return saturatingInt(growth * healStatOf(*unit, afs) * multiplyValues(healBuffs)
            * calcLeaderSkillBuffHealRatio(unit, components, standing));
    case HEAL_FIX:
    case HEAL_FIX_OVER_MAX_HP: return saturatingInt(growth);
    case HEAL_BY_MAX_HP:
    case HEAL_BY_MAX_HP_OVER_MAX_HP: return saturatingInt(standing.maxHp * growth);
    case HEAL_BY_DAMAGE:
    case HEAL_BY_DAMAGE_OVER_MAX_HP: return saturatingInt(damage * growth);
    default: return 0;
    }
}

// Leader skills and abilities give flat amounts that are summed, with no ratio between them.
float BikeSphereCalculator::calcHealValueBySkillAndAbility(
    const BikeLeaderSkillComponents& components, const BikeUnits& units, const PartyStanding& standing, Element element)
{
    float heal = 0;
    for (const auto& component : components)
        heal += calcHealValueByLeaderSkill(component, standing, element);
    return heal + calcHealSphereByAbility(units, element);
}

float BikeSphereCalculator::calcHealValueByLeaderSkill(
    const std::shared_ptr<BikeLeaderSkillComponent>& component, const PartyStanding& standing, Element element)
{
    // A null component is accepted and heals nothing.
    if (!component || component->getType() != LeaderSkillType::HEAL_SPHERE)
        return 0;

    const auto& row = *component->getMaster();
    const bool takesSphere = Aim{ row.getTargetElementList(), {} }.reaches(element, {}, {});
    return takesSphere && isSphereHealTriggered(row, standing) ? row.getValue() : 0;
}

float BikeSphereCalculator::calcHealSphereByAbility(const BikeUnits& units, Element element)
{
    float heal = 0;
    for (const auto& unit : units)
        heal += unit->getUnit()->getAbilityValue(AbilityFunctionType::HEAL_SPHERE, element);
    return heal;
}

// Leader ratios apply unit by unit and the heal buffs to the whole positive sum. Stats of 600 and
// -100, a leader ratio of 1.5 and a buff ratio of 2 give (-100 + 2 * 900) / 20 = 85.
float BikeSphereCalculator::calcHealValueByHealSphere(const BikeLeaderSkillComponents& components,
    const BikeUnits& units, const BikeBuffs& buffs, const BikeAfs& afs, const PartyStanding& standing)
{
    // No ratio makes a negative heal stat worse.
    float positive = 0;
    float negative = 0;
    for (const auto& unit : units) {
        if (const float stat = healStatOf(*unit, afs); stat > 0)
            positive += BikeDamageCalculator::calcLeaderSkillBuffHealRatio(unit, components, standing) * stat;
        else
            negative += stat;
    }

    const float heal = (negative + calcBuffHealRatio(buffs) * positive) / HEAL_STAT_PER_SPHERE_HP;
    // A positive heal below 1 is raised to 1, and others lose their fraction: 0.3 becomes 1, and
    // 7.9 becomes 7. A party whose negative stats prevail heals 0 instead of losing HP.
    return heal <= 0 ? 0 : std::max(std::floor(heal), 1.f);
}

// Buffs don't stack: one buff, the strongest, and one debuff, the last in the list, are
// multiplied. Buffs of 1.5 and 1.3 with a debuff of 0.5 give 0.75.
float BikeSphereCalculator::calcBuffHealRatio(const BikeBuffs& buffs)
{
    const auto best = findStrongest(buffs, inForce(BUFF_HEAL));
    const auto debuff = findLast(buffs, inForce(EnemySkillType::DEBUFF_HEAL));
    return (best ? best->getValue() : 1) * (debuff ? debuff->getValue() : 1);
}

// Here 0 stands for having no such buff, unlike the ratios above, where 1 is neutral.
float BikeSphereCalculator::calcOverHpMaxHealValue(const BikeBuffs& buffs)
{
    const auto best = findStrongest(buffs, ofKind(BUFF_HEAL_OVER_MAX_HP));
    return best ? best->getValue() : 0;
}

}
