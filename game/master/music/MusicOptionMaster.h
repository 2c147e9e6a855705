/*
 * Exposes the columns of one packed row and two static queries that filter the whole table by
 * schedule. The queries hand out the options as they are: choosing among them, and loading what
 * the ids and paths refer to, is up to the caller.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/music_rows.h"

namespace korvan {

// One choice of the home's music, with the scenery that goes with it.
class MusicOptionMaster : public PackedRow<MusicOptionMaster, rows::MusicOption> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getMusicMasterId() const { return row.music_master_id(); }
    std::string getMusicImagePath() const { return row.music_image_path(); }
    std::string getHomeImagePath() const { return row.home_image_path(); }
    std::string getHomeSpecialBuildingPath() const { return row.home_special_building_path(); }
    std::string getHomeUnitBuildingPath() const { return row.home_unit_building_path(); }
    std::string getHomeGachaBuildingPath() const { return row.home_gacha_building_path(); }
    std::string getParticlePath1() const { return row.particle_path1(); }
    std::string getParticlePath2() const { return row.particle_path2(); }
    std::string getCloudPath() const { return row.cloud_path(); }
    // Not applied by getCurrent or getCurrentAndFuture, which keep the table's order; a caller
    // that wants this order has to sort.
    int getOrder() const { return row.order(); }
    int getForcePriority() const { return row.force_priority(); }
    std::string getOpenQuestMasterId() const { return row.open_quest_master_id(); }
    std::string getLockedDescription() const { return row.locked_description(); }
    std::string getOpenDescription() const { return row.open_description(); }
    // The only column that the two queries look at. Locks, priorities and the unchangeable flag
    // never remove an option from their result.
    std::vector<std::string> getScheduleIds() const { return row.schedule_ids(); }
    std::string getGlowImagePath() const { return row.glow_image_path(); }
    bool getIsUnchangeable() const { return row.is_unchangeable(); }

    // Those on offer at that time, in the table's order.
    static std::vector<std::shared_ptr<MusicOptionMaster>> getCurrent(int64_t time);
    // Takes no time, unlike getCurrent.
    static std::vector<std::shared_ptr<MusicOptionMaster>> getCurrentAndFuture();
};

}
