/*
 * Seats a run's units and derives from them the leader skills, sphere strengths, ability sums and
 * shortened skill waits. seatUnits comes first, because the other steps walk the unit list or read
 * the leader and supporter kept beside it. collectLeaderSkills then gathers the components that
 * changeVoices and the last-leaf methods read, and calcSphereStrengths fills the map behind
 * findSphereStrength. Both results are stored, so a change of units shows in them only after those
 * methods run again. Transformations swap a unit in its seat through seatUnit, which keeps the
 * list and the two pointers in step.
 */
#include "game/battle/rules/state/RunParty.h"

#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/decks/DeckInfoUtil.h"
#include "game/battle/rules/formulas/Aim.h"
#include "game/battle/rules/formulas/runRules.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/master/owned/Unit2.h"
#include "game/master/profiles/UnitVoiceMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/userdata/quests/QuestSupporter.h"

namespace korvan {

namespace {

using Unit = RunParty::Unit;

// Either condition is enough: a quest that names a default supporter unit lends the skill even
// when no friend or strong supporter was picked.
bool supporterLendsLeaderSkill(const BikeQuest& quest)
{
    const auto& supporter = quest.getSupporter();
    return (supporter && (supporter->isFriend() || supporter->isStrongSupporter()))
        || !quest.getQuestMaster()->getDefaultSupporterUnitId().empty();
}

// The first component that names a voice wins. collectLeaderSkills puts the leader's components
// before the supporter's, so the leader's choice comes first.
std::shared_ptr<UnitVoiceMaster> findChangedVoice(const BikeLeaderSkillComponents& components)
{
    for (const auto& component : components) {
        const auto& ids = component->getMaster()->getSubValueStringList();
        if (component->getType() == LeaderSkillType::CHANGE_VOICE && !ids.empty() && !ids.front().empty())
            return UnitVoiceMaster::get(ids.front());
    }
    return nullptr;
}

bool isLastLeaf(const BikeLeaderSkillComponent& component, bool ofSupporter)
{
    return component.getType() == LeaderSkillType::LAST_LEAF && component.isFromSupporter() == ofSupporter;
}

// How fast the unit's abilities let it take spheres of an element; 1 without one.
float findSphereAgility(const Unit2& unit, Element element)
{
    // Starting at 1 makes this a floor: abilities worth 0.8 and 1.5 give 1.5, and 0.8 alone still
    // gives 1. Abilities don't add up, the best one counts.
    float agility = 1;
    for (const auto& ability : unit.getAbilities()) {
        for (const auto& function : ability->getAbilityMaster()->getAbilityFunctionMasterList()) {
            if (function->getType() != AbilityFunctionType::STRENGTH_SPHERE
                || std::ranges::count(function->getTargetElementList(), element) == 0)
                continue;
            // A level without growth numbers is passed over, so front() is never called on an
            // empty list.
            const auto* numbers = function->getAbilityFunctionGrowthMaster()->findLevel(ability->getLevel());
            if (numbers && !numbers->getSubValueList().empty())
                agility = std::max(agility, numbers->getSubValueList().front());
        }
    }
    return agility;
}

// A unit whose wait is already 0, or that has no uses of its skill left, gains nothing from a
// shorter wait.
bool isCharging(const Unit& unit)
{
    return unit->getSkillWait() != 0 && unit->getRemainingSkillCount() != 0;
}

// The types of components and of bike parts that shorten waits have the same names.
template <class Type>
bool hasRoleFor(Type type, const Unit& unit, const Unit& leader)
{
    switch (type) {
    case Type::ITEM_SKILL_WAIT_DOWN_LEADER: return unit == leader;
    case Type::ITEM_SKILL_WAIT_DOWN_SUPPORTER: return unit->getIsSupporter();
    case Type::ITEM_SKILL_WAIT_DOWN_MEMBER: return unit != leader && !unit->getIsSupporter();
    default: return true;
    }
}

// Here race and element must both fit, and the rainbow stands for nothing but itself.
template <class Skill>
bool shortensWaitOf(const Skill& skill, const Unit& unit, const Unit& leader)
{
    // An empty list sets no condition. With both lists filled, one matching race and one matching
    // element are needed, where the element may be the unit's main one or a sub-element.
    const auto& raceIds = skill.getTargetRaceMasterIdList();
    const auto& elements = skill.getTargetElementList();
    return isCharging(unit) && hasRoleFor(skill.getType(), unit, leader)
        && (raceIds.empty() || isAnyAmong(unit->getRaceMasterIdList(), raceIds))
        && (elements.empty() || isAmong(unit->getElement(), elements) || isAnyAmong(unit->getSubElements(), elements));
}

template <class Test>
void shortenWaits(const BikeUnits& units, int turns, Test isShortened)
{
    for (const Unit& unit : units) {
        if (!isShortened(unit))
            continue;

        // The old wait is kept to tell a unit that becomes ready now from one that was ready
        // before; only the former is announced to the room. A wait of 2 shortened by 3 stops at 0
        // and is announced, while 5 shortened by 3 leaves 2 and stays silent.
        const int before = unit->getSkillWait();
        unit->setSkillWait(std::max(before - turns, 0));
        if (before > 0 && unit->getSkillWait() == 0 && battle().isMultiplayQuest())
            PhotonManager::getInstance()->sendBikeBaloonInfo(unit->getIndex(), -1, "", true, false, false, false);
    }
}

}

// Looks at the skill of each seated unit, the supporter included; a unit without a skill counts as
// not having the type.
bool RunParty::hasSkill(SkillComponentType type) const
{
    return std::ranges::any_of(units, [&](const Unit& unit) {
        const auto& skill = unit->getSkill();
        return skill
            && std::ranges::count(skill->getSkillComponentMasterList(), type, &SkillComponentMaster::getType) > 0;
    });
}

bool RunParty::hasElementUnit(Element element) const
{
    return std::ranges::any_of(units,
        [&](const Unit& unit) { return unit->getElement() == element || isAmong(element, unit->getSubElements()); });
}

// Gives -1 for another player's unit and for one that isn't seated. Members are matched by the ID
// of the owned unit rather than by pointer, so another BikeUnit object for the same owned unit
// finds the same seat.
int RunParty::getUnitPosition(const Unit& unit) const
{
    if (!unit->isOwn())
        return -1;
    if (unit->getIsSupporter())
        return DeckInfoUtil::SUPPORTER_POSITION;

    const auto found = std::ranges::find_if(
        units, [&](const Unit& member) { return member->getUnit()->getID() == unit->getUnit()->getID(); });
    return found == units.end() ? -1 : static_cast<int>(found - units.begin());
}

bool RunParty::seatUnits(BikeUnits members, const BikeQuest& quest)
{
    // A room has no place for a sixth unit.
    supporterUnit = quest.isMultiplay() ? nullptr
                                        : DeckInfoUtil::getSupporterBikeUnit(static_cast<int>(members.size()),
                                              quest.getQuestMaster(), quest.getSupporter());
    // The supporter goes in last, after its position was worked out from the number of members
    // without it.
    if (supporterUnit)
        members.push_back(supporterUnit);

    units = std::move(members);
    // With no members, a supporter alone becomes the leader too; only an empty list gives no
    // leader and the result false.
    leaderUnit = units.empty() ? nullptr : units.front();
    afs.clear();
    afterTransformationUnits.clear();
    return leaderUnit != nullptr;
}

// The leader and supporter pointers are updated apart from the list, since methods such as
// collectLeaderSkills read them directly. If no seated unit has this index, the list stays as it
// is, but the pointers may still change.
void RunParty::seatUnit(Unit unit)
{
    if (unit->getIsSupporter())
        supporterUnit = unit;
    if (unit->isLeader())
        leaderUnit = unit;
    if (auto seat = std::ranges::find(units, unit->getIndex(), &BikeUnit::getIndex); seat != units.end())
        *seat = std::move(unit);
}

void RunParty::prepareTransformations(bool isMultiplay, int transformedUnitIndex)
{
    // The loop runs over a copy because seatUnit overwrites entries of units, which would change
    // the unit under the loop's reference.
    for (const Unit& unit : BikeUnits(units)) {
        auto form = BikeUnit::createAfterTransformUnit(unit, isMultiplay);
        if (!form)
            continue;
        // Each form is listed, but only the one whose original has transformedUnitIndex is seated
        // at once. The list is added to and not cleared here; seatUnits empties it.
        afterTransformationUnits.push_back(form);
        if (unit->getIndex() == transformedUnitIndex)
            seatUnit(std::move(form));
    }
}

void RunParty::resetDeckOnQuestEnd()
{
    // Again a copy, as seatUnit replaces entries on the way. A unit with no earlier form keeps its
    // seat.
    for (const Unit& unit : BikeUnits(units))
        if (unit->getBeforeTransformationUnit())
            seatUnit(unit->getBeforeTransformationUnit());
}

void RunParty::dropGeneratedAfs()
{
    std::erase_if(afs, [](const auto& af) { return af->getIsGenerateAf(); });
}

void RunParty::collectLeaderSkills(const BikeQuest& quest)
{
    // Clearing comes before the quest's check, so a quest that forbids leader skills ends with an
    // empty list and not with that of an earlier call.
    leaderSkillComponentList.clear();
    if (quest.getQuestMaster()->getFbsQuest().is_leader_skill_invalid())
        return;

    if (leaderUnit)
        leaderSkillComponentList = leaderUnit->getLeaderSkillComponents();
    // enableNotFriendLeaderSkill overrides the check of the supporter, so it must be set before
    // this call to have an effect.
    if (supporterUnit && (enableNotFriendLeaderSkill || supporterLendsLeaderSkill(quest)))
        std::ranges::copy(supporterUnit->getLeaderSkillComponents(), std::back_inserter(leaderSkillComponentList));
}

// Needs the list from collectLeaderSkills. When no voice is found, the units keep the one they
// have.
void RunParty::changeVoices()
{
    if (const auto voice = findChangedVoice(leaderSkillComponentList)) {
        for (const Unit& unit : units)
            unit->setChangeUnitVoiceMaster(voice);
    }
}

int RunParty::sumLastLeaves(bool ofSupporter) const
{
    int sum = 0;
    for (const auto& component : leaderSkillComponentList) {
        if (isLastLeaf(*component, ofSupporter))
            sum = saturatingInt(sum + component->getMaster()->getValue());
    }
    return sum;
}

// Unlike the sum of last leaves, this also asks whether the component is triggered in the present
// standing and targets this enemy, so the answer can change during a battle.
bool RunParty::hasLastLeaf(bool ofSupporter, const PartyStanding& now, const std::shared_ptr<BikeEnemy>& enemy) const
{
    return std::ranges::any_of(leaderSkillComponentList, [&](const auto& component) {
        return isLastLeaf(*component, ofSupporter) && component->isTriggered(now) && component->targets(enemy);
    });
}

int RunParty::sumAbilities(AbilityFunctionType type) const
{
    int sum = 0;
    for (const Unit& unit : units)
        sum = saturatingInt(sum + unit->getUnit()->getAbilityValue(type));
    return sum;
}

float RunParty::getTrapDamageCutRate() const
{
    // The units' values are factors and multiply: 0.9 and 0.8 give 0.72. The start value 1 leaves
    // the damage whole when nobody is seated.
    float rate = 1;
    for (const Unit& unit : units)
        rate *= unit->getUnit()->getAbilityValue(AbilityFunctionType::TRAP_DAMAGE_CUT);
    return rate;
}

void RunParty::calcSphereStrengths()
{
    using enum Element;
    for (Element element : { FIRE, WATER, FOREST, LIGHT, DARK, HEAL, RAINBOW, DAMAGE }) {
        // Assigning a fresh entry first keeps a second call from multiplying onto the results of
        // the first.
        auto& strength = abilitySphereStrengths[element] = { element, 1, 1 };
        for (const Unit& unit : units) {
            // Each ability takes its share of what the others left: 0.2 and 0.5 give 0.8 * 0.5 =
            // 0.4. Agility takes the highest value instead.
            strength.ratio *= 1 - unit->getUnit()->getAbilityValue(AbilityFunctionType::STRENGTH_SPHERE, element);
            strength.agility = std::max(strength.agility, findSphereAgility(*unit->getUnit(), element));
        }
    }
}

RunParty::abilitySphereStrength RunParty::findSphereStrength(Element element) const
{
    const auto found = abilitySphereStrengths.find(element);
    // An element that calcSphereStrengths hasn't filled in gives a ratio and an agility of 0, not
    // the neutral 1.
    return found == abilitySphereStrengths.end() ? abilitySphereStrength() : found->second;
}

void RunParty::skillWaitDownByItem()
{
    shortenWaits(units, 1, isCharging);
}

void RunParty::skillWaitDownBySkill(const Component& component, int amount)
{
    shortenWaits(units, amount, [&](const Unit& unit) { return canApplySkillWaitDownSkill(component, unit); });
}

void RunParty::skillWaitDownByBikePartsSkill(const std::shared_ptr<BikePartsSkill>& skill)
{
    shortenWaits(units, saturatingInt(skill->getBikePartsSkillMaster()->getValue()),
        [&](const Unit& unit) { return canApplySkillWaitDownByBikePartsSkill(skill, unit); });
}

// The same test decides in skillWaitDownBySkill, so asking here first tells which units that call
// will shorten.
bool RunParty::canApplySkillWaitDownSkill(const Component& component, const Unit& unit, int) const
{
    return shortensWaitOf(*component, unit, leaderUnit);
}

bool RunParty::canApplySkillWaitDownByBikePartsSkill(
    const std::shared_ptr<BikePartsSkill>& skill, const Unit& unit) const
{
    return shortensWaitOf(*skill->getBikePartsSkillMaster(), unit, leaderUnit);
}

// Only a counted skill has its rest count updated, and it leaves the list once that falls below 1.
// The erase shifts bikePartsSkillList, so a caller must not be looping over that list itself.
void RunParty::usePartsSkill(const std::shared_ptr<BikePartsSkill>& skill)
{
    const bool isCounted = skill->getBikePartsSkillMaster()->getLimitType() == BikePartsSkillMaster::LimitType::COUNTED;
    if (isCounted && skill->updateRestCount() < 1)
        std::erase(bikePartsSkillList, skill);
}

int RunParty::calcChainGuardCount()
{
    int count = sumAbilities(AbilityFunctionType::CHAIN_GUARD);
    for (const auto& part : runRules::getActivePartsSkills(BikePartsSkillType::CHAIN_GUARD)) {
        // The value is added before usePartsSkill, which may drop the part. Abilities worth 2 and
        // a part worth 3 give 5. As counted parts are spent, this is no plain query to repeat.
        count += saturatingInt(part->getBikePartsSkillMaster()->getValue());
        usePartsSkill(part);
    }
    return count;
}

}
