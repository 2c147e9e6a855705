#include "game/battle/actions/party/BattleAnimLightning.h"

#include "game/base/Resources.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/state/SentReports.h"

namespace korvan {

bool BattleAnimLightning::updateTarget(float seconds)
{
    Step& target = step(BattleAnimState::TARGET);
    if (target.begin()) {
        shock();
        markActionDone();
    }
    return (target.elapsed += seconds) <= TARGET_EFFECT_DURATION;
}

void BattleAnimLightning::shock()
{
    BikeState& battle = *BikeState::getInstance();
    const auto enemy = battle.getCurrentEnemy();
    if (!enemy)
        return;

    damage = action->getLightningDamage();
    const Point place = enemyLayer->getEnemySpriteDefaultPosition();
    unitEffectLayer->playSkillEffect(
        place, { Resources::getPath(Resources::QAV::ElecShockContinue) }, enemyLayer->getEnemyScale());
    playActionSound(Resources::getPath(Resources::Sound::SkillElecshockDamage));
    enemyLayer->playEnemyDamagedAnimation();
    showDamageLabel({ .position = place, .damage = damage });

    dealDamage(damage);
    battle.reportDamageToRoom({ .damageType = DamageType::DEBUFF, .damage = damage });
    for (const auto& buff : enemy->getBuffs()) {
        if (buff->is(SkillComponentType::DEBUFF_LIGHTNING))
            buff->use();
    }
}

}
