/*
 * Brings a face up to date with the battle once per frame, for an enemy or a unit through
 * updateFaceNode and for an artifact node through updateAfNode. Both first advance the effects by
 * hand, then copy gauges, counts and states into the marks. For a local player the skill state is
 * worked out here and stored in the unit or artifact; for a remote unit the stored state is shown
 * as it is. Several effects are set off by comparing the new state with what the marks still show,
 * so those tests come before the marks are changed.
 */
#include "game/battle/hud/BikeFaceNode.h"

#include "game/base/saturatingInt.h"
#include "game/battle/hud/faces/skillStates.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

void showShare(ProgressBarNode& bar, float share)
{
    // Rounding down keeps the bar short of full until the share is really 1: 0.999 gives 99.
    bar.setValue(std::floor(share * 100));
}

}

void BikeFaceNode::updateFaceNode(float seconds, bool blinkPhase, bool isRemote, bool isRemoteLocked, bool forcesMarks)
{
    for (EffectSlot* effect : { &auraEffect, &sphereEffect, &readyEffect, &interruptEffect, &vanishEffect })
        effect->step(seconds);
    rotateEffect.step(seconds);
    keepEffect.step(seconds);
    unitGroup.move.step(seconds);

    if (enemy)
        updateEnemyActionBar(seconds);
    if (unit) {
        showShare(*actionBar, getActionShare(*unit));
        updateSpCount(blinkPhase, isRemote, forcesMarks);
        updateSkillLock(isRemote, isRemoteLocked);
    }
}

void BikeFaceNode::updateEnemyActionBar(float seconds)
{
    const float share = getActionShare(*enemy);
    showShare(*actionBar, share);
    // Any progress in the wait arms the effect again, so it can play once more when the next wait
    // begins.
    if (share > 0)
        hasPlayedInterrupt = false;

    interruptMark->setVisible(enemy->getIsCurrentSkillInterrupt());
    if (!interruptMark->isVisible())
        return;
    if (enemy->getHp() > 0 && !UserSettings::isBattleLightweightMode())
        interruptBlink.step(seconds);
    // A share of 0 means that the whole wait still lies ahead. It can last for many frames, and
    // the flag lets only the first of them play the effect. The flag is set only when the share is
    // 0, because the exchange is not reached otherwise.
    if (share == 0 && !std::exchange(hasPlayedInterrupt, true))
        playInterruptBeginEffect();
}

void BikeFaceNode::updateSpCount(bool blinkPhase, bool isRemote, bool forcesMarks)
{
    if (!isRemote)
        unit->setSkillState(workOutSkillState(unit));
    const SkillState state = unit->getSkillState();
    // skillMarks still holds the state of the last frame here. After show the two would be equal,
    // and the effect would never play.
    if (!isRemote && state == SkillState::TRANSFORMATION_READY && skillMarks.getState() != state)
        playTransformationReadyEffect();
    skillMarks.show(state, unit->getSkill() != nullptr, blinkPhase, forcesMarks);
    skillMarks.setCount(unit->getSkillWait());
}

void BikeFaceNode::updateSkillLock(bool isRemote, bool isRemoteLocked)
{
    if (isRemote)
        return lockMarks.show(isRemoteLocked ? std::optional(SkillLockMarks::ENDLESS) : std::nullopt);

    const std::optional<int> count = findSkillLockCount(*unit);
    // This has to come before show, which hides the lock and with it the sign that there was one
    // to vanish.
    if (!count && lockMarks.isShown())
        playLockVanishEffect();
    lockMarks.show(count);
}

// It steps auraEffect and rotateEffect just as updateFaceNode does, so calling both for one node
// in a frame would run them at double speed.
void BikeFaceNode::updateAfNode(float seconds, bool isRemote)
{
    auraEffect.step(seconds);
    rotateEffect.step(seconds);
    generatingEffect.step(seconds);
    afGroup.move.step(seconds);

    if (const BikeState& state = *BikeState::getInstance(); isGenerateAfNode && state.isGeneratingAf())
        afGroup.node->setOpacity(saturatingInt(255 * afBlink.step(state.getGenerateAfRemainTime(), seconds)));
    if (af && af->getSkill())
        updateSpCountAf(isRemote);
}

void BikeFaceNode::clearBlinkAf()
{
    // Resetting the blink alone would leave the node at whatever opacity the last step gave it.
    afBlink.reset();
    afGroup.node->setOpacity(255);
}

void BikeFaceNode::updateSpCountAf(bool isRemote)
{
    const bool isUsedUp = af->getRemainingSkillCount() == 0;
    // For a remote player a remaining use is enough; the local rules are not asked.
    const bool isUsable = !isUsedUp && (isRemote || canUseSkillNow(af));
    afCount.set(af->getRemainingSkillCount());
    // The cover marks an artifact that has uses left but can't be used now. With a count of 0 it
    // stays hidden, though the state is BLOCKED.
    afCover->setVisible(!isUsedUp && !isUsable);
    af->setSkillState(isUsable ? SkillState::READY : SkillState::BLOCKED);
}

}
