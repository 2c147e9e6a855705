/*
 * Converts a deck rule's type text and integer values into the number and floats that callers use.
 */
#include "game/master/quests/access/DeckRuleMaster.h"

#include "game/base/leadingNumber.h"

namespace korvan {

int DeckRuleMaster::getDeckRuleTypeEnum() const
{
    return leadingNumber(getDeckRuleType());
}

std::vector<float> DeckRuleMaster::getDeckRuleValues() const
{
    const auto values = integers("deck_rule_values");
    // A float holds integers exactly only up to 16777216; larger values may be rounded.
    return { values.begin(), values.end() };
}

}
