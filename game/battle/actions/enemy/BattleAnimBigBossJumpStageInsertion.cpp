/*
 * Shows the beam from the side as it ruins the land, and ends once the ruin has been started and
 * the boss has come down. The new stage part and the end of the skill take effect behind the
 * white, before the beam is seen. The ruin starts at the beam's own event, or as soon as there is
 * no beam, so a missing file doesn't hold up the step.
 */
#include "game/battle/actions/enemy/BattleAnimBigBossJumpStageInsertion.h"

#include "game/base/saturatingInt.h"
#include "game/battle/hud/BikeBackgroundEffectLayer.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/designArea.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/ui/animation/movies.h"

namespace korvan {

namespace {

constexpr size_t SIDE_VIEW_SOUND = 1;
constexpr int LOOP_SOUND = 2;
// The two entries before it are the trap damage and the slide speed that insertStagePart reads.
constexpr size_t KNOCK_BACK_VALUE = 2;

}

bool BattleAnimBigBossJumpStageInsertion::updateBullet(float seconds)
{
    if (step(BattleAnimState::BULLET).begin()) {
        returnToTheGround();
        execSkill();
        // The road faded out when the camera rose, and comes back here while the white still
        // covers it.
        actionLayer->resetFrameOutImmediately();
        clearWhiteOutScreen([this] { showSideView(); });
    }
    updateMotionAndBeam(seconds);
    if (!beamQav)
        startRuin();
    if (!ruinStarted || enemyLayer->isMovingDownFromJumpAttacking())
        return true;

    cleanup();
    return false;
}

void BattleAnimBigBossJumpStageInsertion::execSkill()
{
    BikeState& battle = *BikeState::getInstance();
    battle.enableKnockBackDistanceOverride(saturatingInt(entryOf(getSkill().getSubValueList(), KNOCK_BACK_VALUE)));
    insertStagePart();
    finishSkill();
    // Comes after finishSkill, which marks this action as done.
    battle.getActionQueue().popDoneActions();
}

void BattleAnimBigBossJumpStageInsertion::showSideView()
{
    playSkillSound(SIDE_VIEW_SOUND);
    if (!beamQav)
        return;

    // A node has one parent at a time. The member's reference keeps the beam alive between the two
    // layers.
    beamQav->removeFromParent();
    battleAnimLayer->addChild(beamQav);
    beamQav->setPosition({ 0, getDesignArea().height });
    onBeamEvent("ruin", [this] { startRuin(); });
    playBeam("sideView");
}

void BattleAnimBigBossJumpStageInsertion::startRuin()
{
    // Called by the beam's event and on each update without a beam, but only the first call
    // counts.
    if (std::exchange(ruinStarted, true))
        return;

    startMovingDown();
    actionController->startPlayingStageInsertionSound(getSkill(), LOOP_SOUND);
    if (const auto ruin = createEffect(assetToken, Resources::QAV::Ruin)) {
        ruin->setPosition({ ScreenResolution::getOffsetXForSuperWideScreen(), getDesignArea().height });
        backgroundEffectLayer->addEffect(ruin, BikeBackgroundEffectLayer::EffectType::StageInsertion);
    }
}

}
