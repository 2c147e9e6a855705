#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// A chapter of the raids' story, which may open only after another story has been read.
class RaidStoryChapterMaster : public PackedRow<RaidStoryChapterMaster, rows::RaidStoryChapter> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    int getChapter() const { return row.chapter(); }
    std::string getTitle() const { return row.title(); }
    std::string getScheduleMasterId() const { return row.schedule_master_id(); }
    int getSectionGroup() const { return row.section_group(); }
    std::string getRequiredRaidStoryMasterId() const { return row.required_raid_story_master_id(); }
    std::string getChapterNovelMasterId() const { return row.chapter_novel_master_id(); }
    std::string getLevelNovelMasterId() const { return row.level_novel_master_id(); }
    std::vector<std::string> getSectionMasterIdList() const;

    bool isReadRequiredStory() const;
    // Whether the player may read it now.
    bool isOpen() const;
    // Whether it is open, and one of its sections has a new story.
    bool hasNewSectionStory() const;

    // In the order of the chapter numbers.
    static std::vector<std::shared_ptr<RaidStoryChapterMaster>> getAll();
};

}
