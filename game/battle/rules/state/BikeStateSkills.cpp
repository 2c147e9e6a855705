// The small records around skills: their waits, which were used, which are forbidden, and those of items and parts.
#include "game/base/LazyJSON.h"
#include "game/base/callIfSet.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/buffLists.h"
#include "game/battle/rules/formulas/Aim.h"
#include "game/battle/rules/formulas/measures.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/skills/SkillProhibitionMaster.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

using Unit = BikeState::Unit;

// A skill with no wait left is ready, and one with no remaining count won't be used again, so
// neither has a wait worth shortening.
bool isCharging(const Unit& unit)
{
    return unit->getSkillWait() != 0 && unit->getRemainingSkillCount() != 0;
}

// The types of components and of bike parts that shorten waits have the same names.
template <class Type>
bool hasRoleFor(Type type, const Unit& unit)
{
    // The leader is known by being the same object as the leader unit of the running state, not by
    // a flag on the unit. A member is a unit that is neither leader nor supporter, and types
    // without a role fit everyone.
    const bool isLeader = unit == BikeState::getInstance()->getLeaderUnit();
    switch (type) {
    case Type::ITEM_SKILL_WAIT_DOWN_LEADER: return isLeader;
    case Type::ITEM_SKILL_WAIT_DOWN_SUPPORTER: return unit->getIsSupporter();
    case Type::ITEM_SKILL_WAIT_DOWN_MEMBER: return !isLeader && !unit->getIsSupporter();
    default: return true;
    }
}

// Here race and element must both fit, and the rainbow stands for nothing but itself.
template <class Skill>
bool shortensWaitOf(const Skill& skill, const Unit& unit)
{
    const auto& raceIds = skill.getTargetRaceMasterIdList();
    const auto& elements = skill.getTargetElementList();
    return isCharging(unit) && hasRoleFor(skill.getType(), unit)
        && (raceIds.empty() || isAnyAmong(unit->getRaceMasterIdList(), raceIds))
        && (elements.empty() || isAmong(unit->getElement(), elements) || isAnyAmong(unit->getSubElements(), elements));
}

// The shared end of the three ways to shorten waits: the caller's test picks the units, and their
// waits drop by `turns` but not below 0. A wait of 2 shortened by 3 is 0.
template <class Test>
void shortenWaits(const BikeState& state, int turns, Test isShortened)
{
    for (const Unit& unit : state.getUnits()) {
        if (!isShortened(unit))
            continue;

        const int before = unit->getSkillWait();
        unit->setSkillWait(std::max(before - turns, 0));
        // In a multiplayer quest the room is told at the moment a skill becomes ready. Testing the
        // wait from before keeps a unit that was already at 0 from being announced again.
        if (before > 0 && unit->getSkillWait() == 0 && state.isMultiplayQuest())
            PhotonManager::getInstance()->sendBikeBaloonInfo(unit->getIndex(), -1, "", true, false, false, false);
    }
}

}

void BikeState::skillWaitDownByItem()
{
    // An item asks nothing about role, race or element: every charging unit gains one turn.
    shortenWaits(*this, 1, isCharging);
}

void BikeState::skillWaitDownBySkill(const Component& component, int amount)
{
    shortenWaits(*this, amount, [&](const Unit& unit) { return canApplySkillWaitDownSkill(component, unit); });
}

void BikeState::skillWaitDownByBikePartsSkill(const std::shared_ptr<BikePartsSkill>& skill)
{
    shortenWaits(*this, saturatingInt(skill->getBikePartsSkillMaster()->getValue()),
        [&](const Unit& unit) { return canApplySkillWaitDownByBikePartsSkill(skill, unit); });
}

// The unnamed int has no bearing on the answer.
bool BikeState::canApplySkillWaitDownSkill(const Component& component, const Unit& unit, int) const
{
    return shortensWaitOf(*component, unit);
}

bool BikeState::canApplySkillWaitDownByBikePartsSkill(
    const std::shared_ptr<BikePartsSkill>& skill, const Unit& unit) const
{
    return shortensWaitOf(*skill->getBikePartsSkillMaster(), unit);
}

// Each id is kept once, in the order of first use.
void BikeState::pushUsedSkillList(const std::string& skillId)
{
    if (!isAmong(skillId, tally.usedSkillList))
        tally.usedSkillList.push_back(skillId);
}

void BikeState::addProhibitedSkillByType(const std::string& prohibitionId)
{
    // An unknown id gives a blank row.
    if (auto row = getNamed<SkillProhibitionMaster>(prohibitionId); row && row->getId() == prohibitionId)
        effects.prohibitedSkills.push_back(std::move(row));
}

// addProhibitedSkillByType doesn't look for duplicates, so the same row may be there more than
// once. One removal takes them all.
void BikeState::removeProhibitedSkillByType(const std::string& prohibitionId)
{
    std::erase_if(effects.prohibitedSkills, [&](const auto& row) { return row->getId() == prohibitionId; });
}

// No skill at all counts as not prohibited.
bool BikeState::isProhibited(const std::shared_ptr<SkillMaster>& skill) const
{
    return skill && std::ranges::any_of(effects.prohibitedSkills, [&](const auto& row) {
        return row->getIsSkillProhibited(skill->getID());
    });
}

// Judges the quest in the saved data that load() returns, not the one this object is running. When
// no quest id is found there, nothing is prohibited.
bool BikeState::isProhibitedToBeResumedQuest()
{
    const std::string questId = LazyJSON::getStringByPath(json::parse(load()).get(), "quest.questMasterId");
    return !questId.empty() && isAmong(questId, UserSettings::getProhibitedQuestIdList());
}

void BikeState::enqueueItemSkill(SkillComponentType type, float param, Component component)
{
    effects.itemSkillQueue.push_back({ type, param, std::move(component) });
}

// The queue must not be empty, as front() has no check of its own. The entry stays in the queue,
// and a null pointer means that the caller doesn't want that value.
void BikeState::peekItemSkill(SkillComponentType* type, float* param, Component* component) const
{
    const QueuedSkill& oldest = effects.itemSkillQueue.front();
    if (type)
        *type = oldest.skillType;
    if (param)
        *param = oldest.param;
    if (component)
        *component = oldest.skillComponent;
}

BikeState::QueuedSkill BikeState::dequeueItemSkill(size_t position)
{
    // Position 0 is the entry that peekItemSkill shows. A position past the end makes at() throw
    // before the queue is changed. The entry is moved out first, because the erase destroys what
    // is left in its place.
    QueuedSkill taken = std::move(effects.itemSkillQueue.at(position));
    effects.itemSkillQueue.erase(effects.itemSkillQueue.begin() + position);
    return taken;
}

// Parts whose limit isn't counted can be used without end. A counted one is erased when its last
// use is gone, which shifts party.bikePartsSkillList, so a loop over that list must not go on
// after calling this.
void BikeState::usePartsSkill(const std::shared_ptr<BikePartsSkill>& skill)
{
    const bool isCounted = skill->getBikePartsSkillMaster()->getLimitType() == BikePartsSkillMaster::LimitType::COUNTED;
    if (isCounted && skill->updateRestCount() < 1)
        std::erase(party.bikePartsSkillList, skill);
}

// The parts are off for a death party and in ranking quests. Before a quest is set they count as
// enabled.
bool BikeState::isBikePartsSkillDisable() const
{
    return quest && (isDeathParty() || quest->getRankingMaster());
}

bool BikeState::canExecSlowByBikePartsSkill() const
{
    // Slow isn't stacked: it is refused while the enemy carries one, and also while one waits in
    // the action queue, since that one isn't among the enemy's buffs yet.
    return enemyIsAlive() && vitals.hp > 0
        && !findFirst(measures::enemyBuffs(), ofKind(SkillComponentType::DEBUFF_SLOW))
        && !actionQueue.hasSameCategorySkillComponentAction(SkillComponentType::DEBUFF_SLOW);
}

void BikeState::updateBikePartsSkill() const
{
    callIfSet(lasting.bikePartsSkillCallback);
}

}
