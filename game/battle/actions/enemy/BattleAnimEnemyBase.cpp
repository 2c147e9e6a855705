/*
 * Carries an enemy's skill from the cut-in to its effect on the battle. Each step's method is
 * polled and returns true while the step needs more time. Effects are started once and report
 * their end through a callback that the next poll sees, and a novel that is due holds a step in
 * the same way. The skill's rules run in the target step, after the zoom out and the target
 * effect. Changes to shared layers are paired with an undo for the case that the animation is
 * dropped.
 */
#include "game/battle/actions/enemy/BattleAnimEnemyBase.h"

#include "game/assets/assetPath.h"
#include "game/base/saturatingInt.h"
#include "game/battle/hud/BikeBlackOutLayer.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/hud/SpecialSkillAnimLayer.h"
#include "game/battle/hud/designArea.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/platform/sound/playEffect.h"

namespace korvan {

using enum BattleAnimState;

bool BattleAnimEnemyBase::updateCutInSpecial(float)
{
    // Only an interrupting skill has this cut-in, and for others the step ends at once.
    if (!action->getIsInterrupt())
        return false;
    if (requestNovel(NovelTiming::BeforeZoom))
        return true;

    // The method is polled, and the exchange lets the ride be stopped only the first time.
    if (!std::exchange(ridePaused, true))
        actionController->startBikeInvincibleByEnemyInterrupt();
    if (faceEffect.start())
        playFaceEffect();
    if (faceEffect.isFinished && cutIn.start()) {
        hideAuras();
        // The cut-in takes the signboard's place, so later calls of playEnemySkillKanban show
        // nothing.
        signboardShown = true;
        // The layer can outlive this animation, and a late end of the cut-in is then ignored.
        specialSkillAnimLayer->startSkillCutIn(action, engine::whileAlive(this, [this] { cutIn.isFinished = true; }));
        undoWhenDropped([layer = engine::Ref(specialSkillAnimLayer)] { layer->cancelCutIn(); });
    }
    return !cutIn.isFinished;
}

void BattleAnimEnemyBase::playFaceEffect()
{
    unitEffectLayer->playSkillEffect(hudLayer->getEnemyFaceNodeCenterPosition(),
        Resources::getPath(Resources::QAV::SkillEmit), { "end" }, enemyLayer->getEnemyScale(), true,
        finisherOf(faceEffect));
    playEffect(assetToken, Resources::Sound::SkillImpact);
}

bool BattleAnimEnemyBase::updateSubject(float seconds)
{
    if (requestNovel(NovelTiming::BeforeZoom))
        return true;
    if (step(SUBJECT).begin()) {
        announceSkill();
        zoomOntoEnemy();
    }
    if (updateZoom(seconds))
        return true;

    if (subjectEffect.start())
        playSubjectEffect();
    return !subjectEffect.isFinished;
}

bool BattleAnimEnemyBase::updateBullet(float)
{
    if (bulletEffect.start())
        playBulletEffect();
    return !bulletEffect.isFinished;
}

bool BattleAnimEnemyBase::updateTarget(float seconds)
{
    Step& target = step(TARGET);
    // The first call only starts the zoom out, and its seconds aren't counted.
    if (target.begin()) {
        zoomOut(ZOOM_OUT_DURATION);
        return true;
    }
    // Time stands still while the target effect plays, so its length doesn't use up the wait at
    // the end. With a zoom out of 1 second and an extra wait of 2, the step ends 2 seconds after
    // the effect, however long that took.
    if (!targetEffect.isStarted || target.isDone())
        target.elapsed += seconds;
    if (target.elapsed < ZOOM_OUT_DURATION)
        return true;

    if (targetEffect.start())
        playTargetEffect();
    if (!targetEffect.isFinished)
        return true;
    // The step is polled again during the extra wait, and marking it first keeps the skill from
    // being carried out twice.
    if (!target.isDone()) {
        target.phase = Step::DONE;
        execSkill();
        finishSkill();
    }
    if (target.elapsed < ZOOM_OUT_DURATION + extraEndWait)
        return true;

    cleanup();
    return false;
}

void BattleAnimEnemyBase::cleanup()
{
    if (action->getIsInterrupt())
        ridePaused = false;
    hudLayer->cleanupSkillKanban();
    // Without a current enemy the auras stay hidden.
    if (const auto enemy = BikeState::getInstance()->getCurrentEnemy())
        enemyLayer->showAurasOf(*enemy);
}

const EnemySkillMaster& BattleAnimEnemyBase::getSkill() const
{
    return *action->getEnemySkill();
}

bool BattleAnimEnemyBase::isEnemyFar() const
{
    const BikeEnemy& enemy = *action->getSubjectEnemy();
    // A long-distance enemy that has come to distance 0 is treated as near.
    return enemy.getSrcEnemy()->getIsLongDistance() && enemy.getDistance() != 0;
}

engine::Point BattleAnimEnemyBase::getEnemyNearPoint() const
{
    // Half the enemy's scaled width to the left of its usual place. A base width of 200 at a scale
    // of 1.5 would give 150.
    return enemyLayer->getEnemySpriteDefaultPosition() - Point(ENEMY_BASE_WIDTH / 2 * enemyLayer->getEnemyScale(), 0);
}

bool BattleAnimEnemyBase::requestNovel(NovelTiming moment)
{
    // Holds the caller's step from the moment that fits until the novel counts as played. At other
    // moments it answers false and asks for nothing.
    if (novelRequest == NovelRequest::Played || getNovelPlaybackTiming() != moment)
        return false;
    novelRequest = NovelRequest::Requested;
    return true;
}

void BattleAnimEnemyBase::playEnemySkillKanban()
{
    if (std::exchange(signboardShown, true))
        return;
    hudLayer->playEnemySkillKanban(action->getEnemySkill(), action->getSubjectEnemy()->getElement());
    undoWhenDropped([hud = engine::Ref(hudLayer)] { hud->cleanupSkillKanban(); });
}

void BattleAnimEnemyBase::hideAuras()
{
    enemyLayer->setVisibleAura(false);
    enemyLayer->setVisibleInterruptAura(false);
}

void BattleAnimEnemyBase::announceSkill()
{
    hideAuras();
    blackOutLayer->playBlackOut(PREPARE_ANIMATION_DURATION);
    undoWhenDropped([dark = engine::Ref(blackOutLayer)] { dark->clearBlackOut(CLEANUP_ANIMATION_DURATION); });
    // With the novel after the zoom, the signboard waits for updateZoom, which shows it once the
    // novel is over.
    if (getNovelPlaybackTiming() != NovelTiming::AfterZoom)
        playEnemySkillKanban();
}

void BattleAnimEnemyBase::zoomOntoEnemy()
{
    if (isEnemyFar())
        zoomOntoFarEnemy(enemyLayer->getEnemySpriteDefaultPosition());
    else
        zoomInTo(getEnemyNearPoint(), ZOOM_IN_DURATION, ZOOM_IN_SCALE, false);
}

void BattleAnimEnemyBase::zoomOntoFarEnemy(Point target)
{
    // A smaller enemy is zoomed in more, up to the maximum: at a scale of 0.5 the zoom is doubled
    // before the cap.
    zoomInTo(target, ZOOM_IN_DURATION, std::min(ZOOM_IN_SCALE / enemyLayer->getEnemyScale(), ZOOM_IN_MAX_SCALE), true);
}

bool BattleAnimEnemyBase::updateZoom(float seconds)
{
    // The time is added on each call, and the novel is asked for only when the zoom has had its
    // full duration.
    if ((step(SUBJECT).elapsed += seconds) < ZOOM_IN_DURATION || requestNovel(NovelTiming::AfterZoom))
        return true;
    playEnemySkillKanban();
    return false;
}

void BattleAnimEnemyBase::playOnEnemy(const std::string& file, Effect& effect)
{
    // Without a file no callback would ever come, so the effect counts as finished and the step
    // goes on.
    effect.isFinished = file.empty();
    if (!file.empty()) {
        unitEffectLayer->playSkillEffect(enemyLayer->getEnemySpriteDefaultPosition(), file, { "end" },
            enemyLayer->getEnemyScale(), true, finisherOf(effect));
    }
}

void BattleAnimEnemyBase::playOverlay(const std::string& file, Effect& effect)
{
    effect.isFinished = file.empty();
    if (!file.empty())
        hudEffectLayer->playOverlayEffect({ 0, getDesignArea().height }, file, false, { "end" }, finisherOf(effect));
}

std::function<void(const std::string&)> BattleAnimEnemyBase::finisherOf(Effect& effect)
{
    // The effect is held by reference and so must be a member of this animation. The guard keeps a
    // late callback from writing to it after the animation is gone.
    return engine::whileAlive(this, [&effect](const std::string&) { effect.isFinished = true; });
}

void BattleAnimEnemyBase::playSkillSound(size_t index) const
{
    // A missing or empty entry plays nothing.
    if (const std::string name = entryOf(getSkill().getSoundPathList(), index); !name.empty())
        SoundCore::getInstance()->playEffect(assetPath(assetToken, name));
}

void BattleAnimEnemyBase::insertStagePart()
{
    const EnemySkillMaster& skill = getSkill();
    const std::string id = entryOf(skill.getSubValueStringList(), 0);
    // A skill that names no stage part leaves the road as it is.
    if (id.empty())
        return;

    const int trapDamage = saturatingInt(entryOf(skill.getSubValueList(), 0));
    const int slideSpeed = saturatingInt(entryOf(skill.getSubValueList(), 1));
    actionController->insertEnemyStagePart(id, slideSpeed, trapDamage);
    actionController->hideStageInsertionEffectOnMapChange(skill);
}

void BattleAnimEnemyBase::takeNextSkill()
{
    const BikeState& battle = *BikeState::getInstance();
    action->getSubjectEnemy()->updateEnemySkill(battle.getTimeLimit(), battle.getTotalPlayLimitTime(), false);
}

void BattleAnimEnemyBase::finishSkill()
{
    // Uses the wait of the skill just carried out, before the enemy moves on to its next one.
    soulGaugeController->addCountByEnemySkill(getSkill().getWait(), false);
    takeNextSkill();
    markActionDone();
}

}
