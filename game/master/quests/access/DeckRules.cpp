/*
 * Gathers a quest's deck restrictions into one value, whether they come from a single rule or a
 * compound one.
 */
#include "game/master/quests/access/DeckRules.h"

#include "game/master/quests/QuestMaster.h"

namespace korvan {

DeckRules DeckRules::of(const QuestMaster& quest)
{
    if (const auto rule = quest.getDeckRuleMaster())
        return { true, { rule }, rule->getDescription(), rule->getHelpPath() };
    if (const auto compound = quest.getDeckRuleCompoundMaster())
        return { true, getExisting<DeckRuleMaster>(compound->getDeckRuleMasterIds()), compound->getDescription(),
            compound->getHelpPath() };
    // Every field keeps its default, so exist is false.
    return {};
}

}
