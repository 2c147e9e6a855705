#pragma once

#include "game/battle/rules/decks/DeckInfoUtil.h"

namespace korvan {

// A deck, its supporter and their leader skills as a run would begin with them: full HP, no chain, no buffs.
struct DeckParty {
    DeckParty(const Deck& deck, const DeckInfoUtil::Scenario& scenario, const DeckInfoUtil::Quest& quest,
        const DeckInfoUtil::Helper& supporter);

    int getMaxHp() const;
    int getHeal() const;
    int getAttack() const;
    int getCost() const { return DeckInfoUtil::getTotalCostByBikeUnits(units); }

    BikeUnits units;
    BikeAfs afs;
    BikeLeaderSkillComponents components;
};

}
