#include "game/screens/social/FriendSort.h"

#include "game/app/unitbox/UnitSort.h"
#include "game/master/owned/Unit2.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/quests/QuestSupporter.h"

#include <algorithm>

namespace korvan {

namespace {

using Unit = std::shared_ptr<Unit2>;

int getSkillNumber(const Unit2& unit)
{
    return unit.getUnitMaster() ? std::atoi(unit.getUnitMaster()->getSkillMasterId().c_str()) : 0;
}

// The highest comes first.
int64_t getOrder(FriendBoxSortType type, const auto& lender, const Unit& unit)
{
    switch (type) {
    case FriendBoxSortType::FAVORITE: return lender.isFavorite();
    case FriendBoxSortType::PLAY: return lender.getLastAccessedAt();
    case FriendBoxSortType::REG: return 0;
    case FriendBoxSortType::RANK: return lender.getLevel();
    case FriendBoxSortType::SKILL: return -getSkillNumber(*unit);
    default: return UnitSort::getOrder(*toUnitBoxSortType(type), unit);
    }
}

// Works the keys out once for each lender, and not for each comparison.
template <class Lender>
void sortByKeys(std::vector<std::shared_ptr<Lender>>& lenders, FriendBoxSortType type, auto getUnit)
{
    using Key = std::pair<int64_t, std::string>;
    std::vector<std::pair<Key, std::shared_ptr<Lender>>> keyed;
    keyed.reserve(lenders.size());
    for (auto& lender : lenders) {
        Key key(-getOrder(type, *lender, getUnit(*lender)), lender->getName());
        keyed.emplace_back(std::move(key), std::move(lender));
    }
    std::ranges::stable_sort(keyed, std::less(), [](const auto& pair) -> const Key& { return pair.first; });
    std::ranges::transform(keyed, lenders.begin(), [](auto& pair) { return std::move(pair.second); });
}

template <class Lender>
void sortLenders(std::vector<std::shared_ptr<Lender>>& lenders, FriendBoxSortType type, bool inReverse, auto getUnit)
{
    if (getSortTypeName(type))
        sortByKeys(lenders, type, getUnit);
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
    std::ranges::stable_partition(supporters, [](const auto& each) { return each->isStrongSupporter(); });
}

}
