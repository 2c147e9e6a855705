/*
 * Picks the stage for a battle and the piece of road for a fever. Both look first for a road tied
 * to an enemy that has been caught up with, and fall back to what the quest has for the battle. A
 * fever has one more fallback, a random piece from StagePartsMaster.
 */
#include "game/battle/ride/course/chooseStage.h"

#include "game/base/Random.h"
#include "game/base/entryOf.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/stages/StageFeverMaster.h"
#include "game/master/stages/StageMaster.h"

namespace korvan {

namespace {

bool isCaughtUp(const std::shared_ptr<BikeEnemy>& enemy)
{
    return enemy && enemy->getSrcEnemy()->getIsLongDistance() && enemy->getDistance() == 0;
}

}

StageChoice chooseStage(int battle)
{
    const BikeQuest& quest = *BikeState::getInstance()->getQuest();
    const bool isClose = isCaughtUp(entryOf(quest.getEnemies(), battle));
    const auto close = isClose ? entryOf(quest.getCloseStageMaster(), battle) : nullptr;
    // isClose stays true even when the close stage is null and the usual one is taken.
    return { close ? close : entryOf(quest.getStageMasters(), battle), isClose };
}

std::shared_ptr<StagePartsMaster> chooseFeverTile(int level)
{
    BikeState& battle = *BikeState::getInstance();
    BikeQuest& quest = *battle.getQuest();
    if (const auto enemy = battle.getCurrentEnemy(); isCaughtUp(enemy)) {
        if (auto close = StagePartsMaster::get(enemy->getSrcEnemy()->getFbsEnemyMaster().fever_stage_parts_master_id()))
            return close;
    }

    auto pool = entryOf(quest.getStageFeverMasters(), battle.getBattleCount());
    if (quest.isRaid() && quest.getIsRaidBoostTime()) {
        pool = quest.getBoostStageFeverMaster();
        // Cleared as soon as it is seen, so the boost pool serves one call, even if nothing is
        // drawn from it.
        quest.setIsRaidBoostTime(false);
    }
    if (auto drawn = pool && level >= 0 ? pool->getRandomMapParts(level) : nullptr)
        return drawn;
    return StagePartsMaster::get("fever0" + std::to_string(Random::getInstance()->getRandomInt(1, 3)));
}

}
