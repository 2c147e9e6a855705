/*
 * Turns the battle's parameters, its summary and the server's JSON answers into the records that
 * the result scenes are made from. The ranking and duel records leave here without their
 * onFinished, which the road fills in before it opens the scene. For a raid, the answer is read
 * first and the battle's own scores are then laid over it.
 */
#include "game/app/flow/RoadRecords.h"

#include "game/base/Json.h"
#include "game/base/LazyJSON.h"

namespace korvan {

namespace {

RaidScoreMap readRaidScores(const json_t* answer)
{
    RaidScoreMap scores;
    for (const json_t* entry : json::items(LazyJSON::getArrayByPath(answer, "raid_score_list"))) {
        std::string id = LazyJSON::getStringByPath(entry, "user_id");
        // Entries are keyed by user id, so if an id occurs twice, the later entry replaces the
        // earlier one.
        scores[id] = { id, LazyJSON::getStringByPath(entry, "user_name"), LazyJSON::getIntegerByPath(entry, "score") };
    }
    return scores;
}

}

RankingResult RankingResult::of(const SceneParams& params, const BattleSummary& battle)
{
    // Stands in when the ranking is not to be shown: it keeps the difficulty, leaves the points
    // and the time at 0 and counts as given up.
    const FrozenScore noScore{ .difficulty = battle.score.difficulty, .gaveUp = true };
    RankingResult result{
        .score = params.getShowRanking() ? battle.score : noScore,
        .quest = params.getBikeQuest(),
        .isDeathParty = params.getIsDeathParty(),
        .isTraining = params.getIsTraining(),
        .otherLeaderUnitImage = params.getOtherLeaderUnitImage(),
    };
    // Without a rank change the optional stays empty, which tells it apart from a change whose
    // numbers happen to be equal.
    if (params.getRankChange()) {
        result.rankChange = RankChange{ params.getPlayerOldRank(), params.getPlayerNewRank(), params.getOtherOldRank(),
            params.getOtherNewRank(), params.getOtherScore(), params.getOtherName() };
    }
    return result;
}

DuelResult DuelResult::of(const json_t* answer)
{
    return {
        .bonusSc1 = LazyJSON::getIntegerByPath(answer, "bonus_list.sc1"),
        .bonusRankExp = LazyJSON::getIntegerByPath(answer, "bonus_list.user_experience"),
        .bonusUnitExp = LazyJSON::getIntegerByPath(answer, "bonus_list.unit_experience"),
        .rewardIds = LazyJSON::getStringVectorByPath(answer, "get_grade_reward_ids"),
    };
}

RaidResult RaidResult::of(const json_t* answer, bool isWin, std::string bossUnitId)
{
    return {
        .isWin = isWin,
        .bossUnitId = std::move(bossUnitId),
        .rewardIds = LazyJSON::getStringVectorByPath(answer, "reward_master_id_list"),
        .totalScore = LazyJSON::getIntegerByPath(answer, "score"),
        .totalDefeat = LazyJSON::getIntegerByPath(answer, "total_defeat_num"),
        .raidPoint = LazyJSON::getIntegerByPath(answer, "gained_raid_point"),
        .reachesScoreBorder = LazyJSON::getBoolByPath(answer, "reaches_score_border"),
        .scores = readRaidScores(answer),
    };
}

RaidResult RaidResult::of(const json_t* answer, const SceneParams& params, const BattleSummary& battle)
{
    RaidResult result = of(answer, params.getIsWin(), battle.raidBossUnitId);
    // The total is replaced without a condition, the map only if the battle has one. With 900 in
    // the answer and 1200 in the parameters the total is 1200, while an empty map leaves the
    // answer's entries in place.
    result.totalScore = params.getRaidScore();
    if (!params.getRaidScoreMap().empty())
        result.scores = params.getRaidScoreMap();
    return result;
}

}
