/*
 * Settles by random draws how an action fares: whether it misses, is blocked, strikes critically,
 * or is shaken off or converted by a raid boss. The draws share one generator, so a draw added,
 * dropped or moved shifts the results of those after it. That is why some checks draw even when
 * the outcome is already settled, while others return before they draw. Blindness is the part that
 * changes state, since its buffs are used up; the rest reads buffs, abilities and raid
 * resistances.
 */
#include "game/battle/rules/hits/hitRules.h"

#include "game/base/saturatingInt.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/formulas/Aim.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikePartsSkillCritical.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/userdata/units/Artifact.h"

namespace korvan::hitRules {

namespace {

// Camouflage rates count in ten-thousandths, so a rate of 2500 is about a quarter.
constexpr int CAMOUFLAGE_SCALE = 10000;

struct Attacker {
    Element element{};
    std::vector<Element> subElements;
    std::vector<std::string> raceIds;
};

int drawPercent()
{
    return battle().getRandomIntForBattle(1, 100);
}

// It draws whatever the chance is.
bool drawChance(float share)
{
    // The share is a fraction: 0.25 succeeds on draws of 1 to 25. At 0 or less it can't succeed,
    // as the lowest draw is 1.
    return drawPercent() <= share * 100;
}

// Enemy, unit and artifact are tried in that order. An action with none of them gives an attacker
// without races, whom blindness passes by.
Attacker getAttacker(const BikeBattleAction& action)
{
    if (const auto& enemy = action.getSubjectEnemy())
        return { enemy->getElement(), {}, enemy->getRaceMasterIdList() };
    if (const auto& unit = action.getSubjectUnit())
        return { unit->getElement(), unit->getSubElements(), unit->getRaceMasterIdList() };
    if (const auto& af = action.getSubjectAf())
        return { af->getAf()->getElement(), {}, af->getAf()->getRaceMasterIds() };
    return {};
}

bool penetrates(const BikeBattleAction& action)
{
    return action.getEnemySkill() && SkillUtil::isPenetrationSkill(action.getEnemySkill()->getType());
}

// Of the first that fits; 0 without one.
float getFirstValue(const BikeBuffs& buffs, const auto& fits)
{
    // Matching buffs don't add up; the earliest in the list counts alone.
    const auto found = std::ranges::find_if(buffs, fits);
    return found == buffs.end() ? 0 : (*found)->getValue();
}

// Takes one race at a time, so that the caller learns which race was hit and can look up the
// protection for it.
bool blinds(const BikeBuff& buff, const Attacker& attacker, const std::string& raceId)
{
    return (buff.is(EnemySkillType::BLIND) || buff.is(SkillComponentType::BLIND))
        && aimOf(buff).reaches(attacker.element, attacker.subElements, { raceId });
}

// Protection comes from a unit's abilities, so enemies and artifacts have 0.
float getBlindProtection(const BikeBattleAction& action, const Attacker& attacker, const std::string& raceId)
{
    const auto& unit = action.getSubjectUnit();
    return unit ? unit->getUnit()->getAbilityValue(
                      AbilityFunctionType::PROTECT_BLIND, attacker.element, attacker.subElements, raceId)
                : 0;
}

bool drawBlindness(const BikeBattleAction& action)
{
    const Attacker attacker = getAttacker(action);
    const auto& enemy = action.getSubjectEnemy();
    bool misses = false;
    // Loops over a copy of the list, because expired buffs are removed from the real one on the
    // way.
    for (const auto& buff : BikeBuffs(enemy ? enemy->getBuffs() : battle().getBuffs())) {
        const auto race = std::ranges::find_if(attacker.raceIds, [&](auto& id) { return blinds(*buff, attacker, id); });
        // A buff whose use() gives false neither draws nor is checked for expiry.
        if (race == attacker.raceIds.end() || !buff->use())
            continue;

        // Each used buff draws, even after an earlier one has caused a miss. With a value of 60
        // and a protection of 20, draws of 1 to 40 miss.
        misses |= drawPercent() <= buff->getValue() - getBlindProtection(action, attacker, *race);
        if (enemy)
            enemy->removeBuffIfExpired(buff);
        else
            battle().removeBuffIfExpired(buff);
    }
    return misses;
}

// An attack on a share of the enemy's HP works only on the elements and races that it names.
bool isWrongTarget(const SkillComponentMaster* component, const BikeEnemy& enemy)
{
    if (!component || component->getType() != SkillComponentType::ATTACK_BY_HP)
        return false;

    // An empty list names no restriction, so it excludes nothing.
    const auto excludes = [](const auto& list, const auto& item) { return !list.empty() && !isAmong(item, list); };
    return excludes(component->getTargetElementList(), enemy.getElement())
        || excludes(component->getTargetRaceMasterIdList(), enemy.getRaceMasterId());
}

bool drawCamouflage(const BikeEnemy& enemy)
{
    const int rate = enemy.getAvoidanceRateByOpticalCamouflage();
    // Without camouflage there is no draw.
    return rate >= 1 && battle().getRandomIntForBattle(1, CAMOUFLAGE_SCALE) < rate;
}

bool drawAccuracyField()
{
    // The field's value is the share that still hits: at 0.75, draws of 76 to 100 miss. Another
    // field, or none, draws nothing.
    const auto& field = battle().getFieldBuff();
    return field && field->getFieldType() == FieldBuffType::BLIND
        && drawPercent() > saturatingInt(field->getValue() * 100);
}

bool drawUnitCritical(const BikeBattleAction& action, const BikeBuffs& enemyBuffs)
{
    const auto& unit = action.getSubjectUnit();
    const auto sharpens = [&](const auto& buff) {
        return buff->is(SkillComponentType::BUFF_CRITICAL_RATIO) && BikeState::enableBuff(unit, buff);
    };
    const auto exposes = [](const auto& buff) { return buff->is(SkillComponentType::DEBUFF_CRITICAL_RATIO); };
    const float own = unit->getUnit()->getAbilityValue(
        AbilityFunctionType::CRITICAL_ATTACK, unit->getElement(), unit->getSubElements(), unit->getRaceMasterIdList());
    // The three shares are added before a single draw: 0.25 of its own and 0.25 from a party buff
    // succeed up to 50. The draw is made even if the sum is 0.
    return drawChance(own + getFirstValue(battle().getBuffs(), sharpens) + getFirstValue(enemyBuffs, exposes));
}

bool drawEnemyCritical(const BikeBattleAction& action, const BikeBuffs& enemyBuffs)
{
    const auto& skill = action.getEnemySkill();
    // Other enemy skills can't be critical, and leave the generator alone.
    if (!action.getIsCounterAttack() && !(skill && skill->getType() == EnemySkillType::ATTACK_NORMAL))
        return false;

    const float chance =
        getFirstValue(enemyBuffs, [](const auto& buff) { return buff->is(EnemySkillType::CRITICAL_RATIO_UP); });
    return chance > 0 && drawChance(chance);
}

// Null unless the action is the party's debuff on a raid boss that resists anything.
const RaidResistGroupMaster* findResistances(const BikeBattleAction& action)
{
    const auto component = action.getSubjectSkillComponentMaster();
    const auto& boss = battle().getQuest()->getRaidEnemyMaster();
    const bool isDebuff = !action.getSubjectEnemy() && component && component->getCategory() == SkillCategory::DEBUFF;
    return isDebuff && boss ? boss->getRaidResistGroupMaster().get() : nullptr;
}

}

bool drawMiss(const BikeBattleAction& action)
{
    // Leaves before blindness, so a penetrating skill uses up no blind buff.
    if (penetrates(action))
        return false;

    bool misses = drawBlindness(action);
    if (const auto enemy = battle().getCurrentEnemy(); enemy && !action.getSubjectEnemy()) {
        misses |= isWrongTarget(action.getSubjectSkillComponentMaster().get(), *enemy);
        misses |= drawCamouflage(*enemy);
    }
    // The field stands on the left so that it draws even when the action has already missed;
    // swapped, the short circuit would skip that draw.
    return drawAccuracyField() || misses;
}

std::shared_ptr<BikeUnit> drawBlocker(const BikeBattleAction& action)
{
    const auto& enemy = action.getSubjectEnemy();
    if (!enemy || penetrates(action))
        return nullptr;

    // Units draw in party order until one blocks, and even a unit without the ability draws. A
    // block therefore also decides how many draws are made.
    for (const auto& unit : battle().getUnits()) {
        if (drawChance(unit->getUnit()->getAbilityValue(
                AbilityFunctionType::BLOCK_ATTACK, enemy->getElement(), {}, enemy->getRaceMasterIdList())))
            return unit;
    }
    return nullptr;
}

bool drawCritical(const BikeBattleAction& action)
{
    const auto enemy = battle().getCurrentEnemy();
    if (!enemy)
        return false;
    if (action.getSubjectEnemy())
        return drawEnemyCritical(action, enemy->getBuffs());
    // An artifact's action is not critical and makes no draw.
    return action.getSubjectUnit() && drawUnitCritical(action, enemy->getBuffs());
}

bool drawDodge(const BikeBattleAction& action)
{
    const RaidResistGroupMaster* resistances = findResistances(action);
    if (!resistances)
        return false;

    // Resistances that aren't null imply a component, so it needs no check of its own.
    const SkillComponentType debuff = action.getSubjectSkillComponentMaster()->getType();
    if (resistances->haveResist(debuff, ResistType::PERFECT_RESIST))
        return true;
    if (!resistances->haveResist(debuff, ResistType::PILE_RESIST))
        return false;
    // Counts the debuff now landing too: after two hits, the value for the third is looked up.
    const float chance =
        resistances->getPileResistValue(debuff, battle().getCurrentEnemy()->getDebuffHitCount(debuff) + 1);
    return chance > 0 && drawChance(chance);
}

bool isConverted(const BikeBattleAction& action)
{
    const RaidResistGroupMaster* resistances = findResistances(action);
    return resistances
        && resistances->haveResist(action.getSubjectSkillComponentMaster()->getType(), ResistType::CONVERT_SKILL);
}

CriticalChance calcCriticalByBikePartsSkill(const std::vector<std::shared_ptr<BikePartsSkillCritical>>& parts,
    float ratio, const std::shared_ptr<SkillComponentMaster>& component, Element element,
    const std::vector<Element>& subElements)
{
    CriticalChance chance{ ratio };
    for (const auto& part : parts) {
        if (part->getIsExecuting() && part->getValue() > 0
            && BikeState::isAvailableCriticalBySkillElement(part, component, element, subElements)) {
            chance.ratio += part->getValue() / 100;
            chance.isCertain |= chance.ratio >= 1 || part->getValue() >= 100;
        }
    }
    return chance;
}

}
