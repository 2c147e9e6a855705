/*
 * Strikes the current enemy with lightning on the first update of TARGET, with sound, effect and
 * damage label, and then just lets the step's time run out.
 */
#include "game/battle/actions/party/BattleAnimLightning.h"

#include "game/base/Resources.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/actions/BikeBattleAction.h"

namespace korvan {

bool BattleAnimLightning::updateTarget(float seconds)
{
    Step& target = step(BattleAnimState::TARGET);
    if (target.begin()) {
        shock();
        // Comes after shock whether or not that found an enemy, so the action is marked done even
        // when there was nothing to strike.
        markActionDone();
    }
    return (target.elapsed += seconds) <= TARGET_EFFECT_DURATION;
}

void BattleAnimLightning::shock()
{
    if (!BikeState::getInstance()->getCurrentEnemy())
        return;

    landLightning(*action);
    const Point place = enemyLayer->getEnemySpriteDefaultPosition();
    unitEffectLayer->playSkillEffect(
        place, { Resources::getPath(Resources::QAV::ElecShockContinue) }, enemyLayer->getEnemyScale());
    playActionSound(Resources::getPath(Resources::Sound::SkillElecshockDamage));
    enemyLayer->playEnemyDamagedAnimation();
    showDamageLabel({ .position = place, .damage = action->getLightningDamage() });
}

}
