/*
 * Plays one battle action on screen in steps. Each frame, updateScreen gets the time and a
 * BattleAnimState, runs that state's update and returns whether it wants another frame. A Step
 * keeps the phase and elapsed time of a state between frames. Some movements and fades are worked
 * out anew from that elapsed time, while blinking and the camera are actions that actionUpdater
 * drives. What these change is put back by the undoings, which the destructor runs, so an
 * animation that is dropped halfway doesn't leave the layers zoomed or the leader hidden.
 */
#include "game/battle/actions/BattleAnimRenderer.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/base/BezierCurve.h"
#include "game/base/saturatingInt.h"
#include "game/battle/hud/BikeBlackOutLayer.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/hud/designArea.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/hits/hitRules.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/master/enemies/EnemyHpPhaseMaster.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/platform/sound/SoundCore.h"

#include <numbers>

namespace korvan {

using namespace engine;
using namespace engine::actions;
using enum BattleAnimState;

namespace {

constexpr float SPEED_UP = 1.5f;
// The same time as the leader's fade-in, so in the final clean-up everybody is home at once.
constexpr float RETURN_SECONDS = BattleAnimRenderer::ATTACK_UNIT_IN_DURATION;
constexpr int HURT_BLINKS = 3;
constexpr float ARC_DIP = 140;
constexpr float CAMERA_EASE = 3;
constexpr float SHRINK_TO_FAR_ENEMY = 0.7f; // a bullet arrives that much smaller than the enemy is

// Runs from 0 to 1 and stays there: 0.5 of 2 seconds gives 0.25. A duration of 0 gives 1 at once
// and is never divided by.
float getProgress(float duration, float elapsed)
{
    return elapsed < duration ? elapsed / duration : 1;
}

void setVisibleWithChildren(Node& node, bool isVisible)
{
    for (const auto& child : node.getChildren())
        child->setVisible(isVisible);
    node.setVisible(isVisible);
}

bool hasAnotherHpPhase()
{
    return battle().getQuest()->getQuestMaster()->haveEnemyHpPhase(battle().getBattleCount())
        && battle().getPhaseNum() >= 2 && battle().getEnemyPhaseTotalHp() >= 1;
}

// Scenery begins at the screen's left edge, which a very wide display would show beside it.
Point panBackground(Point toCenter, float scale)
{
    const Point offset = toCenter * scale + Point(ScreenResolution::getOffsetXForSuperWideScreen(), 0);
    // Scaled about its middle, the scenery sticks out by width * (scale - 1) / 2 on either side. A
    // shift to the right beyond that would uncover its left edge: at width 1000 and scale 1.2 the
    // limit is 100.
    return { std::min(offset.x, visibleSize().width * (scale - 1) / 2), offset.y };
}

Ref<Action> moveAndScale(float duration, Point offset, float scale)
{
    return parallel({ moveBy(duration, offset), scaleTo(duration, scale) });
}

}

// True for the first call alone, so an update puts its set-up behind it and may run every frame.
bool BattleAnimRenderer::Step::begin()
{
    if (phase != NOT_STARTED)
        return false;
    phase = RUNNING;
    return true;
}

// Passes the condition on as the update's answer, where true asks for another frame. The first
// false also marks the step as done.
bool BattleAnimRenderer::Step::continueWhile(bool condition)
{
    if (!condition)
        phase = DONE;
    return condition;
}

BattleAnimRenderer::BattleAnimRenderer(AssetToken token, const BattleAnimRendererArgs& args)
    : BattleAnimRendererArgs(args)
    , assetToken(std::move(token))
{
    // Done in the constructor, so that both hold before the first frame of a phase change is
    // drawn.
    if (action->getIsChangeHpPhase()) {
        ridePaused = true;
        actionController->startBikeInvincibleByEnemyInterrupt();
    }
}

BattleAnimRenderer::~BattleAnimRenderer()
{
    removeBullets();
    // Undone from the newest to the oldest. If a layer was zoomed twice, the position recorded
    // first is applied last and wins.
    std::for_each(undoings.rbegin(), undoings.rend(), [](const auto& undo) { undo(); });
    // Set from zoomInTo until zoomOut, so the parts that were moved out of the frame are put back
    // only if no zoomOut has done so.
    if (sunkenRoad)
        actionLayer->resetFrameOutImmediately();
}

bool BattleAnimRenderer::updateScreen(float seconds, BattleAnimState state)
{
    using Self = BattleAnimRenderer;
    static constexpr std::pair<BattleAnimState, bool (Self::*)(float)> UPDATES[] = {
        { BEFORE_CLEAN_UP, &Self::updateBeforeCleanUp },
        { CUT_IN_SPECIAL, &Self::updateCutInSpecial },
        { CUT_IN_ENTIRE_SKILL, &Self::updateCutInMultiSkill },
        { FAILED_SKILL, &Self::updateFailedSkill },
        { MIRU_SUMMON, &Self::updateMiruSummon },
        { SWITCH_SUBJECT, &Self::updateSwitchSubject },
        { JUMP, &Self::updateJump },
        { SUBJECT, &Self::updateSubject },
        { BULLET, &Self::updateBullet },
        { TARGET, &Self::updateTarget },
        { SWITCH_LEADER, &Self::updateSwitchLeader },
        { NONE_EFFECT, &Self::updateNoneEffect },
        { DEAD_ANIM, &Self::updateDeadAnim },
        { END_EFFECT, &Self::updateEndEffect },
        { AFTER_CLEAN_UP, &Self::updateAfterCleanUp },
    };

    // An update may release the last outside reference to this renderer. This one keeps it alive
    // until the call has returned.
    const Ref<BattleAnimRenderer> keepAlive(this);
    // Comes before the state's update, so an action registered there gets its first time in the
    // next frame.
    actionUpdater.update(seconds);
    for (const auto& [named, update] : UPDATES) {
        if (named == state)
            return (this->*update)(seconds);
    }
    return false;
}

std::string BattleAnimRenderer::getNovelID() const
{
    return action->getEnemySkill() ? action->getEnemySkill()->getNovelId() : "";
}

BattleAnimRenderer::NovelTiming BattleAnimRenderer::getNovelPlaybackTiming() const
{
    // An ID that isn't empty also proves that the action has an enemy skill, which the switch
    // below relies on.
    if (getNovelID().empty() || !battle().getQuest()->shouldPlayNovel())
        return NovelTiming::None;

    switch (action->getEnemySkill()->getNovelTimingType()) {
    case EnemySkillMaster::NovelTimingType::BEFORE_ZOOM: return NovelTiming::BeforeZoom;
    case EnemySkillMaster::NovelTimingType::AFTER_ZOOM: return NovelTiming::AfterZoom;
    default: return NovelTiming::None;
    }
}

// Takes effect at once and needs no further frame, so it uses no Step.
bool BattleAnimRenderer::updateBeforeCleanUp(float)
{
    unitLayer->deleteAttackUnit();
    unitEffectLayer->removeAllEffects();
    hudLayer->moveDownAllFace();
    return false;
}

bool BattleAnimRenderer::updateDeadAnim(float seconds)
{
    Step& dead = step(DEAD_ANIM);
    // Has to be asked before begin(): while phases remain, the step stays unstarted and the enemy
    // changes instead of dying.
    if (dead.phase == Step::NOT_STARTED && hasAnotherHpPhase()) {
        changeHpPhase();
        return false;
    }
    if (battle().enemyIsAlive() || dead.isDone())
        return false;

    // The ways home start wherever the two stand now, so they are recorded once, before anything
    // here moves them.
    if (dead.begin()) {
        leaderPath = getLeaderWayHome();
        enemyPath = getEnemyWayHome();
    }
    dead.elapsed += seconds;
    bringLeaderIn(dead.elapsed);
    // First the enemy slides home during the knockback, then its death plays, once thanks to the
    // flag. With a knockback of 0.5 seconds and a death of 1 second, the step ends after 1.5.
    if (dead.elapsed <= getKnockbackTime())
        moveToProcess(enemyLayer->getEnemyNode(), enemyPath, getKnockbackTime(), dead.elapsed);
    else if (!std::exchange(enemyDeadEffectPlayed, true))
        playEnemyDeath();
    return dead.continueWhile(dead.elapsed <= getKnockbackTime() + ENEMY_DEAD_DURATION);
}

// A boss in phases doesn't die at the end of one: it changes, by a skill of its own if the phase names one.
void BattleAnimRenderer::changeHpPhase()
{
    const auto enemy = battle().getCurrentEnemy();
    // Goes on only when the HP is used up or poison has killed the enemy. It needs a current
    // enemy, since the pointer is used unchecked.
    if (action->getActionType() != BattleActionType::ENEMY_POISON_DEAD && enemy->getHp() > 0)
        return;

    enemy->setHp(0);
    const auto phase = battle().getQuest()->getQuestMaster()->getEnemyHpPhaseMaster(battle().getPhaseNum());
    // Cleared before the push below; the other way round, the phase change itself would be thrown
    // out of the queue.
    battle().getActionQueue().clearAllEnemyActions();
    if (phase && !phase->getModeChangeEnemySkillId().empty())
        return battle().getActionQueue().pushEnemyChangeHpPhase(enemy, phase->getModeChangeEnemySkillId());

    // Without a skill the change happens here. The enemy is asked for again after the update, so
    // what is shown belongs to the new phase, and the bars are dismissed and shown anew for it.
    battle().updateEnemyByHpPhase();
    enemyLayer->showEnemy(battle().getCurrentEnemy(), false);
    hudLayer->dismissEnemyBars();
    hudLayer->showEnemyBars();
}

void BattleAnimRenderer::playEnemyDeath()
{
    // Without a current enemy only the effect is left out; the animation and the soul gauge still
    // follow.
    if (const auto enemy = battle().getCurrentEnemy()) {
        const bool dropsUnit = !enemy->getDropUnitMasterId().empty();
        hudEffectLayer->playEnemyDeadEffect(enemyLayer->getEnemySpriteDefaultPosition(),
            dropsUnit ? enemy->getDropUnitRarity() : 0, dropsUnit, enemy->getSc1());
    }
    enemyLayer->playEnemyDeadAnimation();
    soulGaugeController->addCountByEnemyDead();
}

bool BattleAnimRenderer::updateAfterCleanUp(float seconds)
{
    Step& cleanUp = step(AFTER_CLEAN_UP);
    if (cleanUp.begin()) {
        if (!action->getSubjectEnemy())
            actionLayer->runMiruSummonFlyingDownAction();
        leaderPath = getLeaderWayHome();
        enemyPath = getEnemyWayHome();
        blackOutLayer->clearBlackOut(CLEANUP_ANIMATION_DURATION);
        // A blocker that no longer has a position gives -1, as no blocker does, and then no face
        // is moved.
        if (const int position = blockUnit ? battle().getUnitPosition(blockUnit) : -1; position >= 0)
            hudLayer->moveDownFace(position);
    }

    // At the speed-up of 1.5, a return of 0.3 seconds is over after 0.2 real ones.
    cleanUp.elapsed += sped(seconds);
    bringLeaderIn(cleanUp.elapsed);
    // A dead enemy stays where it is.
    if (battle().enemyIsAlive())
        moveToProcess(enemyLayer->getEnemyNode(), enemyPath, RETURN_SECONDS, cleanUp.elapsed);
    fadeOutProcess(unitLayer->getBlockUnitNode(), RETURN_SECONDS, cleanUp.elapsed);
    if (cleanUp.elapsed <= RETURN_SECONDS)
        return true;

    // Deleted only now, because the block unit was still fading out until this frame.
    unitLayer->deleteAttackUnit();
    unitLayer->deleteBlockUnit();
    return false;
}

// Adds up what the steps have counted. Where a step counts sped time, as updateAfterCleanUp does,
// the sum runs ahead of the clock.
float BattleAnimRenderer::getTotalElapsedTime() const
{
    float total = 0;
    for (const Step& each : steps)
        total += each.elapsed;
    return total;
}

float BattleAnimRenderer::sped(float seconds) const
{
    return action->getIsSpeedUp() ? seconds * SPEED_UP : seconds;
}

void BattleAnimRenderer::markActionDone()
{
    action->setActionState(BikeBattleActionState::DONE);
}

void BattleAnimRenderer::playActionSound(const std::string& name) const
{
    if (!name.empty())
        SoundCore::getInstance()->playEffect(assetPath(assetToken, name), SoundCore::BATTLE_ACTION);
}

void BattleAnimRenderer::playFirstActionSound(const std::vector<std::string>& names) const
{
    if (!names.empty())
        playActionSound(names.front());
}

void BattleAnimRenderer::fadeInProcess(Node* node, float duration, float elapsed)
{
    const int opacity = saturatingInt(getProgress(duration, elapsed) * 255);
    // The opacity is only ever raised. Halfway the fade reaches 127, so a node already at 200
    // stays as it is until the fade overtakes it, and doesn't flicker. A hidden node is shown only
    // when its opacity rises, so it must not start at 255.
    if (!node || duration < 0 || opacity <= node->getOpacity())
        return;

    node->setOpacity(opacity);
    if (!node->isVisible())
        setVisibleWithChildren(*node, true);
}

void BattleAnimRenderer::fadeOutProcess(Node* node, float duration, float elapsed)
{
    const int opacity = saturatingInt((1 - getProgress(duration, elapsed)) * 255);
    // Only lowers the opacity: after a quarter of the time it is at most 191. At 0 the node is
    // hidden as well, which leaves it as fadeInProcess needs it to show it again.
    if (!node || duration < 0 || opacity >= node->getOpacity())
        return;

    node->setOpacity(opacity);
    if (opacity == 0)
        setVisibleWithChildren(*node, false);
}

void BattleAnimRenderer::moveToProcess(Node* node, const Path& path, float duration, float elapsed)
{
    // Worked out from the fixed start and not from the last position, so the frame rate has no
    // influence: from 0 to 100, a quarter of the time gives 25. It overrides whatever else has
    // moved the node since.
    if (node && duration >= 0)
        node->setPosition(path.start + (path.target - path.start) * getProgress(duration, elapsed));
}

BattleAnimRenderer::Path BattleAnimRenderer::getLeaderWayHome() const
{
    const Node* leader = unitLayer->getLeaderUnitNode();
    const Point home = BikeUnitLayer::getUnitBasePosition();
    // Without a node the way starts at home and has no length.
    return { leader ? leader->getPosition() : home, home };
}

BattleAnimRenderer::Path BattleAnimRenderer::getEnemyWayHome() const
{
    const Node* enemy = enemyLayer->getEnemyNode();
    const Point home = BikeEnemyLayer::getEnemyNodeBasePosition();
    return { enemy ? enemy->getPosition() : home, home };
}

// Shared by the death and the final clean-up. Both must have set leaderPath before the first call.
void BattleAnimRenderer::bringLeaderIn(float elapsed)
{
    fadeInProcess(unitLayer->getLeaderUnitNode(), ATTACK_UNIT_IN_DURATION, elapsed);
    moveToProcess(unitLayer->getLeaderUnitNode(), leaderPath, ATTACK_UNIT_IN_DURATION, elapsed);
}

void BattleAnimRenderer::blinkLeader()
{
    const Ref<Node> leader = unitLayer->getLeaderUnitNode();
    if (!leader)
        return;

    actionUpdater.registerAction(leader, blink(TARGET_EFFECT_DURATION, HURT_BLINKS));
    // Blinking that is cut off may leave the leader invisible. The undoing shows it again, unless
    // it has been faded out to opacity 0. The captured Ref keeps the node alive until then.
    undoWhenDropped([leader] { leader->setVisible(leader->getOpacity() > 0); });
}

void BattleAnimRenderer::showDamageLabel(const DamageLabelArgs& label)
{
    hudEffectLayer->addDamageLabel(hudLayer->playDamageLabel(label));
}

// Places the bullets for the BULLET step's elapsed time but doesn't advance that time; this is up
// to the caller.
bool BattleAnimRenderer::updateBulletLongDistance(float duration, float baseScale)
{
    const auto [start, end] = bulletPath;
    // The middle point pulls the flight into an arc. From (0, 0) to (300, 0) it is (200, -140).
    const Point arc[] = { start, { start.x + (end.x - start.x) * 2 / 3, start.y - ARC_DIP }, end };
    const float elapsed = step(BULLET).elapsed;
    // Fast at first and slow at the end: after half the time, 1 - 0.125 = 0.875 of the curve is
    // flown.
    const float flown = 1 + std::pow(getProgress(duration, elapsed) - 1, 3.f);
    // The direction of the curve at this point, its derivative without the factor 2, which makes
    // no difference to the angle.
    const Point heading = (arc[1] - start) * (1 - flown) + (end - arc[1]) * flown;
    // An enemy shown at scale 1 gives 0.3. At 0.7 or less the bullet shrinks to nothing, and the
    // limit keeps the scale from turning negative.
    const float lastScale =
        std::max(battle().getCurrentEnemy()->getScaleFromDistance(bulletDistance) - SHRINK_TO_FAR_ENEMY, 0.f);

    for (const auto& bullet : bulletNodes) {
        bullet->setPosition(BezierCurve<Point, 3>(arc).getPoint(flown));
        bullet->setRotation(-std::atan2(heading.y, heading.x) * 180 / std::numbers::pi_v<float>);
        bullet->setScale(baseScale * std::lerp(1.f, lastScale, flown));
    }
    return elapsed <= duration;
}

void BattleAnimRenderer::removeBullets()
{
    // The list is emptied before the nodes are removed, so a second call, such as the
    // destructor's, finds nothing to do.
    for (const auto& bullet : std::exchange(bulletNodes, {}))
        bullet->removeFromParent();
}

void BattleAnimRenderer::calcMiss()
{
    hit.isMiss = hitRules::drawMiss(*action);
}

void BattleAnimRenderer::calcBlock()
{
    // Kept beyond the hit, because updateAfterCleanUp still moves this unit's face down.
    blockUnit = hitRules::drawBlocker(*action);
    hit.isBlocked = blockUnit != nullptr;
}

void BattleAnimRenderer::calcCritical()
{
    hit.isCritical = hitRules::drawCritical(*action);
}

void BattleAnimRenderer::calcDodge()
{
    isDodge = hitRules::drawDodge(*action);
}

void BattleAnimRenderer::calcConvertSkill()
{
    isConvertSkill = hitRules::isConverted(*action);
}

// The camera moves by moving the layers that show the fighters, each about its middle.

std::array<Node*, 4> BattleAnimRenderer::getZoomedLayers() const
{
    // The background isn't among them, since it is zoomed less and has an offset of its own.
    return { unitLayer, enemyLayer, unitEffectLayer, hudEffectLayer };
}

void BattleAnimRenderer::zoomInTo(Point target, float duration, float scale, bool withBackground)
{
    const Point toCenter = getDesignArea().center() - target;
    // The scenery zooms less than the fighters, but never below its natural size.
    const float backgroundScale = withBackground ? std::max(1.f, scale * ZOOM_BACKGROUND_RATIO) : 1;
    zoomScale = scale;
    // Scaling about the middle also stretches the target's distance from it. A target 100 left of
    // the centre is 150 left at scale 1.5, so the layer has to move 150 to the right.
    zoomOffset = toCenter * scale;
    backgroundZoomOffset = withBackground ? panBackground(toCenter, backgroundScale) : Point();

    for (Node* layer : getZoomedLayers()) {
        // Has to come before startZoom, which records this position as the one to return to and
        // moves the layer relative to it.
        layer->setPosition(getDesignAreaCenter());
        startZoom(layer, zoomOffset, scale, duration);
    }
    startZoom(backgroundLayer, backgroundZoomOffset, backgroundScale, duration);
    actionLayer->frameOutActionPatrs(duration);
    sunkenRoad = actionLayer;
}

void BattleAnimRenderer::restoreWhenDropped(Node* layer)
{
    // The position is the one at the time of this call, so it has to precede the movement. The
    // scale goes back to 1, whatever it was before.
    undoWhenDropped([layer = Ref(layer), rest = layer->getPosition()] {
        layer->setPosition(rest);
        layer->setScale(1);
    });
}

void BattleAnimRenderer::pullBack(Node* layer, Point offset, float duration)
{
    // A relative move: the layer ends at rest only if it has moved by this whole offset in total.
    actionUpdater.registerAction(layer, easeIn(moveAndScale(duration, -offset, 1), CAMERA_EASE));
}

void BattleAnimRenderer::startZoom(Node* layer, Point offset, float scale, float duration)
{
    restoreWhenDropped(layer);
    actionUpdater.registerAction(layer, easeOut(moveAndScale(duration, offset, scale), CAMERA_EASE));
}

void BattleAnimRenderer::zoomOut(float duration)
{
    for (Node* layer : getZoomedLayers())
        pullBack(layer, zoomOffset, duration);
    pullBack(backgroundLayer, backgroundZoomOffset, duration);
    actionLayer->frameInActionParts(duration);
    // The parts are on their way back, so the destructor needn't reset them.
    sunkenRoad = nullptr;
}

void BattleAnimRenderer::moveCamera(Point offset, float duration)
{
    // The layers move against the camera, and by its way times the zoom: 20 to the right at scale
    // 1.5 shifts them by 30 to the left.
    const Point shift = -offset * zoomScale;
    // Added up, so that a later zoomOut takes back this shift together with the zoom. The
    // background isn't shifted, and its offset stays as it is.
    zoomOffset += shift;
    for (Node* layer : getZoomedLayers())
        actionUpdater.registerAction(layer, easeOut(moveBy(duration, shift), CAMERA_EASE));
}

}
