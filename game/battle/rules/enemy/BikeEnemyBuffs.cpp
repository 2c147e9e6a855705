// The buffs and debuffs that an enemy carries.
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/buffLists.h"
#include "game/battle/rules/formulas/Aim.h"
#include "game/battle/rules/hits/landHit.h"
#include "game/battle/rules/state/battleLog.h"

namespace korvan {

namespace {

using enum SkillComponentType;

// Outside the raid exception, a new buff pushes out a carried one that shares its enemy skill type
// or its unit skill component type.
bool replaces(const BikeBuff& added, const BikeBuff& carried)
{
    const bool stacksInRaids =
        added.is(DEBUFF_DAMAGE_UP) || added.is(DEBUFF_DECLINE) || added.is(EnemySkillType::ATTACK_UP);
    // In a raid these three kinds replace nothing, so several of them lie in the list side by
    // side.
    if (stacksInRaids && BikeState::getInstance()->isRaidQuest())
        return false;

    // A buff may have only one of the two types. Without the checks for UNKNOWN, two unrelated
    // buffs that both lack the same type would count as a match.
    return (!added.is(EnemySkillType::UNKNOWN) && carried.is(added.getEnemySkillType()))
        || (!added.is(UNKNOWN) && carried.is(added.getUnitSkillComponentType()));
}

template <class Test>
void drop(BikeBuffs& buffs, Test goes)
{
    battleLog::removeIf(buffs, BikeLogTag::BUFF_END, goes);
}

}

void BikeEnemy::addBuff(const std::shared_ptr<BikeBuff>& buff)
{
    // This asks names and not reaches, so a rainbow target doesn't stand for every enemy here.
    if (!aimOf(*buff).names(*this))
        return;

    // The log has the new buff once for each that it replaces.
    std::erase_if(buffs, [&](const auto& carried) {
        if (!replaces(*buff, *carried))
            return false;
        // The carried value has to be added before the erase drops its buff; the new one then
        // holds the sum.
        if (buff->is(EnemySkillType::DEF_PLUS))
            buff->addDefPlusValue(saturatingInt(carried->getDefPlusValue()));
        battleLog::write(BikeLogTag::BUFF_END, *buff);
        return true;
    });

    battleLog::write(BikeLogTag::BUFF_START, *buff);
    buffs.push_back(buff);
    // With the flag cleared, updateBuffBySecond keeps this slow even after it expires, until the
    // flag is set again.
    if (buff->is(DEBUFF_SLOW))
        actedAtLeastOnce = false;
}

void BikeEnemy::updateBuffBySecond()
{
    // A spent slow stays until the enemy has acted, so that it can't be slowed again at once.
    drop(buffs, [this](const BikeBuff& buff) {
        const bool goes = buff.isExpired() && (actedAtLeastOnce || !buff.is(DEBUFF_SLOW));
        // This lasts only if the method returns at the check below; otherwise the flag is cleared
        // and set again from the buffs that remain.
        applyDefPlus |= goes && buff.is(EnemySkillType::DEF_PLUS);
        return goes;
    });
    if (animating || BikeState::getInstance()->getHp() <= 0)
        return;

    // Poison can interrupt the enemy, which changes the list.
    applyDefPlus = false;
    // The copy shares ownership of the buffs, so one that is dropped midway stays valid and still
    // gets its turn in this pass.
    for (const auto& buff : BikeBuffs(buffs)) {
        // Once one poison has brought hp to 0, the others are skipped, so the death action isn't
        // queued a second time.
        if (buff->is(DEBUFF_POISON) && hp > 0)
            sufferPoison(*buff);
        if (buff->is(EnemySkillType::DEF_PLUS))
            applyDefPlus = buff->updateDefPlus();
    }
}

void BikeEnemy::sufferPoison(const BikeBuff& poison)
{
    landDebuffDamage(saturatingInt(poison.getValue()));
    if (hp < 1)
        BikeState::getInstance()->getActionQueue().pushEnemyPoisonDeadAction();
}

bool BikeEnemy::haveBuff(EnemySkillType type) const
{
    return findFirst(buffs, inForce(type)) != nullptr;
}

bool BikeEnemy::haveBuff(SkillComponentType type) const
{
    return findFirst(buffs, inForce(type)) != nullptr;
}

void BikeEnemy::removeBuff(EnemySkillType type)
{
    drop(buffs, ofKind(type));
}

void BikeEnemy::removeBuff(SkillComponentType type)
{
    drop(buffs, ofKind(type));
}

// Unlike the removals by type, this one compares pointers and writes no BUFF_END to the log.
void BikeEnemy::removeBuff(std::shared_ptr<BikeBuff> buff)
{
    std::erase(buffs, buff);
}

void BikeEnemy::removeBuffIfExpired(std::shared_ptr<BikeBuff> buff)
{
    if (!buff->isExpired())
        return;

    applyDefPlus |= buff->is(EnemySkillType::DEF_PLUS);
    // The address is compared, not the kind, so another buff of the same type stays.
    drop(buffs, [&](const BikeBuff& carried) { return &carried == buff.get(); });
}

void BikeEnemy::removeAllBuff()
{
    drop(buffs, [](const BikeBuff&) { return true; });
}

void BikeEnemy::removeBuffByDespel()
{
    drop(buffs, [](const BikeBuff& buff) { return buff.getBuffType() == BuffType::BUFF; });
}

void BikeEnemy::removeDebuffByEsuna()
{
    drop(buffs, [](const BikeBuff& buff) { return buff.getBuffType() == BuffType::DEBUFF; });
}

}
