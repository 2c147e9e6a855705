#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// A run of the raids' stories, which may open only after some battles.
class RaidStorySectionMaster : public PackedRow<RaidStorySectionMaster, rows::RaidStorySection> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    int getSectionGroup() const { return row.section_group(); }
    int getSection() const { return row.section(); }
    std::string getTitle() const { return row.title(); }
    std::string getScheduleMasterId() const { return row.schedule_master_id(); }
    int getStoryGroup() const { return row.story_group(); }
    std::string getRequiredRaidEventMasterId() const { return row.required_raid_event_master_id(); }
    int getRequiredRaidBattleCount() const { return row.required_raid_battle_count(); }
    std::vector<std::string> getStoryMasterIdList() const;

    // Whether the section is open to the player and holds a story that they haven't read.
    bool hasNewStory() const;

    // In the order in which they are read.
    static std::vector<std::string> getSectionMasterIdList(int sectionGroup);

private:
    bool hasFoughtEnough() const;
};

}
