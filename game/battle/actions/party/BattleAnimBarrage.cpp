/*
 * Lands the hits of a barrage one by one within a single target step. The subject step pauses the
 * ride, holds back the enemy's bars and starts a looping shot; the target step lands a hit at each
 * interval, then shows their sum and lets the performer leave. Only after that are the bars
 * released, the report sent and a counterattack drawn, so these come once for all the hits. What
 * the subject step changed in the layers is also undone if the action is dropped midway.
 */
#include "game/battle/actions/party/BattleAnimBarrage.h"

#include "game/base/Random.h"
#include "game/base/saturatingInt.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/hits/skillRules.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/ui/animation/movies.h"

namespace korvan {

using namespace engine;
using enum BattleAnimState;

namespace {

constexpr float TOTAL_SHOWS_AT = BattleAnimRenderer::TARGET_EFFECT_DURATION + 1;
// The total comes 1 second after the enemy's push ends, and the performer leaves 2.5 seconds after
// it.
constexpr float PERFORMER_LEAVES_AT = TOTAL_SHOWS_AT + 1.5f;
constexpr Point TOTAL_ON_FAR_ENEMY{ 910, 350 };
// Four labels a column: index 3 lands at 680 + 180, 440 - 240, which is (860, 200), and index 4
// starts the second column at (840, 500).
constexpr Point LABEL_COLUMN_TOPS[] = { { 680, 440 }, { 840, 500 } };
constexpr Point LABEL_STEP{ 60, -80 };
constexpr int LABELS_IN_COLUMN = 4;

}

bool BattleAnimBarrage::updateSubject(float)
{
    ridePaused = true;
    actionLayer->runMiruSummonAnimation();
    if (isLeaderActing())
        unitLayer->setEnableFloatAction(false);
    hudLayer->setIsWaitDismissEnemyBars(true);
    undoWhenDropped([units = Ref(unitLayer), enemy = Ref(enemyLayer), hud = Ref(hudLayer)] {
        units->setEnableFloatAction(true);
        enemy->setFloatEnabled(true);
        hud->setIsWaitDismissEnemyBars(false);
        hud->hideBarrageCount();
    });

    const auto component = getComponent();
    playFirstActionSound(component->getSoundSubjectPathList());
    if (const auto files = component->getQavSubjectPathList(); !files.empty())
        startFiring(files.front());
    return false;
}

// The animation loops until the round in which the last hit has landed.
void BattleAnimBarrage::startFiring(const std::string& file)
{
    const Ref<QAVNode> firing = createEffect(assetToken, file);
    if (!firing)
        return;

    unitEffectLayer->playQavAndAddEvent(unitLayer->getUnitPosition(), firing, { "loopEnd" }, 1, 1, true,
        whileAlive(this, [this, firing = firing.get()](const std::string&) {
            // hitCount is 1 until setUpParameter runs, so a loop that ends before the target step
            // can't stop the firing.
            if (areAllHitsDone())
                playLabel(firing, "effect", "out");
        }));
    undoWhenDropped([firing] { firing->removeFromParent(); });
}

bool BattleAnimBarrage::updateTarget(float seconds)
{
    Step& target = step(TARGET);
    if (target.isDone())
        return false;
    if (target.begin())
        setUpParameter();
    if (target.continueWhile(updateTargetByAttack(seconds)))
        return true;

    unitLayer->setEnableFloatAction(true);
    enemyLayer->setFloatEnabled(true);
    hudLayer->setIsWaitDismissEnemyBars(false);
    if (!battle().enemyIsAlive())
        hudLayer->setDismissEnemyBarsAction();
    sendReport();
    skillRules::drawCounterAttack(battle().getCurrentEnemy());
    return false;
}

void BattleAnimBarrage::setUpParameter()
{
    hitCount = countBarrage(*action);
    battle().setBeforeEnemyDamage(0);

    enemyLayer->setFloatEnabled(false);
    enemyPath = getEnemyWayHome();
    if (isEnemyLongDistance()) {
        // A path that ends where it starts keeps a far enemy still.
        enemyPath.target = enemyPath.start;
    } else {
        enemyPath.target.x += DAMAGE_DX;
        enemyLayer->playEnemyDamagedAnimation();
    }

    for (int index = 0; index < std::ssize(hitPositions); ++index) {
        hitPositions[index] =
            LABEL_COLUMN_TOPS[index / LABELS_IN_COLUMN] + LABEL_STEP * static_cast<float>(index % LABELS_IN_COLUMN);
        // A shuffle in place: each new entry swaps with one at 0 to its own index, so only places
        // already filled are touched.
        std::swap(hitPositions[index], hitPositions[Random::getInstance()->getRandomInt(0, index)]);
    }
}

bool BattleAnimBarrage::updateTargetByAttack(float seconds)
{
    sinceLastHit += seconds;
    // The time starts at the full interval, so the first hit is immediate. playHit resets it to 0
    // without carrying over the excess: updates of 0.03 seconds give a hit on each fourth, 0.12
    // seconds apart, and a long update still gives only one.
    if (sinceLastHit >= HIT_INTERVAL && !areAllHitsDone())
        playHit();

    // Once the enemy has been pushed back, the step's time waits for the last hit.
    float& elapsed = step(TARGET).elapsed;
    elapsed = areAllHitsDone() ? elapsed + seconds : std::min(elapsed + seconds, TARGET_EFFECT_DURATION);
    moveToProcess(enemyLayer->getEnemyNode(), enemyPath, TARGET_EFFECT_DURATION, elapsed);
    if (elapsed > TOTAL_SHOWS_AT && !std::exchange(isTotalShown, true))
        showTotal();
    return updatePerformerExit(elapsed - PERFORMER_LEAVES_AT);
}

void BattleAnimBarrage::playHit()
{
    calcMiss();
    calcCritical();
    hit.isShielded = isEnemyShielded();
    landHit(*action, hit, HIT_OF_A_BARRAGE, *soulGaugeController);
    // Added as double, where two ints can't overflow, before it is brought back to int.
    totalDamage = saturatingInt(static_cast<double>(totalDamage) + hit.damage);
    addToReport(hit.damage);

    DamageLabelArgs label = describeHit();
    // The ninth hit, with hitsDone at 8, takes the first place again.
    label.position = hitPositions[hitsDone % hitPositions.size()];
    label.isInstant = true;
    if (const auto files = getComponent()->getQavTargetPathList(); !files.empty())
        label.hitEffectFile = files.front();
    showHitLabel(label);
    if (!hit.isMiss)
        hudLayer->playBarrageCount(++hitsLanded);
    playHitSound(hit.isCritical ? CRITICAL_HIT : hit.isMiss ? MISSED_HIT : PLAIN_HIT);
    if (hit.isShielded)
        playShieldEffect(enemyLayer->getEnemySpriteDefaultPosition(), enemyLayer->getEnemyScale());

    markActionDone();
    sinceLastHit = 0;
    ++hitsDone;
}

void BattleAnimBarrage::showTotal()
{
    // The label's naming comes from the last hit; its position is describeHit's own, not the
    // shuffled place that playHit gave its copy.
    const DamageLabelArgs last = describeHit();
    showDamageLabel({
        .position = isEnemyLongDistance() ? TOTAL_ON_FAR_ENEMY : last.position,
        .damage = totalDamage,
        .element = last.element,
        .isSkill = true,
        .skillName = last.skillName,
        .unitIndex = last.unitIndex,
        .afIndex = last.afIndex,
        .isBarrageTotal = true,
    });
    playHitSound(TOTAL);
}

void BattleAnimBarrage::playHitSound(HitSound sound) const
{
    // A list shorter than four leaves the later sounds out: with one entry only plain hits are
    // heard.
    if (const auto sounds = getComponent()->getSoundTargetPathList(); sound < sounds.size())
        playActionSound(sounds[sound]);
}

}
