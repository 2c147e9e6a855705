/*
 * Keeps what lies on the party for a time, and the queue of item effects that wait. A new buff is
 * refused, merged into a lock or appended after those it replaces have gone. Ageing counts buffs
 * down without taking them out, so an expired one can still be found until a removal method runs.
 * The removals built on dropBuffs also end the limit on maximum HP once no debuff holds it. Sphere
 * changes and the field end within ageing itself.
 */
#include "game/battle/rules/state/PartyEffects.h"

#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"
#include "game/battle/rules/buffs/buffLists.h"
#include "game/battle/rules/formulas/Aim.h"
#include "game/battle/rules/state/battleLog.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/skills/SkillProhibitionMaster.h"
#include "game/master/skills/vocabulary/SkillUtil.h"

namespace korvan {

namespace {

using enum EnemySkillType;

// A unit index of 0 or more marks a buff that a unit brought; the same kinds with a negative index
// don't count here.
bool isSelfDemerit(const BikeBuff& buff)
{
    return buff.getUnitIndex() >= 0
        && (buff.is(DEBUFF_ATTACK) || buff.is(DEBUFF_DAMAGE_UP) || buff.is(BLIND) || buff.is(DEBUFF_HEAL)
            || buff.is(POISON) || buff.is(CHAIN_LOCK));
}

// A party can't get rid of a debuff by putting a milder one of the kind on itself.
bool keepsOut(const BikeBuff& carried, const BikeBuff& added)
{
    // Only a buff of the same enemy skill kind can keep the new one out.
    if (!carried.is(added.getEnemySkillType()))
        return false;
    // The timer that ends first wins. With 5 seconds left on a unit's timer, a new one of 8
    // seconds is kept out, while one of 3 seconds is let through. A carried timer with a negative
    // unit index keeps out any other.
    if (added.is(DEATH_TIMER))
        return carried.getUnitIndex() < 0 || carried.getExpiration() < added.getExpiration();
    return isSelfDemerit(added) && !added.getIsMultiBuff();
}

// Tells whether the carried buff has to go for the new one. The tests run from special to general:
// no component type, combo buffs, kinds that may lie side by side, then the rest, where one of a
// kind is the rule whoever cast it.
bool replaces(const BikeBuff& added, const BikeBuff& carried)
{
    const SkillComponentType type = added.getUnitSkillComponentType();
    const bool isSamePlayers = added.getPlayerNr() == carried.getPlayerNr();
    // Without a component type, the enemy skill kind decides. If that is unknown too, nothing is
    // replaced, since unrelated buffs could share the unknown kind.
    if (type == SkillComponentType::UNKNOWN)
        return !added.is(UNKNOWN) && carried.is(added.getEnemySkillType());
    if (SkillUtil::isSameComboBuff(type, carried.getUnitSkillComponentType()))
        return isSamePlayers;
    // For these kinds, buffs of different players stay side by side, and so do a multi buff and a
    // plain one of the same player.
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
    // The carried lock is updated in place, so the list keeps its one entry and the new object is
    // never added.
    if (carried)
        carried->updateBuff(lock);
    return carried != nullptr;
}

// Shared by the methods that look for the artifact's buff, so that they agree on which one it is.
bool keepsGeneratedAf(const BikeBuff& buff)
{
    return buff.getIsGenerateAfBuff();
}

}

void PartyEffects::addBuff(const Buff& buff)
{
    // Both checks come before anything is erased: a buff that is refused or merged must not push
    // out others. The merge changes the carried lock, so it is tried only when nothing keeps the
    // buff out.
    if (findFirst(buffs, [&](const BikeBuff& carried) { return keepsOut(carried, *buff); })
        || mergeSkillLock(buffs, buff))
        return;

    // The log has the new buff once for each that it replaces; an enemy's once for each that it is set against.
    std::erase_if(buffs, [&](const Buff& carried) {
        const bool goes = replaces(*buff, *carried);
        if (goes || buff->is(SkillComponentType::UNKNOWN))
            battleLog::write(BikeLogTag::BUFF_END, *buff);
        return goes;
    });
    buffs.push_back(buff);
    battleLog::write(BikeLogTag::BUFF_START, *buff);
}

void PartyEffects::addFieldBuff(std::shared_ptr<BikeFieldBuff> newField)
{
    // Neither null nor a field of type NONE ends the field that is there.
    if (!newField || newField->getFieldType() == FieldBuffType::NONE)
        return;

    // The log entry has to come before the move, which leaves newField null.
    battleLog::write(BikeLogTag::BUFF_START, *newField);
    fieldBuff = std::move(newField);
}

bool PartyEffects::haveBuff(EnemySkillType type) const
{
    return findFirst(buffs, ofKind(type)) != nullptr;
}

PartyEffects::Buff PartyEffects::getBuff(SkillComponentType type) const
{
    return findFirst(buffs, ofKind(type));
}

// Only the attack, combo, critical, recharge and triple attack kinds listed here, and the attack
// debuff, are tested against the unit. For other kinds the answer is false, even while the buff
// lies on the party.
bool PartyEffects::enableBuff(const std::shared_ptr<BikeUnit>& unit, const Buff& buff)
{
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

bool PartyEffects::enableBuff(const std::shared_ptr<BikeEnemy>& enemy, const Buff& buff)
{
    return aimOf(*buff).reaches(*enemy);
}

// Heal debuffs in force all multiply, but of the heal buffs only the strongest counts. Debuffs of
// 0.5 and 0.5 with buffs of 1.5 and 2 give 0.25 * 2 = 0.5. Without a heal buff its factor is 1.
float PartyEffects::calcBuffHealRatio() const
{
    const Buff best = findStrongest(buffs, inForce(SkillComponentType::BUFF_HEAL));
    return multiplyValues(buffs, inForce(DEBUFF_HEAL)) * (best ? best->getValue() : 1);
}

template <class Test>
void PartyEffects::dropBuffs(Test goes)
{
    // The limit is looked at after the removal and only if something went, because haveBuff must
    // no longer see the dropped debuffs.
    if (battleLog::removeIf(buffs, BikeLogTag::BUFF_END, goes) > 0)
        liftUnheldMaxHpLimit();
}

// As long as one such debuff is left, even an expired one, the amount stays.
void PartyEffects::liftUnheldMaxHpLimit()
{
    if (!haveBuff(MAX_HP_LIMIT))
        maxHpLimitedAmount = 0;
}

void PartyEffects::removeBuff(EnemySkillType type)
{
    dropBuffs(ofKind(type));
}

void PartyEffects::removeBuff(SkillComponentType type)
{
    dropBuffs(ofKind(type));
}

// Takes the pointer by value: a reference into the list itself would change under std::erase while
// it is being compared. It removes that very buff, not others of its kind, and writes nothing to
// the log.
void PartyEffects::removeBuffIfExpired(Buff buff)
{
    // One that came with an artifact is left to the next frame, which takes both away.
    if (buff->isExpired() && !keepsGeneratedAf(*buff) && std::erase(buffs, buff) > 0)
        liftUnheldMaxHpLimit();
}

// Takes buffs but leaves debuffs, and spares those that are out of reach. removeDebuffByEsuna
// makes no such exception.
void PartyEffects::removeBuffByDespel()
{
    dropBuffs([](const BikeBuff& buff) { return buff.getBuffType() == BuffType::BUFF && !buff.isOutOfReach(); });
}

void PartyEffects::removeDebuffByEsuna()
{
    dropBuffs([](const BikeBuff& buff) { return buff.getBuffType() == BuffType::DEBUFF; });
}

// Finished death timers stay in the list for takeFinishedDeathTimer, which has to hand one back to
// its caller.
void PartyEffects::removeExpiredBuffs()
{
    dropBuffs([](const BikeBuff& buff) { return buff.isExpired() && !buff.is(DEATH_TIMER); });
}

PartyEffects::Buff PartyEffects::takeFinishedDeathTimer()
{
    auto hasRunOut = [](const BikeBuff& buff) { return buff.is(DEATH_TIMER) && buff.isExpired(); };
    // Found before the drop, as the list no longer has it afterwards; the returned pointer keeps
    // it alive. If several have run out, all go and the last in the list is returned.
    Buff timer = findLast(buffs, hasRunOut);
    if (timer)
        dropBuffs(hasRunOut);
    return timer;
}

bool PartyEffects::isGeneratingAf() const
{
    return findFirst(buffs, keepsGeneratedAf) != nullptr;
}

// Gives 0 when no artifact is there.
float PartyEffects::getGenerateAfRemainTime() const
{
    const Buff buff = findFirst(buffs, keepsGeneratedAf);
    return buff ? buff->getExpiration() : 0;
}

void PartyEffects::removeGenerateAfBuffs()
{
    std::erase_if(buffs, [](const Buff& buff) { return keepsGeneratedAf(*buff); });
}

void PartyEffects::ageEffects(float seconds)
{
    // This runs without a sphere change too, and then resets the record each time. The subject's
    // indices therefore last only while seconds is above 0.
    sphereChange.seconds -= seconds;
    if (sphereChange.seconds <= 0)
        sphereChange = {};

    if (fieldBuff) {
        fieldBuff->update(seconds);
        // The exchange empties the field first and still holds the old one until the log entry is
        // written.
        if (fieldBuff->hasExpired())
            battleLog::write(BikeLogTag::BUFF_END, *std::exchange(fieldBuff, nullptr));
    }

    for (const Buff& buff : buffs)
        buff->update(seconds);
}

// Starts the time anew and leaves the subject's indices as they are; those have setters of their
// own.
void PartyEffects::setFixedSphereElement(Element element, int seconds)
{
    sphereChange.element = element;
    sphereChange.seconds = static_cast<float>(seconds);
}

bool PartyEffects::canChangeSpheres() const
{
    return sphereChange.element == NO_ELEMENT || sphereChange.seconds <= 0 || sphereChange.subjectPlayerNr >= 0;
}

void PartyEffects::addProhibitedSkillByType(const std::string& prohibitionId)
{
    // An unknown id gives a blank row.
    if (auto row = getNamed<SkillProhibitionMaster>(prohibitionId); row && row->getId() == prohibitionId)
        prohibitedSkills.push_back(std::move(row));
}

// Drops each row with that id, so one call lifts a prohibition that was added twice.
void PartyEffects::removeProhibitedSkillByType(const std::string& prohibitionId)
{
    std::erase_if(prohibitedSkills, [&](const auto& row) { return row->getId() == prohibitionId; });
}

bool PartyEffects::isProhibited(const std::shared_ptr<SkillMaster>& skill) const
{
    return skill && std::ranges::any_of(prohibitedSkills, [&](const auto& row) {
        return row->getIsSkillProhibited(skill->getID());
    });
}

void PartyEffects::enqueueItemSkill(
    SkillComponentType type, float param, std::shared_ptr<SkillComponentMaster> component)
{
    itemSkillQueue.push_back({ type, param, std::move(component) });
}

// Copies the oldest entry out and leaves it in the queue. A caller passes null for what it doesn't
// need.
void PartyEffects::peekItemSkill(
    SkillComponentType* type, float* param, std::shared_ptr<SkillComponentMaster>* component) const
{
    const QueuedSkill& oldest = itemSkillQueue.front();
    if (type)
        *type = oldest.skillType;
    if (param)
        *param = oldest.param;
    if (component)
        *component = oldest.skillComponent;
}

PartyEffects::QueuedSkill PartyEffects::dequeueItemSkill(size_t position)
{
    // The entry is moved out before the erase destroys it. A position beyond the end makes at()
    // throw, and the queue stays unchanged.
    QueuedSkill taken = std::move(itemSkillQueue.at(position));
    itemSkillQueue.erase(itemSkillQueue.begin() + position);
    return taken;
}

}
