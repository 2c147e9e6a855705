/*
 * Sorts units and artifacts by turning each one into an array of numbers, compared from the first
 * on. The first number comes from the chosen sort type, through getOrder, getProfileOrder or
 * getArtifactOrder; getKeys negates it, so that the highest comes first, and appends the
 * tie-breakers. sortByKeys joins these steps for all three overloads and turns the finished list
 * round if asked.
 */
#include "game/ui/unitbox/UnitSort.h"

#include "game/base/leadingNumber.h"
#include "game/base/sortByKey.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/RaceMaster.h"
#include "game/userdata/units/Artifact.h"

#include <algorithm>
#include <array>
#include <limits>
#include <map>

namespace korvan {

namespace {

// The lowest int, so that whatever has no skill comes after everything that has one.
constexpr int WITHOUT_SKILL = std::numeric_limits<int>::min();

// Negated because high keys come first: the ids "3" and "12" give -3 and -12, which puts skill 3
// ahead.
int getSkillOrder(const std::string& skillMasterId)
{
    return skillMasterId.empty() ? WITHOUT_SKILL : -leadingNumber(skillMasterId);
}

int getRaceOrder(const std::string& raceId)
{
    return RaceMaster::get(raceId)->getOrder();
}

std::string getFirstRace(const Artifact& artifact)
{
    return artifact.getRaceMasterIds().empty() ? "" : artifact.getRaceMasterIds().front();
}

// Element and race are negated to run upwards from their lowest number. A type that isn't a matter
// of the master gives 0 for every unit, which leaves the order to the tie-breakers.
int getMasterOrder(const UnitMaster& master, UnitBoxSortType type)
{
    switch (type) {
    case UnitBoxSortType::ELEMENT: return -static_cast<int>(master.getElement());
    case UnitBoxSortType::RARITY: return master.getRarity();
    case UnitBoxSortType::COST: return master.getCost();
    case UnitBoxSortType::RACE: return -getRaceOrder(master.getRaceMasterId());
    case UnitBoxSortType::SKILL: return getSkillOrder(master.getSkillMasterId());
    default: return 0;
    }
}

// The race orders of one sort, each looked up once.
class RaceOrders {
public:
    int get(const std::string& raceId)
    {
        // try_emplace adds a 0 for an unknown race and says so in isNew. Only then is the real
        // order looked up and written over it.
        auto [found, isNew] = orders.try_emplace(raceId);
        if (isNew)
            found->second = getRaceOrder(raceId);
        return found->second;
    }

private:
    std::map<std::string, int> orders;
};

// What an element is compared by, from the first on; the lowest comes first.
using Keys = std::array<int64_t, 7>;

// Sorted by level, units of 50 and 70 start with -50 and -70, so the 70 comes first. Ties go to
// the lower race order and master id, then to the higher level, skill level and id, and last to
// the earlier creation. The order is 64 bits wide, so even WITHOUT_SKILL can be negated without
// overflow.
Keys getKeys(int64_t order, const Unit2& unit, RaceOrders& races)
{
    const UnitMaster* master = unit.getUnitMaster().get();
    return { -order, races.get(master ? master->getRaceMasterId() : ""), leadingNumber(unit.getUnitMasterId()),
        -unit.getLevel(), -unit.getSkillLevel(), -leadingNumber<int64_t>(unit.getID()), unit.getCreatedAt() };
}

Keys getKeys(int64_t order, const Artifact& artifact, RaceOrders& races)
{
    // Only four of the seven keys are given. The others become 0 and so never decide between two
    // artifacts.
    return { -order, races.get(getFirstRace(artifact)), leadingNumber(artifact.getArtifactMasterId()),
        -leadingNumber<int64_t>(artifact.getID()) };
}

template <class Item, class GetOrder>
void sortByKeys(std::vector<Item>& items, bool inReverse, GetOrder getOrder)
{
    RaceOrders races;
    sortByKey(items, [&](const Item& item) { return getKeys(getOrder(item), *item, races); });
    // Reversing after the sort turns the tie-breakers round as well; negating the first key alone
    // would leave them as they were.
    if (inReverse)
        std::ranges::reverse(items);
}

}

void UnitSort::sort(std::vector<Unit>& units, UnitBoxSortType type, bool inReverse)
{
    sortByKeys(units, inReverse, [type](const Unit& unit) { return getOrder(type, unit); });
}

void UnitSort::sort(std::vector<Unit>& units, UnitProfileBoxSortType type, bool inReverse)
{
    sortByKeys(units, inReverse, [type](const Unit& unit) { return getProfileOrder(type, unit); });
}

void UnitSort::sort(std::vector<std::shared_ptr<Artifact>>& artifacts, UnitBoxSortType type, bool inReverse)
{
    sortByKeys(artifacts, inReverse, [type](const auto& artifact) { return getArtifactOrder(type, artifact); });
}

int64_t UnitSort::getOrder(UnitBoxSortType type, const Unit& unit)
{
    const UnitMaster* master = unit->getUnitMaster().get();
    switch (type) {
    case UnitBoxSortType::LEVEL: return unit->getLevel();
    case UnitBoxSortType::ATTACK: return unit->getAttack();
    case UnitBoxSortType::HEAL: return unit->getHeal();
    // The lowest id comes first here, as -5 is above -9. The tie-breaker in getKeys goes the other
    // way.
    case UnitBoxSortType::ACQUIRE: return -leadingNumber<int64_t>(unit->getID());
    case UnitBoxSortType::SKILL_LEVEL: return master && master->getSkillMaster() ? unit->getSkillLevel() : 0;
    case UnitBoxSortType::HP: return unit->getMaxHp();
    case UnitBoxSortType::FAVORITE: return unit->getFavorite();
    default: return master ? getMasterOrder(*master, type) : 0;
    }
}

// Handles the two orders that only the profile book has and translates the others for getOrder. A
// type without a counterpart gives 0. The id isn't negated, so the highest one leads.
int64_t UnitSort::getProfileOrder(UnitProfileBoxSortType type, const Unit& unit)
{
    if (type == UnitProfileBoxSortType::ID)
        return leadingNumber(unit->getUnitMasterId());
    if (type == UnitProfileBoxSortType::GAINED)
        return unit->getGainedProfileStatus();
    auto shared = toUnitBoxSortType(type);
    return shared ? getOrder(*shared, unit) : 0;
}

int64_t UnitSort::getArtifactOrder(UnitBoxSortType type, const std::shared_ptr<Artifact>& artifact)
{
    switch (type) {
    case UnitBoxSortType::ATTACK: return artifact->getAttack();
    case UnitBoxSortType::HEAL: return artifact->getHeal();
    case UnitBoxSortType::ACQUIRE: return -leadingNumber<int64_t>(artifact->getID());
    case UnitBoxSortType::ELEMENT: return -static_cast<int>(artifact->getElement());
    case UnitBoxSortType::HP: return artifact->getMaxHp();
    case UnitBoxSortType::RARITY: return artifact->getRarity();
    case UnitBoxSortType::FAVORITE: return artifact->getFavorite();
    case UnitBoxSortType::RACE: return -getRaceOrder(getFirstRace(*artifact));
    case UnitBoxSortType::SKILL: return getSkillOrder(artifact->getSkillMasterId());
    // Level, skill level and cost end here, so artifacts sorted by them follow the tie-breakers
    // alone.
    default: return 0;
    }
}

}
