/*
 * Holds the base unit and the materials that the enhancing screens share, and works out what they
 * cost and yield. Each material is turned into plain numbers and flags, which the functions in
 * `enhancing` add up under the campaign's weights. The checkCan methods combine the same tests
 * with the flags in `full`, to tell whether one more material would still raise something. After a
 * fetch, readAgain brings the stored units up to date.
 */
#include "game/screens/growth/enhancing/EnhanceUnitSelection.h"

#include "game/master/campaigns/EnhanceCampaign.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/owned/reasonsToKeep.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/skills/growth/SkillMaterialGrowthMaster.h"

#include <algorithm>
#include <map>

namespace korvan {

namespace {

// An ability that changes the skill doesn't change which units feed it.
std::string getSkillKey(const Unit2& unit)
{
    return (unit.isChangeSkillAbility() ? unit.getBaseUnitMaster() : unit.getUnitMaster())->getSkillMasterId();
}

bool sharesElement(const Unit2& first, const Unit2& second)
{
    // Sub-elements count as much as the main one: a single element found in both sets is enough.
    std::set<Element> elements;
    std::set<Element> others;
    first.getUnitMaster()->getElementAndSubElements(elements);
    second.getUnitMaster()->getElementAndSubElements(others);
    return std::ranges::any_of(others, [&](Element element) { return elements.contains(element); });
}

bool feedsSkill(const Unit2& base, const Unit2& material)
{
    // The key of the skill alone may not decide: a sphere is marked as feeding all skills, and a
    // skill may list others that it feeds. A material without a skill keeps the defaults for both.
    enhancing::SkillFood food{ .skillId = getSkillKey(material) };
    if (const auto skill = material.getUnitMaster()->getSkillMaster()) {
        food.feedsAll = skill->getFbsSkillMaster().is_sphere();
        food.alsoFeeds = skill->getComposableSkillMasterIds();
    }
    return enhancing::feedsSkill(food, getSkillKey(base));
}

int getSkillExperience(const Unit2& material)
{
    // Each link may be missing: the skill, its growth table, or the row for the material's skill
    // level. Any gap gives 0 experience.
    const auto skill = material.getUnitMaster()->getSkillMaster();
    const auto growth = skill
        ? getNamed<SkillMaterialGrowthMaster>(skill->getFbsSkillMaster().skill_material_growth_master_id())
        : nullptr;
    const auto* row = growth ? growth->findLevel(material.getSkillLevel()) : nullptr;
    return row ? row->getMaterialExperience() : 0;
}

// A lesson's units are nobody's, and stay.
std::shared_ptr<Unit2> readUnit(const std::shared_ptr<Unit2>& unit)
{
    return !unit || unit->getID().starts_with("dummy") ? unit : Unit2::get(unit->getID());
}

enhancing::Weights getWeights()
{
    return { EnhanceCampaign::getTotalSc1Weight(), EnhanceCampaign::getTotalExpWeight(),
        EnhanceCampaign::getTotalSkillExpWeight() };
}

}

void EnhanceUnitSelection::clearMaterialsTemporary()
{
    // The flags in `full` speak of the materials chosen so far, so they fall together with the
    // temporary list; otherwise the checkCan methods would go on refusing units.
    temporaryMaterialUnits.clear();
    full = {};
}

void EnhanceUnitSelection::clearMaterials()
{
    materialUnits.clear();
    temporaryMaterialUnits.clear();
}

void EnhanceUnitSelection::clear()
{
    baseUnit = nullptr;
    clearMaterials();
}

void EnhanceUnitSelection::readAgain()
{
    baseUnit = readUnit(baseUnit);
    for (Units* chosen : { &materialUnits, &temporaryMaterialUnits }) {
        Units left;
        std::map<std::string, int> pieces; // taken from each stack
        // A unit without an ID is a piece of a stack and is checked against the stack's count; the
        // others are looked up by ID and replaced. With three pieces chosen and two left in the
        // stack, the counter reaches 1, 2 and 3, so the third is dropped. The order of the rest is
        // kept. The lists must hold no null, as each unit is read at once.
        for (const Unit& unit : *chosen) {
            const bool isPiece = unit->getID().empty();
            const auto stack = isPiece ? MaterialUnit::get(unit->getUnitMasterId()) : nullptr;
            if (stack && ++pieces[unit->getUnitMasterId()] <= stack->getCount())
                left.push_back(unit);
            else if (const Unit same = isPiece ? nullptr : readUnit(unit))
                left.push_back(same);
        }
        *chosen = std::move(left);
    }
}

int EnhanceUnitSelection::getSpentSC1(const Units& materials) const
{
    // The price goes by the base unit's level and the number of materials, not by their kinds.
    return baseUnit ? enhancing::getPrice(baseUnit->getLevel(), materials.size(), getWeights()) : 0;
}

enhancing::Gains EnhanceUnitSelection::getGains(const Units& materials) const
{
    if (!baseUnit)
        return {};
    std::vector<enhancing::Material> worths;
    for (const Unit& material : materials)
        worths.push_back({
            .experience = material->getMaterialExperience(),
            .skillExperience = feedsSkill(*baseUnit, *material) ? getSkillExperience(*material) : 0,
            .sharesElement = sharesElement(*baseUnit, *material),
            .isSkillSphere = material->isSkillSphere(),
            .breaksLimit = baseUnit->canLimitBreak(material),
        });
    // The weights are applied here, to the materials as a whole; the worths above are unweighted.
    return enhancing::getGains(worths, getWeights());
}

bool EnhanceUnitSelection::checkCanEnhanceExp(const Unit& material) const
{
    // A unit that can break the base's limit is not counted as food for experience, even when the
    // limit flag in `full` is set.
    return baseUnit && !baseUnit->canLimitBreak(material) && !full.experience;
}

bool EnhanceUnitSelection::checkCanEnhanceSkillExp(const Unit& material) const
{
    return baseUnit && !baseUnit->isSkillLevelMax() && !full.skillExperience && feedsSkill(*baseUnit, *material);
}

bool EnhanceUnitSelection::checkCanLimitBreak(const Unit& material) const
{
    return baseUnit && baseUnit->canLimitBreak(material) && !full.limitBreak;
}

bool EnhanceUnitSelection::isUsingRareUnitAsMaterial() const
{
    // reasonsToKeep gives a set of bits for the whole list, so one rare unit among the materials
    // is enough.
    return reasonsToKeep(materialUnits) & IS_RARE;
}

bool EnhanceUnitSelection::isUsingWakeupAbilityUnitAsMaterial() const
{
    return reasonsToKeep(materialUnits) & HAS_AWAKENED_ABILITY;
}

bool EnhanceUnitSelection::isUsingLimitBrokenUnitAsMaterial() const
{
    return reasonsToKeep(materialUnits) & HAS_BROKEN_LIMIT;
}

}
