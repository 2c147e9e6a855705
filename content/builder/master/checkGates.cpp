/*
 * Looks for content that no player could reach. First it goes through the gates, each of which
 * ties rows of a table to the quest that opens them, and then it holds all quests against the
 * lists of the sections. Faults from both parts are reported together.
 */
#include "content/builder/master/checkGates.h"

#include "content/builder/source/Faults.h"
#include "game/master/row/JsonFields.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/userdata/UserData.h"

#include <fmt/format.h>

#include <set>

namespace content {

namespace {

using korvan::ScenarioMaster;
using korvan::UserData;

constexpr struct {
    const char* questId;
    const char* table; // whose rows are behind the gate
    // Completes the message "nobody gets to ...".
    const char* name;
    const char* rowId = ""; // if only this one is
} GATES[] = {
    { UserData::UNIT_PROFILE_UNLOCK_QUEST_ID, "unit_profile", "the profiles" },
    { UserData::MAIN_SCENARIO_CHAPTER_1_LAST_QUEST_ID, "invasion_section", "the invasions" },
    { UserData::MULTIPLAY_TUTORIAL_QUEST_ID, "stamp", "riding together" },
    { UserData::MAIN_SCENARIO_CHAPTER_2_LAST_QUEST_ID, "raid_event_master", "the raids" },
    { UserData::MAIN_SCENARIO_CHAPTER_2_LAST_QUEST_ID, "death_party", "the duels" },
    { UserData::MAIN_SCENARIO_CHAPTER_2_LAST_QUEST_ID, "ability_wakeup", "the abilities" },
    { UserData::BIKE_GARAGE_UNLOCK_QUEST_ID, "bike_shop_product", "the garage" },
    { UserData::MAIN_SCENARIO_CHAPTER_4_LAST_QUEST_ID, "scenario", "the other worlds", ScenarioMaster::RUZOR_UZ_EDOZO },
};

}

void checkGates(const MasterSources& sources)
{
    Faults faults;
    const SourceTable& quests = sources.getTable("quest");
    for (const auto& gate : GATES) {
        const SourceTable& rows = sources.getTable(gate.table);
        // Without a rowId the first row stands for the whole table, so a missing quest gives one
        // fault for each gate and not one for each row. If there is no such row, nothing is behind
        // the gate and its quest may be missing.
        const auto row = *gate.rowId ? rows.find(gate.rowId) : rows.begin();
        if (row != rows.end() && !quests.contains(gate.questId))
            faults.gather([&] {
                row->second.fail(
                    fmt::format("nobody gets to {}, which the end of quest {} opens: there is no such quest", gate.name,
                        gate.questId));
            });
    }

    // Collected from all sections before any quest is judged, since it is enough for a quest to be
    // in one of them.
    std::set<std::string> listed;
    for (const auto& [id, section] : sources.getTable("section")) {
        for (const std::string& questId : korvan::JsonFields(section.value).texts("quest_list"))
            listed.insert(questId);
    }
    for (const auto& [id, quest] : quests) {
        if (!listed.contains(id))
            faults.gather([&] { quest.fail("nobody gets to this quest, which no section has in its \"quest_list\""); });
    }
    faults.report();
}

}
