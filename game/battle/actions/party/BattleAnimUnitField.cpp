/*
 * Plays the laying of a field in three steps: a light at the party's place, an optional overlay,
 * and the field itself while the performer fades out. Each step does its setup once, behind
 * begin(), and reports true for as long as it goes on. The first two share isEffectPlaying, which
 * is raised before an effect starts and lowered by its "end" event; without that event the step
 * would go on waiting.
 */
#include "game/battle/actions/party/BattleAnimUnitField.h"

#include "game/base/Resources.h"
#include "game/battle/hud/BikeFieldEffectLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/hud/designArea.h"
#include "game/battle/rules/hits/skillRules.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/master/skills/SkillComponentMaster.h"

namespace korvan {

using namespace engine;
using enum BattleAnimState;

bool BattleAnimUnitField::updateSubject(float)
{
    if (step(SUBJECT).begin()) {
        actionLayer->runMiruSummonAnimation();
        playActionSound(Resources::getPath(Resources::Sound::SkillImpactAgain));
        // Raised before the call, so that an end reported during it isn't overwritten.
        isEffectPlaying = true;
        unitEffectLayer->playSkillEffect(unitLayer->getUnitPosition() + Point(UNIT_ATTACK_DX, 0),
            Resources::getPath(Resources::QAV::FieldBuffSkillEmit), { "end" }, 1, true,
            whileAlive(this, [this](const std::string&) { isEffectPlaying = false; }));
    }
    return isEffectPlaying;
}

bool BattleAnimUnitField::updateBullet(float)
{
    if (step(BULLET).begin()) {
        const auto component = getComponent();
        const auto files = component->getQavBulletPathList();
        playFirstActionSound(component->getSoundBulletPathList());
        // Without a bullet file nothing would ever report an end, so the flag stays false and the
        // step is over in its first update.
        isEffectPlaying = !files.empty();
        if (isEffectPlaying)
            hudEffectLayer->playOverlayEffect({ 0, getDesignArea().height }, files.front(), false, { "end" },
                whileAlive(this, [this](const std::string&) { isEffectPlaying = false; }));
    }
    return isEffectPlaying;
}

bool BattleAnimUnitField::updateTarget(float seconds)
{
    Step& target = step(TARGET);
    if (target.begin()) {
        showField();
        skillRules::layField(*action);
        markActionDone();
    }
    // The field is laid and the action done in the first update already; the later ones merely
    // carry on the performer's exit.
    return updatePerformerExit(target.elapsed += seconds);
}

// The effect's target files are the field's animation and its particles.
void BattleAnimUnitField::showField() const
{
    const auto files = getComponent()->getQavTargetPathList();
    if (!files.empty())
        fieldEffectLayer->setEffect(files[0]);
    if (files.size() > 1)
        fieldEffectLayer->setParticle(files[1]);
}

}
