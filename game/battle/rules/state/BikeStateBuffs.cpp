// The buffs and debuffs that the party carries, and the field.
#include "game/base/callIfSet.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"
#include "game/battle/rules/buffs/buffLists.h"
#include "game/battle/rules/formulas/Aim.h"
#include "game/battle/rules/formulas/runRules.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/battle/rules/state/battleLog.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/vocabulary/SkillUtil.h"

#include <cmath>

namespace korvan {

namespace {

using enum EnemySkillType;

// A unit index of 0 or more marks a debuff that came from one of the party's units; a negative one
// isn't counted here.
bool isSelfDemerit(const BikeBuff& buff)
{
    return buff.getUnitIndex() >= 0
        && (buff.is(DEBUFF_ATTACK) || buff.is(DEBUFF_DAMAGE_UP) || buff.is(BLIND) || buff.is(DEBUFF_HEAL)
            || buff.is(POISON) || buff.is(CHAIN_LOCK));
}

// A party can't get rid of a debuff by putting a milder one of the kind on itself.
bool keepsOut(const BikeBuff& carried, const BikeBuff& added)
{
    if (!carried.is(added.getEnemySkillType()))
        return false;
    // A carried timer without a unit keeps out any new one. One from a unit does so if it ends
    // sooner: with 5 seconds left it refuses a timer of 8 but lets in one of 3.
    if (added.is(DEATH_TIMER))
        return carried.getUnitIndex() < 0 || carried.getExpiration() < added.getExpiration();
    // The values aren't compared: while one of the kind is carried, a second is refused whatever
    // its strength, unless it is a multi buff.
    return isSelfDemerit(added) && !added.getIsMultiBuff();
}

bool replaces(const BikeBuff& added, const BikeBuff& carried)
{
    const SkillComponentType type = added.getUnitSkillComponentType();
    const bool isSamePlayers = added.getPlayerNr() == carried.getPlayerNr();
    // Without a skill component type, the enemy skill type decides. If that is unknown too,
    // nothing is replaced, or else unrelated buffs would match each other as unknown.
    if (type == SkillComponentType::UNKNOWN)
        return !added.is(UNKNOWN) && carried.is(added.getEnemySkillType());
    // Combo buffs of different players stand side by side; a player's new one ousts only their
    // own.
    if (SkillUtil::isSameComboBuff(type, carried.getUnitSkillComponentType()))
        return isSamePlayers;
    // Here a multi buff and a plain buff of the same type also coexist, even from one player.
    // Types that reach the last line replace their like whoever cast it.
    if (SkillUtil::isMultipleBuffSkill(type))
        return carried.is(type) && isSamePlayers && added.getIsMultiBuff() == carried.getIsMultiBuff();
    return carried.is(type);
}

// True when a lock that was there has taken the new one in.
bool mergeSkillLock(const BikeBuffs& buffs, const std::shared_ptr<BikeBuff>& added)
{
    const auto lock = std::dynamic_pointer_cast<BikeSkillLockBuff>(added);
    const auto carried =
        lock ? std::dynamic_pointer_cast<BikeSkillLockBuff>(findFirst(buffs, ofKind(SKILL_LOCK))) : nullptr;
    // The carried lock is changed in place, so addBuff stops there and the list gets no second
    // lock.
    if (carried)
        carried->updateBuff(lock);
    return carried != nullptr;
}

}

void BikeState::addBuff(const std::shared_ptr<BikeBuff>& buff)
{
    // The merge changes the carried lock, so it comes after the refusal, which has no side
    // effects.
    if (findFirst(effects.buffs, [&](const BikeBuff& carried) { return keepsOut(carried, *buff); })
        || mergeSkillLock(effects.buffs, buff))
        return;

    // The log has the new buff once for each that it replaces; an enemy's once for each that it is set against.
    std::erase_if(effects.buffs, [&](const auto& carried) {
        const bool goes = replaces(*buff, *carried);
        if (goes || buff->is(SkillComponentType::UNKNOWN))
            battleLog::write(BikeLogTag::BUFF_END, *buff);
        return goes;
    });
    effects.buffs.push_back(buff);
    battleLog::write(BikeLogTag::BUFF_START, *buff);
}

void BikeState::addFieldBuff(std::shared_ptr<BikeFieldBuff> fieldBuff)
{
    // An empty field or one of type NONE leaves the present field as it is; it doesn't clear it.
    if (!fieldBuff || fieldBuff->getFieldType() == FieldBuffType::NONE)
        return;

    // Logged before the move, which leaves the parameter empty.
    battleLog::write(BikeLogTag::BUFF_START, *fieldBuff);
    effects.fieldBuff = std::move(fieldBuff);
}

bool BikeState::haveBuff(EnemySkillType type) const
{
    return findFirst(effects.buffs, ofKind(type)) != nullptr;
}

std::shared_ptr<BikeBuff> BikeState::getBuff(SkillComponentType type) const
{
    return findFirst(effects.buffs, ofKind(type));
}

bool BikeState::enableBuff(const Unit& unit, const std::shared_ptr<BikeBuff>& buff)
{
    // For a type that isn't listed the answer is false, even if the buff is aimed at this unit; an
    // attack debuff is the exception.
    switch (buff->getUnitSkillComponentType()) {
    case SkillComponentType::BUFF_ATTACK:
    case SkillComponentType::BUFF_COMBO_VALUE:
    case SkillComponentType::BUFF_COMBO_RATIO:
    case SkillComponentType::BUFF_COMBO_LOCK:
    case SkillComponentType::BUFF_CRITICAL_RATIO:
    case SkillComponentType::BUFF_CRITICAL_DAMAGE:
    case SkillComponentType::BUFF_SKILL_RECHARGE:
    case SkillComponentType::BUFF_TRIPLEATTACK:
    case SkillComponentType::BUFF_COMBO_START: return appliesTo(unit.get(), *buff);
    default: return buff->is(DEBUFF_ATTACK) && appliesTo(unit.get(), *buff);
    }
}

bool BikeState::enableBuff(const Enemy& enemy, const std::shared_ptr<BikeBuff>& buff)
{
    return aimOf(*buff).reaches(*enemy);
}

float BikeState::calcBuffHealRatio() const
{
    // Healing buffs don't add up, the strongest one counts, whereas the debuffs multiply. Buffs of
    // 1.2 and 1.5 with one debuff of 0.5 give 0.5 * 1.5 = 0.75.
    const auto best = findStrongest(effects.buffs, inForce(SkillComponentType::BUFF_HEAL));
    return multiplyValues(effects.buffs, inForce(DEBUFF_HEAL)) * (best ? best->getValue() : 1);
}

// Removals by kind, by dispelling and by expiry come through here, so that each is logged and the
// limit on max HP is checked again afterwards.
template <class Test>
void BikeState::dropBuffs(Test goes)
{
    if (battleLog::removeIf(effects.buffs, BikeLogTag::BUFF_END, goes) > 0)
        liftUnheldMaxHpLimit();
}

void BikeState::liftUnheldMaxHpLimit()
{
    // The amount is stored apart from the buff, so it would outlast it if it weren't zeroed once
    // the last such buff is gone.
    if (!haveBuff(MAX_HP_LIMIT))
        vitals.maxHpLimitedAmount = 0;
}

void BikeState::removeBuff(EnemySkillType type)
{
    dropBuffs(ofKind(type));
}

void BikeState::removeBuff(SkillComponentType type)
{
    dropBuffs(ofKind(type));
}

// Taken by value, so the pointer that is compared stays valid even if the caller passed an element
// of the very list that is being erased from. This path writes no log entry.
void BikeState::removeBuffIfExpired(std::shared_ptr<BikeBuff> buff)
{
    if (buff->isExpired() && std::erase(effects.buffs, buff) > 0)
        liftUnheldMaxHpLimit();
}

void BikeState::removeBuffByDespel()
{
    dropBuffs([](const BikeBuff& buff) { return buff.getBuffType() == BuffType::BUFF && !buff.isOutOfReach(); });
}

void BikeState::removeDebuffByEsuna()
{
    dropBuffs([](const BikeBuff& buff) { return buff.getBuffType() == BuffType::DEBUFF; });
}

void BikeState::clearExpiredBikeBuffs()
{
    // A death timer ends with the second, where it has its effect.
    const bool wasGeneratingAf = isGeneratingAf();
    dropBuffs([](const BikeBuff& buff) { return buff.isExpired() && !buff.is(DEATH_TIMER); });
    // Compared with the state before the removal, so the clean-up runs just once, when the effect
    // ends, and not in each frame without it.
    if (wasGeneratingAf && !isGeneratingAf())
        eraseGenerateAf();
}

void BikeState::updateBuffsBySecond()
{
    updateBikeBuffsBySecond();
    // The enemy is looked up after the party's turn, and its buffs skip this second while it is
    // animating.
    if (const Enemy enemy = getCurrentEnemy(); enemy && !enemy->getAnimating())
        enemy->updateBuffBySecond();
}

void BikeState::updateBikeBuffsBySecond()
{
    auto hasRunOut = [](const BikeBuff& buff) { return buff.is(DEATH_TIMER) && buff.isExpired(); };
    // Several timers that have run out together lead to one callback, with the last of them. They
    // leave the list first, so the callback finds them gone.
    if (const auto timer = findLast(effects.buffs, hasRunOut)) {
        dropBuffs(hasRunOut);
        callIfSet(lasting.deathTimerFinishedCallback, timer);
    }

    // The poison's callback may change the list.
    int secondsToLive = 0;
    for (const auto& buff : BikeBuffs(effects.buffs)) {
        // Rounded up, so 2.3 seconds left show as 3. With several timers the last in the list sets
        // the number.
        if (buff->is(DEATH_TIMER))
            secondsToLive = saturatingInt(std::ceil(buff->getExpiration()));
        // HP is tested again for each poison, so that a second one does nothing once the first has
        // brought the party to 0.
        if (buff->is(POISON) && vitals.hp > 0)
            sufferPoison(*buff);
    }
    // Called on each update, with 0 when there is no timer, which lets a display of it be cleared.
    callIfSet(lasting.deathTimerUpdatedCallback, secondsToLive);
}

void BikeState::sufferPoison(const BikeBuff& poison)
{
    int damage = saturatingInt(poison.getValue());
    // The units' reductions are factors applied one after another, with a conversion to int after
    // each, so the order can affect the last digit.
    for (const Unit& unit : party.units)
        damage = saturatingInt(damage * unit->getUnit()->getAbilityValue(AbilityFunctionType::EASE_POISON_DAMAGE));
    // A part's value is a percentage taken off: 30 leaves 0.7 of the damage. Above 100 the factor
    // stops at 0, as a negative one would turn poison into healing.
    for (const auto& part : runRules::getActivePartsSkills(BikePartsSkillType::EASE_POISON_DAMAGE))
        damage = saturatingInt(damage * std::max((100 - part->getBikePartsSkillMaster()->getValue()) / 100, 0.f));

    const float left = std::max(0.f, std::trunc(vitals.hp - damage));
    // Poison that was eased away to nothing doesn't count as damage received, though the callback
    // below still runs.
    if (left < vitals.hp)
        noteDamageReceived();
    vitals.hp = left;
    callIfSet(lasting.poisonProgressionCallback);
}

}
