#pragma once

#include "game/battle/rules/decks/DeckInfoUtil.h"
#include "game/screens/social/FriendBoxFilterType.h"

#include <memory>
#include <vector>

namespace korvan {

class Friend;
class Unit2;

// Narrows a list of friends or supporters down to those that the player wants to see. Of the types of one group
// (element, rarity, race) a unit must pass any, and of the groups each. Unknown types change nothing.
class FriendFilter {
public:
    using Types = std::vector<FriendBoxFilterType>;
    using Supporter = DeckInfoUtil::Helper;

    // By their leaders.
    static void filter(std::vector<std::shared_ptr<Friend>>& friends, const Types& types);

    // By the units that they lend in a slot. Whoever lends none that the tables know goes, and so does a unit that
    // the quest's rules keep out. Strong supporters pass all types.
    static void filter(std::vector<Supporter>& supporters, const Types& types, RentalUnitType slot,
        const DeckInfoUtil::Quest& quest, const DeckInfoUtil::Scenario& scenario);
};

}
