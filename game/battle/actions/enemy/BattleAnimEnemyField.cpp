/*
 * Plays a field skill as three effects: a fixed emission on the enemy, the skill's own bullet
 * animation over the whole screen, and the field itself, handed to the field effect layer.
 * `execSkill` then only has to change the buffs.
 */
#include "game/battle/actions/enemy/BattleAnimEnemyField.h"

#include "game/base/Resources.h"
#include "game/battle/hud/BikeFieldEffectLayer.h"
#include "game/battle/rules/hits/enemySkillRules.h"
#include "game/master/enemies/EnemySkillMaster.h"

namespace korvan {

void BattleAnimEnemyField::playSubjectEffect()
{
    playActionSound(Resources::getPath(Resources::Sound::SkillImpact));
    playOnEnemy(Resources::getPath(Resources::QAV::FieldBuffSkillEmit), subjectEffect);
}

void BattleAnimEnemyField::playBulletEffect()
{
    playFirstActionSound(getSkill().getSoundPathList());
    playOverlay(entryOf(getSkill().getQavBulletPathList(), 0), bulletEffect);
}

void BattleAnimEnemyField::playTargetEffect()
{
    if (const auto effects = getSkill().getQavTargetPathList(); !effects.empty())
        fieldEffectLayer->setEffect(effects.front());
    if (const auto particles = getSkill().getParticleTargetPathList(); !particles.empty())
        fieldEffectLayer->setParticle(particles.front());
    // Neither call above takes a finisher, so the effect is marked here; it also ends for a skill
    // that lists no files.
    targetEffect.isFinished = true;
}

void BattleAnimEnemyField::execSkill()
{
    enemySkillRules::changeBuffs(*action);
}

}
