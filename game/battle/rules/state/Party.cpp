/*
 * Works out the party's HP and what protects it: the starting values, heals, limits, trap and
 * poison damage, and last leaves. State is read and written through getters and setters, never
 * through fields. The heals of leader skills, abilities and parts run through regenerate into
 * healPlayer, which alone decides how far HP may rise, while damage is written with setHp
 * directly. Adding and expiring buffs both pass through changeBuffs, so that lent artifacts leave
 * with their last buff. takeStockOfParty sets the counts and limits that the other methods then
 * use up.
 */
#include "game/battle/rules/state/Party.h"

#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/formulas/BikeSphereCalculator.h"
#include "game/battle/rules/formulas/runRules.h"
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"

namespace korvan {

namespace {

using Spheres = BikeSphereCalculator;

// Of the active skills of the bike's parts, each value times `factor` and then cut to a whole number.
int sumPartsValues(BikePartsSkillType type, float factor)
{
    // The factor goes in before the cut, so 0.25 of 1001 counts as 250. Adding in double leaves
    // room for many large values until saturatingInt brings the sum back into range.
    double sum = 0;
    for (const auto& part : runRules::getActivePartsSkills(type))
        sum += saturatingInt(factor * part->getBikePartsSkillMaster()->getValue());
    return saturatingInt(sum);
}

}

// The maximum HP comes from the units, artifacts and leader skills, so these must be in place
// before the call. HP is then filled from that maximum, which is why it is set first, and any
// earlier limit on it is lifted.
void Party::takeStockOfParty()
{
    setBikePartsSkillList({});
    calcSphereStrengths();
    setMaxHp(BikeDamageCalculator::calcMaxHp(getUnits(), getAfs(), getLeaderSkillComponentList()));
    setHp(static_cast<float>(getMaxHp()));
    setMaxHpLimitedAmount(0);
    setLastLeafCount(calcLastLeafCount());
    setLastLeafCountSupporter(calcLastLeafCountSupporter());
    setChainGuardCount(calcChainGuardCount());
}

float Party::getSpherePercentageForElement(Element element) const
{
    // Healing has no gauge of its own, so its share is that of the HP, at most 1.
    if (element == Element::HEAL)
        return std::min(getHp() / std::max(getMaxHp(), 1), 1.f);

    float fullest = 0;
    for (const Unit& unit : getUnits()) {
        const int size = unit->getUnit()->getUnitMaster()->getAgility();
        if (size > 0 && (unit->getElement() == element || unit->getAgilityByElement(element) > 0))
            fullest = std::max(fullest, unit->getActionGaugeValue() / size);
    }
    return fullest;
}

// Heals a party that still has a whole point of HP, and ignores negative amounts. The ratio says
// how much of a heal beyond the maximum is kept: at 1900 of 2000, a heal of 300 with a ratio of
// 0.5 gives 2000 + 200 * 0.5 = 2100.
void Party::healPlayer(int amount, float overMaxRatio)
{
    const int64_t current = saturatingInt(getHp());
    if (amount < 0 || current < 1)
        return;

    const int64_t healed = current + amount;
    if (overMaxRatio <= 0) {
        // With a maximum of 2000 limited by 500, a heal of 300 takes 1400 to 1500 and no further.
        // HP of 1800 stays where it is.
        if (current <= getLimitedMaxHp())
            setHp(static_cast<float>(std::min<int64_t>(healed, getLimitedMaxHp())));
    } else if (current >= getMaxHp()) {
        setHp(getHp() + amount * overMaxRatio);
    } else if (healed <= getMaxHp()) {
        setHp(static_cast<float>(healed));
    } else {
        setHp(getMaxHp() + (healed - getMaxHp()) * overMaxRatio);
    }
}

void Party::regenerate(int amount)
{
    healPlayer(amount, Spheres::calcOverHpMaxHealValue(getBuffs()));
}

void Party::updateLeaderSkill()
{
    for (const auto& component : getLeaderSkillComponentList())
        updateHpByRegenOnLeaderSkill(component);
}

void Party::updateHpByRegenOnLeaderSkill(const std::shared_ptr<BikeLeaderSkillComponent>& component)
{
    if (component->getType() == LeaderSkillType::REGEN && component->isTriggered(getStanding()))
        regenerate(saturatingInt(component->getMaster()->getValue()));
}

void Party::updateHpByRegenOnAbility(AbilityFunctionType type, int multiplier)
{
    // Multiplied in double, so a large sum times the multiplier is held at the int range and
    // doesn't wrap round.
    regenerate(saturatingInt(static_cast<double>(sumAbilities(type)) * multiplier));
}

void Party::updateHpByRegenOnBikePartsSkill()
{
    regenerate(sumPartsValues(BikePartsSkillType::CHAIN_REGEN, 1));
}

void Party::updateHpByRegenByMaxHpOnBikePartsSkill()
{
    regenerate(sumPartsValues(BikePartsSkillType::CHAIN_REGEN_BY_MAX_HP, static_cast<float>(getMaxHp())));
}

int Party::getLimitedMaxHp() const
{
    return std::max(getMaxHp() - getMaxHpLimiedAmount(), 1);
}

void Party::updateLimitedMaxHp(const std::shared_ptr<BikeBuff>& debuff)
{
    // The new limit has to be stored before HP is cut, because getLimitedMaxHp works from it.
    setMaxHpLimitedAmount(BikeDamageCalculator::calcLimitedMaxHpAmount(getMaxHp(), debuff));
    setHp(std::min(getHp(), static_cast<float>(getLimitedMaxHp())));
}

float Party::calcMaxHpLimitBarValue() const
{
    if (getMaxHp() < 1)
        return 0;
    // One point is kept out of the limit, just as getLimitedMaxHp never goes below 1, so the bar
    // isn't shown as wholly limited.
    return static_cast<float>(std::min(getMaxHp() - 1, getMaxHpLimiedAmount())) * 100 / getMaxHp();
}

void Party::dealsDamageBySphere(int count)
{
    // Read HP anew for each sphere: its damage depends on what is left, so the loop can't be
    // replaced by one multiplication.
    for (int sphere = 0; sphere < count; ++sphere)
        setHp(getHp() - Spheres::calcSphereDamageByFieldBuff(getMaxHp(), getHp(), getFieldBuff()));
}

int Party::calcTrapDamage(int base) const
{
    // The field's value takes the place of the base and isn't added to it. As a rate it is a share
    // of the full maximum HP, not of the limited one.
    if (const auto& field = getFieldBuff(); field && field->getFieldType() == FieldBuffType::TRAP_DAMAGE)
        base = saturatingInt(
            field->getValueType() == SkillValueType::RATE ? field->getValue() * getMaxHp() : field->getValue());
    return saturatingInt(base * getTrapDamageCutRate());
}

// Changes HP and nothing else, so counting the trap and marking the score are up to the caller. A
// riding lesson keeps the party at 1 where it would otherwise be at 0.
void Party::sufferTrap(int damage)
{
    const int left = saturatingInt(getHp() - damage);
    setHp(static_cast<float>(left > 0 ? left : runRules::isRidingLesson() ? 1 : 0));
}

int Party::calcPoisonDamage(const BikeBuff& poison) const
{
    int damage = saturatingInt(poison.getValue());
    // The damage is cut to a whole number after each unit, not once at the end: 9 with two units
    // at 0.75 becomes 6 and then 4, where a single cut would give 5.
    for (const Unit& unit : getUnits())
        damage = saturatingInt(damage * unit->getUnit()->getAbilityValue(AbilityFunctionType::EASE_POISON_DAMAGE));
    for (const auto& part : runRules::getActivePartsSkills(BikePartsSkillType::EASE_POISON_DAMAGE))
        damage = saturatingInt(damage * std::max((100 - part->getBikePartsSkillMaster()->getValue()) / 100, 0.f));
    return damage;
}

// A lent artifact goes with the last of its buffs, whether that has expired or made way for another.
template <class Change>
void Party::changeBuffs(Change change)
{
    // Looking before and after the change shows whether this very change removed the last such
    // buff. If another one remains, or there was none to begin with, the artifacts are left alone.
    const bool wasGeneratingAf = isGeneratingAf();
    change();
    if (wasGeneratingAf && !isGeneratingAf())
        dropGeneratedAfs();
}

void Party::addBuff(const Buff& buff)
{
    // The base class has to be named here: a plain addBuff would call this method again without
    // end.
    changeBuffs([&] { PartyEffects::addBuff(buff); });
}

void Party::clearExpiredBikeBuffs()
{
    changeBuffs([this] { removeExpiredBuffs(); });
}

void Party::eraseGenerateAf()
{
    dropGeneratedAfs();
    removeGenerateAfBuffs();
}

bool Party::remainLastLeaf(const Enemy& enemy, int chainCount)
{
    // The standing is taken at the caller's chain count, which may differ from the chain the party
    // has now.
    const PartyStanding standing = getStandingAt(chainCount);
    // The party's own leaves go before the supporter's, and each branch returns at once, so one
    // save costs one leaf. A leaf that is left but whose skill isn't triggered, or doesn't target
    // this enemy, stays unspent.
    if (getLastLeafCount() > 0 && hasLastLeaf(false, standing, enemy)) {
        setLastLeafCount(getLastLeafCount() - 1);
        return true;
    }
    if (getLastLeafCountSupporter() > 0 && hasLastLeaf(true, standing, enemy)) {
        setLastLeafCountSupporter(getLastLeafCountSupporter() - 1);
        return true;
    }

    for (const auto& part : runRules::getActivePartsSkills(BikePartsSkillType::LAST_LEAF)) {
        if (part->targets(enemy)) {
            // Parts are the last resort, tried when neither count has helped. Returning straight
            // after the use ends the loop before the part can be looked at again, as usePartsSkill
            // may have removed it.
            usePartsSkill(part);
            return true;
        }
    }
    return false;
}

}
