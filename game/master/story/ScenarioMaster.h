#pragma once

#include "game/master/row/SharedRow.h"
#include "game/master/story/ChapterMaster.h"

namespace korvan {

// The root of a tree of chapters, sections and quests: a story arc, or a fixed menu such as the special quests.
// The tree is built once and shared.
class ScenarioMaster : public SharedRow<JsonRow<ScenarioMaster, MasterTypes::TYPE_SCENARIO, UnknownId::NONE>> {
public:
    static constexpr char MAIN_SCENARIO_ID[] = "1";
    static constexpr char SPECIAL_SCENARIO_ID[] = "2";
    static constexpr char INVASION_SCENARIO_ID[] = "4";
    static constexpr char DEATH_PARTY_SCENARIO_ID[] = "5";
    static constexpr char KIOKU_SCENARIO_ID[] = "6";
    static constexpr char QUEST_MEMORY_SCENARIO_ID[] = "10";
    static constexpr char VELMORIA_PLEX[] = "11";
    static constexpr char ZAVAVEVIRODO_RAROR[] = "12";
    static constexpr char VELMORIA_PLEX_2[] = "13";
    static constexpr char SIDE_STORY[] = "14";
    static constexpr char RAID_BATTLE[] = "15";
    static constexpr char RUZOR_UZ_EDOZO[] = "16";

    using SharedRow::SharedRow;

    // Builds the trees that the home's menus lead to, ahead of their use.
    static void loadCache()
    {
        getEach<ScenarioMaster>({ SPECIAL_SCENARIO_ID, INVASION_SCENARIO_ID, VELMORIA_PLEX, ZAVAVEVIRODO_RAROR,
            VELMORIA_PLEX_2, RUZOR_UZ_EDOZO, SIDE_STORY });
    }

    std::string getID() const { return text("id"); }
    std::string getName() const { return text("name"); }
    std::string getScheduleId() const { return text("schedule_id"); }
    std::string getReleaseConditionQuestId() const { return text("release_condition_quest_id"); }
    bool useKioku() const { return flag("use_kioku"); }
    bool isQuestMemory() const { return getID() == QUEST_MEMORY_SCENARIO_ID; }
    const std::vector<std::shared_ptr<ChapterMaster>>& getChapters() const { return chapters; }

private:
    std::vector<std::shared_ptr<ChapterMaster>> chapters =
        getExisting<ChapterMaster>(texts("chapter_list", ONLY_TEXTS));
};

}
