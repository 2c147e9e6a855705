/*
 * Brings the boss shared by the room into the local enemies. The shared HP is set on the first
 * listed enemy or spread over the HP phases, and the debuffs and their hit counts then go to the
 * enemy that is being fought.
 */
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/quests/QuestMaster.h"

#include <ranges>

namespace korvan {

void BikeQuest::updateRaidParam()
{
    updateRaidParam(PhotonManager::getInstance()->getRoomPropertyEnemyData());
}

void BikeQuest::updateRaidParam(const RoomPropertyEnemyData& shared)
{
    std::shared_ptr<BikeEnemy> boss;
    if (setup.questMaster->haveEnemyHpPhase(0)) {
        boss = spreadOverPhases(shared.hp);
    } else if (!enemies.empty()) {
        boss = enemies.front();
        boss->setHp(shared.hp);
    }
    if (!boss)
        return;

    for (const auto& debuff : shared.debuffs)
        boss->addBuff(debuff);
    BikeEnemy::DebuffHitCounts hits;
    for (const auto& [type, hit] : shared.debuffHitCounts)
        hits[type] = hit.count;
    // The hit counts replace the old map as a whole, while the debuffs above are added one by one.
    boss->setDebuffHitCountMap(std::move(hits));
}

// The damage so far empties the phases from the highest down. Returns the one that is fought now.
std::shared_ptr<BikeEnemy> BikeQuest::spreadOverPhases(int sharedHp)
{
    // The count of living phases doubles as the number of the current one, so phases must be
    // numbered from 1 without gaps. With three phases of 100 and a shared HP of 150, phase 3 gets
    // 0, phase 2 gets 50 and alive ends at 2.
    int alive = static_cast<int>(hpPhaseEnemies.size());
    int64_t damage = std::max<int64_t>(int64_t(enemyPhaseTotalHp) - sharedHp, 0);
    for (const auto& phase : hpPhaseEnemies | std::views::values | std::views::reverse) {
        phase->setHp(static_cast<int>(std::max<int64_t>(phase->getMaxHp() - damage, 0)));
        if (damage < phase->getMaxHp())
            break;
        damage -= phase->getMaxHp();
        --alive;
    }

    const auto findPhase = [this](int number) {
        return hpPhaseEnemies.contains(number) ? hpPhaseEnemies.at(number) : nullptr;
    };
    BikeState* state = BikeState::getInstance();
    // During a reconnect the phase number stays as it is, and a shown phase that has no HP left
    // gets its death queued instead.
    if (!state->getWaitingReconnect())
        state->setPhaseNum(alive);
    else if (const auto shown = findPhase(state->getPhaseNum()); shown && shown->getHp() < 1)
        state->getActionQueue().pushEnemyPoisonDeadAction();
    // With no phase alive, phase 1 is still returned as the boss.
    return findPhase(std::max(alive, 1));
}

}
