/*
 * Removes the friends or supporters who don't fit the chosen types, in place and without changing
 * the order of the rest. Both filters turn the types into one Choice, which looks at the unit and
 * at the favourite mark. Supporters must first lend a known unit that the quest's rules allow, and
 * strong ones are not spared that part.
 */
#include "game/screens/social/FriendFilter.h"

#include "game/battle/rules/decks/CyclicDeckRuleChecker.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/unitbox/UnitCriteria.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/quests/QuestSupporter.h"

#include <algorithm>

namespace korvan {

namespace {

using Race = UnitCriteria::Race;
using Rarity = UnitCriteria::Rarity;

// Being a favourite is up to the friend, not to the unit.
bool acceptAny(const Unit2&)
{
    return true;
}

// In the order of the enumeration.
const UnitCriteria::Criterion CRITERIA[] = {
    acceptAny, //
    Element::FIRE, Element::WATER, Element::FOREST, Element::LIGHT, Element::DARK, //
    Rarity{ 6 }, Rarity{ 5 }, Rarity{ 4 }, Rarity{ 3 }, Rarity{ 2 }, Rarity{ 1 }, //
    Race{ "2" }, Race{ "3" }, Race{ "4" }, Race{ "5" }, Race{ "6" }, Race{ "7" }, //
    Rarity{ 7 }, //
};

// The player's choice, for friends and supporters alike.
class Choice {
public:
    // FAVORITE selects a row that accepts every unit, so the mark is kept apart in onlyFavorites.
    // With { FAVORITE, RARE5 } a lender needs both the mark and a unit of rarity 5.
    explicit Choice(const FriendFilter::Types& types)
        : criteria(UnitCriteria::select(CRITERIA, types))
        , onlyFavorites(std::ranges::count(types, FriendBoxFilterType::FAVORITE) > 0)
    {
    }

    bool accepts(const auto& lender, const Unit2& unit) const
    {
        return (!onlyFavorites || lender.isFavorite()) && criteria.accept(unit);
    }

private:
    UnitCriteria criteria;
    bool onlyFavorites;
};

}

void FriendFilter::filter(std::vector<std::shared_ptr<Friend>>& friends, const Types& types)
{
    const Choice choice(types);
    // Each friend must have a leader unit, since it is dereferenced here.
    std::erase_if(friends, [&](const auto& each) { return !choice.accepts(*each, *each->getLeaderUnit()); });
}

void FriendFilter::filter(std::vector<Supporter>& supporters, const Types& types, RentalUnitType slot,
    const DeckInfoUtil::Quest& quest, const DeckInfoUtil::Scenario& scenario)
{
    const Choice choice(types);
    const CyclicDeckRuleChecker checker(scenario, quest, nullptr);
    const auto rules = checker.getRules();
    std::erase_if(supporters, [&](const Supporter& each) {
        const auto unit = each->getRentalUnit(slot);
        const auto allowsUnit = [&](const auto& rule) { return checker.allowsLentUnit(*rule, unit, each); };
        // The order of the tests matters: a missing unit ends the expression before anything reads
        // it. Being strong skips only the last test, the player's own choice.
        return !unit || !unit->getUnitMaster() || !std::ranges::all_of(rules, allowsUnit)
            || !(each->isStrongSupporter() || choice.accepts(*each, *unit));
    });
}

}
