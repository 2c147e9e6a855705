#include "game/master/quests/access/DeckRuleMaster.h"

#include <algorithm>
#include <climits>
#include <cstdlib>

namespace korvan {

int DeckRuleMaster::getDeckRuleTypeEnum() const
{
    return static_cast<int>(
        std::clamp<long long>(std::strtoll(getDeckRuleType().c_str(), nullptr, 10), INT_MIN, INT_MAX));
}

std::vector<float> DeckRuleMaster::getDeckRuleValues() const
{
    const auto values = integers("deck_rule_values");
    return { values.begin(), values.end() };
}

}
