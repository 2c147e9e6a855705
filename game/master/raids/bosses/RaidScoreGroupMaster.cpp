/*
 * Finds what a debuff scores against a boss, with a fixed score for debuffs that the group doesn't
 * list.
 */
#include "game/master/raids/bosses/RaidScoreGroupMaster.h"

namespace korvan {

namespace {
constexpr int UNLISTED_DEBUFF_SCORE = 100;
}

int RaidScoreGroupMaster::getScore(SkillComponentType debuff) const
{
    const RaidScoreMaster* listed = find(debuff);
    // The row's presence decides, not its value, so a listed score of 0 stays 0.
    return listed ? listed->getScore() : UNLISTED_DEBUFF_SCORE;
}

const RaidScoreMaster* RaidScoreGroupMaster::find(SkillComponentType debuff) const
{
    for (const auto& score : scores) {
        if (score && score->getDebuffSkillType() == debuff)
            return score.get();
    }
    return nullptr;
}

}
