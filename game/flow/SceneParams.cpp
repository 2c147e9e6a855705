/*
 * Sorts a finished battle into groups by comparing its scenario id with fixed ids from
 * ScenarioMaster, so that callers can branch on the group rather than on single ids.
 */
#include "game/flow/SceneParams.h"

#include "game/master/story/ScenarioMaster.h"

#include <algorithm>

namespace korvan {

namespace {

bool isAmong(std::string_view id, std::initializer_list<std::string_view> ids)
{
    // Whole ids have to match. The views only borrow their strings, which outlive the call.
    return std::ranges::find(ids, id) != ids.end();
}

}

bool SceneParams::isSpecificScenario() const
{
    return isAmong(scenarioId,
        { ScenarioMaster::SPECIAL_SCENARIO_ID, ScenarioMaster::INVASION_SCENARIO_ID,
            ScenarioMaster::DEATH_PARTY_SCENARIO_ID });
}

bool SceneParams::isMainStoryScenario() const
{
    return isAmong(scenarioId,
        { ScenarioMaster::VELMORIA_PLEX, ScenarioMaster::ZAVAVEVIRODO_RAROR, ScenarioMaster::RUZOR_UZ_EDOZO,
            ScenarioMaster::VELMORIA_PLEX_2, ScenarioMaster::SIDE_STORY });
}

bool SceneParams::isQuestMemoryScenario() const
{
    return scenarioId == ScenarioMaster::QUEST_MEMORY_SCENARIO_ID;
}

}
