// Wake-up, evolution and profile status of an owned unit.
#include "game/master/owned/MaterialStock.h"
#include "game/master/owned/Unit2.h"
#include "game/master/owned/UnitBook.h"
#include "game/master/profiles/UnitProfileMaster.h"
#include "game/master/units/UnitEvolveMaster.h"
#include "game/master/units/UnitMultiEvolveCompoundMaster.h"

#include <algorithm>

namespace korvan {

namespace {

int levelOf(const Unit2::Abilities& slots, const std::string& abilityId)
{
    const auto slot = std::ranges::find(slots, abilityId, &UnitAbility::getAbilityMasterId);
    // 0 stands for an ability not held yet, which makes level 1 its next step in
    // hasMaterialsForAWakeup.
    return slot == slots.end() ? 0 : (*slot)->getLevel();
}

bool isBookedAs(const std::string& unitMasterId, UnitBook::STATUS status)
{
    // A unit without an entry matches no status, not even NOT_GAINED.
    const auto entry = UnitBook::get(unitMasterId);
    return entry && entry->getStatus() == status;
}

// The walk along the evolutions ends at a form without a profile.
bool isGainedInAnyForm(std::string unitMasterId)
{
    // Ids already seen end the walk, so evolutions that lead back to an earlier form can't loop
    // forever.
    std::set<std::string> visited;
    while (UnitProfileMaster::get(unitMasterId, false) && visited.insert(unitMasterId).second) {
        // The walk goes only forward: owning a later form marks the earlier ones as gained, but
        // not the other way round.
        if (isBookedAs(unitMasterId, UnitBook::GAINED))
            return true;

        const auto evolution = UnitEvolveMaster::get(unitMasterId);
        if (!evolution)
            break;
        unitMasterId = evolution->getAfterUnitMasterID();
    }
    return false;
}

}

void Unit2::calcCanWakeupAbility(const MaterialStock& stock)
{
    wakeupIsAtHand = hasMaterialsForAWakeup(stock);
    // The transformed form is tried only when this one has nothing to wake up. A unit that is
    // itself a transformed form stops here, so the check goes one transformation deep at most.
    if (wakeupIsAtHand || !transformation || beforeTransformationUnit)
        return;

    // createAfterTransformationUnit takes a shared pointer, which `this` can't supply, so a copy
    // stands in for the unit.
    const auto form = createAfterTransformationUnit(std::make_shared<Unit2>(*this));
    wakeupIsAtHand = form && form->hasMaterialsForAWakeup(stock);
}

bool Unit2::hasMaterialsForAWakeup(const MaterialStock& stock) const
{
    // One ability that can take its next step is enough.
    return std::ranges::any_of(master().getAbilityMasterList(), [&](const auto& ability) {
        const int held = levelOf(abilities, ability->getID());
        const auto steps = ability->getAbilityWakeupMaster();
        // Held at 2 of 5, step 3 is looked up; held at 5 of 5, there is no next step and the
        // wake-up table isn't touched. An ability that isn't held starts at step 1.
        const auto* next = held == ability->getMaxLevel() ? nullptr : steps->findLevel(held + 1);
        if (!next)
            return false;

        const auto materials = next->getMaterialUnitMasterIdList();
        // A step that lists no materials doesn't count as being at hand.
        return !materials.empty() && stock.hasAll(materials, *this);
    });
}

void Unit2::calcCanMultiEvolve(const MaterialStock& stock)
{
    // Cleared first, so that the early return doesn't leave an old result behind.
    multiEvolutionIsAtHand = false;
    // isLevelMax measures against the max level at limit break rank 0, so no limit break is needed
    // for this.
    const auto compound = isLevelMax() ? getMultiEvolveCompoundMaster() : nullptr;
    if (!compound)
        return;

    // Only the first choice decides.
    const auto choices = compound->getAvailableUnitMultiEvolveMasterList();
    multiEvolutionIsAtHand = !choices.empty() && stock.hasAll(choices.front()->getMaterialUnitMasterIDList(), *this);
}

std::shared_ptr<UnitEvolveMaster> Unit2::getEvolveMaster() const
{
    return UnitEvolveMaster::get(unitMasterId);
}

std::shared_ptr<UnitMultiEvolveMaster> Unit2::getMultiEvolveMaster() const
{
    return UnitMultiEvolveMaster::get(unitMasterId);
}

std::shared_ptr<UnitMultiEvolveCompoundMaster> Unit2::getMultiEvolveCompoundMaster() const
{
    return UnitMultiEvolveCompoundMaster::get(unitMasterId);
}

bool Unit2::hasAvailableEvolutionTable() const
{
    const auto evolution = getEvolveMaster();
    // Both the evolution and the unit it leads to must exist before canBecome is asked.
    const auto result = evolution ? evolution->getAfterUnitMaster() : nullptr;
    return result && result->canBecome();
}

bool Unit2::hasAvailableMultiEvolveCompoundTable() const
{
    const auto compound = getMultiEvolveCompoundMaster();
    return compound && compound->hasAvailableEvolution();
}

Unit2::Units Unit2::getEvolveMaterials(const std::vector<std::string>& unitMasterIds, const MaterialStock& stock) const
{
    return stock.choose(unitMasterIds, *this);
}

Unit2::Units Unit2::getMultiEvolveMaterials(
    const std::shared_ptr<UnitMultiEvolveMaster>& evolution, const MaterialStock& stock) const
{
    // `evolution` must not be null; it comes from the caller rather than from this unit's own
    // kind.
    return stock.choose(evolution->getMaterialUnitMasterIDList(), *this);
}

Unit2::Units Unit2::getEvolveMaterialsFromUserData() const
{
    const auto evolution = getEvolveMaster();
    // This one draws on the player's stock instead of one passed in. Without an evolution the list
    // is empty, while a material that is lacking shows as a null entry.
    return evolution ? MaterialStock::ofPlayer().choose(evolution->getMaterialUnitMasterIDList(), *this) : Units();
}

Unit2::GAINED_PROFILE_STATUS Unit2::getGainedProfileStatus() const
{
    // The value stays empty while there is no profile, which is why the next call works it out
    // again. Callers then see NOT_GAINED.
    if (!profileStatus)
        calcIsGainedProfileStatus();
    return profileStatus.value_or(NOT_GAINED);
}

// Writes the mutable cache, so it can also refresh a status worked out earlier. The order of the
// tests sets the rank: gained in this or a later form wins, then an entry of any status for this
// kind or a NOT_GAINED entry for its flip unit makes it SEEN.
void Unit2::calcIsGainedProfileStatus() const
{
    const auto profile = UnitProfileMaster::get(unitMasterId, false);
    if (!profile)
        profileStatus.reset();
    else if (isGainedInAnyForm(unitMasterId))
        profileStatus = GAINED;
    else if (UnitBook::get(unitMasterId) || isBookedAs(profile->getFlipUnitMasterId(), UnitBook::NOT_GAINED))
        profileStatus = SEEN;
    else
        profileStatus = NOT_GAINED;
}

}
