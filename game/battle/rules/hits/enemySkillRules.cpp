/*
 * Carries out what an enemy's action does to the battle that battle() returns. landHit works out a
 * hit's damage and feeds the soul gauge, hurtParty turns a damage into the party's new HP, and
 * changeBuffs sorts a skill by type into curses, blessings, fields, delays or removals. Skill
 * heals and regen end in one shared routine, so debuffs, the raid's bound and the split in
 * multiplayer apply to both.
 */
#include "game/battle/rules/hits/enemySkillRules.h"

#include "game/base/saturatingInt.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/formulas/runRules.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/master/enemies/EnemySkillMaster.h"

namespace korvan::enemySkillRules {

using enum EnemySkillType;

namespace {

constexpr int PLAYERS_OF_A_ROOM = 3; // each of whom heals the enemy by a share

// changeBuffs looks through this list before the next one; a type in neither falls through to a
// branch of its own there, or does nothing.
constexpr EnemySkillType ON_THE_PARTY[] = { DEBUFF_ATTACK, DEBUFF_DAMAGE_UP, BLIND, DEBUFF_HEAL, POISON, CHAIN_LOCK,
    DEATH_TIMER, MAX_HP_LIMIT };
constexpr EnemySkillType ON_THE_ENEMY[] = { DEF_PLUS, DAMAGE_LIMIT, SHIELD, ATTACK_UP, CRITICAL_RATIO_UP, HASTE,
    COUNTER_ATTACK, REGEN };

bool isDamageCut(const BikeBattleAction& action)
{
    // The counterattack test comes first, so a counter doesn't count as penetrating and its skill
    // is not read.
    if (!action.getIsCounterAttack() && SkillUtil::isPenetrationSkill(action.getEnemySkill()->getType()))
        return false;
    return std::ranges::any_of(battle().getBuffs(),
        [](const auto& buff) { return buff->is(SkillComponentType::BUFF_DAMAGE_CUT) && !buff->isExpired(); });
}

void curseParty(const std::shared_ptr<BikeBuff>& debuff)
{
    battle().addBuff(debuff);
    if (debuff->is(MAX_HP_LIMIT))
        battle().updateLimitedMaxHp(debuff);
}

void blessEnemy(const std::shared_ptr<BikeEnemy>& enemy, const std::shared_ptr<BikeBuff>& buff)
{
    enemy->addBuff(buff);
    if (buff->is(SHIELD)) {
        enemy->setApplyShield(true);
    } else if (buff->is(HASTE)) {
        enemy->setIsWaitChanged(true);
        enemy->setChangeWaitRatio(buff->getValue());
    } else if (buff->is(REGEN)) {
        // The queued regen goes before the new one is pushed, so that a renewed regen replaces the
        // old action.
        battle().getActionQueue().popEnemyRegenAction();
        battle().getActionQueue().pushEnemyReceivedRegen(enemy);
    }
}

void delaySkills(int turns)
{
    for (const auto& unit : battle().getUnits())
        unit->skillWaitUpByEnemySkill(turns);
}

int heal(const BikeEnemy& enemy, int full, bool usesDebuffs)
{
    float share = 1;
    for (const auto& buff : enemy.getBuffs()) {
        // Cuts add up instead of multiplying: values 0.8 and 0.7 leave 1 - 0.2 - 0.3 = 0.5. A
        // skill's heal spends a use of each debuff and skips those that refuse; regen counts them
        // for free.
        if (buff->is(SkillComponentType::DEBUFF_DECLINE) && (!usesDebuffs || buff->use()))
            share -= 1 - buff->getValue();
    }
    // The raid's bound is the smallest share that may be left: a bound of 0.6 lifts 0.5 to 0.6.
    // Without a bound, 0 stops the sum from turning negative.
    share = std::max(share, runRules::findRaidDebuffLimit(SkillComponentType::DEBUFF_DECLINE).value_or(0));

    int amount = std::max(saturatingInt(static_cast<float>(full) * share), 0);
    // Whole division drops the rest: 500 becomes 166.
    if (battle().isMultiplayQuest())
        amount /= PLAYERS_OF_A_ROOM;
    battle().dealsHealToEnemy(amount, battle().getPhaseNum());
    battle().reportHealToRoom(amount); // only now, since a raid's room takes over the HP that is left
    return amount;
}

}

void landHit(const BikeBattleAction& action, Hit& hit, const SoulGaugeController& soulGauge)
{
    const bool isCounter = action.getIsCounterAttack();
    // Has to be found out before the damage, because working that out spends cut buffs and may
    // remove them.
    const bool isCut = hit.reachesTarget() && isDamageCut(action);
    hit.damage = battle().calcEnemyAttackDamageAndUpdate(action.getSubjectEnemy(), action.getEnemySkill(),
        action.getChainCount(), hit.isMiss, hit.isBlocked, hit.isCritical, isCounter, action.getCounterDamageType(),
        action.getCounterDamageValue());
    soulGauge.addCountByEnemySkill(isCounter ? 0 : action.getEnemySkill()->getWait(), isCut);
}

int hurtParty(const BikeBattleAction& action, int damage)
{
    int hp = saturatingInt(battle().getHp() - static_cast<float>(damage));
    if (hp < 1) {
        // Asked just when the hit would leave less than 1 HP: 100 HP minus 150 ends at 0, or at 1
        // if saved. The lesson doesn't save from counterattacks.
        const bool isSaved = battle().remainLastLeaf(action.getSubjectEnemy(), action.getChainCount())
            || (!action.getIsCounterAttack() && runRules::isRidingLesson());
        hp = isSaved ? 1 : 0;
    }
    // Compares whole HP, and does so before setHp overwrites the old value.
    if (hp < saturatingInt(battle().getHp()))
        battle().noteDamageReceived();
    battle().setHp(static_cast<float>(hp));
    return hp;
}

void changeBuffs(const BikeBattleAction& action)
{
    const auto& enemy = action.getSubjectEnemy();
    const auto& skill = action.getEnemySkill();
    const EnemySkillType type = skill->getType();
    const bool aimsAtParty = skill->getTargetType() == SkillTargetType::PARTY;
    // A field type with a non-field effect, or the reverse, changes nothing.
    if (SkillUtil::isFieldBuffSkill(type) != (skill->getEffectType() == SkillEffectType::FIELD))
        return;

    if (std::ranges::count(ON_THE_PARTY, type))
        curseParty(BikeBuff::createBikeBuffByEnemy(skill, enemy));
    else if (std::ranges::count(ON_THE_ENEMY, type))
        blessEnemy(enemy, BikeBuff::createBikeBuffByEnemy(skill, enemy));
    else if (type == SKILL_LOCK)
        curseParty(BikeSkillLockBuff::createBikeBuffByEnemy(skill, enemy));
    else if (SkillUtil::isFieldBuffSkill(type))
        battle().addFieldBuff(BikeFieldBuff::create(skill));
    else if (type == SKILL_WAIT_UP)
        delaySkills(saturatingInt(skill->getValue()));
    else if (type == DESPEL && aimsAtParty)
        battle().removeBuffByDespel();
    else if (type == DESPEL)
        enemy->removeBuffByDespel();
    else if (type == ESUNA && aimsAtParty)
        battle().removeDebuffByEsuna();
    else if (type == ESUNA)
        enemy->removeDebuffByEsuna();
}

int healBySkill(const BikeBattleAction& action)
{
    const BikeEnemy& enemy = *action.getSubjectEnemy();
    const EnemySkillMaster& skill = *action.getEnemySkill();
    // By maximum HP the value is a share, 0.25 of 2000 being 500; otherwise it is the HP itself.
    const int unit = skill.getType() == HEAL_BY_MAX_HP ? enemy.getMaxHp() : 1;
    return heal(enemy, saturatingInt(skill.getValue() * static_cast<float>(unit)), true);
}

int healByRegen(const BikeBattleAction& action)
{
    const auto enemy = battle().getCurrentEnemy();
    return enemy ? heal(*enemy, action.getRegenValue(), false) : 0;
}

}
