/*
 * Plays battle actions within the scene, with playing as the one record of what is on screen. An
 * action comes in through a play method, passes the script and checkAction, and gets a renderer
 * and a first step in setupBattleAnimation. Each updateBattleAnimation first settles what the last
 * frame left to do and then steps the renderer. At END_EFFECT a further party action may take over
 * directly; otherwise the clean-up runs, done actions are popped and the scene goes to Idle.
 */
#include "game/battle/scene/BikeScene.h"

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

// playEnemyAnimation shows an enemy's action only if its effect is listed here or it is a
// counter-attack. The others are skipped.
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

void BikeScene::playUnitAnimation(const Action& action)
{
    enter(BikeSceneState::AnimationUnit);
    if (BattleScript::ofRun().onAction(*action))
        playPartyAction(action, true);
}

// announcesSummon is false where the action follows straight on another or breaks into a normal
// attack. A summon then starts without the flight and the voice.
void BikeScene::playPartyAction(const Action& action, bool announcesSummon)
{
    action->applyChainCount();
    // False also stands for a failed skill, which does play but gets no voice here.
    if (!setupBattleAnimation(action))
        return;

    if (action->getActionType() == CUT_IN) {
        layers.action->runMiruSummonFlyingUpAction();
        playSkillVoice(assetToken, *action);
    } else if (action->getActionType() == MIRU_SUMMON && announcesSummon) {
        layers.action->runMiruSummonFlyingUpAction();
        if (!action->getSubjectUnit()->canSayNormalAttackVoice())
            BattleVoiceEngine::getInstance()->play(assetToken, BattleVoiceEngine::SUMMON);
    }
}

void BikeScene::playEnemyAnimation(const Action& action)
{
    // Marked before the save, so that a save made here finds the action already executed.
    action->setIsExecutedAction(true);
    saveUnlessRanking(run);
    enter(BikeSceneState::AnimationEnemy);

    if (action->getActionType() == ENEMY_COUNTER_ATTACK || isEffectOfEnemies(action->getSkillEffectType())) {
        if (!BattleScript::ofRun().onAction(*action))
            return;
        action->getSubjectEnemy()->setAnimating(true);
        setupBattleAnimation(action);
    } else {
        skipAction(action);
    }

    // Reached after a skipped action as well, so an enemy's turn with nothing to show still queues
    // lightning damage and regen. There has to be a current enemy at this point.
    const auto enemy = battle.getCurrentEnemy();
    if (enemy->haveBuff(SkillComponentType::DEBUFF_LIGHTNING))
        battle.getActionQueue().pushEnemyReceivedLightningDamage(enemy);
    if (enemy->haveBuff(EnemySkillType::REGEN))
        battle.getActionQueue().pushEnemyReceivedRegen(enemy);
}

void BikeScene::playHeldAction()
{
    const Action held = battle.getActionQueue().getNextPlayableAction();
    // The hold left the scene in an animation state with nothing playing, so an empty queue has to
    // lead back to Idle.
    if (!held)
        enter(BikeSceneState::Idle);
    else if (held->getSubjectEnemy())
        playEnemyAnimation(held);
    else
        playUnitAnimation(held);
}

void BikeScene::playPoisonDeadAnimation(const Action& action)
{
    // Without a sprite there is nothing to animate, so the action is done before any state is
    // entered.
    if (!layers.enemy->getEnemySprite())
        return skipAction(action);
    battle.getCurrentEnemy()->setAnimating(true);
    enter(BikeSceneState::AnimationPoisonDead);
    setupBattleAnimation(action);
}

// True when the action plays as it was meant. Where nothing can be shown, the renderer that there is goes on.
bool BikeScene::setupBattleAnimation(const Action& next)
{
    const auto [action, chain] = checkAction(next, *soulGaugeController);
    // With null, skipAction leaves the queue alone and enters Idle only if nothing else is
    // playing.
    if (!action) {
        skipAction(nullptr);
        return false;
    }

    action->setActionState(BikeBattleActionState::PLAYING);
    auto renderer = createBattleAnimRenderer(assetToken,
        { action, layers.background, layers.backgroundEffect, layers.battleAnim, layers.fieldEffect, layers.unit,
            layers.remoteUnit, layers.enemy, layers.blackOut, layers.unitEffect, layers.action, layers.hud,
            layers.hudEffect, layers.colorBlink, layers.specialSkill, actionController, soulGaugeController });
    const SkillEffectSequence sequence(
        action->getActionType(), action->getSkillEffectType(), action->getSubjectEnemy() != nullptr);
    // playing hasn't been touched yet, so skipping here lets an earlier renderer carry on with its
    // own step.
    if (!renderer || sequence.getCurrentState() == BattleAnimState::NONE) {
        skipAction(action);
        return false;
    }

    playing = { .action = action,
        .renderer = std::move(renderer),
        .sequence = sequence,
        .step = sequence.getCurrentState(),
        .continuesToNextAction = action->continuesToNextAction() };
    // Returned only after playing is filled: the failure is shown like another action, but the
    // room isn't told of it.
    if (action->getActionType() == SKILL_FAILED)
        return false;
    if (quest->isMultiplay() && !action->isRemoteSkill())
        sendSkillNotificationForMulti(*action, chain);
    return true;
}

// An action that nothing can show is done at once.
void BikeScene::skipAction(const Action& action)
{
    if (action) {
        // The action is still read after the pop, so the reference passed in must not point into
        // the queue itself.
        action->setActionState(BikeBattleActionState::DONE);
        battle.getActionQueue().popDoneActions();
        if (const auto& enemy = action->getSubjectEnemy()) {
            enemy->setAnimating(false);
            if (action->getActionType() == ENEMY_ATTACK)
                enemy->updateEnemySkill(battle.getTimeLimit(), battle.getTotalPlayLimitTime(), false);
        }
    }
    // While a renderer is at work, Idle has to wait for finishBattleAnimation.
    if (!playing.renderer)
        enter(BikeSceneState::Idle);
}

void BikeScene::updateBattleAnimation()
{
    // The renderer is tested a second time because finishBattleAnimation may have released it
    // although updateBattleAnimationState returned false.
    if (!playing.renderer || playing.isNovelPlaying || updateBattleAnimationState() || !playing.renderer)
        return;

    // What the action does may end the run, and drop its renderer.
    const auto renderer = playing.renderer;
    const bool goesOn = renderer->updateScreen(step, playing.step);
    // The local copy is compared with playing, since a result that belongs to a dropped renderer
    // must not be written into what has replaced it.
    if (renderer != playing.renderer)
        return;
    playing.isStepFinished = !goesOn;
    if (renderer->getNovelRequest() == BattleAnimRenderer::NovelRequest::Requested)
        playRendererNovel();
}

// True when the renderer isn't to be stepped in this frame.
bool BikeScene::updateBattleAnimationState()
{
    if (playing.action->getActionType() == UNIT_NORMAL_ATTACK && battle.enemyIsAlive()) {
        if (const Action skill = battle.getActionQueue().getPlayableSpecialSkillAction()) {
            // Has to come before playPartyAction, which overwrites playing and with it the only
            // hold on the interrupted attack here.
            putCurrentActionBack();
            playPartyAction(skill, false);
        }
    }

    if (std::exchange(playing.isStepFinished, false)) {
        if (playing.step == BattleAnimState::AFTER_CLEAN_UP) {
            if (!finishBattleAnimation())
                return true;
        } else {
            playing.step = playing.sequence->goNextState();
        }
    }
    // Checked after the advance, so END_EFFECT is handled in the very frame in which it is
    // reached, before the renderer is stepped.
    if (playing.step == BattleAnimState::END_EFFECT)
        updateEndEffect();
    return false;
}

// True when the next action has been started right away.
bool BikeScene::finishBattleAnimation()
{
    battle.getActionQueue().popDoneActions();
    if (const auto enemy = battle.getCurrentEnemy(); enemy && playing.action->getSubjectEnemy()) {
        enemy->setAnimating(false);
        enemy->setActedAtLeastOnce(true);
    }
    const bool continues = playing.continuesToNextAction;
    // This resets continuesToNextAction too, hence the copy above.
    releaseBattleAnimation();
    layers.hud->setImmediateUpdateEnemyHp(true);
    layers.hud->setImmediateUpdateHp(true);
    enter(BikeSceneState::Idle);

    const Action next = continues ? battle.getActionQueue().getNextPlayableAction() : nullptr;
    // An enemy's action isn't chained on. It stays in the queue while the scene is Idle.
    if (!next || next->getSubjectEnemy())
        return false;
    playUnitAnimation(next);
    return true;
}

// The party's actions follow one another without a clean-up between them.
void BikeScene::updateEndEffect()
{
    // With the enemy defeated, no further party action is started from here, even if one is
    // queued. The time is noted and the clean-up follows.
    if (!battle.enemyIsAlive()) {
        std::vector<int> laps = battle.getDefeatEnemyLapTimeList();
        laps.push_back(static_cast<int>(battle.getTotalPlayTime()));
        battle.setDefeatEnemyLapTimeList(std::move(laps));
    } else if (playing.action->getSubjectEnemy()) {
        playing.step = BattleAnimState::AFTER_CLEAN_UP;
        return;
    } else {
        const auto enemy = battle.getCurrentEnemy();
        // A boss on its way out to a distance must not be met by a chained action, so the clean-up
        // comes first and leads to Idle.
        const bool isFleeing = enemy->getSrcEnemy()->getIsLongDistance() && enemy->getDistance() == 0
            && actionController->isBeingKnockedBack();
        const Action next = battle.getActionQueue().getNextPlayableAction();
        if (!isFleeing && next && !next->getSubjectEnemy())
            return playPartyAction(next, false);
    }
    playing.step = BattleAnimState::AFTER_CLEAN_UP;
    layers.hud->moveDownAllFace();
}

void BikeScene::dropAction()
{
    putCurrentActionBack();
    releaseBattleAnimation();
}

// One that hasn't taken effect yet will play again.
void BikeScene::putCurrentActionBack()
{
    if (!playing.action)
        return;
    // A DONE action has had its effect and leaves the queue, so that it can't take effect twice.
    if (playing.action->getActionState() == BikeBattleActionState::DONE)
        battle.getActionQueue().popDoneActions();
    else
        playing.action->setActionState(BikeBattleActionState::NOT_STARTED);
}

void BikeScene::releaseBattleAnimation()
{
    // Says nothing to the queue: an action that should play again has to go through dropAction
    // instead.
    playing = {};
}

}
