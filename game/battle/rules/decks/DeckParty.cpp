/*
 * Gathers units, artifacts and leader skill components once, in the constructor, and computes each
 * total from those same lists. Heal and attack go unit by unit: the stat with its artifacts, times
 * the leader skill ratio, added to a running total.
 */
#include "game/battle/rules/decks/DeckParty.h"

#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/formulas/partyStat.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

namespace {

using Formulas = BikeDamageCalculator;

void addAndCut(int& total, float amount)
{
    // The total is whole again after each unit, so summing the floats first and converting once
    // could give another result.
    total = saturatingInt(static_cast<float>(total) + amount);
}

}

DeckParty::DeckParty(const Deck& deck, const DeckInfoUtil::Scenario& scenario, const DeckInfoUtil::Quest& quest,
    const DeckInfoUtil::Helper& supporter)
    : units(DeckInfoUtil::getBikeUnits(&deck, quest, supporter))
    , afs(DeckInfoUtil::getUserBikeArtifacts(deck))
    , components(DeckInfoUtil::getBikeLeaderSkillComponentList(units, scenario, quest, supporter))
{
}

int DeckParty::getMaxHp() const
{
    return Formulas::calcMaxHp(units, afs, components);
}

int DeckParty::getHeal() const
{
    const int maxHp = getMaxHp();
    const PartyStanding unhurt{ maxHp, static_cast<float>(maxHp) };

    int gain = 0;
    int loss = 0;
    for (const auto& unit : units) {
        // A negative heal is kept apart because the leader skills' ratio must not enlarge it. With
        // heals of 100 and -30 and a ratio of 2 the party heals 170, not 140.
        const float heal = partyStat(*unit, &Unit2::getHeal, afs, &Artifact::getHeal);
        if (heal > 0)
            addAndCut(gain, Formulas::calcLeaderSkillBuffHealRatio(unit, components, unhurt) * heal);
        else
            addAndCut(loss, heal);
    }
    return std::max(gain + loss, 0);
}

int DeckParty::getAttack() const
{
    int total = 0;
    for (const auto& unit : units) {
        const float attack = partyStat(*unit, &Unit2::getAttack, afs, &Artifact::getAttack);
        addAndCut(total, DeckInfoUtil::getAttackRatio(units, unit, components) * attack);
    }
    return total;
}

}
