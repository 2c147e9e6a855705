/*
 * Sums up a deck for a duel's record: the party's own description, with cost, HP, heal and attack
 * added over its members. A member's stats come from its level on the curve of its kind, raised by
 * what its abilities add. Attack is summed by element, the other figures for the whole deck.
 */
#include "server/game/duels/DuelDeck.h"

#include "game/master/elements/ElementUtil.h"
#include "game/master/units/StatCurve.h"
#include "server/game/goods/Units.h"
#include "server/game/goods/findEffects.h"
#include "server/game/quests/RiddenDecks.h"

namespace server {

namespace {

// With what the member's abilities add, as the device shows it.
int getStat(const Call& call, const Row& member, const std::string& stat, std::string_view bonus)
{
    const Row kind = call.tables.find("unit", member.text(unit::MASTER_ID));
    korvan::StatCurve curve{ kind.integer("max_level"), kind.integer("min_level_" + stat),
        kind.integer("max_level_" + stat) };
    for (const Row& step : call.tables.find("limitbreak_unit_stat", kind.text("id")).list("steps"))
        curve.atTopOfRank.push_back(step.integer(stat));
    auto value = static_cast<float>(curve.at(member.integer(unit::LEVEL)));
    for (const Row& effect : findEffects(call.tables, member, kind, bonus))
        value += effect.real("value");
    // The value stays a float until here, so that fractions of several effects add up before the
    // cut: 100 with two effects of 0.5 gives 101.
    return static_cast<int>(value);
}

void add(const Row& totals, const std::string& key, int amount)
{
    // A missing key reads as 0, so the first member of an element starts that element's sum.
    totals.set(key, totals.integer(key) + amount);
}

}

Row describeDuelDeck(const Call& call, const Player& owner, const Row& deck)
{
    const Row described = describeParty(owner, deck);
    for (const Row& member : getMembers(owner, deck)) {
        const Row kind = call.tables.find("unit", member.text(unit::MASTER_ID));
        const std::string element = korvan::ElementUtil::getStringFromElement(getElement(kind));
        add(described, "cost", kind.integer("cost"));
        add(described, "total_hp", getStat(call, member, "hp", "buff_max_hp"));
        add(described, "heal", getStat(call, member, "heal", "buff_heal"));
        add(described, "attack_" + element, getStat(call, member, "attack", "buff_attack"));
    }
    return described;
}

}
