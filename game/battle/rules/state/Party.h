#pragma once

#include "game/battle/rules/state/PartyEffects.h"
#include "game/battle/rules/state/PartyVitals.h"
#include "game/battle/rules/state/RunParty.h"

namespace korvan {

// The party as a whole: who rides, how they fare and what lies on them, and the rules that take all of it together:
// what fills their HP, what the road takes of it, and what saves the last point.
class Party : public RunParty, public PartyVitals, public PartyEffects {
public:
    using Enemy = std::shared_ptr<BikeEnemy>;

    void takeStockOfParty(); // fills up its HP, and works out what else its members bring

    // How near the next attack a unit of that element is; for heal spheres, how much HP there is.
    float getSpherePercentageForElement(Element element) const;

    // What goes beyond the maximum counts at `overMaxRatio`. A party that is out isn't healed.
    void healPlayer(int amount, float overMaxRatio);
    void updateLeaderSkill();
    void updateAbility() { updateHpByRegenOnAbility(AbilityFunctionType::TIME_REGEN, 1); }
    void updateHpByRegenOnLeaderSkill(const std::shared_ptr<BikeLeaderSkillComponent>& component);
    void updateHpByRegenOnAbility(AbilityFunctionType type, int multiplier);
    void updateHpByRegenOnBikePartsSkill();
    void updateHpByRegenByMaxHpOnBikePartsSkill();

    int getLimitedMaxHp() const;
    void updateLimitedMaxHp(const std::shared_ptr<BikeBuff>& debuff);
    float calcMaxHpLimitBarValue() const;

    void dealsDamageBySphere(int count);

    void addBuff(const Buff& buff);
    void clearExpiredBikeBuffs();
    void eraseGenerateAf();

    // Whether a deadly hit leaves the party 1 HP. It uses up the rescue that it finds.
    bool remainLastLeaf(const Enemy& enemy, int chainCount);

protected:
    void regenerate(int amount);
    int calcTrapDamage(int base) const;
    void sufferTrap(int damage);
    int calcPoisonDamage(const BikeBuff& poison) const;

private:
    template <class Change>
    void changeBuffs(Change change);
};

}
