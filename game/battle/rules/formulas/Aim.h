#pragma once

#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeUnit.h"

#include <algorithm>

namespace korvan {

template <class Item>
bool isAmong(const Item& item, const std::vector<Item>& list)
{
    return std::ranges::find(list, item) != list.end();
}

template <class Item>
bool isAnyAmong(const std::vector<Item>& items, const std::vector<Item>& list)
{
    return std::ranges::find_first_of(items, list) != items.end();
}

// Whom a leader skill, a buff or a bike part aims at: whoever has one of its elements or one of its races. Rainbow, or
// no element and no race at all, means everybody.
struct Aim {
    const std::vector<Element>& elements;
    const std::vector<std::string>& raceIds;

    bool isOpen() const { return elements.empty() && raceIds.empty(); }

    bool reaches(Element element, const std::vector<Element>& subElements, const std::vector<std::string>& races) const
    {
        return isOpen() || isAmong(element, elements) || isAmong(Element::RAINBOW, elements)
            || isAnyAmong(subElements, elements) || isAnyAmong(races, raceIds);
    }

    bool reaches(const BikeUnit& unit) const
    {
        return reaches(unit.getElement(), unit.getSubElements(), unit.getRaceMasterIdList());
    }

    bool reaches(const BikeEnemy& enemy) const { return reaches(enemy.getElement(), {}, enemy.getRaceMasterIdList()); }

    // The same, but the rainbow stands for nothing but itself.
    bool names(const BikeEnemy& enemy) const
    {
        return isOpen() || isAmong(enemy.getElement(), elements) || isAmong(enemy.getRaceMasterId(), raceIds);
    }
};

inline Aim aimOf(const BikeBuff& buff)
{
    return { buff.getTargetElementList(), buff.getRaceMasterIdList() };
}

// An artifact, which has no unit, gets only the buffs that name no target.
inline bool appliesTo(const BikeUnit* unit, const BikeBuff& buff)
{
    return unit ? aimOf(buff).reaches(*unit) : aimOf(buff).isOpen();
}

}
