/*
 * Works out the damage or heal of one action and spends the buffs that go into it. The three use
 * functions pick the buffs that take part, let BikeDamageCalculator turn them into a number, and
 * then have expired ones removed; picking comes first because removal shortens the lists that it
 * searches. Buffs passed over keep their uses. foreseeHeal runs the same heal formula but leaves
 * the run as it is. The caller gets the number, and no HP is set here.
 */
#include "game/battle/rules/hits/amounts.h"

#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/buffLists.h"
#include "game/battle/rules/formulas/Aim.h"
#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/formulas/measures.h"
#include "game/battle/rules/formulas/runRules.h"
#include "game/battle/rules/party/BikePartsSkillCritical.h"
#include "game/battle/rules/state/battleLog.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/skills/SkillComponentMaster.h"

namespace korvan::amounts {

namespace {

using enum SkillComponentType;
using PartyAttack = BikeDamageCalculator::PartyAttack;
using Buff = std::shared_ptr<BikeBuff>;

// A buff takes part at the price of one use.
void take(const Buff& buff, BikeBuffs& taken)
{
    // Null is allowed, so a search that found nothing can be passed straight in. A buff whose use
    // fails stays out of the formula.
    if (buff && buff->use())
        taken.push_back(buff);
}

template <class Test>
void takeEach(const BikeBuffs& buffs, Test passes, BikeBuffs& taken)
{
    for (const Buff& buff : buffs) {
        if (passes(*buff))
            take(buff, taken);
    }
}

// All of the party's own take part, but of the multi buffs that players share only the best.
template <class Test, class Order>
void takeOwnAndBestShared(const BikeBuffs& buffs, Test passes, Order isBetter, float start, BikeBuffs& taken)
{
    takeEach(buffs, [&](const BikeBuff& buff) { return passes(buff) && !buff.getIsMultiBuff(); }, taken);
    // With two own buffs and three shared ones, at most three are taken and the other shared ones
    // keep their uses. For attack boosts the greater value wins, for damage cuts the smaller.
    take(findBest(
             buffs, [&](const BikeBuff& buff) { return passes(buff) && buff.getIsMultiBuff(); }, isBetter, start),
        taken);
}

template <class Kind>
auto inForceFor(const BikeUnit* unit, Kind kind)
{
    return [=](const BikeBuff& buff) { return inForce(kind)(buff) && appliesTo(unit, buff); };
}

bool changesDamageTaken(const BikeBuff& buff)
{
    return buff.is(EnemySkillType::DEF_PLUS) || buff.is(EnemySkillType::DAMAGE_LIMIT) || buff.is(DEBUFF_DEFENSE)
        || buff.is(DEBUFF_DAMAGE_UP);
}

// Which one is best depends on the leader skills, so each is tried by itself.
Buff findBestComboBuff(const BikeBuffs& buffs, const PartyAttack& attack)
{
    Buff best;
    int bestDamage = 0;
    for (const Buff& buff : buffs) {
        const SkillComponentType type = buff->getUnitSkillComponentType();
        // The range test relies on the combo types standing side by side in the enum, from
        // BUFF_COMBO_VALUE to BUFF_COMBO_LOCK; a type placed between them becomes a candidate
        // here.
        if (type < BUFF_COMBO_VALUE || type > BUFF_COMBO_LOCK || !inForceFor(attack.unit.get(), type)(*buff))
            continue;

        PartyAttack trial = attack;
        // Replaces whatever was taken so far, so that the candidates are compared alone. The trial
        // calls no use; the winner pays when the caller takes it.
        trial.partyBuffs = { buff };
        // The strict test starting from 0 keeps the earlier of two equals and leaves best null
        // when no candidate does damage.
        if (const int damage = BikeDamageCalculator::calcUnitAndAfAttackDamage(trial); damage > bestDamage) {
            best = buff;
            bestDamage = damage;
        }
    }
    return best;
}

void takePartyBuffs(const BikeBuffs& buffs, PartyAttack& attack, bool isMiss)
{
    const BikeUnit* unit = attack.unit.get();
    BikeBuffs& taken = attack.partyBuffs;
    // Skills that can't be critical leave these buffs unspent. The others spend attack, combo and
    // critical ratio buffs even on a miss; the critical damage buffs wait for a critical that
    // hits.
    if (BikeState::isAvailableCriticalSkill(attack.skill->getType())) {
        takeOwnAndBestShared(buffs, inForceFor(unit, BUFF_ATTACK), std::greater(), 0, taken);
        takeEach(buffs, inForceFor(unit, EnemySkillType::DEBUFF_ATTACK), taken);
        take(findBestComboBuff(buffs, attack), taken);
        take(findFirst(buffs, inForceFor(unit, BUFF_CRITICAL_RATIO)), taken);
        if (attack.isCritical && !isMiss)
            takeOwnAndBestShared(buffs, inForceFor(unit, BUFF_CRITICAL_DAMAGE), std::greater(), 0, taken);
    }

    for (const Buff& buff : buffs) {
        if (inForce(BUFF_CHAIN_UP_ATTACK_AND_BIKE_SPEED)(*buff))
            taken.push_back(buff); // at no price
    }
    takeEach(buffs, inForceFor(unit, BUFF_COMBO_START), taken);
}

void strikeShield(BikeEnemy& enemy, int damage, BikeBuffs& taken)
{
    const Buff shield = findFirst(enemy.getBuffs(), inForce(EnemySkillType::SHIELD));
    if (!shield)
        return;

    take(shield, taken);
    // The comparison guards against a negative value: a shield of 500 hit for 300 keeps 200, and
    // hit for 600 it keeps 0. The damage itself is not lowered here.
    shield->setShieldValue(damage > shield->getShieldValue() ? 0 : shield->getShieldValue() - damage);
    enemy.setApplyShield(true);
}

// In a raid every player's debuff counts; elsewhere the deepest of each kind.
void takeAttackDownDebuffs(const BikeBuffs& buffs, bool isRaid, BikeBuffs& taken)
{
    if (isRaid)
        return takeEach(
            buffs, [](const BikeBuff& buff) { return buff.is(DEBUFF_ATTACK) || buff.is(DEBUFF_DECLINE); }, taken);

    take(findDeepestCut(buffs, ofKind(DEBUFF_ATTACK)), taken);
    take(findDeepestCut(buffs, ofKind(DEBUFF_DECLINE)), taken);
}

void takePartyDefences(const BikeBuffs& buffs, BikeDamageCalculator::EnemyAttack& attack)
{
    const RaidResistGroupMaster* resists = runRules::findRaidResists();
    // Against a boss with this resist the cuts neither lower the damage nor lose a use; without a
    // raid table they take part.
    if (!resists || !resists->haveResist(ResistType::PENETRATE_DAMAGE_CUT))
        takeOwnAndBestShared(buffs, inForce(BUFF_DAMAGE_CUT), std::less(), 1, attack.damageCutBuffs);

    auto raisesDamage = [&](const BikeBuff& buff) {
        return buff.is(EnemySkillType::DEBUFF_DAMAGE_UP) && aimOf(buff).reaches(*attack.enemy);
    };
    takeEach(buffs, raisesDamage, attack.damageUpDebuffs);
}

void useUpFirst(BikeEnemy& enemy, EnemySkillType type)
{
    if (const Buff buff = findFirst(enemy.getBuffs(), inForce(type))) {
        buff->use();
        enemy.removeBuffIfExpired(buff);
    }
}

BikeBuffs findHealDebuffs(const BikeBuffs& buffs)
{
    BikeBuffs debuffs;
    // Copied without a use: debuffs on healing count for as long as they are in force, and a heal
    // doesn't spend them.
    std::ranges::copy_if(buffs, std::back_inserter(debuffs),
        [](const Buff& buff) { return inForce(EnemySkillType::DEBUFF_HEAL)(*buff); });
    return debuffs;
}

float calcHeal(const BikeState& run, const Unit& unit, const Component& skill, const BikeBuffs& healBuffs)
{
    return static_cast<float>(BikeDamageCalculator::calcSkillRecover(unit, run.getAfs(), skill,
        run.getLeaderSkillComponentList(), healBuffs, run.getStanding(), saturatingInt(run.getBeforeEnemyDamage())));
}

}

int usePartyAttack(BikeState& run, const Unit& unit, const Enemy& enemy, const Component& skill, int chainCount,
    bool isMiss, bool isCritical)
{
    BikeBuffs onEnemy;
    // A miss leaves the enemy's buffs unspent and the combo as it is. On a hit the combo moves on
    // before the standing is read, so what reads it below counts this hit.
    if (!isMiss) {
        takeEach(enemy->getBuffs(), changesDamageTaken, onEnemy);
        run.updateCombo();
    }

    // partyBuffs is left out, since takePartyBuffs fills it from the finished attack; the
    // condition lists hold the full sets, whether or not a buff takes part.
    PartyAttack attack{
        .unit = unit,
        .afs = run.getAfs(),
        .enemy = enemy,
        .skill = skill,
        .components = run.getLeaderSkillComponentList(),
        .enemyBuffs = std::move(onEnemy),
        .standing = run.getStandingAt(chainCount),
        .isMultiplayer = run.isMultiplayQuest(),
        .isCritical = isCritical,
        .ignoresDefense = enemy->haveBuff(EnemySkillType::SHIELD),
        .conditionPartyBuffs = run.getBuffs(),
        .conditionEnemyBuffs = measures::enemyBuffs(),
    };
    takePartyBuffs(run.getBuffs(), attack, isMiss);

    int damage = 0;
    if (!isMiss) {
        damage = BikeDamageCalculator::calcUnitAndAfAttackDamage(attack);
        strikeShield(*enemy, damage, attack.enemyBuffs);
    }

    for (const Buff& buff : attack.enemyBuffs)
        enemy->removeBuffIfExpired(buff);
    for (const Buff& buff : attack.partyBuffs)
        run.removeBuffIfExpired(buff);
    return damage;
}

int useEnemyAttack(BikeState& run, const Enemy& enemy, const SharedEnemySkill& skill, int chainCount, bool lands,
    bool isCritical, const Counter& counter)
{
    BikeDamageCalculator::EnemyAttack attack{
        .enemy = enemy,
        .skill = skill,
        .units = run.getUnits(),
        .components = run.getLeaderSkillComponentList(),
        .standing = run.getStandingAt(chainCount),
        .isCritical = isCritical,
        .isCounterAttack = counter.isOn,
        .counterValueType = counter.valueType,
        .counterValue = counter.value,
    };
    const EnemySkillType type = skill ? skill->getType() : EnemySkillType::UNKNOWN;

    if (!SkillUtil::isPenetrationSkill(type)) {
        takeAttackDownDebuffs(enemy->getBuffs(), run.isRaidQuest(), attack.attackDownDebuffs);
        // Attack debuffs are spent by a blow that misses too; the party's cuts are spent when it
        // lands.
        if (lands)
            takePartyDefences(run.getBuffs(), attack);
    }
    // Other skills neither profit from attack boosts nor spend them.
    if (counter.isOn || type == EnemySkillType::ATTACK_NORMAL) {
        takeEach(enemy->getBuffs(), ofKind(EnemySkillType::ATTACK_UP), attack.attackUpBuffs);
        useUpFirst(*enemy, EnemySkillType::CRITICAL_RATIO_UP);
    }
    if (counter.isOn)
        useUpFirst(*enemy, EnemySkillType::COUNTER_ATTACK);

    const int damage = lands ? BikeDamageCalculator::calcEnemyAttackDamage(attack) : 0;
    for (const Buff& debuff : attack.attackDownDebuffs)
        enemy->removeBuffIfExpired(debuff);
    for (const Buff& buff : attack.damageCutBuffs)
        run.removeBuffIfExpired(buff);
    battleLog::write(BikeLogTag::UNIT_HIT, damage);
    return damage;
}

float useHeal(BikeState& run, const Unit& unit, const Component& skill)
{
    BikeBuffs taken = findHealDebuffs(run.getBuffs());
    take(findStrongest(run.getBuffs(), ofKind(BUFF_HEAL)), taken);

    const float heal = calcHeal(run, unit, skill, taken);
    for (const Buff& buff : taken)
        run.removeBuffIfExpired(buff);
    return heal;
}

float foreseeHeal(const BikeState& run, const Unit& unit, const Component& skill)
{
    BikeBuffs counted = findHealDebuffs(run.getBuffs());
    // Added without a use, so asking again gives the same answer as long as the run is unchanged.
    if (Buff best = findStrongest(run.getBuffs(), ofKind(BUFF_HEAL)))
        counted.push_back(std::move(best));
    return calcHeal(run, unit, skill, counted);
}

bool covers(const BikePartsSkillCritical& boost, const Component& skill, Element element,
    const std::vector<Element>& subElements)
{
    const auto& listed = boost.getSkillElementList();
    const bool hasOwnElement = skill && !skill->getSkillComponentElement().empty();
    // One match is enough, and an empty list covers everything. Of the skill's own elements just
    // the first is looked at: with one listed element, a skill that has it second is covered only
    // through its user.
    return listed.empty() || (hasOwnElement && isAmong(skill->getSkillComponentElement().front(), listed))
        || isAmong(element, listed) || isAnyAmong(subElements, listed);
}

}
