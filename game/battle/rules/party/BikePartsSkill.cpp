/*
 * Decides whether a bike part's skill may run and whom it reaches. Each condition takes a reading
 * from BikeState or the measures, compares it with the value in its row, and may be turned round
 * by an off flag; the skill may run when no condition fails. The count of uses is kept apart from
 * this: the conditions don't look at it, so a caller has to check both.
 */
#include "game/battle/rules/party/BikePartsSkill.h"

#include "game/base/Random.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/formulas/Aim.h"
#include "game/battle/rules/formulas/measures.h"

namespace korvan {

namespace {

using Condition = BikePartsSkillConditionMaster;
using Target = BikePartsSkillConditionTargetType;

Target targetOf(const Condition& condition)
{
    return Condition::convertToSkillConditionTargetType(condition.getTargetType());
}

// The row's value type picks the kind of measure. An empty result means that there was nothing to
// measure, and the caller then lets the condition hold.
std::optional<float> measureHp(const Condition& condition)
{
    switch (targetOf(condition)) {
    case Target::SELF: return measures::partyHp(condition.getValueType());
    case Target::ENEMY: return measures::enemyHp(condition.getValueType());
    default: return measures::hp(0, 0, condition.getValueType());
    }
}

// A target other than the party or the enemy has no buffs to search and gives false, so such a
// condition holds only under the off flag.
bool findsBuff(const Condition& condition)
{
    switch (targetOf(condition)) {
    case Target::SELF: return measures::hasBuffNamed(BikeState::getInstance()->getBuffs(), condition.getBuffType());
    case Target::ENEMY: return measures::hasBuffNamed(measures::enemyBuffs(), condition.getBuffType());
    default: return false;
    }
}

// An empty list restricts nothing, so it holds whatever the enemy is.
template <class List>
bool isEnemyOfAnyListed(const List& listed)
{
    return listed.empty() || measures::isEnemyOf(listed);
}

}

// The count is read from the field, not from the parameter, which is already moved from. This
// needs master to stay declared before restCount in the class.
BikePartsSkill::BikePartsSkill(std::shared_ptr<BikePartsSkillMaster> row)
    : master(std::move(row))
    , restCount(master->getRestCount())
{
}

int BikePartsSkill::updateRestCount()
{
    // Only a positive count falls: 1 becomes 0, 0 stays 0, and a negative count such as -1 is
    // returned unchanged and never runs out.
    return restCount > 0 ? --restCount : restCount;
}

bool BikePartsSkill::targets(
    Element element, const std::vector<Element>& subElements, const std::vector<std::string>& raceIds) const
{
    return Aim{ master->getTargetElementList(), master->getTargetRaceMasterIdList() }.reaches(
        element, subElements, raceIds);
}

bool BikePartsSkill::targets(const std::shared_ptr<BikeUnit>& unit) const
{
    return targets(unit->getElement(), unit->getSubElements(), unit->getRaceMasterIdList());
}

bool BikePartsSkill::targets(const std::shared_ptr<BikeEnemy>& enemy) const
{
    // An enemy is matched by its one element, so the list of sub-elements is empty.
    return targets(enemy->getElement(), {}, enemy->getRaceMasterIdList());
}

bool BikePartsSkill::canExecuteByBikePartsSkillConditions() const
{
    // A skill without conditions may run. The check stops at the first condition that fails, so a
    // rate condition listed after it makes no draw.
    return std::ranges::all_of(master->getBikePartsSkillConditionMasterList(),
        [this](const auto& condition) { return canExecuteByBikePartsSkillCondition(condition); });
}

// Unlike those of skills, these conditions hold when they aren't understood, and only three heed the off flag.
bool BikePartsSkill::canExecuteByBikePartsSkillCondition(const std::shared_ptr<Condition>& condition) const
{
    if (!condition)
        return true;

    const BikeState* state = BikeState::getInstance();
    const float wanted = condition->getValue();
    const auto offType = Condition::convertToSkillConditionOffType(condition->getConditionOffFlag());
    // The flag defaults to ON, so a case obeys the row's off flag only if it passes offType
    // itself.
    auto compare = [&](float actual, SkillConditionOffType flag = SkillConditionOffType::ON) {
        return compareBikePartsSkillConditionValue(actual, wanted, condition->getValueCompareType(), flag);
    };

    using enum BikePartsSkillConditionType;
    switch (condition->getType()) {
    case CURRENT_HP: {
        const auto hp = measureHp(*condition);
        return !hp || compare(*hp);
    }
    case CHAIN: return compare(state->getChain());
    case COMBO: return compare(state->getCombo());
    case BOSS_BATTLE: return measures::isBossBattle();
    case NOT_BOSS_BATTLE: return !measures::isBossBattle();
    // With the flag on the buff must be there; with it off the buff must be missing.
    case BUFF: return findsBuff(*condition) == (offType == SkillConditionOffType::ON);
    case NUM_OF_UNITS: return compare(state->getUnits().size());
    case TEAM_COST: return compare(measures::cost(state->getUnits()));
    case ENEMY_ELEMENT: return isEnemyOfAnyListed(condition->getTargetElementList());
    case ENEMY_TYPE: return isEnemyOfAnyListed(condition->getTargetRaceMasterIdList());
    case CURRENT_TIME: return compare(state->getTotalPlayTime(), offType);
    case TEAM_ELEMENT_NUM: return compare(measures::elementKinds(state->getUnits()), offType);
    case TEAM_RACE_NUM: return compare(measures::matches(state->getUnits(), condition->getTargetRaceMasterIdList()));
    // A rate of 30 passes on a draw of 30 or less. A rate of zero or below fails without drawing.
    case RATE: return wanted > 0 && Random::getInstance()->getRandomInt(1, 100) <= wanted;
    default: return true;
    }
}

bool BikePartsSkill::compareBikePartsSkillConditionValue(float actual, float wanted,
    BikePartsSkillConditionValueCompareType comparison, BikePartsSkillConditionOffType offType) const
{
    // Under ON the comparison's result stands; under another flag it is reversed, so a comparison
    // that holds makes the condition fail.
    return BikeState::compareSkillConditionValue(actual, wanted, comparison) == (offType == SkillConditionOffType::ON);
}

}
