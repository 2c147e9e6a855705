/*
 * Works out which skill types do something in a battle, and with which effect words. Carrier
 * tables tie groups of effects to a test on the type; a type collects the effects of every carrier
 * whose test holds, and kindsOf drops a type that collects none. Rows of the older form go through
 * the same tables by way of each old effect's successor. Leader skills have no effect words and
 * are merely filtered.
 */
#include "content/builder/master/skillKinds.h"

#include "game/master/skills/LeaderSkillComponentMaster.h"
#include "game/master/skills/SingleEffectSkill.h"
#include "game/master/skills/vocabulary/SkillWords.h"

#include <algorithm>

namespace content {

using namespace korvan;

namespace {

using Effect = SkillEffectType;

// Effects that are played alike, and what they carry out.
template <class Type>
struct Carrier {
    std::vector<Effect> effects;
    // A plain function pointer, so the tables can name the tests here, those of SkillUtil and
    // instances of `is` alike.
    bool (*carriesOut)(Type);
};

// No formula reads these.
constexpr SkillComponentType IDLE_TYPES[] = { SkillComponentType::ATTACK_BY_MAX_HP, SkillComponentType::HEAL_SPHERE,
    SkillComponentType::BUFF_ATTACK_RATABLY };

// The enemy tests below work by order and by exclusion, so a type that does nothing has to be held
// back by name before they are asked.
constexpr EnemySkillType IDLE_ENEMY_TYPES[] = { EnemySkillType::ATTACK_FIX, EnemySkillType::HEAL_NORMAL };

bool isAttack(SkillComponentType type)
{
    return SkillUtil::getCategory(type) == SkillCategory::ATTACK;
}

bool reachesEnemy(SkillComponentType type)
{
    const SkillCategory category = SkillUtil::getCategory(type);
    // COUNTERACT is also in staysWithParty, so such a type may be shown with the effects of both
    // groups. A self-demerit buff counts here whatever its category.
    return isAttack(type) || category == SkillCategory::DEBUFF || category == SkillCategory::COUNTERACT
        || SkillUtil::isSelfDemeritBuffSkill(type);
}

bool staysWithParty(SkillComponentType type)
{
    using enum SkillCategory;
    const SkillCategory category = SkillUtil::getCategory(type);
    return category == HEAL || category == BUFF || category == ITEM || category == SPHERE_CHANGE || category == RISK
        || category == COUNTERACT;
}

// Makes a test out of a single enum value, for carriers that serve just one type.
template <auto TYPE>
bool is(decltype(TYPE) type)
{
    return type == TYPE;
}

// Carriers may overlap, and a type gets the union of their effects. A new effect has to be put
// into a group here before any type is allowed to use it.
const std::vector<Carrier<SkillComponentType>> PARTY_CARRIERS = {
    { { Effect::ATTACK, Effect::ATTACK_SEQUENTIAL, Effect::OVERLAY }, reachesEnemy },
    { { Effect::ATTACK_BARRAGE, Effect::JUMP_ATTACK }, isAttack },
    { { Effect::UNIT_ONLY, Effect::SWAP_LEADER_ONLY, Effect::NONE_EFFECT }, staysWithParty },
    { { Effect::FIELD }, SkillUtil::isFieldBuffSkill },
    { { Effect::GENERATE_AF }, is<SkillComponentType::GENERATE_AF> },
    // Its pictures and sounds are all that there is to it.
    { { Effect::ATTACK, Effect::ATTACK_SEQUENTIAL, Effect::OVERLAY, Effect::UNIT_ONLY, Effect::SWAP_LEADER_ONLY,
          Effect::FIELD },
        is<SkillComponentType::NOTHING> },
};

bool hitsParty(EnemySkillType type)
{
    // Depends on the order of the enum: whatever is declared before HEAL_NORMAL counts as a hit. A
    // type inserted there becomes one without a change here.
    return type < EnemySkillType::HEAL_NORMAL || SkillUtil::isPenetrationSkill(type);
}

bool changesParty(EnemySkillType type)
{
    // Takes all that the other carriers leave over. A type that gets a carrier of its own in
    // ENEMY_CARRIERS must be excluded here too, or it would also accept the ENEMY_SKILL effects.
    return !hitsParty(type) && !SkillUtil::isFieldBuffSkill(type) && type != EnemySkillType::STAGE_PARTS
        && type != EnemySkillType::MODE_CHANGE_CUT_IN && type != EnemySkillType::MODE_CHANGE_STAY
        && type != EnemySkillType::MODE_CHANGE_SWITCH;
}

const std::vector<Carrier<EnemySkillType>> ENEMY_CARRIERS = {
    { { Effect::BULLET_AND_TARGET, Effect::BULLET_AND_TARGET_CRITICAL, Effect::CHARGE_AND_BULLET_AND_TARGET,
          Effect::JUMP_ATTACK, Effect::CHARGE_AND_JUMP_ATTACK },
        hitsParty },
    { { Effect::ENEMY_SKILL, Effect::ENEMY_SKILL_OVERLAY, Effect::ENEMY_SKILL_ON_UNIT }, changesParty },
    { { Effect::STAGE_INSERTION, Effect::STAGE_INSERTION_SILENT, Effect::JUMP_STAGE },
        is<EnemySkillType::STAGE_PARTS> },
    { { Effect::MODE_CHANGE_CUT_IN }, is<EnemySkillType::MODE_CHANGE_CUT_IN> },
    { { Effect::MODE_CHANGE_STAY }, is<EnemySkillType::MODE_CHANGE_STAY> },
    { { Effect::MODE_CHANGE_SWITCH }, is<EnemySkillType::MODE_CHANGE_SWITCH> },
    { { Effect::FIELD }, SkillUtil::isFieldBuffSkill },
};

template <class Type>
std::vector<Effect> findEffects(Type type, const std::vector<Carrier<Type>>& carriers)
{
    std::vector<Effect> effects;
    for (const auto& carrier : carriers) {
        if (carrier.carriesOut(type))
            effects.insert(effects.end(), carrier.effects.begin(), carrier.effects.end());
    }
    return effects;
}

// The words of the types for which `find` finds effects.
template <class Type, size_t COUNT, class Find>
std::vector<SkillKind> kindsOf(const Word<Type> (&types)[COUNT], Find find)
{
    std::vector<SkillKind> kinds;
    for (const auto& [text, type] : types) {
        Words effects;
        for (const Effect effect : find(type))
            effects.push_back(textOf(SkillUtil::EFFECT_TYPES, effect));
        // A type without effects is missing from the result, so checkWords refuses the type itself
        // rather than its effect.
        if (!effects.empty())
            kinds.push_back({ text, effects });
    }
    return kinds;
}

std::vector<Effect> findPartyEffects(SkillComponentType type)
{
    return std::ranges::count(IDLE_TYPES, type) ? std::vector<Effect>() : findEffects(type, PARTY_CARRIERS);
}

std::vector<Effect> findEnemyEffects(EnemySkillType type)
{
    return std::ranges::count(IDLE_ENEMY_TYPES, type) ? std::vector<Effect>() : findEffects(type, ENEMY_CARRIERS);
}

// The older form's own, whose successors carry the type out. A pair shows each half in a way of its own, whatever the
// word.
std::vector<Effect> findSingleEffects(SkillComponentType type)
{
    // Starts with every known effect and strikes out those that don't fit, since the tables above
    // know only the present ones.
    std::vector<Effect> effects{ Effect::UNKNOWN }; // for a row without such a word
    for (const auto& [text, old] : SkillUtil::EFFECT_TYPES)
        effects.push_back(old);
    if (SingleEffectSkill::isPair(type))
        return effects;

    // A type that is neither a pair nor stands alone has no present effects here. All the old ones
    // are then erased, and kindsOf leaves the type out.
    const auto present = SingleEffectSkill::standsAlone(type) ? findPartyEffects(type) : std::vector<Effect>();
    // An old effect stays if its successor carries the type out. UNKNOWN is tested in the same
    // way, so the word may be left out only where UNKNOWN's successor would do.
    std::erase_if(
        effects, [&](Effect old) { return std::ranges::count(present, SingleEffectSkill::getSuccessor(old)) == 0; });
    return effects;
}

template <class Test>
Words findLeaderSkillTypes(Test isCarriedOut)
{
    Words types;
    for (const auto& [text, type] : SkillUtil::LEADER_SKILL_TYPES) {
        // COUNTER_ATTACK is refused for both forms, before either test is asked.
        if (type != LeaderSkillType::COUNTER_ATTACK && isCarriedOut(type))
            types.push_back(text);
    }
    return types;
}

}

std::vector<SkillKind> getPartySkillKinds()
{
    return kindsOf(SkillUtil::COMPONENT_TYPES, findPartyEffects);
}

std::vector<SkillKind> getEnemySkillKinds()
{
    return kindsOf(SkillUtil::ENEMY_SKILL_TYPES, findEnemyEffects);
}

std::vector<SkillKind> getSingleEffectSkillKinds()
{
    return kindsOf(SkillUtil::COMPONENT_TYPES, findSingleEffects);
}

Words getLeaderSkillTypes()
{
    // A component can't be a pair, while a row of the older form may be one; there, any other type
    // has to stand alone.
    return findLeaderSkillTypes([](auto type) { return !LeaderSkillComponentMaster::isPair(type); });
}

Words getSingleEffectLeaderSkillTypes()
{
    return findLeaderSkillTypes([](auto type) {
        return LeaderSkillComponentMaster::standsAlone(type) || LeaderSkillComponentMaster::isPair(type);
    });
}

}
