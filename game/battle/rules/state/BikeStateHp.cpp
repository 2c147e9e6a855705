// The party's one pool of HP: what fills it, what the road takes from it, and what saves its last point.
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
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

namespace korvan {

namespace {

// The least of a bar that shows while there is HP, in points. The bars of a room are drawn small.
constexpr float SLIVER = 1;
constexpr float MULTIPLAY_SLIVER = 4;

// Gives the fill in percent, with HP above the maximum counted as the maximum and a maximum of 0
// counted as 1. While HP is left, the fill is at least `sliver` points wide: 1 HP of 1000 on a
// 200-point bar would fill 0.1, and a sliver of 1 lifts that to 0.5. A width of 0 skips the
// sliver, which would divide by it.
float barPercent(int hp, int maxHp, float sliver, float barWidth)
{
    const float fill = static_cast<float>(std::min(maxHp, hp)) * 100 / std::max(maxHp, 1);
    return hp > 0 && barWidth > 0 ? std::max(fill, sliver / barWidth * 100) : fill;
}

bool isLastLeaf(const BikeLeaderSkillComponent& component, bool ofSupporter)
{
    return component.getType() == LeaderSkillType::LAST_LEAF && component.isFromSupporter() == ofSupporter;
}

// Of the active skills of the bike's parts, each value times `factor` and then cut to a whole number.
int sumPartsValues(BikePartsSkillType type, float factor)
{
    // Each term is cut before it is added, so values of 2.7 and 2.7 with a factor of 1 give 4, not
    // 5. The sum is a double so that it can't overflow before the last cut.
    double sum = 0;
    for (const auto& part : runRules::getActivePartsSkills(type))
        sum += saturatingInt(factor * part->getBikePartsSkillMaster()->getValue());
    return saturatingInt(sum);
}

}

// Exactly half is not dying: of 1000 HP, 500 gives false and 499 gives true.
bool BikeState::isDying() const
{
    return vitals.hp / std::max(vitals.maxHp, 1) < 0.5f;
}

// Less than one whole point of HP counts as fallen, and no heal brings the party back from there.
// A negative amount is ignored, so this can't be used to deal damage.
void BikeState::healPlayer(int amount, float overMaxRatio)
{
    const int64_t current = saturatingInt(vitals.hp);
    if (amount < 0 || current < 1)
        return;

    // Both numbers may be near the top of an int, so they are added in 64 bits.
    const int64_t healed = current + amount;
    if (overMaxRatio <= 0) {
        // Without a ratio the limited maximum is the ceiling. HP that already stands above it,
        // from an earlier heal past the maximum, is left alone instead of being pulled down.
        if (current <= getLimitedMaxHp())
            vitals.hp = static_cast<float>(std::min<int64_t>(healed, getLimitedMaxHp()));
    } else if (current >= vitals.maxHp) {
        vitals.hp += amount * overMaxRatio;
    } else if (healed <= vitals.maxHp) {
        vitals.hp = static_cast<float>(healed);
    } else {
        // Just the part beyond the maximum is scaled: at 950 of 1000, a heal of 100 with a ratio
        // of 0.5 gives 1000 + 50 * 0.5 = 1025. From 1000 upward the branch above scales the whole
        // amount.
        vitals.hp = vitals.maxHp + (healed - vitals.maxHp) * overMaxRatio;
    }
}

// The regenerations of leader skills, abilities and parts come through here, so the ratio for
// healing past the maximum is read from the present buffs at each heal.
void BikeState::regenerate(int amount)
{
    healPlayer(amount, BikeSphereCalculator::calcOverHpMaxHealValue(effects.buffs));
}

void BikeState::updateLeaderSkill()
{
    for (const auto& component : party.leaderSkillComponentList)
        updateHpByRegenOnLeaderSkill(component);
}

void BikeState::updateHpByRegenOnLeaderSkill(const std::shared_ptr<BikeLeaderSkillComponent>& component)
{
    if (component->getType() == LeaderSkillType::REGEN && component->isTriggered(getStanding()))
        regenerate(saturatingInt(component->getMaster()->getValue()));
}

int BikeState::sumAbilities(AbilityFunctionType type) const
{
    int sum = 0;
    for (const Unit& unit : party.units)
        sum = saturatingInt(sum + unit->getUnit()->getAbilityValue(type));
    return sum;
}

void BikeState::updateHpByRegenOnAbility(AbilityFunctionType type, int multiplier)
{
    // The product is made in double, since two ints multiplied as ints could overflow before
    // saturatingInt sees them.
    regenerate(saturatingInt(static_cast<double>(sumAbilities(type)) * multiplier));
}

void BikeState::updateHpByRegenOnBikePartsSkill()
{
    regenerate(sumPartsValues(BikePartsSkillType::CHAIN_REGEN, 1));
}

// Here a part's value is a share of the maximum HP: 0.01 of 2550 is 25.5 and heals 25.
void BikeState::updateHpByRegenByMaxHpOnBikePartsSkill()
{
    regenerate(sumPartsValues(BikePartsSkillType::CHAIN_REGEN_BY_MAX_HP, static_cast<float>(vitals.maxHp)));
}

// At least 1, however large the limited amount is, so cutting HP down to this can't by itself
// bring the party to 0.
int BikeState::getLimitedMaxHp() const
{
    return std::max(vitals.maxHp - vitals.maxHpLimitedAmount, 1);
}

void BikeState::updateLimitedMaxHp(const std::shared_ptr<BikeBuff>& debuff)
{
    // The amount is stored first because getLimitedMaxHp reads it on the next line. It replaces
    // the former limit and isn't added to it. With a maximum of 1000 and an amount of 300, HP of
    // 900 drops to 700 and HP of 600 stays.
    vitals.maxHpLimitedAmount = BikeDamageCalculator::calcLimitedMaxHpAmount(vitals.maxHp, debuff);
    vitals.hp = std::min(vitals.hp, static_cast<float>(getLimitedMaxHp()));
}

void BikeState::dealsDamageBySphere(int count)
{
    // The spheres are taken one by one because the damage of each is worked out from the HP that
    // the one before it left.
    for (int sphere = 0; sphere < count; ++sphere)
        vitals.hp -= BikeSphereCalculator::calcSphereDamageByFieldBuff(vitals.maxHp, vitals.hp, effects.fieldBuff);
}

// The result is the share of damage that remains, not the share cut off. The units' rates
// multiply, so 0.5 and 0.5 leave 0.25, and a party without units takes the full damage.
float BikeState::getTrapDamageCutRate() const
{
    float rate = 1;
    for (const Unit& unit : party.units)
        rate *= unit->getUnit()->getAbilityValue(AbilityFunctionType::TRAP_DAMAGE_CUT);
    return rate;
}

int BikeState::calcTrapDamage(int base) const
{
    // A trap field replaces the base damage, whatever that was. With a rate of 0.1 and a maximum
    // of 1000 HP, a base of 50 becomes 100, and the units' cut is applied after that.
    if (const auto& field = effects.fieldBuff; field && field->getFieldType() == FieldBuffType::TRAP_DAMAGE)
        base = saturatingInt(
            field->getValueType() == SkillValueType::RATE ? field->getValue() * vitals.maxHp : field->getValue());
    return saturatingInt(base * getTrapDamageCutRate());
}

void BikeState::addDamageByFalling()
{
    ++tally.fallCount;
    sufferTrap(calcTrapDamage(quest->getQuestMaster()->getFbsQuest().fall_damage()), true);
}

void BikeState::addDamageByCollision(int trapDamage)
{
    ++tally.collisionCount;
    const int damage = calcTrapDamage(trapDamage);
    // A collision whose damage is cut to 0 is still a mistake for the score, but isn't noted as
    // damage received. A fall passes true and is noted whatever its damage.
    sufferTrap(damage, damage > 0);
}

void BikeState::sufferTrap(int damage, bool countsAsDamage)
{
    if (countsAsDamage)
        noteDamageReceived();
    if (tally.bikeScore)
        tally.bikeScore->setMistake(true);

    // HP is whole after a trap, and the fraction is lost: 50.5 HP less 50 leaves 0.5, which is cut
    // to 0 and falls into the branch for no HP. A riding lesson then keeps 1 point.
    const int left = saturatingInt(vitals.hp - damage);
    vitals.hp = static_cast<float>(left > 0 ? left : runRules::isRidingLesson() ? 1 : 0);
}

void BikeState::noteDamageReceived()
{
    tally.damageRecieved = true;
    if (tally.bikeScore)
        tally.bikeScore->setDamageReceived(true);
}

// Neither triggers nor targets are looked at here. remainLastLeaf tests them at the moment a leaf
// is to be spent.
int BikeState::sumLastLeaves(bool ofSupporter) const
{
    int sum = 0;
    for (const auto& component : party.leaderSkillComponentList) {
        if (isLastLeaf(*component, ofSupporter))
            sum = saturatingInt(sum + component->getMaster()->getValue());
    }
    return sum;
}

// Answers whether the last point of HP is saved, and pays for it: first from the party's own
// leaves, then from the supporter's, then from a part of the bike. The chain is the caller's, put
// into a copy of the standing.
bool BikeState::remainLastLeaf(const Enemy& enemy, int chainCount)
{
    PartyStanding standing = getStanding();
    standing.chain = chainCount;
    auto takeLeaf = [&](int& left, bool ofSupporter) {
        auto saves = [&](const auto& component) {
            return isLastLeaf(*component, ofSupporter) && component->isTriggered(standing) && component->targets(enemy);
        };
        // The count is shared by all components of one side, so any one of them that is triggered
        // and targets this enemy can spend a leaf from it.
        const bool isSaved = left > 0 && std::ranges::any_of(party.leaderSkillComponentList, saves);
        left -= isSaved;
        return isSaved;
    };
    // The second call runs just when the first has failed, so one save never costs two leaves.
    if (takeLeaf(vitals.lastLeafCount, false) || takeLeaf(vitals.lastLeafCountSupporter, true))
        return true;

    for (const auto& part : runRules::getActivePartsSkills(BikePartsSkillType::LAST_LEAF)) {
        if (part->targets(enemy)) {
            // usePartsSkill may take the part out of the party's list. Returning at once keeps the
            // loop from going on after that and spends one part at most.
            usePartsSkill(part);
            return true;
        }
    }
    return false;
}

float BikeState::calcHpBarValue(int hp, float barWidth) const
{
    return barPercent(hp, vitals.maxHp, isMultiplayQuest() ? MULTIPLAY_SLIVER : SLIVER, barWidth);
}

float BikeState::calcEnemyHpBarValue(float barWidth) const
{
    const Enemy enemy = getCurrentEnemy();
    return enemy ? barPercent(enemy->getHp(), enemy->getMaxHp(), SLIVER, barWidth) : 0;
}

float BikeState::calcMaxHpLimitBarValue() const
{
    // Without this test a maximum of 0 would be a divisor below.
    if (vitals.maxHp < 1)
        return 0;
    // Capped one point short of the maximum, to agree with getLimitedMaxHp, which leaves at least
    // 1. A limit of 1000 on 1000 HP shows as 99.9.
    return static_cast<float>(std::min(vitals.maxHp - 1, vitals.maxHpLimitedAmount)) * 100 / vitals.maxHp;
}

}
