/*
 * Copies what the later steps need out of the battle's quest and score into plain values. A
 * missing quest or score leaves its part of the summary at the defaults.
 */
#include "game/app/flow/summarizeBattle.h"

#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"

namespace korvan {

namespace {

FrozenScore readFrozen(const BikeScore& score)
{
    return {
        .raw = score.getFrozenRawScore(),
        .difficultyBonus = score.getFrozenDifficultyBonus(),
        .clearTimeBonus = score.getFrozenClearTimeBonus(),
        .noMissBonus = score.getFrozenNoMissBonus(),
        .noDamageBonus = score.getFrozenNoDamageBonus(),
        .total = score.getFrozenFinalScore(),
        .difficulty = score.getDifficulty(),
        .clearTime = static_cast<float>(score.getFrozenClearTime()),
        .gaveUp = score.getGaveUp(),
    };
}

}

BattleSummary summarizeBattle(const SceneParams& params)
{
    BattleSummary summary;
    if (const auto& quest = params.getBikeQuest()) {
        summary.questMasterId = quest->getQuestId();
        summary.kiokuBefore = quest->getBeforeKioku();
        summary.raidId = quest->getRaidId();
        // A quest without a raid enemy gives an empty id, which the raid result takes as having no
        // boss to load.
        summary.raidBossUnitId = quest->getRaidEnemyMaster() ? quest->getRaidEnemyMaster()->getUnitMasterId() : "";
    }
    // Without a score the points stay 0 and gaveUp stays false.
    if (const BikeScore* score = params.getBikeScore())
        summary.score = readFrozen(*score);
    return summary;
}

}
