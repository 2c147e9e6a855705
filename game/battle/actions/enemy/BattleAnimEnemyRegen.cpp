/*
 * Shows the regeneration's heal in the target step: the first call applies it, shows the amount
 * and marks the action as done, and later calls only count time.
 */
#include "game/battle/actions/enemy/BattleAnimEnemyRegen.h"

#include "game/base/Resources.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/rules/hits/enemySkillRules.h"

namespace korvan {

bool BattleAnimEnemyRegen::updateTarget(float seconds)
{
    Step& target = step(BattleAnimState::TARGET);
    if (target.begin()) {
        unitEffectLayer->playSkillEffect(enemyLayer->getEnemySpriteDefaultPosition(),
            { Resources::getPath(Resources::QAV::BuffHoTContinue) }, enemyLayer->getEnemyScale());
        playActionSound(Resources::getPath(Resources::Sound::HotHeal));
        showHeal(enemySkillRules::healByRegen(*action));
        markActionDone();
    }
    // The step lasts until the sum exceeds the duration, so the label can be seen.
    return (target.elapsed += seconds) <= TARGET_EFFECT_DURATION;
}

}
