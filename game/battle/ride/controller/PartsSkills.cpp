/*
 * Carries out those skills of the bike's parts that act on the ride itself. execBikePartsSkill
 * first checks whether the skill may act now, then passes it on to the battle state, the chain or
 * the magnets. Critical boosts are kept in two lists in the battle state, and
 * updateBikePartsSkillCritical has to be called as the ride goes on, or a boost with a period
 * would never end.
 */
#include "game/battle/ride/controller/PartsSkills.h"

#include "game/base/saturatingInt.h"
#include "game/battle/ride/BikeRide.h"
#include "game/battle/ride/controller/Chain.h"
#include "game/battle/ride/controller/Magnets.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/battle/rules/party/BikePartsSkillCritical.h"
#include "game/master/bikes/BikePartsSkillMaster.h"
#include "game/master/enemies/EnemySkillMaster.h"

#include <algorithm>

namespace korvan {

namespace {

using enum BikePartsSkillType;

// The other kinds act by themselves, wherever the rules come across them.
constexpr BikePartsSkillType RIDE_SKILLS[] = { ITEM_CHAIN_UP, HEAL_FIX_OVER_MAX_HP, HEAL_BY_MAX_HP_OVER_MAX_HP,
    ITEM_SKILL_WAIT_DOWN_ALL, ITEM_SKILL_WAIT_DOWN_LEADER, ITEM_SKILL_WAIT_DOWN_SUPPORTER, ITEM_SKILL_WAIT_DOWN_MEMBER,
    ITEM_RUBMAGNET, CRITICAL_ATTACK, SKILL_CRITICAL_ATTACK };

void heal(BikeState& battle, float amount)
{
    // Less than one whole point heals nothing, so a small percentage can use the skill up without
    // effect.
    if (amount >= 1)
        battle.healPlayer(saturatingInt(amount), 1);
}

// Takes the list by value and returns it one boost longer, so the caller has to set it back into
// the battle state. The boosts already in it are shared, not cloned, and keep the time they have
// run.
BikeState::Criticals withBoost(BikeState::Criticals boosts, const BikePartsSkillMaster& skill)
{
    if (skill.getValue() <= 0)
        return boosts;

    auto& boost = *boosts.emplace_back(std::make_shared<BikePartsSkillCritical>());
    boost.setIsExecuting(true);
    // A period of zero or less means that the boost never runs out; passTime then skips it.
    boost.setIsEternal(skill.getPeriod() <= 0);
    boost.setPeriod(std::max(skill.getPeriod(), 0.f));
    boost.setValue(skill.getValue());
    boost.setSkillElementList(skill.getSkillElementList());
    return boosts;
}

void passTime(const BikeState::Criticals& boosts, float seconds)
{
    for (const auto& boost : boosts) {
        if (!boost->getIsExecuting() || boost->getIsEternal())
            continue;
        boost->setCurrentTime(boost->getCurrentTime() + seconds);
        if (boost->getCurrentTime() < boost->getPeriod())
            continue;
        // A boost that has run out stays in the list, so it is emptied as well as stopped: no
        // value and no elements are left for a reader that doesn't ask whether it is executing.
        boost->setIsExecuting(false);
        boost->setValue(0);
        boost->setSkillElementList({});
    }
}

}

bool PartsSkills::execBikePartsSkill(const std::shared_ptr<BikePartsSkill>& skill)
{
    BikeState& battle = ride.battle;
    const BikePartsSkillMaster& row = *skill->getBikePartsSkillMaster();
    const BikePartsSkillType type = row.getType();
    // The two critical boosts only add to lists in the battle state, so they may start even while
    // the bike is recovering from a fall.
    const bool needsTheBike = type != CRITICAL_ATTACK && type != SKILL_CRITICAL_ATTACK;
    if (!std::ranges::count(RIDE_SKILLS, type) || !ride.isInBattle() || skill->getIsExecuted()
        || (needsTheBike && isRecovering(ride.motion.getState())) || !skill->canExecuteByBikePartsSkillConditions())
        return false;

    switch (type) {
    case ITEM_CHAIN_UP: execChainUpByBikePartsSkill(saturatingInt(row.getValue())); break;
    case HEAL_FIX_OVER_MAX_HP: heal(battle, row.getValue()); break;
    // The value is a percentage here: with 2000 max HP and a value of 15, 300 points are healed.
    case HEAL_BY_MAX_HP_OVER_MAX_HP: heal(battle, battle.getMaxHp() * row.getValue() / 100); break;
    case CRITICAL_ATTACK: battle.setCriticalList(withBoost(battle.getCriticalList(), row)); break;
    case SKILL_CRITICAL_ATTACK: battle.setSkillCriticalList(withBoost(battle.getSkillCriticalList(), row)); break;
    case ITEM_RUBMAGNET: magnets.execRubMagnetByBikePartsSkill(row.getPeriod()); break;
    // Only the four ITEM_SKILL_WAIT_DOWN kinds get here, as RIDE_SKILLS has kept out the rest. A
    // new kind in that list needs its own case, or it would shorten waits.
    default:
        if (row.getValue() >= 1)
            battle.skillWaitDownByBikePartsSkill(skill);
    }
    return true;
}

// A chain lock that is only just being cast counts already.
void PartsSkills::execChainUpByBikePartsSkill(int count)
{
    const auto enemy = ride.battle.getCurrentEnemy();
    const auto& casting = enemy->getCurrentSkill();
    const bool isCastingLock = enemy->getIsExecutingSkill() && enemy->getAnimating() && casting
        && casting->getType() == EnemySkillType::CHAIN_LOCK;
    if (!isCastingLock)
        chain.increaseChainCount(true, false, count);
}

void PartsSkills::updateBikePartsSkillCritical()
{
    passTime(ride.battle.getCriticalList(), ride.itemSeconds);
    passTime(ride.battle.getSkillCriticalList(), ride.itemSeconds);
}

}
