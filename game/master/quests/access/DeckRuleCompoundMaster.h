/*
 * Holds the ids of several deck rules with one shared description and help path; DeckRules::of
 * resolves the ids and shows these texts in place of those of the single rules.
 */
#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// Several restrictions on a deck under one description.
class DeckRuleCompoundMaster
    : public JsonRow<DeckRuleCompoundMaster, MasterTypes::TYPE_DECK_RULE_COMPOUND, UnknownId::NONE> {
public:
    using JsonRow::JsonRow;

    std::string getId() const { return text("id"); }
    std::vector<std::string> getDeckRuleMasterIds() const { return texts("deck_rule_master_ids", ONLY_TEXTS); }
    std::string getDescription() const { return text("description"); }
    std::string getHelpPath() const { return text("help_path"); }
};

}
