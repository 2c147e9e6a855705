/*
 * Answers questions about a ranking's difficulties by walking the row's details. Both bonus
 * lookups go through the same search as hasDifficulty, so they agree on which difficulties exist.
 */
#include "game/master/events/rankings/RankingDifficultyMaster.h"

namespace korvan {

std::vector<int> RankingDifficultyMaster::getDifficultyList() const
{
    std::vector<int> difficulties;
    for (const auto detail : row.details())
        difficulties.push_back(static_cast<int>(detail.difficulty()));
    return difficulties;
}

std::shared_ptr<RankingDifficultyDetailRow> RankingDifficultyMaster::getDifficultyDetailMasterByDifficulty(
    int difficulty) const
{
    // If two details have the same difficulty, the first one counts, though getDifficultyList
    // names both.
    for (const auto detail : row.details()) {
        if (detail.difficulty() == difficulty)
            return child<RankingDifficultyDetailRow>(detail);
    }
    return nullptr;
}

long long RankingDifficultyMaster::getBonusPointBy(int difficulty) const
{
    const auto detail = getDifficultyDetailMasterByDifficulty(difficulty);
    return detail ? detail->getBonusPoint() : 0;
}

long long RankingDifficultyMaster::getTimeBonusByDifficulty(int difficulty, float playTime, long long score) const
{
    const auto detail = getDifficultyDetailMasterByDifficulty(difficulty);
    // Time and score don't matter for a difficulty without a detail: the result is 0 and no curve
    // is built.
    return detail ? detail->getTimeBonusCurve().getBonus(playTime, score) : 0;
}

}
