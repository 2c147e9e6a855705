/*
 * Describes a single grade: its number, texts, medal figures, schedule, reward and completing
 * condition. The reward is a separate row found by id, whereas the condition is nested in the
 * grade's own row. DeathPartyGradeMaster hands these objects out as its children.
 */
#pragma once

#include "game/master/duels/grades/DeathPartyGradeCondition.h"
#include "game/master/duels/grades/DeathPartyGradeRewardMaster.h"
#include "game/master/row/PackedRow.h"
#include "game/master/row/Relations.h"
#include "game/master/schema/duels_rows.h"

namespace korvan {

// One grade of the duels.
class DeathPartyGradeDetail : public PackedRow<DeathPartyGradeDetail, rows::DeathPartyGradeDetail> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    int getGrade() const { return row.grade(); }
    std::string getDescription() const { return row.description(); }
    int getPenaltyMedal() const { return row.penalty_medal(); }
    int getGoldMedalDropRate() const { return row.gold_medal_drop_rate(); }
    std::string getNovelId() const { return row.novel_id(); }
    // DeathPartyGradeMaster::isMaxGrade reads this column of the following grade to decide whether
    // a player can still climb.
    std::string getScheduleId() const { return row.schedule_id(); } // "" for a grade that is always open
    std::string getGradeRewardMasterId() const { return row.grade_reward_master_id(); }
    auto getGradeRewardMaster() const { return getNamed<DeathPartyGradeRewardMaster>(getGradeRewardMasterId()); }

    // Never null.
    auto getCondition() const { return childOrBlank<DeathPartyGradeCondition>(row.condition()); }
};

}
