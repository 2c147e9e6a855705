/*
 * Shows the skill that lays a new piece of road, in one subject step. Once the camera and any
 * story are done, the effect, the road and the skill's result all come in the same call, and the
 * rest of the step is timing for the zoom out. The silent variant does the same work without
 * camera, signboard or effects.
 */
#include "game/battle/actions/enemy/BattleAnimStageInsertion.h"

#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeFieldEffectLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/master/enemies/EnemySkillMaster.h"

namespace korvan {

namespace {

constexpr float RIGHTMOST_ZOOM_TARGET = 950;
constexpr float BACKDROP_SECONDS = 0.4f; // until it has opened
constexpr int LOOP_SOUND = 1;

}

bool BattleAnimStageInsertion::updateSubject(float seconds)
{
    if (requestNovel(NovelTiming::BeforeZoom))
        return true;

    Step& subject = step(BattleAnimState::SUBJECT);
    if (subject.begin()) {
        hideAuras();
        // With a story after the zoom, the signboard is left to `updateZoom`.
        if (getNovelPlaybackTiming() != NovelTiming::AfterZoom)
            playEnemySkillKanban();
        const Point enemy = enemyLayer->getEnemySpriteDefaultPosition();
        // A far enemy's zoom target is capped at the right: one at x = 1100 is zoomed at 950.
        if (isEnemyFar())
            zoomOntoFarEnemy({ std::min(enemy.x, RIGHTMOST_ZOOM_TARGET), enemy.y });
        else
            zoomOntoEnemy();
    }
    if (updateZoom(seconds))
        return true;

    if (subjectEffect.start()) {
        playSubjectEffect();
        insertStagePart();
        finishSkill();
    }
    // Counted from the step's start: the zoom out begins at 0.83 + 0.4 = 1.23 s, and the step ends
    // 0.5 s later, at 1.73 s.
    const float sinceOpened = subject.elapsed - ZOOM_IN_DURATION - BACKDROP_SECONDS;
    if (sinceOpened >= 0 && !std::exchange(zoomOutStarted, true))
        zoomOut(ZOOM_OUT_DURATION);
    if (sinceOpened < ZOOM_OUT_DURATION)
        return true;

    cleanup();
    return false;
}

void BattleAnimStageInsertion::playSubjectEffect()
{
    unitEffectLayer->playSkillEffect(
        enemyLayer->getEnemySpriteDefaultPosition(), getSkill().getQavSubjectPathList(), enemyLayer->getEnemyScale());
    playFirstActionSound(getSkill().getSoundPathList());
    enemyLayer->playStageInsertionEffect();
    actionController->startPlayingStageInsertionSound(getSkill(), LOOP_SOUND);
    fieldEffectLayer->hideAfterWait(BACKDROP_SECONDS);
}

bool BattleAnimStageInsertionSilent::updateSubject(float)
{
    // No zoom separates the two moments here, so both stories are asked for in turn, the second
    // only after the first has been played.
    if (requestNovel(NovelTiming::BeforeZoom) || requestNovel(NovelTiming::AfterZoom))
        return true;

    hideAuras();
    insertStagePart();
    finishSkill();
    cleanup();
    return false;
}

}
