/*
 * Turns the fields of one difficulty's row into a time bonus curve and finds the row that replaces
 * an enemy's values.
 */
#include "game/master/events/rankings/RankingDifficultyDetailRow.h"

namespace korvan {

TimeBonusCurve RankingDifficultyDetailRow::getTimeBonusCurve() const
{
    return {
        .startTime = row.time_bonus_reduction_start_time(),
        .startRatio = row.time_bonus_reduction_start_ratio(),
        .endTime = row.time_bonus_reduction_end_time(),
        .endRatio = row.time_bonus_reduction_end_ratio(),
    };
}

std::string RankingDifficultyDetailRow::getRankingEnemyMasterId(const std::string& enemyId) const
{
    for (const auto enemy : row.enemies()) {
        // The first entry with the id wins, so a later duplicate is never read.
        if (enemy.id() == enemyId)
            return enemy.ranking_enemy_master_id();
    }
    return "";
}

}
