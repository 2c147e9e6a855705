/*
 * Rebuilds an enemy's remaining wait from its current wait ratio, so the delay must be among its
 * buffs before the call.
 */
#include "game/battle/rules/enemy/lengthenWait.h"

#include "game/base/saturatingInt.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/enemies/EnemySkillMaster.h"

namespace korvan {

void lengthenWait(BikeEnemy& enemy)
{
    const int remaining = saturatingInt(enemy.getWait());
    if (remaining <= 0 || !enemy.getCurrentSkill())
        return;

    const auto usual = static_cast<float>(enemy.getCurrentSkill()->getWait());
    // With a usual wait of 10, 6 remaining and a ratio of 1.5, 4 have passed and 11 remain.
    const float waited = (enemy.getChangedWait() == -1 ? usual : enemy.getChangedWait()) - remaining;
    const float ratio = enemy.getWaitRatio();
    enemy.setWait(std::trunc(usual * ratio - waited));
    enemy.setIsWaitChanged(true);
    enemy.setChangeWaitRatio(ratio);
    enemy.setChangedWait(usual * ratio);
}

}
