/*
 * Judges one condition row against the run and the caller's scope. Both overloads of hold pass
 * their row to judge, which applies the row's flag to what isMet finds. isMet answers the
 * yes-or-no types itself and sends the others through measure and then compare, so a new numeric
 * type needs a case in measure and no change to isMet. The templates let two row classes share
 * this path as long as their getters have the same names.
 */
#include "game/battle/rules/formulas/skillConditions.h"

#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/formulas/measures.h"
#include "game/master/skills/conditions/LeaderSkillConditionMaster.h"
#include "game/master/skills/conditions/SkillConditionMaster.h"

#include <cfloat>
#include <cmath>

namespace korvan::skillConditions {

namespace {

using Words = SkillConditionWords;

// None for a condition that has no number to compare, which then fails.
template <class Row>
std::optional<float> measure(const Row& row, SkillConditionType type, const Scope& scope)
{
    const BikeState& state = *BikeState::getInstance();
    switch (type) {
    case SkillConditionType::CURRENT_HP: {
        const auto valueType = Words::convertToSkillConditionValueType(row.getValueType());
        const auto target = Words::convertToSkillConditionTargetType(row.getTargetType());
        // UNKNOWN has to be turned away here, as every target other than SELF is read as the enemy
        // below.
        if (target == SkillConditionTargetType::UNKNOWN)
            return std::nullopt;
        return target == SkillConditionTargetType::SELF ? measures::partyHp(valueType) : measures::enemyHp(valueType);
    }
    case SkillConditionType::CHAIN: return state.getChain();
    case SkillConditionType::COMBO: return state.getCombo();
    case SkillConditionType::CURRENT_TIME: return state.getTotalPlayTime();
    case SkillConditionType::NUM_OF_UNITS: return state.getUnits().size();
    case SkillConditionType::TEAM_COST: return measures::cost(state.getUnits());
    // The one count that takes its units from the scope; the other team counts use the run's own
    // list.
    case SkillConditionType::TEAM_ELEMENT_NUM: return measures::elementKinds(scope.unitsWithElements);
    case SkillConditionType::TEAM_RACE_NUM: return measures::raceKinds(state.getUnits());
    case SkillConditionType::TEAM_TARGET_ELEMENT_NUM:
        return measures::matches(state.getUnits(), row.getTargetElementList());
    case SkillConditionType::TEAM_TARGET_RACE_NUM:
        return measures::matches(state.getUnits(), row.getTargetRaceMasterIdList());
    default: return std::nullopt;
    }
}

template <class Row>
bool isMet(const Row& row, const Scope& scope)
{
    const SkillConditionType type = Words::convertToSkillConditionType(row.getType());
    switch (type) {
    case SkillConditionType::BOSS_BATTLE: return measures::isBossBattle();
    case SkillConditionType::NOT_BOSS_BATTLE: return !measures::isBossBattle();
    case SkillConditionType::ENEMY_ELEMENT: return measures::isEnemyOf(row.getTargetElementList());
    case SkillConditionType::ENEMY_TYPE: return measures::isEnemyOf(row.getTargetRaceMasterIdList());
    case SkillConditionType::BUFF: {
        const auto target = Words::convertToSkillConditionTargetType(row.getTargetType());
        const BikeBuffs& buffs = target == SkillConditionTargetType::SELF ? scope.partyBuffs : scope.enemyBuffs;
        // An UNKNOWN target picks the enemy's list above, but this test then fails before the list
        // is searched.
        return target != SkillConditionTargetType::UNKNOWN && measures::hasBuffNamed(buffs, row.getBuffType());
    }
    default:
        const auto measured = measure(row, type, scope);
        const auto comparison = Words::convertToSkillConditionValueCompareType(row.getValueCompareType());
        return measured && compare(*measured, row.getValue(), comparison);
    }
}

template <class Row>
bool judge(const std::shared_ptr<Row>& row, const Scope& scope)
{
    // With the flag ON the row must be met; with other flag values it must not be, so the same row
    // asks for the opposite. Chain 5 against OVER 3 is met: it holds with ON and fails otherwise.
    // A row without a number to compare counts as unmet and therefore holds when the flag is not
    // ON.
    return !row
        || isMet(*row, scope)
        == (Words::convertToSkillConditionOffType(row->getConditionOffFlag()) == SkillConditionOffType::ON);
}

}

bool hold(const std::shared_ptr<SkillConditionMaster>& condition, const Scope& scope)
{
    return judge(condition, scope);
}

bool hold(const std::shared_ptr<LeaderSkillConditionMaster>& condition, const Scope& scope)
{
    return judge(condition, scope);
}

bool compare(float measured, float target, SkillConditionValueCompareType comparison)
{
    switch (comparison) {
    // The margin is absolute and about 0.0000001, so from 1 upward this asks for exactly the same
    // float, which equal whole counts satisfy.
    case SkillConditionValueCompareType::EQUAL: return std::abs(measured - target) < FLT_EPSILON;
    case SkillConditionValueCompareType::OVER: return measured > target;
    case SkillConditionValueCompareType::UNDER: return measured < target;
    case SkillConditionValueCompareType::LARGER_THAN_OR_EQUAL_TO: return measured >= target;
    case SkillConditionValueCompareType::LESS_THAN_OR_EQUAL_TO: return measured <= target;
    default: return false;
    }
}

}
