/*
 * Reads a ranking's settings from the named fields of a JSON row. The time bonus curve and the two
 * reward ladders are built once, together with the object, and the accessors for times, scores and
 * ranks answer from them. The other fields are looked up by name on each call. The score steps run
 * downwards and the rank steps upwards, so one list starts with the highest score and the other
 * with the smallest rank number.
 */
#pragma once

#include "game/master/events/rankings/RankingDifficultyMaster.h"
#include "game/master/events/rankings/RewardLadder.h"
#include "game/master/row/JsonRow.h"
#include "game/master/row/Relations.h"
#include "game/master/row/SharedRow.h"

#include <algorithm>

namespace korvan {

// An event in which players compete on the score of a quest. Ratios are percentages.
class RankingMaster : public SharedRow<JsonRow<RankingMaster, MasterTypes::TYPE_RANKING>> {
public:
    using SharedRow::SharedRow;

    std::string getId() const { return text("id"); }
    std::string getHelpPath() const { return text("help_path"); }
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids"); }
    std::string getLeagueSettingId() const { return text("league_setting_id"); }
    bool getTopRanking() const { return flag("top_ranking"); }
    bool getEnableRetireScoring() const { return flag("enable_retire_scoring"); }
    std::vector<std::string> getDifficultyAdjustableQuestIds() const
    {
        return texts("difficulty_adjustable_quest_id_list");
    }
    bool isDifficultyAdjustable(const std::string& questId) const
    {
        // The id list is read anew on each call. An empty list makes no quest adjustable.
        return std::ranges::count(getDifficultyAdjustableQuestIds(), questId) > 0;
    }
    auto getRankingDifficulty() const
    {
        return getNamed<RankingDifficultyMaster>(text("ranking_difficulty_master_id"));
    }

    int getDamageBonusRatio() const { return integer("damage_bonus_ratio"); }
    int getNoDamageBonusRatio() const { return integer("no_damage_bonus_ratio"); }
    int getNoMissBonusRatio() const { return integer("no_miss_bonus_ratio"); }
    // These four expose single values of the curve that getTimeBonus uses, so a displayed value
    // and a computed bonus rest on the same numbers.
    float getTimeBonusReductionStartTime() const { return static_cast<float>(timeBonus.startTime); }
    int getTimeBonusReductionStartRatio() const { return static_cast<int>(timeBonus.startRatio); }
    float getTimeBonusReductionEndTime() const { return static_cast<float>(timeBonus.endTime); }
    int getTimeBonusReductionEndRatio() const { return static_cast<int>(timeBonus.endRatio); }
    const TimeBonusCurve& getTimeBonusCurve() const { return timeBonus; }
    long long getTimeBonus(float playTime, long long score) const { return timeBonus.getBonus(playTime, score); }

    const std::map<int, std::string>& getScoreRewards() const { return scores.getRewardIds(); }
    const std::vector<int>& getSortedScoreList() const { return scores.getSteps(); }
    // Only an exact border finds a reward: with steps 1000 and 5000, a score of 3000 gives null.
    auto getScoreRewardByScore(int score) const { return scores.getRewardAt(score); }
    // With steps 1000 and 5000, a score of 3000 gives 5000 and not 2000. A score of 5000 or more
    // gives 0, so check for 0 before subtracting.
    long long getScoreToNextReward(long long score) const { return scores.getStepAbove(score); } // not the distance

    const std::map<int, std::string>& getRankingRewards() const { return ranks.getRewardIds(); }
    const std::vector<int>& getSortedRankingList() const { return ranks.getSteps(); }
    // A rank that isn't itself a border gives null, so a caller has to work out the border for a
    // player's rank first.
    auto getRankingRewardByRanking(int rank) const { return ranks.getRewardAt(rank); }

private:
    // These initialisers call functions of the base classes, which works because bases are
    // constructed before members.
    TimeBonusCurve timeBonus{
        .startTime = integer("time_bonus_reduction_start_time"),
        .startRatio = integer("time_bonus_reduction_start_ratio"),
        .endTime = integer("time_bonus_reduction_end_time"),
        .endRatio = integer("time_bonus_reduction_end_ratio"),
    };
    // The order affects only the list of steps. The lookups use maps, which stay in ascending
    // order.
    RewardLadder scores{ texts("score_reward_master_id_list"), RewardLadder::Order::LARGEST_FIRST };
    RewardLadder ranks{ texts("ranking_reward_master_id_list"), RewardLadder::Order::SMALLEST_FIRST };
};

}
