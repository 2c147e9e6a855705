/*
 * Works out from the battle's rules what the faces show: the state of a skill, how long it is
 * locked, and how far an action gauge has filled. The functions only read the battle and store
 * nothing, so callers can ask in every frame. Each one tests its cases in order of precedence, and
 * the first that fits decides.
 */
#include "game/battle/hud/faces/skillStates.h"

#include "game/battle/hud/faces/SkillMarks.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitMaster.h"

namespace korvan {

SkillState workOutSkillState(const std::shared_ptr<BikeUnit>& unit)
{
    const BikeState& state = *BikeState::getInstance();
    const int level = unit->getUnit()->getSkillLevel();
    // Transformation comes before the ordinary skill, so a unit without a skill, or with its uses
    // spent, can still get one of these two states.
    if (state.isReadyToTransform() && unit->getUnit()->getCanTransform()) {
        const bool canRun = state.canExecSkill(unit, unit->getTransformationSkill(), level);
        return canRun ? SkillState::TRANSFORMATION_READY : SkillState::TRANSFORMATION_BLOCKED;
    }

    if (!unit->getSkill() || unit->getRemainingSkillCount() == 0 || state.existsSameUnitTransformationAction(unit))
        return SkillState::NONE;
    // A skill that is still waiting counts as charging, even if something else would also block
    // it.
    if (unit->getSkillWait() > 0)
        return SkillState::CHARGING;
    const bool canRun = !state.existsSameUnitAction(unit) && state.canExecSkill(unit, unit->getSkill(), level);
    return canRun ? SkillState::READY : SkillState::BLOCKED;
}

bool canUseSkillNow(const std::shared_ptr<BikeAf>& af)
{
    const BikeState& state = *BikeState::getInstance();
    // An artifact acts without a unit, hence the null, and its skill is always tried at level 1.
    return state.canExecSkill(nullptr, af->getSkill(), 1) && !state.existsSameAfAction(af);
}

std::optional<int> findSkillLockCount(const BikeUnit& unit)
{
    // A prohibited skill is reported as endless, even when a lock with a count is also in force.
    if (BikeState::getInstance()->isProhibited(unit.getSkill()))
        return SkillLockMarks::ENDLESS;
    const int position = unit.getDeckPosIndex();
    const auto lock = BikeSkillLockBuff::findBinding(BikeState::getInstance()->getBuffs(), position);
    return lock ? std::optional(lock->getRemainCount(position)) : std::nullopt;
}

float getActionShare(const BikeUnit& unit)
{
    const auto agility = static_cast<float>(unit.getUnit()->getUnitMaster()->getAgility());
    // A gauge of 50 with an agility of 200 gives 0.25. Without a positive agility there is nothing
    // to divide by, and the bar is full.
    return agility > 0 ? std::clamp(unit.getActionGaugeValue() / agility, 0.f, 1.f) : 1;
}

float getActionShare(const BikeEnemy& enemy)
{
    float total = enemy.getChangedWait();
    // A negative changed wait gives way to that of the current skill, or to 0 if there is none.
    if (total < 0)
        total = enemy.getCurrentSkill() ? static_cast<float>(enemy.getCurrentSkill()->getWait()) : 0;
    // With a total of 4 and 3 still to wait the share is 0.25, and at the full wait it is 0. A
    // total of 0 counts as full, which also avoids the division.
    return total == 0 ? 1 : std::clamp((total - enemy.getWait()) / total, 0.f, 1.f);
}

}
