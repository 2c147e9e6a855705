/*
 * Works out the points of a ride from what the request reports and from the rates in the tables. A
 * section with a ranking takes its rates from there, any other quest from its chosen difficulty.
 * The sum itself is left to korvan::RunScore, and nothing is stored.
 */
#include "server/game/quests/Score.h"

#include "game/battle/rules/formulas/RunScore.h"

#include <algorithm>

namespace server {

namespace {

// Rankings, their levels and the tables of duels all name them alike.
korvan::TimeBonusCurve readTimeBonus(const Row& table)
{
    return {
        .startTime = table.integer("time_bonus_reduction_start_time"),
        .startRatio = table.integer("time_bonus_reduction_start_ratio"),
        .endTime = table.integer("time_bonus_reduction_end_time"),
        .endRatio = table.integer("time_bonus_reduction_end_ratio"),
    };
}

int64_t readPoints(const Row& level)
{
    return level.integer64("bonus_point");
}

korvan::ScoreRates readRates(const Row& table)
{
    return {
        .difficultyBonus = readPoints(table),
        .timeBonus = readTimeBonus(table),
        .noMissRatio = table.integer("no_miss_bonus_ratio"),
        .noDamageRatio = table.integer("no_damage_bonus_ratio"),
    };
}

// Levels are matched by their "difficulty" and not by their place in the list. An empty row comes
// back when none fits.
Row findRankingLevel(const Call& call, const Row& ranking, int difficulty)
{
    const Row levels = call.tables.find("ranking_difficulty", ranking.text("ranking_difficulty_master_id"));
    for (const Row& level : levels.list("details")) {
        if (level.integer("difficulty") == difficulty)
            return level;
    }
    return {};
}

korvan::ScoreRates findRates(const Call& call, const Run& run)
{
    // The value of a chain lies in a table of its own, found by the quest's id, so it is added
    // after the other rates are read.
    const auto withChainValue = [&](korvan::ScoreRates rates, const char* table) {
        rates.chainValue = call.tables.find(table, run.getQuestId()).integer("value");
        return rates;
    };
    const Row ranking = call.tables.find("ranking", run.place.section.text("ranking_master_id"));
    if (!ranking) {
        const std::string table = run.findDifficulty(call.tables).text("score_master_id");
        return withChainValue(
            readRates(call.tables.find("quest_difficulty_score", table)), "quest_difficulty_chain_bonus");
    }

    korvan::ScoreRates rates = readRates(ranking);
    // Difficulty 0 keeps the ranking's own rates. Above it the level's time curve replaces the
    // ranking's, its points do so just for the listed quests, and the ratios for no miss and no
    // damage stay those of the ranking.
    if (run.getDifficulty() > 0) {
        const Row level = findRankingLevel(call, ranking, run.getDifficulty());
        rates.timeBonus = readTimeBonus(level);
        if (ranking.lists("difficulty_adjustable_quest_id_list", run.getQuestId()))
            rates.difficultyBonus = readPoints(level);
    }
    return withChainValue(rates, "ranking_chain_bonus");
}

}

int64_t countScore(const Call& call, const Run& run)
{
    const Row reported = call.params.object("score");
    if (!reported)
        return 0;
    // Negative damage or time counts as 0. The report says what did not happen and the score asks
    // what did, so both flags are turned round: "has_no_miss" set gives mistake = false.
    const korvan::RunScore score{
        .rates = findRates(call, run),
        .damage = std::max(reported.number("total_damage"), 0.0),
        .maxChain = reported.integer("max_chain"),
        .clearSeconds = static_cast<float>(std::max(reported.integer("clear_time"), 0)),
        .damageReceived = !reported.flag("has_no_damage"),
        .mistake = !reported.flag("has_no_miss"),
        .gaveUp = reported.flag("has_retried"),
    };
    return score.getFinalScore();
}

}
