// What abilities and skills give an owned unit.
#include "game/Openers.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/SkillMaster.h"

#include <algorithm>

namespace korvan {

namespace {

using enum AbilityFunctionType;

// The cap applies to the sum in getArtifactSlot, not to single abilities: two that give 2 slots
// each come to 3, not 4.
constexpr int MOST_ARTIFACT_SLOTS = 3;
constexpr std::string_view MATERIAL_RACE_IDS[] = { "8", "9", "10" };

// IGNORE leaves foldValues at its start value of 0, so a form of getAbilityValue that doesn't know
// a type answers 0.
enum Fold { IGNORE, ADD, MULTIPLY };

// How the values of a type come together in each form of getAbilityValue.
struct Folds {
    Fold plain;
    Fold byElement;
    Fold byRace;
};

// A type without a case of its own is summed in each form. A new type whose values are factors
// must be listed under MULTIPLY, or two cuts of 0.9 would give 1.8 in place of 0.81.
Folds foldsOf(AbilityFunctionType type)
{
    switch (type) {
    case EASE_POISON_DAMAGE:
    case ELEMENT_DAMAGE_CUT:
    case TRAP_DAMAGE_CUT: return { MULTIPLY, MULTIPLY, MULTIPLY };
    case TIME_REGEN:
    case CHAIN_REGEN:
    case SKILL_WAIT_UP_GUARD: return { ADD, IGNORE, IGNORE };
    // The form that is called matters for these two. Effects of 1.5 and 1.2 that both count give
    // 2.7 in the plain and race forms but 1.8 in the element form, and with no effect the answers
    // are 0 and 1.
    case ENHANCE_WEAKNESS:
    case ENHANCE_RESISTANCE: return { ADD, MULTIPLY, ADD };
    case ADD_ARTIFACT_SLOT:
    case OTHER_FUNCTION: return { IGNORE, IGNORE, IGNORE };
    default: return { ADD, ADD, ADD };
    }
}

// Calls `visit(function, numbers)` for the effects of a type; `numbers` is null when the table lacks the slot's level.
template <class Visit>
void forEachEffect(const Unit2::Abilities& slots, AbilityFunctionType type, Visit visit)
{
    // Effects are visited in slot order, then in the order of each ability's function list.
    // changedSkillId and getRaceMasterIdList depend on that order, so sorting the slots
    // differently can change their results.
    for (const auto& slot : slots) {
        for (const auto& function : slot->getAbilityMaster()->getAbilityFunctionMasterList()) {
            if (function->getType() == type)
                visit(*function, function->getAbilityFunctionGrowthMaster()->findLevel(slot->getLevel()));
        }
    }
}

template <class Counts>
float foldValues(const Unit2::Abilities& slots, AbilityFunctionType type, Fold fold, Counts counts)
{
    // The start value is also the answer when nothing counts: 1 leaves a product unchanged, 0 a
    // sum. An effect without numbers for the slot's level is skipped, since taking it as 0 would
    // wipe out a whole product.
    float result = fold == MULTIPLY ? 1 : 0;
    forEachEffect(slots, type, [&](const auto& function, const auto* numbers) {
        if (fold != IGNORE && numbers && counts(function))
            result = fold == MULTIPLY ? result * numbers->getValue() : result + numbers->getValue();
    });
    return result;
}

template <class Target>
bool aimsAt(const std::vector<Target>& targets, const Target& wanted)
{
    // An empty target list means no restriction, so such an effect aims at everything.
    return targets.empty() || std::ranges::count(targets, wanted) > 0;
}

template <class Target>
bool aimsAtAny(const std::vector<Target>& targets, const std::vector<Target>& wanted)
{
    // With an empty `wanted` this is false, even for an effect without restriction. Callers must
    // therefore test a main element on its own, and an empty list of races lets no effect count.
    return std::ranges::any_of(wanted, [&](const Target& one) { return aimsAt(targets, one); });
}

bool aimsAtCurrentEnemy(const std::vector<Element>& targets)
{
    const std::optional<Element> enemy = openers::getCurrentEnemyElement();
    // Outside a fight with a known enemy element, only effects without an element restriction
    // count.
    return enemy ? aimsAt(targets, *enemy) : targets.empty();
}

bool hasEffect(const Unit2::Abilities& slots, AbilityFunctionType type)
{
    // Presence is enough here: an effect counts even when the table lacks numbers for the slot's
    // level.
    bool found = false;
    forEachEffect(slots, type, [&](const auto&, const auto*) { found = true; });
    return found;
}

// The skill that the last effect of the type puts in the place of `skillId`.
std::string changedSkillId(const Unit2::Abilities& slots, AbilityFunctionType change, std::string skillId)
{
    // Each usable effect overwrites the one before. One without numbers or without a skill id
    // leaves the id as it was, so the caller's own skill stays when no effect names another.
    forEachEffect(slots, change, [&](const auto&, const auto* numbers) {
        if (numbers && !numbers->getSubValueStringList().empty())
            skillId = numbers->getSubValueStringList().front();
    });
    return skillId;
}

int waitOf(const std::shared_ptr<SkillMaster>& skill, int skillLevel)
{
    // A missing skill, wait table or level all end as a wait of 0.
    const auto waits = skill ? skill->getSkillWaitGrowthMaster() : nullptr;
    const auto* found = waits ? waits->findLevel(skillLevel) : nullptr;
    return found ? found->getWait() : 0;
}

}

float Unit2::getAbilityValue(AbilityFunctionType type) const
{
    // Only these two types look at the enemy. For the others the plain form counts each effect
    // whatever its targets, so its sum can be higher than that of the element form.
    const bool dependsOnEnemy = type == ENHANCE_WEAKNESS || type == ENHANCE_RESISTANCE;
    return foldValues(abilities, type, foldsOf(type).plain,
        [&](const auto& function) { return !dependsOnEnemy || aimsAtCurrentEnemy(function.getTargetElementList()); });
}

float Unit2::getAbilityValue(AbilityFunctionType type, Element element) const
{
    // Race targets play no part in this form; an effect limited to one race still counts.
    return foldValues(abilities, type, foldsOf(type).byElement,
        [&](const auto& function) { return aimsAt(function.getTargetElementList(), element); });
}

float Unit2::getAbilityValue(
    AbilityFunctionType type, Element element, const std::vector<Element>& subElements, const std::string& raceId) const
{
    return getAbilityValue(type, element, subElements, std::vector{ raceId });
}

float Unit2::getAbilityValue(AbilityFunctionType type, Element element, const std::vector<Element>& subElements,
    const std::vector<std::string>& raceIds) const
{
    return foldValues(abilities, type, foldsOf(type).byRace, [&](const auto& function) {
        const auto& elements = function.getTargetElementList();
        // The main element or one sub-element has to match, and one race as well, both within the
        // same effect. An effect that matches several of them still counts once.
        return (aimsAt(elements, element) || aimsAtAny(elements, subElements))
            && aimsAtAny(function.getTargetRaceMasterIdList(), raceIds);
    });
}

bool Unit2::isChangeSkillAbility() const
{
    return hasEffect(abilities, CHANGE_SKILL);
}

bool Unit2::isChangeLeaderSkillAbility() const
{
    return hasEffect(abilities, CHANGE_LEADER_SKILL);
}

std::shared_ptr<UnitMaster> Unit2::applySkillChanges() const
{
    // Without a change the base master itself is shared instead of looking up a combined one.
    if (!isChangeSkillAbility() && !isChangeLeaderSkillAbility())
        return baseUnitMaster;

    // The ids start from the base master, not from the changed one, so repeated calls don't build
    // on earlier changes. The multi-skill has no ability that replaces it here and is passed
    // through.
    return UnitMaster::get(unitMasterId, changedSkillId(abilities, CHANGE_SKILL, baseUnitMaster->getSkillMasterId()),
        changedSkillId(abilities, CHANGE_LEADER_SKILL, baseUnitMaster->getLeaderSkillMasterId()),
        baseUnitMaster->getMultiSkillMasterId());
}

std::vector<std::string> Unit2::getRaceMasterIdList() const
{
    std::vector races{ master().getRaceMasterId() };
    // Only the first race of each effect is taken, and one already listed is skipped: a unit of
    // race "3" with effects for "8" and "3" gives "3", "8". The slot's level doesn't matter.
    forEachEffect(abilities, EXTRA_RACE, [&](const auto& function, const auto*) {
        const auto& added = function.getTargetRaceMasterIdList();
        if (!added.empty() && std::ranges::count(races, added.front()) == 0)
            races.push_back(added.front());
    });
    return races;
}

bool Unit2::isMaterialUnit() const
{
    // Races added by abilities count too, so an ability can turn a unit into a material unit.
    const auto races = getRaceMasterIdList();
    return std::ranges::find_first_of(races, MATERIAL_RACE_IDS) != races.end();
}

int Unit2::getArtifactSlot() const
{
    int slots = 0;
    // The slots come from the abilities directly, because getAbilityValue ignores
    // ADD_ARTIFACT_SLOT and would give 0.
    for (const auto& ability : abilities)
        slots += ability->getExtraArtifactSlot();
    return std::min(slots, MOST_ARTIFACT_SLOTS);
}

bool Unit2::isSkillSphere() const
{
    const auto skill = master().getSkillMaster();
    return skill && skill->isSkillSphere();
}

int Unit2::getSkillWait() const
{
    return waitOf(master().getSkillMaster(), skillLevel);
}

int Unit2::getMultiSkillWait() const
{
    // The multi-skill has no level of its own; its wait is read at the unit's skill level.
    return waitOf(master().getMultiSkillMaster(), skillLevel);
}

}
