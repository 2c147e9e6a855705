/*
 * Runs the enemy's plain attack from wind-up to knock-back. The wind-up animation drives the
 * subject step through its events: "startZoom" starts the camera and the clock, "fire" lets the
 * step end. The bullet step then either sends straight bullets with the camera after them or lobs
 * them along the path of an unseen node. Which of the two it is gets decided at "startZoom" and
 * kept in `isLongRange` for the rest of the attack.
 */
#include "game/battle/actions/enemy/BattleAnimEnemyRenderer.h"

#include "engine/actions/Actions.h"
#include "game/base/Resources.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/hud/distanceLook.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/enemies/EnemySkillMaster.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;
using enum BattleAnimState;

namespace {

constexpr float WIND_UP_SCALE = 2;
constexpr float CAMERA_MOVE_DURATION = 0.38f;
constexpr size_t HIT_SOUND = 0;
constexpr size_t LOB_SOUND = 1;

// A lob swings back first. Its first scale and that swing are as they appear on the screen, whatever the zoom.
constexpr float LOB_FIRST_SCALE = 0.7f;
constexpr float LOB_LAST_SCALE = 1.5f;
constexpr float LOB_LAST_ROTATION = 50;
constexpr float SWING_BACK = 280;
constexpr float SWING_SECONDS = 0.3f;
constexpr float LOB_SECONDS = 0.35f;
constexpr float LOB_ZOOM_OUT_SECONDS = 0.4f;
constexpr float EXTRA_SECONDS_FROM_FARTHEST = 0.15f;
constexpr float LOB_EASE = 3;

}

bool BattleAnimEnemyRenderer::updateSubject(float seconds)
{
    if (requestNovel(NovelTiming::BeforeZoom))
        return true;

    Step& subject = step(SUBJECT);
    if (subject.begin())
        windUp();
    // The clock starts with the "startZoom" event, not with the step, and runs on while "fire" is
    // awaited. That is why `updateZoom` below is given 0: passing `seconds` there would count the
    // same time twice.
    if (zoomStarted)
        subject.elapsed += seconds;
    if (!fireReached || updateZoom(0))
        return true;

    // Usually the "fire" event has started this already. It is left to this line when a story
    // follows the zoom, so that the muzzle effect doesn't play before the story.
    if (subjectEffect.start())
        playSubjectEffect();
    return false;
}

void BattleAnimEnemyRenderer::windUp()
{
    announceSkill();
    unitEffectLayer->playSkillEffect(enemyLayer->getEnemySpriteDefaultPosition(),
        Resources::getPath(Resources::QAV::EnemyAttackStart), { "startZoom", "fire" }, WIND_UP_SCALE,
        !action->getSubjectEnemy()->getSrcEnemy()->getIsLongDistance(),
        whileAlive(this, [this](const std::string& event) { onWindUpEvent(event); }));
}

void BattleAnimEnemyRenderer::onWindUpEvent(const std::string& event)
{
    if (event == "startZoom") {
        zoomStarted = true;
        // Read once, so that the firing, the flight and the zoom after the hit keep to the same
        // kind of shot.
        isLongRange = isEnemyFar();
        zoomOntoEnemy();
        return;
    }
    fireReached = true;
    if (getNovelPlaybackTiming() != NovelTiming::AfterZoom && subjectEffect.start())
        playSubjectEffect();
}

void BattleAnimEnemyRenderer::playSubjectEffect()
{
    unitEffectLayer->playSkillEffect(getEnemyNearPoint(), getSkill().getQavSubjectPathList(), 1);
}

bool BattleAnimEnemyRenderer::updateBullet(float seconds)
{
    if (step(BULLET).begin())
        fire();
    step(BULLET).elapsed += seconds;
    const bool isBlocking = updateBlocker();
    return (isLongRange ? updateLob(seconds) : updateStraightBullets()) || isBlocking;
}

void BattleAnimEnemyRenderer::fire()
{
    calcBlock();
    loadBullets(getSkill().getQavBulletPathList());
    callBlocker();
    if (isLongRange)
        return startLob();

    // From the enemy's near edge to the unit's.
    const Point edges{ ENEMY_BASE_WIDTH * enemyLayer->getEnemyScale(), 0 };
    moveCamera(bulletPath.target - bulletPath.start + edges, CAMERA_MOVE_DURATION);
}

void BattleAnimEnemyRenderer::startLob()
{
    const BikeEnemy& enemy = *action->getSubjectEnemy();
    // The extra time goes to the flight and the zoom alike. If the farness is 1, the flight takes
    // 0.35 + 0.15 = 0.5 s and lands at 0.8 s, after the swing of 0.3 s; the zoom starts at 0.15 s,
    // takes 0.55 s and is over at 0.7 s. The bullet lands 0.1 s after the zoom's end at any
    // farness.
    const float extra = EXTRA_SECONDS_FROM_FARTHEST * getFarness(*enemy.getSrcEnemy(), enemy.getDistance());
    const float seconds = LOB_SECONDS + extra;
    const auto swingBack = parallel({
        easeInOut(moveBy(SWING_SECONDS, { SWING_BACK / zoomScale, 0 }), LOB_EASE),
        after(SWING_SECONDS / 2, [this, extra] { zoomOut(LOB_ZOOM_OUT_SECONDS + extra); }),
    });
    const auto fly = parallel(
        { moveTo(seconds, bulletPath.target), scaleTo(seconds, LOB_LAST_SCALE), rotateTo(seconds, LOB_LAST_ROTATION) });

    lobbed = Node::create();
    lobbed->setPosition(bulletPath.start);
    lobbed->setScale(LOB_FIRST_SCALE / zoomScale);
    lob.start(lobbed, sequence({ swingBack, easeIn(fly, LOB_EASE) }));
    playSkillSound(LOB_SOUND);
}

bool BattleAnimEnemyRenderer::updateLob(float seconds)
{
    lob.step(seconds);
    for (const auto& bullet : bulletNodes) {
        // The bullets copy the unseen node after its step, with x negated to mirror the picture.
        // The flight's end depends on that node alone, so it takes as long with no bullets loaded.
        bullet->setPosition(lobbed->getPosition());
        bullet->setScale(-lobbed->getScale(), lobbed->getScale());
        bullet->setRotation(lobbed->getRotation());
    }
    if (!lob.isRunning())
        removeBullets();
    return lob.isRunning();
}

BattleAnimEnemyRenderer::Impact BattleAnimEnemyRenderer::getImpact() const
{
    return {
        .effects = getSkill().getQavTargetPathList(),
        .sound = entryOf(getSkill().getSoundPathList(), HIT_SOUND),
        .looksCritical = getSkill().getEffectType() == SkillEffectType::BULLET_AND_TARGET_CRITICAL,
    };
}

void BattleAnimEnemyRenderer::onKnockedBack()
{
    // A lob has already zoomed out during its flight.
    if (!isLongRange)
        zoomOut(KNOCK_BACKED_UNIT_RETURN_DURATION);
    takeNextSkill();
}

}
