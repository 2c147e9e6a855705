// What happens to the party: who joins it, what spheres give, what fills its HP, what the road takes, and what saves
// the last point.
#include "game/base/callIfSet.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/formulas/BikeSphereCalculator.h"
#include "game/battle/rules/formulas/runRules.h"
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"

#include <cmath>

namespace korvan {

namespace {

using Spheres = BikeSphereCalculator;

// The least of a bar that shows while there is HP, in points. The bars of a room are drawn small.
constexpr float SLIVER = 1;
constexpr float MULTIPLAY_SLIVER = 4;

float barPercent(int hp, int maxHp, float sliver, float barWidth)
{
    // HP above the maximum fills the bar, and a maximum below 1 is divided as 1. With 1 of 1000
    // HP, a sliver of 1 and a width of 50, the fill of 0.1 is raised to 2 percent. At 0 HP no
    // sliver is added, so an empty bar means defeat.
    const float fill = static_cast<float>(std::min(maxHp, hp)) * 100 / std::max(maxHp, 1);
    return hp > 0 && barWidth > 0 ? std::max(fill, sliver / barWidth * 100) : fill;
}

// Gauges are kept in whole tenths.
float addToGauge(float gauge, float gain)
{
    // The gain is turned into tenths by itself before the sum, so what is smaller than a tenth
    // isn't carried to the next sphere.
    return static_cast<float>(int64_t(saturatingInt(gain * 10)) + saturatingInt(gauge * 10)) / 10;
}

// Of the active skills of the bike's parts, each value times `factor` and then cut to a whole number.
int sumPartsValues(BikePartsSkillType type, float factor)
{
    // Cutting each part's value separately differs from cutting the sum: two parts worth 1.5 give
    // 1 + 1 = 2, not 3.
    double sum = 0;
    for (const auto& part : runRules::getActivePartsSkills(type))
        sum += saturatingInt(factor * part->getBikePartsSkillMaster()->getValue());
    return saturatingInt(sum);
}

}

void BikeState::setUpLeaderSkillList()
{
    collectLeaderSkills(*getQuest());
    changeVoices();
}

void BikeState::setupMaxChainLimitCount()
{
    // The highest limit wins rather than the sum: components of 150 and 200 give 200.
    std::optional<int> limit;
    for (const auto& component : getLeaderSkillComponentList())
        if (component->getType() == LeaderSkillType::CHANGE_CHAIN_LIMIT)
            limit = std::max(limit, std::optional(saturatingInt(component->getMaster()->getValue())));

    setMaxChainLimitCount(limit.value_or(NORMAL_CHAIN_LIMIT));
    // Goes through setChain, so the change takes the same path as any other change of the chain.
    if (getChain() > getMaxChainLimitCount())
        setChain(getMaxChainLimitCount());
}

void BikeState::takeStockOfParty()
{
    // The order matters: the maximum is set before HP is filled up to it, and the limit amount is
    // cleared so that getLimitedMaxHp equals the full maximum. The three counts at the end are the
    // stocks that a run uses up; remainLastLeaf spends two of them.
    setBikePartsSkillList({});
    calcSphereStrengths();
    setMaxHp(BikeDamageCalculator::calcMaxHp(getUnits(), getAfs(), getLeaderSkillComponentList()));
    setHp(static_cast<float>(getMaxHp()));
    setMaxHpLimitedAmount(0);
    setLastLeafCount(calcLastLeafCount());
    setLastLeafCountSupporter(calcLastLeafCountSupporter());
    setChainGuardCount(calcChainGuardCount());
}

void BikeState::replaceUnit(Unit unit)
{
    seatUnit(std::move(unit));
    // Must precede the two steps below, which read the leader skills collected here. Unlike
    // takeStockOfParty, this doesn't fill up HP or renew the last leaf and chain guard counts.
    setUpLeaderSkillList();
    setupMaxChainLimitCount();
    setMaxHp(BikeDamageCalculator::calcMaxHp(getUnits(), getAfs(), getLeaderSkillComponentList()));
}

void BikeState::addSphere(Element element, float strength)
{
    if (!Spheres::canGetSphere(getHp()))
        return;

    const auto& leaderSkills = getLeaderSkillComponentList();
    if (element != Element::DAMAGE)
        regenerate(
            saturatingInt(Spheres::calcHealValueBySkillAndAbility(leaderSkills, getUnits(), getStanding(), element)));
    if (element == Element::HEAL)
        regenerate(saturatingInt(
            Spheres::calcHealValueByHealSphere(leaderSkills, getUnits(), getBuffs(), getAfs(), getStanding())));
    // A damage sphere hurts only while the enemy lives, but it still goes on to the gauges and the
    // count below.
    if (element == Element::DAMAGE && enemyIsAlive())
        setHp(getHp() - Spheres::calcDamageFromSphere(getMaxHp(), getHp()));

    // All units are visited whatever the sphere's element; calcAdditionalActionGauge decides what
    // each one gains.
    for (const Unit& unit : getUnits()) {
        const float gauge =
            addToGauge(unit->getActionGaugeValue(), Spheres::calcAdditionalActionGauge(unit, element, strength));
        if (Spheres::isActionGaugeOverLimitCount(unit, gauge))
            actionQueue.pushNormalAttack(unit);
        unit->setActionGaugeValue(gauge);
    }
    countSpheres(element, 1);
}

float BikeState::getSpherePercentageForElement(Element element) const
{
    // For healing the share is that of the party's HP, capped at 1: 300 of 400 gives 0.75.
    if (element == Element::HEAL)
        return std::min(getHp() / std::max(getMaxHp(), 1), 1.f);

    float fullest = 0;
    for (const Unit& unit : getUnits()) {
        const int size = unit->getUnit()->getUnitMaster()->getAgility();
        // A unit counts if its own element matches or it has agility for this one. A size of 0 is
        // skipped, as it would divide by zero.
        if (size > 0 && (unit->getElement() == element || unit->getAgilityByElement(element) > 0))
            fullest = std::max(fullest, unit->getActionGaugeValue() / size);
    }
    return fullest;
}

void BikeState::setChain(int chain)
{
    if (changeChain(chain) && getBikeScore())
        getBikeScore()->setMaxChain(chain);
}

void BikeState::healPlayer(int amount, float overMaxRatio)
{
    const int64_t current = saturatingInt(getHp());
    // A party without HP can't be healed back to life here; that takes recoverAll in retryQuest.
    if (amount < 0 || current < 1)
        return;

    const int64_t healed = current + amount;
    if (overMaxRatio <= 0) {
        // HP that already stands above the limit is left alone, since the min would lower it and
        // turn a heal into a loss.
        if (current <= getLimitedMaxHp())
            setHp(static_cast<float>(std::min<int64_t>(healed, getLimitedMaxHp())));
    } else if (current >= getMaxHp()) {
        // Already at or over the maximum, so the whole amount is scaled by the ratio.
        setHp(getHp() + amount * overMaxRatio);
    } else if (healed <= getMaxHp()) {
        setHp(static_cast<float>(healed));
    } else {
        // Only the part above the maximum is scaled: 900 of 1000 HP healed by 300 with a ratio of
        // 0.5 gives 1000 + 200 * 0.5 = 1100.
        setHp(getMaxHp() + (healed - getMaxHp()) * overMaxRatio);
    }
}

void BikeState::regenerate(int amount)
{
    // The ratio comes from the party's effects at this moment, so a heal may pass the maximum only
    // while such an effect is on.
    healPlayer(amount, Spheres::calcOverHpMaxHealValue(getBuffs()));
}

void BikeState::updateLeaderSkill()
{
    // Runs once a second from updateBikeState. Each component heals by itself, so several
    // regenerations add up.
    for (const auto& component : getLeaderSkillComponentList())
        updateHpByRegenOnLeaderSkill(component);
}

void BikeState::updateHpByRegenOnLeaderSkill(const std::shared_ptr<BikeLeaderSkillComponent>& component)
{
    if (component->getType() == LeaderSkillType::REGEN && component->isTriggered(getStanding()))
        regenerate(saturatingInt(component->getMaster()->getValue()));
}

void BikeState::updateHpByRegenOnAbility(AbilityFunctionType type, int multiplier)
{
    // Multiplied as double, so a large product is capped by saturatingInt instead of overflowing.
    regenerate(saturatingInt(static_cast<double>(sumAbilities(type)) * multiplier));
}

void BikeState::updateHpByRegenOnBikePartsSkill()
{
    regenerate(sumPartsValues(BikePartsSkillType::CHAIN_REGEN, 1));
}

void BikeState::updateHpByRegenByMaxHpOnBikePartsSkill()
{
    // Here the part's value is a share of max HP: 0.25 with 2000 HP heals 500. CHAIN_REGEN above
    // uses its values as plain HP.
    regenerate(sumPartsValues(BikePartsSkillType::CHAIN_REGEN_BY_MAX_HP, static_cast<float>(getMaxHp())));
}

int BikeState::getLimitedMaxHp() const
{
    // At least 1 is left, so a limit can't kill by itself: 1000 with 1200 taken off gives 1.
    return std::max(getMaxHp() - getMaxHpLimiedAmount(), 1);
}

void BikeState::updateLimitedMaxHp(const std::shared_ptr<BikeBuff>& debuff)
{
    // The amount must be stored first, because getLimitedMaxHp reads it. With 1000 max HP and 300
    // taken off, 900 HP falls to 700.
    setMaxHpLimitedAmount(BikeDamageCalculator::calcLimitedMaxHpAmount(getMaxHp(), debuff));
    setHp(std::min(getHp(), static_cast<float>(getLimitedMaxHp())));
}

float BikeState::calcMaxHpLimitBarValue() const
{
    if (getMaxHp() < 1)
        return 0;
    // Capped at one below the maximum to match the 1 HP that getLimitedMaxHp leaves: 1500 off 1000
    // shows 99.9 percent, 300 shows 30.
    return static_cast<float>(std::min(getMaxHp() - 1, getMaxHpLimiedAmount())) * 100 / getMaxHp();
}

float BikeState::calcHpBarValue(int hp, float barWidth) const
{
    return barPercent(hp, getMaxHp(), isMultiplayQuest() ? MULTIPLAY_SLIVER : SLIVER, barWidth);
}

float BikeState::calcEnemyHpBarValue(float barWidth) const
{
    const Enemy enemy = getCurrentEnemy();
    // The enemy's bar uses the plain sliver in a room as well. Without an enemy it is empty.
    return enemy ? barPercent(enemy->getHp(), enemy->getMaxHp(), SLIVER, barWidth) : 0;
}

void BikeState::dealsDamageBySphere(int count)
{
    // HP is read again for each sphere, so the damage of one is worked out from what the last has
    // left.
    for (int sphere = 0; sphere < count; ++sphere)
        setHp(getHp() - Spheres::calcSphereDamageByFieldBuff(getMaxHp(), getHp(), getFieldBuff()));
}

int BikeState::calcTrapDamage(int base) const
{
    // A trap field replaces the given base rather than adding to it. As a rate it is a share of
    // max HP: 0.25 of 2000 is 500.
    if (const auto& field = getFieldBuff(); field && field->getFieldType() == FieldBuffType::TRAP_DAMAGE)
        base = saturatingInt(
            field->getValueType() == SkillValueType::RATE ? field->getValue() * getMaxHp() : field->getValue());
    // The rate is the share that remains, not the share taken off: 500 at 0.5 leaves 250, and 1
    // changes nothing.
    return saturatingInt(base * getTrapDamageCutRate());
}

void BikeState::addDamageByFalling()
{
    countFall();
    noteDamageReceived();
    sufferTrap(calcTrapDamage(getQuest()->getQuestMaster()->getFbsQuest().fall_damage()));
}

void BikeState::addDamageByCollision(int trapDamage)
{
    countCollision();
    const int damage = calcTrapDamage(trapDamage);
    // A collision whose damage was cut to nothing doesn't count as damage received, though it is
    // still tallied as a collision.
    if (damage > 0)
        noteDamageReceived();
    sufferTrap(damage);
}

void BikeState::sufferTrap(int damage)
{
    const int left = saturatingInt(getHp() - damage);
    // A riding lesson can't be lost to a trap: 30 HP less 50 leaves 1 there and 0 elsewhere.
    setHp(static_cast<float>(left > 0 ? left : runRules::isRidingLesson() ? 1 : 0));
}

void BikeState::updateBuffsBySecond()
{
    updateBikeBuffsBySecond();
    // The enemy's effects stand still while it is animating, just as their ageing does in
    // updateBikeState.
    if (const Enemy enemy = getCurrentEnemy(); enemy && !enemy->getAnimating())
        enemy->updateBuffBySecond();
}

void BikeState::updateBikeBuffsBySecond()
{
    // Finished death timers are handled before the poison, so the callback for one runs on the HP
    // from before this second's loss.
    if (const auto timer = takeFinishedDeathTimer())
        callIfSet(getDeathTimerFinishedCallback(), timer);

    // The poison's callback may change the list.
    int secondsToLive = 0;
    for (const auto& buff : BikeBuffs(getBuffs())) {
        if (buff->is(EnemySkillType::DEATH_TIMER))
            secondsToLive = saturatingInt(std::ceil(buff->getExpiration()));
        if (buff->is(EnemySkillType::POISON) && getHp() > 0)
            sufferPoison(*buff);
    }
    callIfSet(getDeathTimerUpdatedCallback(), secondsToLive);
}

void BikeState::sufferPoison(const BikeBuff& poison)
{
    int damage = saturatingInt(poison.getValue());
    // Each unit's value multiplies what is left, and the result is cut to a whole number each
    // time. A value of 1 changes nothing and 0.5 halves the damage.
    for (const Unit& unit : getUnits())
        damage = saturatingInt(damage * unit->getUnit()->getAbilityValue(AbilityFunctionType::EASE_POISON_DAMAGE));
    // Parts state the percentage taken off instead: 25 turns 100 into 75, and 100 or more leaves
    // 0. The max keeps a value above 100 from turning poison into healing.
    for (const auto& part : runRules::getActivePartsSkills(BikePartsSkillType::EASE_POISON_DAMAGE))
        damage = saturatingInt(damage * std::max((100 - part->getBikePartsSkillMaster()->getValue()) / 100, 0.f));

    const float left = std::max(0.f, std::trunc(getHp() - damage));
    if (left < getHp())
        noteDamageReceived();
    setHp(left);
    // Called even when the damage was eased to nothing.
    callIfSet(getPoisonProgressionCallback());
}

void BikeState::clearExpiredBikeBuffs()
{
    // Has to be read before the removal: only the change from generating to not generating shows
    // that the last such effect has just run out and its artifacts must go.
    const bool wasGeneratingAf = isGeneratingAf();
    removeExpiredBuffs();
    if (wasGeneratingAf && !isGeneratingAf())
        eraseGenerateAf();
}

void BikeState::eraseGenerateAf()
{
    dropGeneratedAfs();
    removeGenerateAfBuffs();
}

bool BikeState::remainLastLeaf(const Enemy& enemy, int chainCount)
{
    // Conditions are judged at the chain count passed in, which may differ from the current chain.
    const PartyStanding standing = getStandingAt(chainCount);
    // Own leaves go first, then the supporter's, then the parts' skills. The method returns at the
    // first that applies, so one rescue costs a single use.
    if (getLastLeafCount() > 0 && hasLastLeaf(false, standing, enemy)) {
        setLastLeafCount(getLastLeafCount() - 1);
        return true;
    }
    if (getLastLeafCountSupporter() > 0 && hasLastLeaf(true, standing, enemy)) {
        setLastLeafCountSupporter(getLastLeafCountSupporter() - 1);
        return true;
    }

    for (const auto& part : runRules::getActivePartsSkills(BikePartsSkillType::LAST_LEAF)) {
        // Depends on the enemy, so a part that doesn't target this one isn't used up.
        if (part->targets(enemy)) {
            usePartsSkill(part);
            return true;
        }
    }
    return false;
}

}
