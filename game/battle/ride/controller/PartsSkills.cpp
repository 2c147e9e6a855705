#include "game/battle/ride/BikeActionController.h"

#include "game/base/saturatingInt.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/battle/rules/party/BikePartsSkillCritical.h"
#include "game/battle/stages/BikeNode.h"
#include "game/master/bikes/BikePartsSkillMaster.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/platform/sound/playEffect.h"

namespace korvan {

namespace {

using enum BikePartsSkillType;

// The other kinds act by themselves, wherever the rules come across them.
constexpr BikePartsSkillType RIDE_SKILLS[] = { ITEM_CHAIN_UP, HEAL_FIX_OVER_MAX_HP, HEAL_BY_MAX_HP_OVER_MAX_HP,
    ITEM_SKILL_WAIT_DOWN_ALL, ITEM_SKILL_WAIT_DOWN_LEADER, ITEM_SKILL_WAIT_DOWN_SUPPORTER, ITEM_SKILL_WAIT_DOWN_MEMBER,
    ITEM_RUBMAGNET, CRITICAL_ATTACK, SKILL_CRITICAL_ATTACK };

void heal(BikeState& battle, float amount)
{
    if (amount >= 1)
        battle.healPlayer(saturatingInt(amount), 1);
}

BikeState::Criticals withBoost(BikeState::Criticals boosts, const BikePartsSkillMaster& skill)
{
    if (skill.getValue() <= 0)
        return boosts;

    auto& boost = *boosts.emplace_back(std::make_shared<BikePartsSkillCritical>());
    boost.setIsExecuting(true);
    boost.setIsEternal(skill.getPeriod() <= 0);
    boost.setPeriod(std::max(skill.getPeriod(), 0.f));
    boost.setValue(skill.getValue());
    boost.setSkillElementList(skill.getSkillElementList());
    return boosts;
}

void updateBikePartsSkillCritical(const BikeState::Criticals& boosts, float seconds)
{
    for (const auto& boost : boosts) {
        if (!boost->getIsExecuting() || boost->getIsEternal())
            continue;
        boost->setCurrentTime(boost->getCurrentTime() + seconds);
        if (boost->getCurrentTime() < boost->getPeriod())
            continue;
        boost->setIsExecuting(false);
        boost->setValue(0);
        boost->setSkillElementList({});
    }
}

}

bool BikeActionController::execBikePartsSkill(const std::shared_ptr<BikePartsSkill>& skill)
{
    const BikePartsSkillMaster& row = *skill->getBikePartsSkillMaster();
    const BikePartsSkillType type = row.getType();
    const bool needsTheBike = type != CRITICAL_ATTACK && type != SKILL_CRITICAL_ATTACK;
    if (!std::ranges::count(RIDE_SKILLS, type) || !isInBattle() || skill->getIsExecuted()
        || (needsTheBike && isRecovering(getRideState())) || !skill->canExecuteByBikePartsSkillConditions())
        return false;

    switch (type) {
    case ITEM_CHAIN_UP: execChainUpByBikePartsSkill(saturatingInt(row.getValue())); break;
    case HEAL_FIX_OVER_MAX_HP: heal(battle, row.getValue()); break;
    case HEAL_BY_MAX_HP_OVER_MAX_HP: heal(battle, battle.getMaxHp() * row.getValue() / 100); break;
    case CRITICAL_ATTACK: battle.setCriticalList(withBoost(battle.getCriticalList(), row)); break;
    case SKILL_CRITICAL_ATTACK: battle.setSkillCriticalList(withBoost(battle.getSkillCriticalList(), row)); break;
    case ITEM_RUBMAGNET: execRubMagnetByBikePartsSkill(row.getPeriod()); break;
    default:
        if (row.getValue() >= 1)
            battle.skillWaitDownByBikePartsSkill(skill);
    }
    return true;
}

// A chain lock that is only just being cast counts already.
void BikeActionController::execChainUpByBikePartsSkill(int count)
{
    const auto enemy = battle.getCurrentEnemy();
    const auto& casting = enemy->getCurrentSkill();
    const bool isCastingLock = enemy->getIsExecutingSkill() && enemy->getAnimating() && casting
        && casting->getType() == EnemySkillType::CHAIN_LOCK;
    if (!isCastingLock)
        increaseChainCount(true, false, count);
}

void BikeActionController::execRubMagnetByBikePartsSkill(float seconds)
{
    if (seconds <= 0)
        return;
    stopMagnet();
    if (!battle.getRubMagnet())
        playEffect(assetToken, Resources::Sound::Magnet);
    rubMagnetLeft = seconds;
    bike->getRubMagnetEffect()->setVisible(true);
    battle.setRubMagnet(1);
}

void BikeActionController::stopRubMagnet()
{
    bike->getRubMagnetEffect()->setVisible(false);
    battle.setRubMagnet(0);
}

void BikeActionController::updateBikePartsSkills()
{
    updateBikePartsSkillCritical(battle.getCriticalList(), itemSeconds);
    updateBikePartsSkillCritical(battle.getSkillCriticalList(), itemSeconds);
    if (battle.getRubMagnet() && (rubMagnetLeft -= itemSeconds) <= 0)
        stopRubMagnet();
}

}
