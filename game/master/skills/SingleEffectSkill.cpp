/*
 * Translates a skill row that describes its own effect into the components that newer rows list.
 * The constructor converts the type and effect and fetches the power table; `makeComponents` then
 * has `split` choose between one whole part and two parts of a pair, and wraps each in a
 * component. A whole part shares the power table, while the parts of a pair get tables derived
 * from it, each with just the numbers it needs. Waits are derived from that same table, separately
 * from the components.
 */
#include "game/master/skills/SingleEffectSkill.h"

#include <algorithm>

namespace korvan {

namespace {

using enum SkillComponentType;
using Effect = SkillEffectType;

// The types that the form could hold alone, as first and last of each family.
constexpr std::pair<SkillComponentType, SkillComponentType> SINGLE_TYPES[] = {
    { ATTACK_NORMAL, ATTACK_FIX2 },
    { HEAL_NORMAL, HEAL_BY_MAX_HP },
    { BUFF_ATTACK, BUFF_DAMAGE_CUT },
    { DEBUFF_POISON, DEBUFF_DEFENSE },
    { ITEM_MAGNET, ITEM_CHAIN_UP },
    { SPHERE_CHANGE, SPHERE_CHANGE },
};

// The types that stood for two effects at once. A buff comes before the attack, anything else after it.
struct Pair {
    SkillComponentType type;
    SkillComponentType attack;
    SkillComponentType other;
};

// Both BUFF_ATTACK pairs take the buff-first path in `split`; the others put the attack first.
constexpr Pair PAIRS[] = {
    { ATTACK_NORMAL_AND_HEAL_FIX, ATTACK_NORMAL, HEAL_FIX },
    { ATTACK_NORMAL_AND_HEAL_BY_DAMAGE, ATTACK_NORMAL, HEAL_BY_DAMAGE },
    { ATTACK_NORMAL_AND_RISK_BY_SUBJECT_HP, ATTACK_NORMAL, RISK_DAMAGE_BY_SUBJECT_HP },
    { ATTACK_NORMAL_AND_BUFF_ATTACK, ATTACK_NORMAL, BUFF_ATTACK },
    { ATTACK_FIX_AND_BUFF_ATTACK, ATTACK_FIX, BUFF_ATTACK },
};

// `sounds` points to the list of `Fields` that receives the row's sound paths, or is null where
// they are dropped.
struct EffectSuccessor {
    Effect old;
    Effect present;
    SkillComponentMaster::Paths SkillComponentMaster::Fields::* sounds;
};

constexpr EffectSuccessor EFFECT_SUCCESSORS[] = {
    { Effect::LEADER_ONLY, Effect::SWAP_LEADER_ONLY, &SkillComponentMaster::Fields::soundSubject },
    { Effect::BULLET_AND_TARGET, Effect::ATTACK, &SkillComponentMaster::Fields::soundTarget },
    { Effect::BULLET_AND_TARGET_SEQUENTIAL, Effect::ATTACK_SEQUENTIAL, &SkillComponentMaster::Fields::soundTarget },
    { Effect::JUMP_AND_BULLET_AND_TARGET, Effect::JUMP_ATTACK, &SkillComponentMaster::Fields::soundTarget },
    { Effect::NONE, Effect::NONE_EFFECT, nullptr },
};

// A table with the levels of `power`, each filled by `fill(made, fromPower)`.
template <class Table, class Level>
std::shared_ptr<Table> derive(const SkillPowerGrowthMaster& power, void (*fill)(Level&, const SkillPowerGrowthRow&))
{
    // Fresh level objects are filled, so the source table, which others may hold, stays unchanged.
    // `Level` is deduced from `fill`; only `Table` has to be named.
    LevelTable<Level> levels;
    for (const auto& [level, numbers] : power.getLevelTable()) {
        levels[level] = std::make_shared<Level>();
        fill(*levels[level], *numbers);
    }
    return std::make_shared<Table>(std::move(levels));
}

// Copies the value alone: sub-values, period and wait don't pass to the attack of a pair.
void takeValue(SkillPowerGrowthRow& made, const SkillPowerGrowthRow& from)
{
    made.setValue(from.getValue());
}

// The second effect of a pair has its strength in the first sub-value.
void takeSubValue(SkillPowerGrowthRow& made, const SkillPowerGrowthRow& from)
{
    // A level without sub-values gives a strength of 0 instead of reading past the end.
    made.setValue(from.getSubValueList().empty() ? 0 : from.getSubValueList().front());
}

void takeSubValueAndPeriod(SkillPowerGrowthRow& made, const SkillPowerGrowthRow& from)
{
    takeSubValue(made, from);
    made.setPeriod(from.getPeriod());
}

void takeWait(SkillWaitGrowthMasterRow& made, const SkillPowerGrowthRow& from)
{
    made.setWait(from.getWait());
}

}

SingleEffectSkill::SingleEffectSkill(rows::Skill row)
    : row(row)
    , type(SkillUtil::convertToComponentType(row.type()))
    , effect(SkillUtil::convertToEffectType(row.effect_type()))
    , power(SkillPowerGrowthMaster::get(row.skill_power_growth_master_id()))
{
}

// Compares by enum order with both ends included, so a type inserted inside a family would count
// as standing alone.
bool SingleEffectSkill::standsAlone(SkillComponentType type)
{
    return std::ranges::any_of(
        SINGLE_TYPES, [type](auto family) { return type >= family.first && type <= family.second; });
}

bool SingleEffectSkill::isPair(SkillComponentType type)
{
    return std::ranges::count(PAIRS, type, &Pair::type) > 0;
}

SkillEffectType SingleEffectSkill::getSuccessor(SkillEffectType old)
{
    const auto* successor = std::ranges::find(EFFECT_SUCCESSORS, old, &EffectSuccessor::old);
    // Unlisted effects become ATTACK_SEQUENTIAL here, whereas `whole` leaves the part's effect
    // type at its default.
    return successor == std::end(EFFECT_SUCCESSORS) ? Effect::ATTACK_SEQUENTIAL : successor->present;
}

SkillMaster::Components SingleEffectSkill::makeComponents() const
{
    SkillMaster::Components components;
    // `split` returns a temporary that lives for the whole loop, so its parts can be moved from.
    for (Fields& part : split())
        components.push_back(std::make_shared<SkillComponentMaster>(std::move(part)));
    return components;
}

std::shared_ptr<SkillWaitGrowthMaster> SingleEffectSkill::makeWaitGrowth() const
{
    return derive<SkillWaitGrowthMaster>(*power, takeWait);
}

// Only the first part goes through `aimed`, so the second carries no target elements or races of
// its own. For ATTACK_NORMAL_AND_BUFF_ATTACK at a level with value 200, first sub-value 15 and
// period 10, the result is a buff of 15 with period 10, then an attack of 200.
std::vector<SingleEffectSkill::Fields> SingleEffectSkill::split() const
{
    if (standsAlone(type))
        return { aimed(whole()) };

    const auto* pair = std::ranges::find(PAIRS, type, &Pair::type);
    // Neither alone nor a pair: no parts, and so no components.
    if (pair == std::end(PAIRS))
        return {};
    if (pair->other == BUFF_ATTACK)
        return { aimed(buffPart()), attackPart(pair->attack) };
    return { aimed(attackPart(pair->attack)), followingPart(pair->other) };
}

SingleEffectSkill::Fields SingleEffectSkill::whole() const
{
    Fields part{
        .type = type,
        .periodType = SkillUtil::convertToPeriodType(row.period_type()),
        .powerGrowth = power,
        .qavSubject = row.qav_subject_path_list(),
        .qavBullet = row.qav_bullet_path_list(),
        .qavTarget = row.qav_target_path_list(),
        .elements = ElementUtil::getElementsFromFbsElements(row.skill_element_list()),
    };
    const auto* successor = std::ranges::find(EFFECT_SUCCESSORS, effect, &EffectSuccessor::old);
    // Without a successor, the effect type and the sound lists keep their defaults.
    if (successor == std::end(EFFECT_SUCCESSORS))
        return part;

    part.effectType = successor->present;
    // LEADER_ONLY sounds go to the subject, those of the attacking effects to the target.
    if (successor->sounds)
        part.*successor->sounds = row.sound_path_list();
    return part;
}

// Takes the bullet and target paths, the sounds and the skill elements; the subject paths go to
// the other part, so they aren't used twice. Of the row's effect types only the jump survives, any
// other becomes ATTACK.
SingleEffectSkill::Fields SingleEffectSkill::attackPart(SkillComponentType attack) const
{
    return {
        .type = attack,
        .effectType = effect == Effect::JUMP_AND_BULLET_AND_TARGET ? Effect::JUMP_ATTACK : Effect::ATTACK,
        .powerGrowth = derive<SkillPowerGrowthMaster>(*power, takeValue),
        .qavBullet = row.qav_bullet_path_list(),
        .qavTarget = row.qav_target_path_list(),
        .soundTarget = row.sound_path_list(),
        .elements = ElementUtil::getElementsFromFbsElements(row.skill_element_list()),
    };
}

// Its strength comes from the first sub-value, since the value itself belongs to the attack.
SingleEffectSkill::Fields SingleEffectSkill::followingPart(SkillComponentType following) const
{
    return {
        .type = following,
        .effectType = Effect::SWAP_LEADER_ONLY,
        .powerGrowth = derive<SkillPowerGrowthMaster>(*power, takeSubValue),
        .qavSubject = row.qav_subject_path_list(),
    };
}

SingleEffectSkill::Fields SingleEffectSkill::buffPart() const
{
    Fields part = followingPart(BUFF_ATTACK);
    part.periodType = SkillUtil::convertToPeriodType(row.period_type());
    // Replaces the table from `followingPart`, which lacks the period that a buff needs.
    part.powerGrowth = derive<SkillPowerGrowthMaster>(*power, takeSubValueAndPeriod);
    return part;
}

// Works on its own copy of the part and returns it, so calls can be nested in `split`.
SingleEffectSkill::Fields SingleEffectSkill::aimed(Fields part) const
{
    part.targetElements = ElementUtil::getElementsFromFbsElements(row.target_element_list());
    part.targetRaceIds = row.target_race_master_id_list();
    return part;
}

}
