/*
 * Answers small questions about the run, its current enemy and lists of units or buffs with plain
 * numbers, flags and lists. Nothing is kept between calls: the run is read from BikeState's
 * instance when asked, and units or buffs that a caller passes in are counted as given. Both HP
 * measures end in one conversion, and both enemy tests start from one lookup.
 */
#include "game/battle/rules/formulas/measures.h"

#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/buffLists.h"
#include "game/battle/rules/formulas/Aim.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/vocabulary/SkillUtil.h"

namespace korvan::measures {

namespace {

// Null for an enemy that is no longer alive as well as for none at all. The pointer is borrowed,
// so use it within the call and don't store it.
const BikeEnemy* findLivingEnemy()
{
    const BikeState* state = BikeState::getInstance();
    return state->enemyIsAlive() ? state->getCurrentEnemy().get() : nullptr;
}

}

std::optional<float> hp(int current, int max, SkillConditionValueType valueType)
{
    switch (valueType) {
    case SkillConditionValueType::REAL_NUMBER: return static_cast<float>(current);
    // The cast keeps integer division from cutting the fraction: 50 of 200 gives 25. A maximum of
    // 0 gives 0 instead of a division by zero.
    case SkillConditionValueType::RATE: return max == 0 ? 0 : static_cast<float>(current) / max * 100;
    default: return std::nullopt;
    }
}

std::optional<float> partyHp(SkillConditionValueType valueType)
{
    const PartyStanding now = BikeState::getInstance()->getStanding();
    return hp(now.wholeHp(), now.maxHp, valueType);
}

std::optional<float> enemyHp(SkillConditionValueType valueType)
{
    const auto enemy = BikeState::getInstance()->getCurrentEnemy();
    // Goes through hp even without an enemy, so an unknown value type still gives none and not 0.
    return enemy ? hp(enemy->getHp(), enemy->getMaxHp(), valueType) : hp(0, 0, valueType);
}

bool isBossBattle()
{
    const BikeState* state = BikeState::getInstance();
    return state->getQuest() && state->getBattleCount() >= 0 && state->isLastBattle();
}

const BikeBuffs& enemyBuffs()
{
    static const BikeBuffs NONE;
    const BikeEnemy* enemy = BikeState::getInstance()->getCurrentEnemy().get(); // the quest keeps it
    return enemy ? enemy->getBuffs() : NONE;
}

bool hasBuffNamed(const BikeBuffs& buffs, const std::string& word)
{
    const EnemySkillType enemyType = SkillUtil::convertToEnemySkillType(word);
    const SkillComponentType unitType = SkillUtil::convertToComponentType(word);
    // A word that one vocabulary converts to UNKNOWN is not looked up there, or it would ask for
    // buffs of the kind UNKNOWN.
    return (enemyType != EnemySkillType::UNKNOWN && findFirst(buffs, ofKind(enemyType)))
        || (unitType != SkillComponentType::UNKNOWN && findFirst(buffs, ofKind(unitType)));
}

bool isEnemyOf(const std::vector<Element>& elements)
{
    const BikeEnemy* enemy = findLivingEnemy();
    return enemy && isAmong(enemy->getElement(), elements);
}

bool isEnemyOf(const std::vector<std::string>& raceIds)
{
    const BikeEnemy* enemy = findLivingEnemy();
    return enemy && isAmong(enemy->getRaceMasterId(), raceIds);
}

int cost(const BikeUnits& units)
{
    int sum = 0;
    for (const auto& unit : units)
        sum += unit->getUnit()->getUnitMaster()->getCost();
    return sum;
}

int elementKinds(const BikeUnits& units)
{
    // The set folds repeats, and sub-elements weigh as much as main ones: a unit with two elements
    // and another that shares one of them give 2.
    std::set<Element> elements;
    for (const auto& unit : units)
        unit->getUnit()->getUnitMaster()->getElementAndSubElements(elements);
    return static_cast<int>(elements.size());
}

int raceKinds(const BikeUnits& units)
{
    std::set<std::string> raceIds;
    for (const auto& unit : units)
        raceIds.insert(unit->getRaceMasterIdList().begin(), unit->getRaceMasterIdList().end());
    return static_cast<int>(raceIds.size());
}

int matches(const BikeUnits& units, const std::vector<Element>& elements)
{
    int count = 0;
    for (const auto& unit : units) {
        // A fresh set for each unit folds repeats within the unit but not between units: two units
        // that both have two listed elements give 4.
        std::set<Element> own;
        unit->getUnit()->getUnitMaster()->getElementAndSubElements(own);
        count += std::ranges::count_if(own, [&](Element element) { return isAmong(element, elements); });
    }
    return count;
}

int matches(const BikeUnits& units, const std::vector<std::string>& raceIds)
{
    int count = 0;
    for (const auto& unit : units)
        count +=
            std::ranges::count_if(unit->getRaceMasterIdList(), [&](const auto& id) { return isAmong(id, raceIds); });
    return count;
}

}
