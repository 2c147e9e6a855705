/*
 * Judges the missions of a run against its figures and records the outcome. The judging starts in
 * judgeAll, which picks either the quest's own missions or those of a points event and hands them
 * to judge. That adds one line per mission to the result and returns the cleared ones, so the
 * caller can credit them to the quest or to the event. Each verdict comes from clears, which
 * unfolds composite missions recursively and leaves every plain one to meets. The isClear
 * functions ask for the same verdict without recording anything.
 */
#include "game/battle/rules/run/runMissions.h"

#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/decks/CyclicDeckRuleChecker.h"
#include "game/battle/rules/decks/DeckInfoUtil.h"
#include "game/battle/rules/findQuestMissions.h"
#include "game/battle/rules/formulas/Aim.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/elements/ElementUtil.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMemoryMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/quests/MissionData.h"

#include <algorithm>
#include <cmath>

namespace korvan {

namespace {

using Words = std::vector<std::string>;

// Only the first id counts. A mission without ids, or with one that names no rule, isn't kept. The
// checker looks at the deck under the run's deck index, so judgeAll sets that index before it
// judges.
bool keepsDeckRule(const BikeState& run, const Words& ruleIds)
{
    const auto rule = ruleIds.empty() ? nullptr : DeckRuleMaster::get(ruleIds.front());
    const BikeQuest& quest = *run.getQuest();
    const CyclicDeckRuleChecker checker(quest.getScenarioMaster(), quest.getQuestMaster(), quest.getSupporter());
    return rule && checker.processCheckAndUpdateView(run.getDeckIndex(), nullptr, rule);
}

// Limits include the value itself: a chain of 30 meets both CHAIN 30 and LESS_CHAIN 30. A type
// without a case here is never met, so a new one stays uncleared until it is added.
bool meets(const BikeState& run, MissionType type, int value, const Words& extra)
{
    const auto everyUnit = [&](auto holds) { return std::ranges::all_of(run.getUnits(), holds); };
    switch (type) {
    case MissionType::CHAIN: return run.getMaxChain() >= value;
    // Whole seconds count: with a value of 60, a run of 60.9 seconds still passes, and one of 61.0
    // doesn't.
    case MissionType::TIME: return std::floor(run.getTotalPlayTime()) <= static_cast<float>(value);
    case MissionType::NUM_OF_UNITS: return std::ssize(run.getUnits()) <= value;
    case MissionType::DIFFICULTY: return run.getQuest()->getDifficulty() == value;
    case MissionType::LIMIT_TEAMRACE:
        return everyUnit([&](auto& unit) { return isAnyAmong(unit->getRaceMasterIdList(), extra); });
    case MissionType::LIMIT_TEAMELEMENT:
        // Each unit is looked up in a list of its own. If the whole party went in at once, one
        // fitting unit would be enough for all.
        return everyUnit([&](auto& unit) {
            return isAnyAmong(
                DeckInfoUtil::getElementListByBikeUnits({ unit }), ElementUtil::getElementsFromStrings(extra));
        });
    case MissionType::LIMIT_UNITCOST:
        return everyUnit([&](auto& unit) { return unit->getUnit()->getUnitMaster()->getCost() <= value; });
    case MissionType::LIMIT_TEAMCOST: return DeckInfoUtil::getTotalCostByBikeUnits(run.getUnits()) <= value;
    case MissionType::NO_MISS: return run.getFallCount() == 0 && run.getCollisionCount() == 0;
    case MissionType::NO_DAMAGE: return !run.getDamageRecieved();
    case MissionType::LESS_CHAIN: return run.getMaxChain() <= value;
    case MissionType::MAX_DAMAGE: return run.getMaxDamage() >= value;
    case MissionType::UNUSED_SKILL: return !isAnyAmong(run.getUsedSkillList(), extra);
    case MissionType::HOST: return run.isMultiplayQuest() && run.getIsHostQuest();
    case MissionType::DECK_RULE: return keepsDeckRule(run, extra);
    default: return false;
    }
}

// `enclosing` are the composite missions that are being tested: one that contains itself is never cleared.
template <class Mission>
bool clears(const BikeState& run, const Mission& mission, Words enclosing = {})
{
    if (mission.getMissionType() != MissionType::COMPOSITE)
        return meets(run, mission.getMissionType(), mission.getMissionValue(), mission.getMissionValueExtra());
    // Say A lists B and B lists A. Testing A puts A in the list, then B, and then meets A again
    // and gives false, which makes B and A false too. Without this the recursion wouldn't end.
    if (std::ranges::count(enclosing, mission.getID()) > 0)
        return false;

    // The list is passed by value, so it holds only the path down to this mission. Two branches
    // may therefore contain the same mission without being taken for a loop.
    enclosing.push_back(mission.getID());
    return std::ranges::all_of(mission.getMissionValueExtra(), [&](const std::string& id) {
        // An id that names no mission is passed over and doesn't stand in the way, and a composite
        // with no parts counts as cleared.
        const auto part = getNamed<Mission>(id);
        return !part || clears(run, *part, enclosing);
    });
}

// Lists them all for the result, and returns those that are cleared.
template <class Mission>
std::vector<std::shared_ptr<Mission>> judge(
    const BikeState& run, std::vector<std::shared_ptr<Mission>> missions, MissionData::MissionState achieved)
{
    std::vector<std::shared_ptr<Mission>> cleared;
    for (const auto& mission : missions) {
        // Every mission gets its line, cleared or not; only a cleared one has its state changed.
        // That has to happen before the push, which gives the line away.
        auto line = MissionData::create(mission);
        if (clears(run, *mission)) {
            line->setMissionState(achieved);
            cleared.push_back(mission);
        }
        BattleResultManager::getInstance()->pushMisson(std::move(line));
    }
    return cleared;
}

}

bool runMissions::isClear(const BikeState& run, const std::shared_ptr<QuestMissionMaster>& mission)
{
    return mission && clears(run, *mission);
}

bool runMissions::isClear(const BikeState& run, const std::shared_ptr<EventPointMissionMaster>& mission)
{
    return mission && clears(run, *mission);
}

void runMissions::judgeAll(BikeState& run)
{
    // The result's list is emptied first, so judging again doesn't add the same lines twice.
    BattleResultManager::getInstance()->clearMissions();
    run.setDeckIndex(UserData::getInstance()->getCurrentDeckIndex());

    EventPointManager* points = EventPointManager::getInstance();
    BikeQuest& quest = *run.getQuest();
    const std::string& questId = quest.getQuestId();
    if (!points->isEventPointQuest(questId, quest.getSectionId(), true)) {
        for (const auto& mission : judge(run, findQuestMissions(quest), MissionData::QUEST_MISSION_ACHIEVED))
            quest.clearMission(mission->getID());
        return;
    }

    // An event that is accomplished or has expired leaves nothing to judge. The result then gets
    // no lines, and the call below still reports an empty list for the quest.
    auto missions = points->getEventPointMissionList(questId);
    if (points->getIsAccomplished() || points->getIsExpiredBetweenUpdate())
        missions.clear();
    points->pushClearedEventPointMissionList(
        questId, judge(run, std::move(missions), MissionData::EVENT_POINT_MISSION_ACHIEVED));
}

}
