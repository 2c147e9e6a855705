/*
 * Builds a party member from an owned unit and handles what battle changes in it: the current
 * skill, its wait, its uses and the action gauge. The first skill sets the wait and the uses,
 * later calls count them down or refill them, and stepping along a chain of skills swaps the skill
 * alone. A transformed form is a second BikeUnit that links back to the one it came from. Saving
 * and restoring share one list of fields, with the skill stored beside it by id.
 */
#include "game/battle/rules/party/BikeUnit.h"

#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"
#include "game/battle/rules/party/skillUses.h"
#include "game/battle/rules/run/savedFields.h"
#include "game/master/elements/ElementUtil.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/master/units/UnitTransformationMaster.h"

#include <algorithm>

namespace korvan {

namespace {

// Caps only the change made by an enemy's skill; setSkillWait takes any number.
constexpr int LONGEST_SKILL_WAIT = 99;

// A transformed form has that of the unit that it came from.
std::shared_ptr<UnitTransformationMaster> transformationOf(const BikeUnit& unit)
{
    if (unit.getUnit()->getCanTransform() || !unit.getBeforeTransformationUnit())
        return unit.getUnit()->getUnitTransformationMaster();
    // Follows the links back until a unit can transform or has no earlier form, so the links must
    // never form a loop.
    return transformationOf(*unit.getBeforeTransformationUnit());
}

}

BikeUnit::BikeUnit(std::shared_ptr<Unit2> owned, int index, int deckPosIndex, bool isSupporter, bool forMultiplayer,
    bool skipStartAbility)
    : index(index)
    , deckPosIndex(deckPosIndex)
    , isSupporter(isSupporter)
{
    // Must come first, as everything below reads the unit field; the parameter is empty after the
    // move.
    setUnit(std::move(owned));
    // Sets the full wait, which the head start below then shortens.
    takeFirstSkill(forMultiplayer || BikeState::getInstance()->isMultiplayQuest());

    const int headStart = saturatingInt(unit->getAbilityValue(AbilityFunctionType::SKILL_WAIT_DOWN));
    // A wait of 12 with a head start of 5 begins at 7, and a wait of 3 begins at 0. Transformed
    // forms are built with skipStartAbility, so they get no head start.
    if (!skipStartAbility && headStart > 0)
        skillWait = std::max(skillWait - headStart, 0);

    addNormalAttack(getElement());
    for (Element element : getSubElements())
        addNormalAttack(element);

    // A unit may have no leader skill; its list of components then stays empty.
    if (const auto leaderSkill = unit->getUnitMaster()->getLeaderSkillMaster()) {
        for (const auto& row : leaderSkill->getLeaderSkillComponentList())
            leaderSkillComponents.push_back(std::make_shared<BikeLeaderSkillComponent>(row, isSupporter));
    }
}

void BikeUnit::takeFirstSkill(bool forMultiplayer)
{
    const UnitMaster& master = *unit->getUnitMaster();
    // The multi skill needs both a multiplayer run and a leader that has one; otherwise the
    // ordinary skill is taken. That may be null, which gives a wait of 0 and no limit of uses.
    skill = forMultiplayer && canUseMultiSkillAtMultiQuest() ? master.getMultiSkillMaster() : master.getSkillMaster();
    skillWait = getCurrentSkillInitialWaitCount();
    remainingSkillCount = skill ? skillUses::atStart(*skill) : skillUses::UNLIMITED;
}

void BikeUnit::addNormalAttack(Element element)
{
    // An element without a normal attack gets no entry instead of a null one, and a sub-element
    // that repeats an earlier element changes nothing.
    if (auto attack = getNormalAttackSkill(element))
        normalAttackSkillByElement.try_emplace(element, std::move(attack));
}

std::shared_ptr<BikeUnit> BikeUnit::createAfterTransformUnit(
    const std::shared_ptr<BikeUnit>& before, bool forMultiplayer)
{
    const Unit2& owned = *before->unit;
    if (!owned.getCanTransform())
        return nullptr;

    // The form is another unit of the tables, but it takes over the level, skill level, limit
    // break rank and true abilities of the owned one.
    auto form = std::make_shared<Unit2>(owned.getUnitTransformationMaster()->getAfterTransformationUnitMasterId(),
        owned.getLevel(), owned.getSkillLevel(), owned.getLimitBreakRank(), owned.getTrueAbilities());
    // Checked before the BikeUnit is built, because its constructor reads the unit master without
    // a check.
    if (!form->getUnitMaster())
        return nullptr;

    auto after = std::make_shared<BikeUnit>(
        form, before->index, before->deckPosIndex, before->isSupporter, forMultiplayer, true);
    // Through this link the form finds the transformation's skills, even if it can't transform
    // itself.
    after->beforeTransformationUnit = before;
    return after;
}

void BikeUnit::setUnit(std::shared_ptr<Unit2> value)
{
    // The unit and its race ids must change together, since targeting reads the kept copy.
    unit = std::move(value);
    raceIds = unit->getRaceMasterIdList();
}

Element BikeUnit::getElement() const
{
    return unit->getUnitMaster()->getElement();
}

const std::vector<Element>& BikeUnit::getSubElements() const
{
    return unit->getUnitMaster()->getSubElements();
}

float BikeUnit::getAgilityByElement(Element sphere) const
{
    return unit->getUnitMaster()->getAgilityByElement(sphere);
}

bool BikeUnit::isBeforeOrAfterTransformationUnit() const
{
    return unit->getCanTransform() || beforeTransformationUnit;
}

std::shared_ptr<SkillMaster> BikeUnit::getNormalAttackSkill(Element element)
{
    // The first five skills of the table, in the order of the elements.
    const bool attacks = element >= Element::FIRE && element <= Element::DARK;
    // The id is the element's number plus one, as text: number 2 gives "3". Elements outside the
    // range give null.
    return attacks ? SkillMaster::get(std::to_string(static_cast<int>(element) + 1)) : nullptr;
}

std::shared_ptr<SkillMaster> BikeUnit::getNormalAttack() const
{
    const auto enemy = BikeState::getInstance()->getCurrentEnemy();
    if (!enemy)
        return nullptr;

    // The choice is made against the enemy of the moment, so the result can change when the enemy
    // does.
    const auto found = normalAttackSkillByElement.find(
        ElementUtil::getEnemyWeakElement(getElement(), getSubElements(), enemy->getElement()));
    return found == normalAttackSkillByElement.end() ? nullptr : found->second;
}

std::shared_ptr<SkillMaster> BikeUnit::getSkill(bool transformed) const
{
    if (!transformed)
        return skill;
    return canUseTransformationMultiSkill() ? getTransformationMultiSkillMaster()
                                            : getTransformationSingleSkillMaster();
}

std::shared_ptr<SkillMaster> BikeUnit::getTransformationSingleSkillMaster() const
{
    const auto transformation = transformationOf(*this);
    return transformation ? transformation->getTransformationSkillMaster() : nullptr;
}

std::shared_ptr<SkillMaster> BikeUnit::getTransformationMultiSkillMaster() const
{
    const auto transformation = transformationOf(*this);
    return transformation ? transformation->getTransformationMultiSkillMaster() : nullptr;
}

void BikeUnit::stepUpToNextSkill()
{
    if (!skill)
        return;

    // Only one step is remembered: going from A to B to C leaves B to return to. At the end of the
    // chain the skill remembers itself, so stepping down keeps it. The wait and the uses aren't
    // touched.
    prevSkillMasterId = skill->getID();
    if (auto next = getNamed<SkillMaster>(skill->getFbsSkillMaster().next_skill_master_id()))
        skill = std::move(next);
}

void BikeUnit::stepDownToPrevSkill()
{
    // Taking the id also clears it, so a step up can be undone only once.
    if (auto previous = getNamed<SkillMaster>(std::exchange(prevSkillMasterId, "")))
        skill = std::move(previous);
}

bool BikeUnit::canUseMultiSkillAtMultiQuest() const
{
    return isLeader() && unit->getUnitMaster()->getMultiSkillMaster();
}

bool BikeUnit::canUseTransformationMultiSkillAtMultiQuest() const
{
    return isLeader() && getTransformationMultiSkillMaster();
}

bool BikeUnit::canUseMultiSkillAtMultiQuest(bool transformed) const
{
    return transformed ? canUseTransformationMultiSkillAtMultiQuest() : canUseMultiSkillAtMultiQuest();
}

bool BikeUnit::canUseMultiSkill(bool transformed) const
{
    return BikeState::getInstance()->isMultiplayQuest() && canUseMultiSkillAtMultiQuest(transformed);
}

int BikeUnit::getCurrentSkillInitialWaitCount() const
{
    const SkillWaitGrowthMaster* waits = skill ? skill->getSkillWaitGrowthMaster().get() : nullptr;
    // A missing skill, growth table or row for the skill level gives a wait of 0, which means
    // ready at once.
    const SkillWaitGrowthMasterRow* row = waits ? waits->findLevel(unit->getSkillLevel()) : nullptr;
    return row ? row->getWait() : 0;
}

void BikeUnit::resetSkillWaitCount()
{
    actionGaugeValue = 0;
    skillWait = getCurrentSkillInitialWaitCount();
}

int BikeUnit::countDownSp()
{
    // Stops at 0, so extra attacks don't build up credit towards the next use.
    return skillWait > 0 ? --skillWait : skillWait;
}

void BikeUnit::skillWaitUpByEnemySkill(int turns)
{
    const int guardPercent = saturatingInt(unit->getAbilityValue(AbilityFunctionType::SKILL_WAIT_UP_GUARD));
    // A guard of 30 resists on draws 0 to 29, and one of 100 resists every raise. A raise takes a
    // draw even when the guard is 0, and a cut takes none; changing that would shift the later
    // draws of the battle's generator.
    if (turns > 0 && BikeState::getInstance()->getRandomIntForBattle(0, 99) < guardPercent)
        return;

    // Adds in 64 bits so that the sum can't overflow before the limits apply: 95 plus 10 gives 99,
    // and 3 minus 5 gives 0.
    skillWait = static_cast<int>(std::clamp<int64_t>(int64_t(skillWait) + turns, 0, LONGEST_SKILL_WAIT));
}

void BikeUnit::incrementRemainingSkillCount()
{
    remainingSkillCount = skillUses::afterRefund(remainingSkillCount, skill);
}

void BikeUnit::decrementRemainingSkillCount()
{
    remainingSkillCount = skillUses::afterUse(remainingSkillCount);
}

// One list serves both the writer and the reader, so a field added here is saved and restored
// under the same name. The unit is a template parameter because saving passes it as const.
void BikeUnit::visitSavedFields(auto& unit, auto visit)
{
    visit("actionGaugeValue", unit.actionGaugeValue);
    visit("skillWait", unit.skillWait);
    visit("remainingSkillCount", unit.remainingSkillCount);
    visit("prevSkillMasterId", unit.prevSkillMasterId);
}

JsonPtr BikeUnit::toStatePatchJson() const
{
    // An empty id records that the unit has no skill.
    const JsonPtr patch = json::object({ { "currentSkillMasterId", skill ? skill->getID() : "" } });
    visitSavedFields(*this, FieldWriter{ patch });
    return patch;
}

bool BikeUnit::applyStatePatchJson(json_t* patch)
{
    const JsonFields saved(patch);
    const std::string skillId = saved.text("currentSkillMasterId");
    auto savedSkill = getNamed<SkillMaster>(skillId);
    // Refuses the patch before any field is written, so a failed call leaves the unit as it was.
    // An empty skill id is valid and clears the skill.
    if (!patch || json_is_null(patch) || (!savedSkill && !skillId.empty()))
        return false;

    visitSavedFields(*this, FieldReader{ saved });
    skill = std::move(savedSkill);
    return true;
}

}
