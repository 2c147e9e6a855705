/*
 * Decides whom a leader skill applies to and whether its trigger condition is met. Targeting goes
 * through an Aim built from the master row.
 */
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"

#include "game/battle/rules/formulas/Aim.h"

namespace korvan {

namespace {

Aim aimOf(const LeaderSkillComponentMaster& row)
{
    return { row.getTargetElementList(), row.getTargetRaceIdList() };
}

}

bool BikeLeaderSkillComponent::targets(
    Element element, const std::vector<Element>& subElements, const std::vector<std::string>& raceIds) const
{
    return aimOf(*master).reaches(element, subElements, raceIds);
}

bool BikeLeaderSkillComponent::targets(const std::shared_ptr<BikeUnit>& unit) const
{
    return aimOf(*master).reaches(*unit);
}

bool BikeLeaderSkillComponent::targets(const std::shared_ptr<BikeEnemy>& enemy) const
{
    return aimOf(*master).reaches(*enemy);
}

bool BikeLeaderSkillComponent::isTriggered(int maxHp, int hp, int chain, int combo) const
{
    const float least = master->getTriggerMin();
    const float most = master->getTriggerMax();
    // Both bounds are inclusive: 3 to 5 accepts 3, 4 and 5.
    auto isWithin = [&](int count) { return saturatingInt(least) <= count && count <= saturatingInt(most); };

    switch (master->getTriggerType()) {
    case LeaderSkillTriggerType::NONE: return true;
    case LeaderSkillTriggerType::CHAIN:
    case LeaderSkillTriggerType::NO_CHAIN: return isWithin(chain);
    case LeaderSkillTriggerType::COMBO: return isWithin(combo);
    case LeaderSkillTriggerType::HP: {
        // HP above the maximum counts as 100 percent, and a maximum of 0 is divided by as 1. 50 of
        // 200 HP gives 25, compared with the unrounded bounds.
        const float percent = static_cast<float>(std::min(hp, maxHp)) * 100 / std::max(maxHp, 1);
        return least <= percent && percent <= most;
    }
    }
    // An unlisted trigger type doesn't trigger.
    return false;
}

}
