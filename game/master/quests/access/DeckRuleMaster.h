#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// One restriction on the deck that enters a quest. What its type and values mean is up to the checker of decks.
class DeckRuleMaster : public JsonRow<DeckRuleMaster, MasterTypes::TYPE_DECK_RULE, UnknownId::NONE> {
public:
    using JsonRow::JsonRow;

    std::string getId() const { return text("id"); }
    std::string getDeckRuleType() const { return text("deck_rule_type"); }
    std::vector<std::string> getDeckRuleStringValues() const { return texts("deck_rule_string_values", ONLY_TEXTS); }
    std::string getDescription() const { return text("description"); }
    std::string getHelpPath() const { return text("help_path"); }
    int getDeckRuleTypeEnum() const; // the number that the type spells
    std::vector<float> getDeckRuleValues() const; // written as integers
};

}
