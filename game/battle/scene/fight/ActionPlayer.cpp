/*
 * Turns a battle action into a renderer with a sequence of steps, and moves through these frame by
 * frame. The play methods enter a scene state and hand over to setupBattleAnimation, which fills
 * playing. From then on update steps the renderer until AFTER_CLEAN_UP is over, and
 * finishBattleAnimation empties playing and returns to Idle. Action and renderer are set and
 * cleared together, so where there is a renderer there is an action too. The state set on an
 * action decides whether the queue in run.battle pops it or plays it again.
 */
#include "game/battle/scene/fight/ActionPlayer.h"

#include "game/battle/actions/renderers.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/rules/BattleScript.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/actions/checkAction.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/scene/BattleRun.h"
#include "game/battle/scene/run/BattleStories.h"
#include "game/battle/scene/run/saveRun.h"
#include "game/battle/scene/shared/roomReports.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeBackgroundLayer.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"

namespace korvan {

namespace {

using enum BattleActionType;

constexpr StoryKind IN_AN_ACTION{ .tellsTheRoom = true };

// Both ranges rest on the order in which SkillEffectType is declared, so a value inserted between
// their ends counts as an enemy's effect too.
bool isEffectOfEnemies(SkillEffectType effect)
{
    using enum SkillEffectType;
    return (effect >= JUMP_ATTACK && effect <= JUMP_STAGE)
        || (effect >= STAGE_INSERTION && effect <= ENEMY_SKILL_ON_UNIT) || effect == BULLET_AND_TARGET
        || effect == BULLET_AND_TARGET_CRITICAL || effect == CHARGE_AND_BULLET_AND_TARGET;
}

// The heroine speaks for a unit that has no line of its own.
void playSkillVoice(const AssetToken& token, const BikeBattleAction& cutIn)
{
    const auto& unit = cutIn.getSubjectUnit();
    if (unit && !unit->canSaySkillExecutionVoice() && cutIn.getVoiceType() != SkillComponentType::UNKNOWN)
        BattleVoiceEngine::getInstance()->playSkillComponentVoice(token, cutIn.getVoiceType());
}

}

ActionPlayer::ActionPlayer(BattleRun& run, BattleStories& stories)
    : run(run)
    , stories(stories)
{
}

ActionPlayer::~ActionPlayer() = default;

bool ActionPlayer::isRideHeld() const
{
    return isAnotherBattleSkillQueued() || (playing.renderer && playing.renderer->isRidePaused());
}

bool ActionPlayer::isAnotherBattleSkillQueued() const
{
    // An ordinary enemy action doesn't hold the ride for a queued skill, but a counter-attack can,
    // just as a party action can.
    if (!playing.action || (playing.action->getSubjectEnemy() && !playing.action->getIsCounterAttack()))
        return false;
    const auto enemy = run.battle.getCurrentEnemy();
    return enemy && enemy->getHp() > 0 && !(run.quest->isMultiplay() && run.battle.getIsForceEnemyDead())
        && run.battle.getActionQueue().hasSpecialSkillActionRemaining();
}

bool ActionPlayer::isEnemyCountPaused() const
{
    return playing.renderer && playing.renderer->isEnemyCountPaused();
}

void ActionPlayer::playUnitAnimation(const Action& action)
{
    // The state is entered even if the script then holds the action. Nothing is set up in that
    // case, and playHeldAction later takes the action from the queue and comes through here again.
    run.enter(BikeSceneState::AnimationUnit);
    if (BattleScript::ofRun().onAction(*action))
        playPartyAction(action, true);
}

void ActionPlayer::playPartyAction(const Action& action, bool announcesSummon)
{
    action->applyChainCount();
    if (!setupBattleAnimation(action))
        return;

    if (action->getActionType() == CUT_IN) {
        run.layers.action->runMiruSummonFlyingUpAction();
        playSkillVoice(run.token, *action);
    } else if (action->getActionType() == MIRU_SUMMON && announcesSummon) {
        run.layers.action->runMiruSummonFlyingUpAction();
        if (!action->getSubjectUnit()->canSayNormalAttackVoice())
            BattleVoiceEngine::getInstance()->play(run.token, BattleVoiceEngine::SUMMON);
    }
}

void ActionPlayer::playEnemyAnimation(const Action& action)
{
    action->setIsExecutedAction(true);
    saveUnlessRanking(run);
    run.enter(BikeSceneState::AnimationEnemy);

    if (action->getActionType() == ENEMY_COUNTER_ATTACK || isEffectOfEnemies(action->getSkillEffectType())) {
        // A held action returns before the lightning and the regen below are queued.
        // playHeldAction brings it back through this method, and they would otherwise be pushed
        // twice.
        if (!BattleScript::ofRun().onAction(*action))
            return;
        action->getSubjectEnemy()->setAnimating(true);
        setupBattleAnimation(action);
    } else {
        skipAction(action);
    }

    const auto enemy = run.battle.getCurrentEnemy();
    if (enemy->haveBuff(SkillComponentType::DEBUFF_LIGHTNING))
        run.battle.getActionQueue().pushEnemyReceivedLightningDamage(enemy);
    if (enemy->haveBuff(EnemySkillType::REGEN))
        run.battle.getActionQueue().pushEnemyReceivedRegen(enemy);
}

void ActionPlayer::playHeldAction()
{
    const Action held = run.battle.getActionQueue().getNextPlayableAction();
    if (!held)
        run.enter(BikeSceneState::Idle);
    else if (held->getSubjectEnemy())
        playEnemyAnimation(held);
    else
        playUnitAnimation(held);
}

void ActionPlayer::playPoisonDeadAnimation(const Action& action)
{
    if (!run.layers.enemy->getEnemySprite())
        return skipAction(action);
    run.battle.getCurrentEnemy()->setAnimating(true);
    run.enter(BikeSceneState::AnimationPoisonDead);
    setupBattleAnimation(action);
}

// True when the action plays as it was meant. Where nothing can be shown, the renderer that there is goes on.
bool ActionPlayer::setupBattleAnimation(const Action& next)
{
    // What checkAction returns takes the place of next from here on. Without an action, skipAction
    // gets null, marks nothing as done and at most enters Idle.
    const auto [action, chain] = checkAction(next, *run.soulGauge);
    if (!action) {
        skipAction(nullptr);
        return false;
    }

    action->setActionState(BikeBattleActionState::PLAYING);
    const BattleLayers& layers = run.layers;
    auto renderer = createBattleAnimRenderer(run.token,
        { action, layers.background, layers.backgroundEffect, layers.battleAnim, layers.fieldEffect, layers.unit,
            layers.remoteUnit, layers.enemy, layers.blackOut, layers.unitEffect, layers.action, layers.hud,
            layers.hudEffect, layers.colorBlink, layers.specialSkill, run.ride, run.soulGauge });
    const SkillEffectSequence sequence(
        action->getActionType(), action->getSkillEffectType(), action->getSubjectEnemy() != nullptr);
    if (!renderer || sequence.getCurrentState() == BattleAnimState::NONE) {
        skipAction(action);
        return false;
    }

    // The whole struct is replaced, so that neither a finished step nor a novel flag of the
    // previous action carries over into this one.
    playing = { .action = action,
        .renderer = std::move(renderer),
        .sequence = sequence,
        .step = sequence.getCurrentState(),
        .continuesToNextAction = action->continuesToNextAction() };
    // The failed skill is already in playing, and update will step it. The false only keeps the
    // voice from being played, and the room isn't notified.
    if (action->getActionType() == SKILL_FAILED)
        return false;
    if (run.quest->isMultiplay() && !action->isRemoteSkill())
        sendSkillNotificationForMulti(*action, chain);
    return true;
}

// An action that nothing can show is done at once.
void ActionPlayer::skipAction(const Action& action)
{
    if (action) {
        action->setActionState(BikeBattleActionState::DONE);
        run.battle.getActionQueue().popDoneActions();
        if (const auto& enemy = action->getSubjectEnemy()) {
            enemy->setAnimating(false);
            if (action->getActionType() == ENEMY_ATTACK)
                enemy->updateEnemySkill(run.battle.getTimeLimit(), run.battle.getTotalPlayLimitTime(), false);
        }
    }
    if (!playing.renderer)
        run.enter(BikeSceneState::Idle);
}

void ActionPlayer::update()
{
    if (!playing.renderer || playing.isNovelPlaying || updateBattleAnimationState() || !playing.renderer)
        return;

    // What the action does may end the run, and drop its renderer.
    const auto renderer = playing.renderer;
    const bool goesOn = renderer->updateScreen(run.step, playing.step); // TARGET is its updateTarget, and so on
    // A different renderer means that playing was emptied or filled anew meanwhile. The old
    // renderer's result must not mark a step of the new action as finished.
    if (renderer != playing.renderer)
        return;
    playing.isStepFinished = !goesOn;
    if (renderer->getNovelRequest() == BattleAnimRenderer::NovelRequest::Requested)
        playRendererNovel();
}

// True when the renderer isn't to be stepped in this frame.
bool ActionPlayer::updateBattleAnimationState()
{
    if (playing.action->getActionType() == UNIT_NORMAL_ATTACK && run.battle.enemyIsAlive()) {
        // A special skill that has become playable breaks into a normal attack. The attack is
        // marked to play again, or popped if it is DONE, and the skill is set up in the same
        // frame.
        if (const Action skill = run.battle.getActionQueue().getPlayableSpecialSkillAction()) {
            putCurrentActionBack();
            playPartyAction(skill, false);
        }
    }

    // The flag is read and cleared in one go, so a finished step moves the sequence on just once.
    // A step that ends in this frame's updateScreen is left at the next update.
    if (std::exchange(playing.isStepFinished, false)) {
        if (playing.step == BattleAnimState::AFTER_CLEAN_UP) {
            if (!finishBattleAnimation())
                return true;
        } else {
            playing.step = playing.sequence->goNextState();
        }
    }
    if (playing.step == BattleAnimState::END_EFFECT)
        updateEndEffect();
    return false;
}

void ActionPlayer::playRendererNovel()
{
    // Set before the story starts. If the callback ran at once, setting it afterwards would leave
    // the flag on and update would stay stopped.
    playing.isNovelPlaying = true;
    run.battle.setRecordingTime(false);
    stories.play(IN_AN_ACTION, playing.renderer->getNovelID(), [this] {
        playing.isNovelPlaying = false;
        // The renderer may have been released during the story. The clock and the script have to
        // go on all the same.
        if (playing.renderer)
            playing.renderer->setNovelRequest(BattleAnimRenderer::NovelRequest::Played);
        run.battle.setRecordingTime(true);
        BattleScript::ofRun().onEnemyStoryTold();
    });
}

// True when the next action has been started right away.
bool ActionPlayer::finishBattleAnimation()
{
    run.battle.getActionQueue().popDoneActions();
    if (const auto enemy = run.battle.getCurrentEnemy(); enemy && playing.action->getSubjectEnemy()) {
        enemy->setAnimating(false);
        enemy->setActedAtLeastOnce(true);
    }
    // Read before release, which resets it to false.
    const bool continues = playing.continuesToNextAction;
    release();
    run.layers.hud->setImmediateUpdateEnemyHp(true);
    run.layers.hud->setImmediateUpdateHp(true);
    run.enter(BikeSceneState::Idle);

    const Action next = continues ? run.battle.getActionQueue().getNextPlayableAction() : nullptr;
    if (!next || next->getSubjectEnemy())
        return false;
    playUnitAnimation(next);
    return true;
}

// The party's actions follow one another without a clean-up between them: a summon, then its attack.
void ActionPlayer::updateEndEffect()
{
    // The lap is the total play time so far, without its fraction, and not the time since the last
    // defeat: defeats at 40.2 and 95.7 add 40 and 95. Moving on to AFTER_CLEAN_UP below keeps the
    // same defeat from being added again in the next frame.
    if (!run.battle.enemyIsAlive()) {
        std::vector<int> laps = run.battle.getDefeatEnemyLapTimeList();
        laps.push_back(static_cast<int>(run.battle.getTotalPlayTime()));
        run.battle.setDefeatEnemyLapTimeList(std::move(laps));
    } else if (playing.action->getSubjectEnemy()) {
        playing.step = BattleAnimState::AFTER_CLEAN_UP;
        return;
    } else {
        const auto enemy = run.battle.getCurrentEnemy();
        // A boss that fights from afar, is near now and is being knocked back is about to leave:
        // EnemyDistance::checkEnemyMode changes the mode on the same conditions. The party's next
        // action then waits in the queue while this one cleans up.
        const bool isFleeing =
            enemy->getSrcEnemy()->getIsLongDistance() && enemy->getDistance() == 0 && run.ride->isBeingKnockedBack();
        const Action next = run.battle.getActionQueue().getNextPlayableAction();
        if (!isFleeing && next && !next->getSubjectEnemy())
            return playPartyAction(next, false);
    }
    playing.step = BattleAnimState::AFTER_CLEAN_UP;
    run.layers.hud->moveDownAllFace();
}

// One that hasn't taken effect yet will play again.
void ActionPlayer::putCurrentActionBack()
{
    if (!playing.action)
        return;
    // playing keeps its contents here, so the caller has to replace or release them afterwards.
    playing.renderer->cutShort();
    if (playing.action->getActionState() == BikeBattleActionState::DONE)
        run.battle.getActionQueue().popDoneActions();
    else
        playing.action->setActionState(BikeBattleActionState::NOT_STARTED);
}

void ActionPlayer::drop()
{
    // This comes first, because release forgets which action was playing.
    putCurrentActionBack();
    release();
}

void ActionPlayer::release()
{
    playing = {};
}

}
