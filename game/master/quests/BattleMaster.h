#pragma once

#include "game/master/enemies/EnemyGroupMaster.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/row/JsonRow.h"

namespace korvan {

// One battle of a road, from a JSON object that the caller has.
class BattleMaster : public NestedJsonRow<BattleMaster> {
public:
    using NestedJsonRow::NestedJsonRow;

    std::string getStageMasterID() const { return text("stage_master_id"); }
    bool getIsBoss() const { return flag("is_boss"); }
    std::string getBGMPath() const { return text("bgm_path"); }
    auto getEnemyGroupMaster() const { return EnemyGroupMaster::get(text("enemy_group_master_id")); }
    auto getMusicMaster() const { return getNamed<MusicMaster>(text("bgm_master_id")); }
};

}
