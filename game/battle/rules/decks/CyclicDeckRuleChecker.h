#pragma once

#include "game/battle/rules/decks/DeckInfoUtil.h"

namespace korvan {

class DeckRuleMaster;
class DeckRuleView;
class Unit2;

// Says whether a deck may enter a quest, and marks what stands in the way. The supporter's unit counts as one of the
// party. A rule of an unknown type is always broken; one that lacks its number is skipped.
class CyclicDeckRuleChecker {
public:
    using Rule = std::shared_ptr<DeckRuleMaster>;

    CyclicDeckRuleChecker(DeckInfoUtil::Scenario scenario, DeckInfoUtil::Quest quest, DeckInfoUtil::Helper supporter)
        : scenario(std::move(scenario))
        , quest(std::move(quest))
        , supporter(std::move(supporter))
    {
    }
    static std::shared_ptr<CyclicDeckRuleChecker> create(
        DeckInfoUtil::Scenario scenario, DeckInfoUtil::Quest quest, DeckInfoUtil::Helper supporter)
    {
        return std::make_shared<CyclicDeckRuleChecker>(std::move(scenario), std::move(quest), std::move(supporter));
    }

    const DeckInfoUtil::Scenario& getScenario() const { return scenario; }
    const DeckInfoUtil::Quest& getQuest() const { return quest; }
    const DeckInfoUtil::Helper& getSupporter() const { return supporter; }

    bool isExistDeckRule() const;
    // The quest's one rule, or those of its compound rule.
    std::vector<Rule> getRules() const;

    // For a deck of the player's box, against the quest's rules or else the one given. Marks are only ever switched
    // on, and units for which the view has no node aren't tested one by one.
    bool processCheckAndUpdateView(int deckIndex, DeckRuleView* view, const Rule& rule = nullptr) const;

    // False only for a rule about single units that this one breaks.
    static bool allowsUnit(const DeckRuleMaster& rule, const Unit2& unit);

private:
    DeckInfoUtil::Scenario scenario;
    DeckInfoUtil::Quest quest;
    DeckInfoUtil::Helper supporter;
};

}
