/*
 * Turns the state of the running battle into the texts of the pause menu's counters, and the
 * quest's missions into a dialog. The counters are a snapshot: setupCounters has to run again
 * before they show later values. Showing and hiding them is a separate step that leaves the texts
 * alone.
 */
#include "game/battle/hud/pause/runSummary.h"

#include "game/base/StringResource.h"
#include "game/base/saturatingInt.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/findQuestMissions.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/quests/QuestMemoryMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/MissionCheckDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/quests/MissionData.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { TIME = 30, COINS = 32, UNITS = 34, TREASURES = 36, BATTLE = 46, FEVER_CAPTION = 48, FEVER = 49 };

// An event point quest brings its missions as ids of its own, and gives none once the points are
// accomplished. The list can therefore be empty for such a quest too.
MissionCheckDialog::Missions findMissions(const BikeQuest& quest)
{
    MissionCheckDialog::Missions missions;
    EventPointManager& points = *EventPointManager::getInstance();
    if (!points.isEventPointQuest(quest.getQuestId(), quest.getSectionId(), true)) {
        for (const auto& row : findQuestMissions(quest))
            missions.push_back(MissionData::create(row));
    } else if (!points.getIsAccomplished()) {
        for (const std::string& id : quest.getQuestMaster()->getEventPointMissionList()) {
            // An id without a row is left out.
            if (const auto row = EventPointMissionMaster::get(id))
                missions.push_back(MissionData::create(row));
        }
    }
    return missions;
}

}

void setupCounters(LayoutLoaderNode& top)
{
    const BikeState& state = *BikeState::getInstance();
    const int seconds = saturatingInt(state.getTotalPlayTime());
    // The count starts at 0, so the first of three battles is written with the numbers 1 and 3.
    top.write(BATTLE, tableText("common_number2", state.getBattleCount() + 1, state.getQuest()->getEnemies().size()));
    // Just the hours are capped, which keeps them to one digit: 3725 seconds give 1:02:05, and
    // 39725 give 9:02:05 instead of 11:02:05.
    top.write(TIME, fmt::format("{}:{:02}:{:02}", std::min(seconds / 3600, 9), seconds / 60 % 60, seconds % 60));
    top.write(COINS, tableText("bike_pause_amount", state.getSc1()));
    top.write(UNITS, tableText("bike_pause_amount", state.getUnitNum()));
    top.write(TREASURES, tableText("bike_pause_amount", state.getTreasureNum()));

    const std::optional<int> chain = state.findFever(state.getUsedFeverThreshold(), state.getMaxChainForFever());
    top.write(FEVER, chain ? fmt::format("{} Chain", *chain) : "");
    // Emptied instead of hidden, because setCountersVisible would bring a hidden caption back.
    if (!chain)
        top.write(FEVER_CAPTION, "");
}

void setCountersVisible(LayoutLoaderNode& top, bool visible)
{
    top.setChildrenVisible({ TIME, COINS, UNITS, TREASURES, BATTLE, FEVER_CAPTION, FEVER }, visible);
    top.setChildrenVisible({ 3, 4, 38, 39, 40, 41, 42, 44 }, visible); // their captions, icons and plates
    // These two stay hidden outside training mode even when the rest is shown.
    top.setChildrenVisible({ 52, 53 }, visible && BikeState::getInstance()->getIsTrainingMode());
}

// A quest without missions says so: an empty list would look like one that is still to come.
Ref<AbsDialog> createMissionDialog(const AssetToken& token, const BikeQuest& quest)
{
    const MissionCheckDialog::Missions missions = findMissions(quest);
    if (missions.empty())
        return CommonDialog::create(token, tableText("dialog_no_mission"));
    return MissionCheckDialog::create(token, missions, quest.getQuestId());
}

}
