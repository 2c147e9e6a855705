// Levels, experience and limit break of an owned unit.
#include "game/master/growth/kinship.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/skills/growth/SkillGrowthMaster.h"
#include "game/master/units/UnitEvolveMaster.h"
#include "game/master/units/UnitGrowthMaster.h"

#include <algorithm>

namespace korvan {

namespace {

template <class Curve>
int experienceToReach(const Curve& curve, int level)
{
    // Sums the steps of the levels already passed. With steps of 100 and 150 for levels 1 and 2,
    // level 3 takes 250 and level 1 takes 0.
    int sum = 0;
    for (int passed = 1; passed < level; ++passed)
        sum += curve.getNextExperienceByLevel(passed);
    return sum;
}

std::shared_ptr<SkillGrowthMaster> skillCurveOf(const UnitMaster& unit)
{
    const auto skill = unit.getSkillMaster();
    // Null for a unit without a skill; the skill experience getters then answer 0.
    return skill ? getNamed<SkillGrowthMaster>(skill->getRow().skill_growth_master_id()) : nullptr;
}

int maxSkillLevelOf(const UnitMaster& unit)
{
    const auto skill = unit.getSkillMaster();
    // A unit without a skill gets 1, the level that a new unit starts with, so the max status
    // setters leave it there.
    return skill ? skill->getMaxLevel() : 1;
}

const Kinship& getKinship()
{
    // Built once, at the first call. The functions hold no data and look up the tables each time
    // they are called.
    static const Kinship kinship{
        .evolvesInto =
            [](const std::string& kind) {
                const auto evolution = UnitEvolveMaster::get(kind);
                const auto result = evolution ? evolution->getAfterUnitMaster() : nullptr;
                // An empty id tells that the line of evolutions ends here, also when the resulting
                // unit has no master.
                return result ? result->getID() : "";
            },
        .choosesFrom =
            [](const std::string& kind) {
                return std::vector<std::string>(
                    rows::UnitMultiEvolveCompound::find(kind).unit_multi_evolve_master_ids());
            },
        .countsAs =
            [](const std::string& kind) {
                const auto unit = getNamed<UnitMaster>(kind);
                return std::string(unit ? unit->getRow().relation_unit_master_id() : "");
            },
    };
    return kinship;
}

}

bool Unit2::isSkillLevelMax() const
{
    // A unit without a skill counts as maxed, so isLevelAndSkillLevelMax then rests on the level
    // alone.
    return !master().getSkillMaster() || skillLevel >= maxSkillLevelOf(master());
}

bool Unit2::isTotalAbilityLevelMax() const
{
    // Abilities of the transformed form are sought among the true abilities, because `abilities`
    // holds only those that this form can use.
    const auto isHeldAtMax = [this](const auto& ability) {
        return std::ranges::any_of(trueAbilities, [&](const auto& slot) {
            return slot->getAbilityMasterId() == ability->getID() && slot->getLevel() == ability->getMaxLevel();
        });
    };
    const auto& listed = master().getAbilityMasterList();
    const auto isOffMax = [&](const auto& slot) {
        const auto ability = std::ranges::find(listed, slot->getAbilityMasterId(), &AbilityMaster::getID);
        // A slot that the master doesn't list is not held against the unit here.
        return ability != listed.end() && slot->getLevel() != (*ability)->getMaxLevel();
    };
    // The size test catches abilities not woken yet: with 3 listed and 2 held at max, no slot is
    // off max, but the unit isn't done. Without a transformed form the last test passes on an
    // empty list.
    return abilities.size() == listed.size() && std::ranges::none_of(abilities, isOffMax)
        && std::ranges::all_of(getAbilitiesOfTransformedForm(), isHeldAtMax);
}

int Unit2::getNextExperience() const
{
    return master().getUnitGrowthMaster()->getNextExperienceByLevel(level);
}

int Unit2::getNextSkillExperience() const
{
    const auto curve = skillCurveOf(master());
    return curve ? curve->getNextExperienceByLevel(skillLevel) : 0;
}

int Unit2::getTotalExperience() const
{
    // currentExperience counts only what was gained within the present level, so the steps below
    // it are added.
    return experienceToReach(*master().getUnitGrowthMaster(), level) + currentExperience;
}

int Unit2::getTotalSkillExperience() const
{
    const auto curve = skillCurveOf(master());
    return curve ? experienceToReach(*curve, skillLevel) + currentSkillExperience : 0;
}

void Unit2::setMaxStatus()
{
    skillLevel = maxSkillLevelOf(master());
    trueAbilities.clear();
    // Slots are shared between a unit and its transformed form, so those of both are filled.
    for (const auto& list : { master().getAbilityMasterList(), getAbilitiesOfTransformedForm() }) {
        for (const auto& ability : list)
            trueAbilities.push_back(std::make_shared<UnitAbility>(ability->getID(), ability->getMaxLevel()));
    }
    // The rank must be set before the level, as the max level depends on it. calcParameters comes
    // last because it derives its values from these fields; nothing is saved.
    limitBreakRank = master().getMaxLimitBreak();
    level = master().getMaxLevel(limitBreakRank);
    calcParameters();
}

void Unit2::setMaxStatusWithoutAbilityAndLimitbreak()
{
    skillLevel = maxSkillLevelOf(master());
    trueAbilities.clear();
    limitBreakRank = 0;
    // The max level at rank 0, in line with isLevelMax.
    level = master().getMaxLevel(0);
    calcParameters();
}

bool Unit2::reachesLevelMaxFrom(const std::shared_ptr<Unit2>& before) const
{
    // True on arriving at the cap, or on standing at the cap of a higher rank. From 60 of 60 at
    // rank 1 to 70 of 70 at rank 2 counts; to 60 of 70 doesn't, nor does staying at 60 of 60.
    return isLevelMaxLimitBroken() && (!before->isLevelMaxLimitBroken() || before->limitBreakRank < limitBreakRank);
}

bool Unit2::canLimitBreak(const std::shared_ptr<Unit2>& material) const
{
    const int lastRank = master().getMaxLimitBreak();
    // A last rank of 0 means that this kind has no limit break. These cheap tests come before the
    // search through related kinds, which takes the material first and the unit to be raised
    // second.
    return lastRank != 0 && limitBreakRank != lastRank
        && breaksLimitOf(getKinship(), material->master().getID(), master().getID());
}

bool Unit2::checkUnitRelation(const std::shared_ptr<UnitMaster>& earlier, const std::shared_ptr<UnitMaster>& later)
{
    // The order of the two matters, and a null on either side gives false.
    return earlier && later && isFormOf(getKinship(), earlier->getID(), later->getID());
}

}
