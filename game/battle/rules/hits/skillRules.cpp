/*
 * Applies what a party action does beyond its damage: buffs, debuffs, fields, cures, heals, HP
 * costs and the action gauge. Most functions read the action's skill component, then change the
 * battle state or the current enemy; the component must be there, as it is rarely checked. A unit
 * supplies its own skill level, while an artifact counts as level 1. Raid debuffs and skills that
 * become ready are also sent to the other players.
 */
#include "game/battle/rules/hits/skillRules.h"

#include "game/base/saturatingInt.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/enemy/lengthenWait.h"
#include "game/battle/rules/formulas/Aim.h"
#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/formulas/BikeSphereCalculator.h"
#include "game/battle/rules/formulas/skillPower.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/skills/SkillMaster.h"

namespace korvan::skillRules {

namespace {

using Type = SkillComponentType;

// What a debuff scores when the raid boss has no score table.
constexpr int PLAIN_DEBUFF_SCORE = 100;
// The gauge is reckoned in whole thousandths.
constexpr int GAUGE_PRECISION = 1000;

// Pairs a curing skill with the effect that it lifts, from the party unless isOnEnemy is set.
struct Counteract {
    Type type;
    EnemySkillType removes;
    bool isOnEnemy = false;
};

constexpr Counteract COUNTERACTS[] = {
    { Type::COUNTERACT_BLIND, EnemySkillType::BLIND },
    { Type::COUNTERACT_POISON, EnemySkillType::POISON },
    { Type::COUNTERACT_CHAIN_LOCK, EnemySkillType::CHAIN_LOCK },
    { Type::COUNTERACT_DEATH_TIMER, EnemySkillType::DEATH_TIMER },
    { Type::COUNTERACT_ATTACK_DOWN, EnemySkillType::DEBUFF_ATTACK },
    { Type::COUNTERACT_DAMAGE_UP, EnemySkillType::DEBUFF_DAMAGE_UP },
    { Type::COUNTERACT_HEAL_DOWN, EnemySkillType::DEBUFF_HEAL },
    { Type::COUNTERACT_SKILL_LOCK, EnemySkillType::SKILL_LOCK },
    { Type::COUNTERACT_DEF_PLUS, EnemySkillType::DEF_PLUS, true },
    { Type::COUNTERACT_SHIELD, EnemySkillType::SHIELD, true },
    { Type::COUNTERACT_ATTACK_UP, EnemySkillType::ATTACK_UP, true },
    { Type::COUNTERACT_CRITICAL_RATIO_UP, EnemySkillType::CRITICAL_RATIO_UP, true },
    { Type::COUNTERACT_COUNTER_ATTACK, EnemySkillType::COUNTER_ATTACK, true },
    { Type::COUNTERACT_REGEN, EnemySkillType::REGEN, true },
};

void scoreRaidDebuff(const std::shared_ptr<BikeBuff>& debuff)
{
    const auto& boss = battle().getQuest()->getRaidEnemyMaster();
    const RaidScoreGroupMaster* scores = boss ? boss->getRaidScoreGroupMaster().get() : nullptr;
    const int score = scores ? scores->getScore(debuff->getUnitSkillComponentType()) : PLAIN_DEBUFF_SCORE;
    // The score is raised before sending, so that the message carries the new total.
    battle().setRaidScore(battle().getRaidScore() + score);
    PhotonManager::getInstance()->sendRaidDebuff(debuff, battle().getRaidScore());
}

std::shared_ptr<BikeBuff> createBuff(const BikeBattleAction& action)
{
    const auto component = action.getSubjectSkillComponentMaster();
    if (const auto& unit = action.getSubjectUnit()) {
        // A remote skill counts as multi without asking the unit.
        const bool isMulti = action.isRemoteSkill() || unit->canUseMultiSkill(action.getIsTransformation());
        return BikeBuff::createBikeBuffByUnit(
            unit->getIndex(), component, getSkillLevel(action), unit->getPlayerNr(), isMulti, true, false);
    }
    // Without a unit the action must have an artifact.
    const BikeAf& af = *action.getSubjectAf();
    return BikeBuff::createBikeBuffByAf(af.getIndex(), component, 1, af.getPlayerNr(), false, true, false, -1);
}

std::shared_ptr<BikeBuff> convertDebuff(const std::shared_ptr<SkillComponentMaster>& debuff)
{
    // Needs a raid boss with resistances, which holds whenever hitRules::isConverted gave true.
    const auto resistances = battle().getQuest()->getRaidEnemyMaster()->getRaidResistGroupMaster();
    return BikeBuff::createBikeBuffByConvertSkill(debuff, 1, resistances->getConvertEnemySkillType(debuff->getType()));
}

// The share that a heal counts beyond the party's maximum.
float getOverMaxRate(Type heal)
{
    // 1 lets the whole heal go past the maximum; other heals depend on the party's buffs.
    return SkillUtil::isHealOverMaxHpSkill(heal) ? 1
                                                 : BikeSphereCalculator::calcOverHpMaxHealValue(battle().getBuffs());
}

}

int getSkillLevel(const BikeBattleAction& action)
{
    return action.getSubjectUnit() ? action.getSubjectUnit()->getUnit()->getSkillLevel() : 1;
}

const SkillPowerGrowthRow& getPower(const BikeBattleAction& action)
{
    return powerOf(*action.getSubjectSkillComponentMaster(), getSkillLevel(action));
}

bool isSkillAttack(const BikeBattleAction& action)
{
    return action.getActionType() == BattleActionType::UNIT_SKILL_ATTACK
        || action.getActionType() == BattleActionType::AF_SKILL;
}

std::string getSkillName(const BikeBattleAction& action)
{
    return action.getSkill() ? action.getSkill()->getName() : "";
}

bool isRefusedDemerit(const BikeBattleAction& action)
{
    const auto component = action.getSubjectSkillComponentMaster();
    // The type is asked first, so the setup check is skipped for skills that aren't self demerits.
    return SkillUtil::isSelfDemeritBuffSkill(component->getType())
        && !battle().canExecSkillBeforeSetup(
            action.getSubjectUnit(), component, getSkillLevel(action), action.getIsTransformation());
}

void layBuffOnParty(const BikeBattleAction& action)
{
    battle().addBuff(createBuff(action));
}

void layBuffOnEnemy(const BikeBattleAction& action, bool isConverted)
{
    BikeEnemy& enemy = *battle().getCurrentEnemy();
    // A converted debuff ends here: it earns no raid score and doesn't lengthen the wait.
    if (isConverted)
        return enemy.addBuff(convertDebuff(action.getSubjectSkillComponentMaster()));

    const auto buff = createBuff(action);
    enemy.addBuff(buff);
    // Looks whether the enemy really holds the buff after addBuff. One that isn't in the list must
    // neither score nor delay.
    if (std::ranges::count(enemy.getBuffs(), buff) == 0)
        return;

    if (battle().isRaidQuest() && buff->getBuffType() == BuffType::DEBUFF)
        scoreRaidDebuff(buff);
    if (buff->is(Type::DEBUFF_DELAY))
        lengthenWait(enemy);
}

void layField(const BikeBattleAction& action)
{
    const auto component = action.getSubjectSkillComponentMaster();
    if (!SkillUtil::isFieldBuffSkill(component->getType()))
        return;

    const auto& unit = action.getSubjectUnit();
    const int playerNr = action.getPlayerNr();
    // The level is passed on for a unit's field; an artifact's is created without one.
    battle().addFieldBuff(unit ? BikeFieldBuff::create(component, getSkillLevel(action), playerNr, unit->getIndex())
                               : BikeFieldBuff::create(component, playerNr, action.getSubjectAf()->getIndex()));
}

void counteract(const SkillComponentMaster& component)
{
    const auto found = std::ranges::find(COUNTERACTS, component.getType(), &Counteract::type);
    // A type that isn't in the table does nothing.
    if (found == std::end(COUNTERACTS))
        return;
    if (!found->isOnEnemy)
        return battle().removeBuff(found->removes);

    const Aim aim{ component.getTargetElementList(), component.getTargetRaceMasterIdList() };
    const auto enemy = battle().getCurrentEnemy();
    // The skill's target elements and races matter for COUNTERACT_DEF_PLUS alone; the other cures
    // work on whichever enemy is there.
    if (enemy && (found->type != Type::COUNTERACT_DEF_PLUS || aim.names(*enemy)))
        enemy->removeBuff(found->removes);
}

int healParty(const BikeBattleAction& action)
{
    const auto component = action.getSubjectSkillComponentMaster();
    const auto& unit = action.getSubjectUnit();
    const Type type = component->getType();

    // Such a heal goes by the healer's own party, which only that player knows.
    const bool isReckonedElsewhere =
        unit && !unit->isOwn() && (type == Type::HEAL_NORMAL || type == Type::HEAL_NORMAL_OVER_MAX_HP);
    // For another player's unit the action brings the finished amount. Calculating it here would
    // use this player's party and give a different heal.
    const int amount = isReckonedElsewhere
        ? action.getFixValue()
        : saturatingInt(battle().calcUnitAndAfRecoverAndUpdate(unit, action.getSubjectAf(), component));
    battle().healPlayer(amount, getOverMaxRate(type));
    // This is the amount handed to healPlayer, not the HP actually gained.
    return amount;
}

int payWithHp(const BikeBattleAction& action)
{
    const int price = BikeDamageCalculator::calcRiskAttackSelfDamage(action.getSubjectUnit(), action.getSubjectAf(),
        action.getSubjectSkillComponentMaster(), saturatingInt(battle().getHp()));
    // HP stays whole and doesn't go below 0: 1000.5 less 300 leaves 700, and 200 less 300 leaves
    // 0. The full price is returned even when the HP didn't cover it.
    battle().setHp(std::max(std::trunc(battle().getHp() - price), 0.f));
    return price;
}

void spendActionGauge(BikeUnit& unit)
{
    const int agility = unit.getUnit()->getUnitMaster()->getAgility();
    // Costs one agility's worth of gauge and keeps the rest: 120.5 at agility 100 becomes 120500 -
    // 100000 = 20500, which is stored as 20.5. A shortfall ends at 0.
    const int left = saturatingInt(unit.getActionGaugeValue() * GAUGE_PRECISION) - agility * GAUGE_PRECISION;
    unit.setActionGaugeValue(static_cast<float>(std::max(left, 0)) / GAUGE_PRECISION);

    // Must be read before countDownSp, or the step to 0 can't be told from a wait that was already
    // 0. Thus the room hears of it when the skill becomes ready, not at each later attack.
    const bool wasCharging = unit.getSkillWait() > 0;
    unit.countDownSp();
    if (wasCharging && unit.getSkillWait() == 0 && battle().isMultiplayQuest())
        PhotonManager::getInstance()->sendBikeBaloonInfo(unit.getIndex(), -1, "", true, false, false, false);
}

// The lock is found and used by deck position; without a binding lock nothing happens.
void useSkillLock(const BikeUnit& unit)
{
    if (const auto lock = BikeSkillLockBuff::findBinding(battle().getBuffs(), unit.getDeckPosIndex()))
        lock->use(unit.getDeckPosIndex());
}

void drawCounterAttack(const std::shared_ptr<BikeEnemy>& enemy)
{
    // Leaves before the draw, and also guarantees that the search below finds a buff to
    // dereference.
    if (!enemy->haveBuff(EnemySkillType::COUNTER_ATTACK))
        return;

    const auto& values =
        (*std::ranges::find(enemy->getBuffs(), EnemySkillType::COUNTER_ATTACK, &BikeBuff::getEnemySkillType))
            ->getSubValueList();
    // The first sub value is a percentage: 30 strikes back on draws of 1 to 30. An empty list
    // can't succeed but still draws. The counter attack is queued, not carried out here.
    if (battle().getRandomIntForBattle(1, 100) <= (values.empty() ? 0 : values.front()))
        battle().getActionQueue().pushEnemyCounterAttack(enemy);
}

}
