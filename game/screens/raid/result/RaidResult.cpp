/*
 * Turns the server's answer about a raid into a RaidResult, with the players' scores in a map.
 */
#include "game/screens/raid/RaidResult.h"

#include "game/base/Json.h"
#include "game/base/LazyJSON.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"

namespace korvan {

namespace {

RaidScoreMap readRaidScores(const json_t* answer)
{
    RaidScoreMap scores;
    for (const json_t* entry : json::items(LazyJSON::getArrayByPath(answer, "raid_score_list"))) {
        std::string id = LazyJSON::getStringByPath(entry, "user_id");
        // Keyed by the user's id, so if one comes twice, the later entry replaces the earlier.
        scores[id] = { id, LazyJSON::getStringByPath(entry, "user_name"), LazyJSON::getIntegerByPath(entry, "score") };
    }
    return scores;
}

}

RaidResult RaidResult::of(const json_t* answer, bool isWin, const std::shared_ptr<RaidEnemyMaster>& boss)
{
    // The outcome and the boss come from the caller, the rest from the answer. Without a boss, the
    // unit's id is left empty.
    return {
        .isWin = isWin,
        .bossUnitId = boss ? boss->getUnitMasterId() : "",
        .rewardIds = LazyJSON::getStringVectorByPath(answer, "reward_master_id_list"),
        .totalScore = LazyJSON::getIntegerByPath(answer, "score"),
        .totalDefeat = LazyJSON::getIntegerByPath(answer, "total_defeat_num"),
        .raidPoint = LazyJSON::getIntegerByPath(answer, "gained_raid_point"),
        .reachesScoreBorder = LazyJSON::getBoolByPath(answer, "reaches_score_border"),
        .scores = readRaidScores(answer),
    };
}

}
