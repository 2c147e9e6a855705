/*
 * Sorts friends and supporters through one template, which is told how to find the unit that
 * counts. Each lender gets a key made of a negated number and a name, so the highest number comes
 * first and equal ones stand by name.
 */
#include "game/screens/social/FriendSort.h"

#include "game/base/leadingNumber.h"
#include "game/base/sortByKey.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/unitbox/UnitSort.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/quests/QuestSupporter.h"

#include <algorithm>

namespace korvan {

namespace {

using Unit = std::shared_ptr<Unit2>;

// A unit that the tables don't know counts as skill 0.
int getSkillNumber(const Unit2& unit)
{
    return unit.getUnitMaster() ? leadingNumber(unit.getUnitMaster()->getSkillMasterId()) : 0;
}

// The highest comes first.
int64_t getOrder(FriendBoxSortType type, const auto& lender, const Unit& unit)
{
    switch (type) {
    case FriendBoxSortType::FAVORITE: return lender.isFavorite();
    case FriendBoxSortType::PLAY: return lender.getLastAccessedAt();
    // The same number for all leaves the decision to the name in the key.
    case FriendBoxSortType::REG: return 0;
    case FriendBoxSortType::RANK: return lender.getLevel();
    // Negated here and again in the key, so the lowest skill number leads: 3 and 8 become -3 and
    // -8, then 3 and 8.
    case FriendBoxSortType::SKILL: return -getSkillNumber(*unit);
    // The optional holds a value here: the cases above take the orders without a unit counterpart,
    // and sortLenders keeps unknown numbers out.
    default: return UnitSort::getOrder(*toUnitBoxSortType(type), unit);
    }
}

template <class Lender>
void sortLenders(std::vector<std::shared_ptr<Lender>>& lenders, FriendBoxSortType type, bool inReverse, auto getUnit)
{
    const auto getKey = [&](const std::shared_ptr<Lender>& lender) {
        return std::pair(-getOrder(type, *lender, getUnit(*lender)), lender->getName());
    };
    if (getSortTypeName(type))
        sortByKey(lenders, getKey);
    // Turns the names of equal ones round too, which a key with the opposite sign would not do.
    if (inReverse)
        std::ranges::reverse(lenders);
}

}

void FriendSort::sort(std::vector<std::shared_ptr<Friend>>& friends, FriendBoxSortType type, bool inReverse)
{
    sortLenders(friends, type, inReverse, [](const Friend& each) { return each.getLeaderUnit(); });
}

void FriendSort::sort(std::vector<std::shared_ptr<QuestSupporter>>& supporters, RentalUnitType slot,
    FriendBoxSortType type, bool inReverse)
{
    sortLenders(supporters, type, inReverse, [slot](const QuestSupporter& each) { return each.getRentalUnit(slot); });
    // Has to follow the reversal, which would otherwise put the strong ones last. Being stable, it
    // keeps the sorted order within both groups.
    std::ranges::stable_partition(supporters, [](const auto& each) { return each->isStrongSupporter(); });
}

}
