#pragma once

#include "game/master/quests/access/DeckRuleMaster.h"

namespace korvan {

class QuestMaster;

// What a quest asks of the deck that enters it: its one rule, or else those of its compound rule.
struct DeckRules {
    bool exist = false;
    std::vector<std::shared_ptr<DeckRuleMaster>> rules;
    std::string description;
    std::string helpPath;

    static DeckRules of(const QuestMaster& quest);
};

}
