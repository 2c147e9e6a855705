/*
 * Gives typed, read-only access to one packed row of the raid table. Each getter reads the row
 * afresh and keeps nothing, and links to spots, music, novels and the incubator go out as bare ids
 * for the caller to look up. Its own `getAll` hides the one inherited from `PackedRow` and sorts
 * what that one returns.
 */
#pragma once

#include "game/base/sortedByNumber.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// A raid: for a time, players fight the bosses of its spots together.
class RaidEventMaster : public PackedRow<RaidEventMaster, rows::RaidEvent> {
public:
    using PackedRow::PackedRow;

    std::string getID() const { return row.id(); }
    // `getAll` doesn't look at the schedule, so its list isn't limited to raids that run now.
    std::string getScheduleId() const { return row.schedule_id(); }
    std::string getEventName() const { return row.event_name(); }
    std::string getBackgroundImagePath() const { return row.background_image_path(); }
    std::string getIconImagePath() const { return row.icon_image_path(); }
    std::string getHeaderImagePath() const { return row.header_image_path(); }
    std::string getQavPath() const { return row.qav_path(); }
    std::string getMusicMasterId() const { return row.music_master_id(); }
    std::string getIncubatorMasterId() const { return row.incubator_master_id(); }
    std::vector<std::string> getSpotMasterIdList() const { return row.spot_master_id_list(); }
    std::string getNovelId() const { return row.novel_id(); }
    std::string getRequiredRaidStoryMasterId() const { return row.required_raid_story_master_id(); }

    // The lowest id first.
    static auto getAll() { return sortedByNumber(PackedRow::getAll(), &RaidEventMaster::getID); }
};

}
