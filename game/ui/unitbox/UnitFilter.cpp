/*
 * Takes out of a list of units those that fail the chosen filter types. Three tables turn a filter
 * type, by its number, into a criterion: a test function, an element, a rarity or a race. Each
 * overload has UnitCriteria::select pick from its own table once, then erases in place what the
 * selected criteria don't accept. The predicates at the top are the tests that the tables name.
 */
#include "game/ui/unitbox/UnitFilter.h"

#include "game/master/owned/Unit2.h"
#include "game/master/profiles/UnitProfileMaster.h"
#include "game/ui/unitbox/UnitCriteria.h"

namespace korvan {

namespace {

using Criterion = UnitCriteria::Criterion;
using Race = UnitCriteria::Race;
using Rarity = UnitCriteria::Rarity;

std::shared_ptr<UnitProfileMaster> profileOf(const Unit2& unit)
{
    return UnitProfileMaster::get(unit.getUnitMasterId(), false);
}

bool isFavorite(const Unit2& unit)
{
    return unit.getFavorite();
}

bool isGained(const Unit2& unit)
{
    return unit.getGainedProfileStatus() == Unit2::GAINED;
}

bool hasMultiSkill(const Unit2& unit)
{
    return unit.getUnitMaster() && unit.getUnitMaster()->getMultiSkillMaster();
}

bool hasVoice(const Unit2& unit)
{
    auto profile = profileOf(unit);
    return profile && profile->hasProfileVoice();
}

// One of the two texts is enough. A unit fails if both are empty or if it has no profile at all.
bool hasProfileText(const Unit2& unit)
{
    auto profile = profileOf(unit);
    return profile && !(profile->getDescription().empty() && profile->getProfile().empty());
}

bool hasStory(const Unit2& unit)
{
    auto profile = profileOf(unit);
    return profile && !profile->getUnitNovelMasterIds().empty();
}

// Each in the order of its enumeration.

const Criterion UNIT_CRITERIA[] = {
    isFavorite, hasMultiSkill, hasVoice, //
    Element::FIRE, Element::WATER, Element::FOREST, Element::LIGHT, Element::DARK, //
    Rarity{ 6 }, Rarity{ 5 }, Rarity{ 4 }, Rarity{ 3 }, Rarity{ 2 }, Rarity{ 1 }, //
    Race{ "2" }, Race{ "3" }, Race{ "4" }, Race{ "5" }, Race{ "6" }, Race{ "7" }, Race{ "8" }, Race{ "9" },
    Race{ "10" }, //
    Rarity{ 7 }, //
};

// A type's value is its index here, so an entry put in the middle would shift the meaning of all
// that follow. The extra test at the front moves the rest by one against UNIT_CRITERIA: FIRE is 4
// here and 3 there.
const Criterion PROFILE_CRITERIA[] = {
    hasProfileText, isGained, hasMultiSkill, hasVoice, //
    Element::FIRE, Element::WATER, Element::FOREST, Element::LIGHT, Element::DARK, //
    Rarity{ 6 }, Rarity{ 5 }, Rarity{ 4 }, Rarity{ 3 }, Rarity{ 2 }, Rarity{ 1 }, //
    Race{ "2" }, Race{ "3" }, Race{ "4" }, Race{ "5" }, Race{ "6" }, Race{ "7" }, Race{ "8" }, Race{ "9" },
    Race{ "10" }, //
    hasStory, Rarity{ 7 }, //
};

const Criterion MATERIAL_CRITERIA[] = {
    Element::FIRE, Element::WATER, Element::FOREST, Element::LIGHT, Element::DARK, //
    Race{ "8" }, Race{ "9" }, Race{ "10" }, //
};

}

void UnitFilter::filter(Units& units, const std::vector<UnitBoxFilterType>& types)
{
    auto criteria = UnitCriteria::select(UNIT_CRITERIA, types);
    std::erase_if(units, [&](const Unit& unit) { return !criteria.accept(*unit); });
}

void UnitFilter::filter(Units& units, const std::vector<MaterialBoxFilterType>& types)
{
    auto criteria = UnitCriteria::select(MATERIAL_CRITERIA, types);
    std::erase_if(units, [&](const Unit& unit) { return !criteria.accept(*unit); });
}

void UnitFilter::filter(Units& units, const std::vector<UnitProfileBoxFilterType>& types)
{
    auto criteria = UnitCriteria::select(PROFILE_CRITERIA, types);
    // The condition's order matters: this profile lookup runs only for units that the criteria
    // have already rejected.
    std::erase_if(units, [&](const Unit& unit) { return !criteria.accept(*unit) && profileOf(*unit); });
}

}
