/*
 * Describes a raid boss by joining its own row with two groups from other tables, one for
 * resistances and one for debuff scores. Plain values are read from the row at each call, while
 * the two groups are looked up once, when the object is built, and shared from then on. Rewards,
 * quest and unit stay ids that the caller resolves.
 */
#pragma once

#include "game/master/raids/bosses/RaidResistGroupMaster.h"
#include "game/master/raids/bosses/RaidScoreGroupMaster.h"
#include "game/master/raids/bosses/RaidTriggerUnitMaster.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// The boss of a spot: its quest, what a battle costs and allows, and what it earns.
class RaidEnemyMaster : public PackedRow<RaidEnemyMaster, rows::RaidEnemy> {
public:
    using PackedRow::PackedRow;

    std::string getEnemyName() const { return row.enemy_name(); }
    std::string getUnitMasterId() const { return row.unit_master_id(); }
    std::string getFaceImagePath() const { return row.face_image_path(); }
    std::string getDifficulty() const { return row.difficulty(); }
    auto getTriggerUnitList() const { return children<RaidTriggerUnitMaster>(row.trigger_unit_list()); }
    std::string getQuestId() const { return row.quest_id(); }
    // The cost as the row has it, with no campaign applied; `RaidCampaignMaster::getPrice` takes
    // such a cost and gives the current one.
    int getRaidCost() const { return row.raid_cost(); }
    int getRaidRescueCost() const { return row.raid_rescue_cost(); }
    int getAppearTimeLimit() const { return row.appear_time_limit(); }
    int getBattleTimeLimit() const { return row.battle_time_limit(); }
    int getBattleMemberLimit() const { return row.battle_member_limit(); }
    int getBattleCountLimit() const { return row.battle_count_limit(); }
    int getRewardBorderScore() const { return row.reward_border_score(); }
    std::string getSuccessHostRewardGroupMasterId() const { return row.success_host_reward_group_master_id(); }
    std::vector<std::string> getSuccessScoreRewardGroupMasterIdList() const
    {
        return row.success_score_reward_group_master_id_list();
    }
    std::string getFailedHostRewardGroupMasterId() const { return row.failed_host_reward_group_master_id(); }
    std::vector<std::string> getFailedScoreRewardGroupMasterIdList() const
    {
        return row.failed_score_reward_group_master_id_list();
    }

    // Null for a boss without. Both are kept, as a battle asks them at every blow.
    const std::shared_ptr<RaidResistGroupMaster>& getRaidResistGroupMaster() const { return resists; }
    const std::shared_ptr<RaidScoreGroupMaster>& getRaidScoreGroupMaster() const { return scores; }

private:
    // These initializers read `row`, which works because the base class is built before the
    // members. Another constructor must fill the base first too, or both lookups would use an
    // unset row.
    std::shared_ptr<RaidResistGroupMaster> resists = RaidResistGroupMaster::get(row.raid_resist_group_master_id());
    std::shared_ptr<RaidScoreGroupMaster> scores = RaidScoreGroupMaster::get(row.raid_score_group_master_id());
};

}
