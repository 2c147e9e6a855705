#pragma once

#include "game/battle/rules/decks/DeckInfoUtil.h"

#include <set>

namespace korvan {

class Artifact;
class DeckRuleMaster;
class DeckRuleView;
class Unit2;
struct DeckParty;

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

    // For a ride in a room, where nobody lends a unit: a rule about the lent one has nothing to say there.
    bool allowsInRoom(int deckIndex) const;

    // Of the candidates for a slot, those that break a rule in it whatever else the player may change. A rule that
    // others of the party could still satisfy is left to the check of the whole deck.
    using Ids = std::set<std::string>;
    Ids findUnfitUnits(Deck deck, int slot, const std::vector<std::shared_ptr<Unit2>>& candidates) const;
    // Those that lift the party over a ceiling of HP or of heal.
    Ids findUnfitArtifacts(Deck deck, int slot, const std::vector<std::shared_ptr<Artifact>>& candidates) const;

    // False only for a rule about single units that this one breaks.
    static bool allowsUnit(const DeckRuleMaster& rule, const Unit2& unit);
    // The same for a unit that `lender` offers, which must leave room under the ceilings of the party.
    bool allowsLentUnit(
        const DeckRuleMaster& rule, const std::shared_ptr<Unit2>& unit, const DeckInfoUtil::Helper& lender) const;

private:
    DeckParty getParty(const Deck& deck) const;

    DeckInfoUtil::Scenario scenario;
    DeckInfoUtil::Quest quest;
    DeckInfoUtil::Helper supporter;
};

}
