/*
 * Joins a recorded party with the totals of its deck, both read from the same JSON object.
 */
#pragma once

#include "game/userdata/decks/RecordedParty.h"

namespace korvan {

// The deck with which one side has ridden a duel, and its totals.
class DeathPartyUnits : public RecordedParty {
public:
    // The base reads the party out at once, while the totals are looked up through fields at each
    // call.
    explicit DeathPartyUnits(json_t* deck)
        : RecordedParty(JsonFields(deck))
        , fields(deck)
    {
    }

    int getCost() const { return fields.integer("cost"); }
    int getTotalHp() const { return fields.integer("total_hp"); }
    int getHeal() const { return fields.integer("heal"); }
    int getAttackFire() const { return fields.integer("attack_fire"); }
    int getAttackWater() const { return fields.integer("attack_water"); }
    int getAttackForest() const { return fields.integer("attack_forest"); }
    int getAttackLight() const { return fields.integer("attack_light"); }
    int getAttackDark() const { return fields.integer("attack_dark"); }

private:
    JsonFields fields;
};

}
