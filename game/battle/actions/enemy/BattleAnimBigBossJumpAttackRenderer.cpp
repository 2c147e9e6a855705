/*
 * Brings the boss's beam down on the party behind the white screen, then lets the hit and the
 * boss's descent run together. The bullet step stands still until the white has cleared, and then
 * lasts until the blocker is in place and the beam has hit or is gone. The target step leaves the
 * hit to the base class and goes on while the beam exists or the boss is still coming down.
 */
#include "game/battle/actions/enemy/BattleAnimBigBossJumpAttackRenderer.h"

#include "game/base/Resources.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/rules/BikeState.h"
#include "game/master/enemies/EnemySkillMaster.h"

namespace korvan {

using enum BattleAnimState;

namespace {
constexpr size_t HIT_SOUND = 1;
}

// A raid's boss has a sky of its own, or none.
BattleAnimBigBossJumpBase::CloudFiles BattleAnimBigBossJumpAttackRenderer::getCloudFiles() const
{
    if (!BikeState::getInstance()->isRaidQuest())
        return BattleAnimBigBossJumpBase::getCloudFiles();

    const auto files = getSkill().getQavPathList();
    // The two entries are the passing cloud and the horizontal one, in that order. With another
    // count both names stay empty, and no cloud is created.
    return files.size() == 2 ? CloudFiles{ files[0], files[1] } : CloudFiles{};
}

void BattleAnimBigBossJumpAttackRenderer::onShake()
{
    hudLayer->shake();
}

bool BattleAnimBigBossJumpAttackRenderer::updateBullet(float seconds)
{
    if (step(BULLET).begin())
        cutToTheParty();
    // The step's time doesn't count yet, so the blocker's fades start from zero once the party can
    // be seen.
    if (!whiteOutCleared)
        return true;

    step(BULLET).elapsed += seconds;
    updateMotionAndBeam(seconds);
    return updateBlocker() || (beamQav && !beamHit);
}

void BattleAnimBigBossJumpAttackRenderer::cutToTheParty()
{
    returnToTheGround();
    if (beamQav)
        beamQav->setPosition(unitLayer->getUnitPosition());
    onBeamEvent("enemyAttackHit", [this] { beamHit = true; });
    zoomInToImmediately(unitLayer->getUnitPosition(), ZOOM_IN_SCALE);
    clearWhiteOutScreen([this] {
        whiteOutCleared = true;
        playBeam("fire2");
        callBlocker();
    });
}

void BattleAnimBigBossJumpAttackRenderer::zoomInToImmediately(Point target, float scale)
{
    zoomInTo(target, 0, scale, false);
    // Updating by zero seconds applies the zoom within this call, while the white still hides the
    // jump in view.
    actionUpdater.update(0);
}

bool BattleAnimBigBossJumpAttackRenderer::updateTarget(float seconds)
{
    // Read before the base class runs, since its first call begins the step and also settles
    // whether the hit reaches the party.
    const bool begins = step(TARGET).phase == Step::NOT_STARTED;
    updateMotionAndBeam(seconds);
    const bool goesOn = BattleAnimEnemyAttackBase::updateTarget(seconds);
    if (begins && hit.reachesTarget())
        startMovingDown();
    return goesOn;
}

BattleAnimEnemyAttackBase::Impact BattleAnimBigBossJumpAttackRenderer::getImpact() const
{
    const std::string sound = hit.isCritical ? Resources::getPath(Resources::Sound::SkillCritical)
                                             : entryOf(getSkill().getSoundPathList(), HIT_SOUND);
    return { .sound = sound, .shakesHard = true };
}

void BattleAnimBigBossJumpAttackRenderer::onKnockedBack()
{
    // Zooming out takes as long as the leader's way back, so both end together.
    zoomOut(KNOCK_BACKED_UNIT_RETURN_DURATION);
    takeNextSkill();
}

bool BattleAnimBigBossJumpAttackRenderer::isStillAttacking() const
{
    return beamQav || enemyLayer->isMovingDownFromJumpAttacking();
}

}
