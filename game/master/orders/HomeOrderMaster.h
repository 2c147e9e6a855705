/*
 * Exposes the columns of one home order, read from its packed row. The reward and the unit are
 * given as ids, not as objects, and the player's progress isn't kept here.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/home_rows.h"

namespace korvan {

// One mission offered on the home screen, and the character line shown with it.
class HomeOrderMaster : public PackedRow<HomeOrderMaster, rows::HomeOrder> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getTitle() const { return row.title(); }
    std::string getDescription() const { return row.description(); }
    std::string getCommonRewardMasterId() const { return row.common_reward_master_id(); }
    // Comes from the table, so it is the same for every player.
    int getClearCount() const { return row.clear_count(); }
    int getPriority() const { return row.priority(); }
    std::string getCharaImagePath() const { return row.chara_image_path(); }
    std::string getCharaMessage() const { return row.chara_message(); }
    std::string getVoicePath() const { return row.voice_path(); }
    std::string getUnitMasterId() const { return row.unit_master_id(); }
};

}
