/*
 * Holds the party's HP, chain and combo, and works out how far a combo may rise. The combo limit
 * comes from leader skills and buffs that start combos, and other buffs can then lift it. The
 * chain's record outlives the chain itself, which lets a recovery bring the chain back.
 */
#include "game/battle/rules/state/PartyVitals.h"

#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"

#include <cmath>
#include <optional>

namespace korvan {

namespace {

using enum SkillComponentType;

// The highest combo that leader skills and buffs allow; none when nothing has started combos.
std::optional<float> findComboLimit(const BikeLeaderSkillComponents& components, const BikeBuffs& buffs)
{
    std::optional<float> limit;
    // Place 2 needs at least four numbers and place 1 at least three; with fewer, the limit counts
    // as 0. From 1, 2, 30.7 and 5, place 2 gives 30. The highest of several limits stands.
    auto allow = [&](const std::vector<float>& numbers, size_t place) {
        // The limit is the last but one of its numbers.
        limit = std::max(limit.value_or(0), numbers.size() > place + 1 ? std::trunc(numbers[place]) : 0);
    };
    for (const auto& component : components) {
        if (component->getMaster()->getTriggerType() == LeaderSkillTriggerType::COMBO)
            allow(component->getMaster()->getSubValueList(), 2);
    }
    for (const auto& buff : buffs) {
        if (buff->is(BUFF_COMBO_START))
            allow(buff->getSubValueList(), 1);
    }
    return limit;
}

// Gives what this one buff would make of the limit; a buff of another kind leaves it as it is.
float raiseComboLimit(float limit, const BikeBuff& buff)
{
    switch (buff.getUnitSkillComponentType()) {
    case BUFF_COMBO_LIMIT_VALUE: return limit + buff.getValue();
    case BUFF_COMBO_LIMIT_RATIO: return limit * buff.getValue();
    case BUFF_COMBO_LIMIT_LOCK: return buff.getValue();
    default: return limit;
    }
}

}

bool PartyVitals::changeChain(int value)
{
    chain = value;
    // Compared before maxChain is raised, or no chain could ever be the longest. Equalling the
    // record gives false.
    const bool isLongest = chain > maxChain;
    maxChain = std::max(maxChain, chain);
    return isLongest;
}

MaxChainLimitType PartyVitals::getMaxChainLimitType() const
{
    if (maxChainLimitCount == NORMAL_CHAIN_LIMIT)
        return MaxChainLimitType::NORMAL;
    return maxChainLimitCount > NORMAL_CHAIN_LIMIT ? MaxChainLimitType::RAISED : MaxChainLimitType::LOWERED;
}

void PartyVitals::raiseCombo(const BikeLeaderSkillComponents& components, const BikeBuffs& buffs)
{
    const auto limit = findComboLimit(components, buffs);
    if (!limit)
        return;

    float highest = *limit;
    // Each buff works on the base limit, not on another's result: from 20, one of +5 and one of
    // 1.5 times give 25 and 30, so 30 counts. No buff brings it below the base.
    for (const auto& buff : buffs)
        highest = std::max(highest, raiseComboLimit(*limit, *buff));
    // One step for each call. A fractional limit lets the combo pass it once: at 2.5, a combo of 2
    // still becomes 3.
    if (highest > combo)
        ++combo;
}

void PartyVitals::recoverAll()
{
    hp = static_cast<float>(maxHp);
    // A longest chain of 120 under a limit of 100 comes back as 100; maxChain keeps its 120.
    chain = std::min(maxChainLimitCount, maxChain);
    combo = 0;
}

}
