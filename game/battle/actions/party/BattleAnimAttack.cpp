/*
 * Carries an action of the party to the enemy in three steps that share one hit, one path for the
 * enemy and one aim. The subject step starts the wind-up and doesn't wait for it, the bullet step
 * flies the bullets while the enemy comes home, and the target step settles the outcome once and
 * then plays its aftermath. The outcome is drawn before the effect is shown, because a miss, a
 * dodge, a refusal or a conversion changes what there is to see. The sequential variant spends the
 * unit's gauge just before that last step begins.
 */
#include "game/battle/actions/party/BattleAnimAttack.h"

#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/hud/designArea.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/hits/skillRules.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/skills/SkillComponentMaster.h"

namespace korvan {

using enum BattleAnimState;

bool BattleAnimAttack::updateSubject(float)
{
    const auto component = getComponent();
    if (aim.isFirst)
        actionLayer->runMiruSummonAnimation();
    playFirstActionSound(component->getSoundSubjectPathList());
    if (aim.isFirst && action->getActionType() == BattleActionType::UNIT_NORMAL_ATTACK)
        action->getSubjectUnit()->sayNormalAttackVoice(assetToken);
    unitEffectLayer->playSkillEffect(getMuzzle(), component->getQavSubjectPathList(), 1);
    return false;
}

bool BattleAnimAttack::updateBullet(float seconds)
{
    Step& flight = step(BULLET);
    // fireBullets runs when the step begins; an action without bullets ends the step there, with
    // no flight time spent.
    if (flight.isDone() || (flight.begin() && !fireBullets()))
        return flight.continueWhile(false);

    flight.elapsed += sped(seconds);
    // The way home is timed by the whole action's clock and not by the flight's, so time spent
    // before the shot counts towards it.
    if (aim.isFirst)
        moveToProcess(enemyLayer->getEnemyNode(), enemyPath, getKnockbackTime(), getTotalElapsedTime());
    if (bulletDistance != 0) {
        updateBulletLongDistance(BULLET_EFFECT_NORMAL_DURATION, 1);
    } else {
        for (const auto& bullet : bulletNodes)
            moveToProcess(bullet, bulletPath, BULLET_EFFECT_NORMAL_DURATION, flight.elapsed);
    }

    if (flight.elapsed > BULLET_EFFECT_NORMAL_DURATION)
        removeBullets();
    return flight.continueWhile(flight.elapsed <= BULLET_EFFECT_NORMAL_DURATION);
}

// False for an effect that has none.
bool BattleAnimAttack::fireBullets()
{
    // Set before the early return, because an attack without a bullet can be shielded too.
    hit.isShielded = isEnemyShielded();
    action->refreshUnitAndAfSkill();
    const auto component = getComponent();
    if (component->getQavBulletPathList().empty())
        return false;

    const auto enemy = battle().getCurrentEnemy();
    playFirstActionSound(component->getSoundBulletPathList());
    bulletPath = { getMuzzle(),
        getAimedPoint() + Point(0, EFFECT_BULLET_OFFSET_BOTTOM * enemy->getScaleFromDistance()) };
    // Zero also stands for an enemy that isn't far, and updateBullet then moves the bullets along
    // the plain path.
    bulletDistance = isEnemyLongDistance() ? enemy->getDistance() : 0;
    bulletNodes = unitEffectLayer->createEffects(component->getQavBulletPathList(), false);
    for (const auto& bullet : bulletNodes)
        bullet->setScale(aim.scale);
    enemyPath = getEnemyWayHome();
    return true;
}

bool BattleAnimAttack::updateTarget(float seconds)
{
    Step& target = step(TARGET);
    target.elapsed += sped(seconds);
    if (target.isDone() || (target.begin() && !arrive()))
        return target.continueWhile(false);

    // A conversion lasts until its own end event, an ordinary effect for a fixed time.
    const bool isEffectPlaying = isConverting || (showsTargetEffect && target.elapsed <= TARGET_EFFECT_DURATION);
    // The aftermath has to stand first: after a true isEffectPlaying the || would skip it, and the
    // enemy wouldn't move while the effect plays.
    return target.continueWhile(updateAftermath(target.elapsed) || isEffectPlaying);
}

// Settles what becomes of the effect, and applies it. False for one that has nothing to do with the enemy.
bool BattleAnimAttack::arrive()
{
    const auto component = getComponent();
    const SkillCategory category = component->getCategory();
    if (category == SkillCategory::ATTACK) {
        calcMiss();
        calcCritical();
        landHit(*action, hit, aim.kind, *soulGaugeController);
    } else if (category == SkillCategory::DEBUFF && battle().isRaidQuest()) {
        calcDodge();
        calcConvertSkill();
    }
    if (!hit.isMiss && !isDodge && !skillRules::isRefusedDemerit(*action))
        playTargetEffect();

    bool reachesEnemy = true;
    switch (category) {
    case SkillCategory::ATTACK: showHit(); break;
    case SkillCategory::BUFF:
    case SkillCategory::DEBUFF: layBuff(); break;
    case SkillCategory::COUNTERACT:
        execCounteract();
        pushEnemy();
        break;
    // The other categories end the target step on arrival, except for the NOTHING type, which
    // still gets its aftermath.
    default: reachesEnemy = component->getType() == SkillComponentType::NOTHING;
    }
    markActionDone();
    return reachesEnemy;
}

void BattleAnimAttack::playTargetEffect()
{
    const auto component = getComponent();
    const auto& files = component->getQavTargetPathList();
    if (files.empty())
        return;
    // A conversion replaces the whole ordinary effect, with its shield and its sound.
    if (isConvertSkill)
        return playConversion();

    showsTargetEffect = true;
    const float scale = enemyLayer->getEnemyScale() * aim.scale;
    if (component->getEffectType() == SkillEffectType::OVERLAY) {
        // Blindness is drawn as the enemy's skill, so it comes mirrored from the party.
        const bool isMirrored = component->getType() == SkillComponentType::BLIND;
        const engine::Size area = getDesignArea();
        hudEffectLayer->playOverlayEffect({ isMirrored ? area.width : 0, area.height }, files.front(), isMirrored);
    } else {
        unitEffectLayer->playSkillEffect(getAimedPoint(), files, scale);
    }

    if (hit.isShielded && component->getCategory() == SkillCategory::ATTACK)
        playShieldEffect(getAimedPoint(), scale);
    if (!hit.isCritical) // whose label has a sound of its own
        playFirstActionSound(component->getSoundTargetPathList());
}

void BattleAnimAttack::playConversion()
{
    isConverting = true;
    const auto resistances = battle().getQuest()->getRaidEnemyMaster()->getRaidResistGroupMaster();
    unitEffectLayer->playSkillEffect(getAimedPoint(), resistances->getConvertSkillQavPath(getComponent()->getType()),
        { "end" }, enemyLayer->getEnemyScale(), true,
        engine::whileAlive(this, [this](const std::string&) { isConverting = false; }));
}

void BattleAnimAttack::showHit()
{
    if (!hit.isMiss)
        pushEnemy();
    // A shielded enemy still flinches, since pushEnemy has played that already, but it isn't moved
    // back.
    movesEnemy = movesEnemy && !hit.isShielded;
    showHitLabel(describeHit());
}

void BattleAnimAttack::layBuff()
{
    // The test for a dodge comes second, so a demerit that the party lays on itself can't be
    // dodged.
    if (SkillUtil::isSelfDemeritBuffSkill(getComponent()->getType()))
        return skillRules::layBuffOnParty(*action);
    if (isDodge)
        return showDamageLabel({ .position = enemyLayer->getEnemySpriteDefaultPosition(), .isDodge = true });

    pushEnemy();
    skillRules::layBuffOnEnemy(*action, isConvertSkill);
}

// A long-distance enemy doesn't flinch.
void BattleAnimAttack::pushEnemy()
{
    movesEnemy = !isEnemyLongDistance();
    if (movesEnemy) {
        aimKnockBack();
        enemyLayer->playEnemyDamagedAnimation();
    }
}

void BattleAnimAttack::aimKnockBack()
{
    // The path home with its end shifted by DAMAGE_DX, so the enemy stops beside its usual place.
    enemyPath = getEnemyWayHome();
    enemyPath.target.x += DAMAGE_DX;
}

bool BattleAnimAttack::updateAftermath(float elapsed)
{
    if (movesEnemy && elapsed <= TARGET_EFFECT_DURATION)
        moveToProcess(enemyLayer->getEnemyNode(), enemyPath, TARGET_EFFECT_DURATION, elapsed);
    // The exit's clock is negative during the push and reads 0 when TARGET_EFFECT_DURATION is
    // over: 0.2 seconds later the exit is at 0.2.
    return updatePerformerExit(elapsed - TARGET_EFFECT_DURATION);
}

engine::Point BattleAnimAttack::getMuzzle() const
{
    return unitLayer->getUnitPosition() + aim.fromOffset + Point(0, EFFECT_BULLET_OFFSET_BOTTOM);
}

engine::Point BattleAnimAttack::getAimedPoint() const
{
    // The offset is scaled with the enemy, so several hits keep their spread on its picture: an
    // offset of 20 at a scale of 0.5 becomes 10.
    return enemyLayer->getEnemySpriteDefaultPosition()
        + aim.toOffset * battle().getCurrentEnemy()->getScaleFromDistance();
}

bool BattleAnimAttackSequential::updateTarget(float seconds)
{
    // The base's update starts the step, so the phase must be read before calling it; later hits
    // of the same action skip the cost.
    if (aim.isFirst && step(TARGET).phase == Step::NOT_STARTED)
        applyAttackSequentialEffect();
    return BattleAnimAttack::updateTarget(seconds);
}

void BattleAnimAttackSequential::applyAttackSequentialEffect()
{
    const auto& unit = action->getSubjectUnit();
    if (!unit)
        return;

    skillRules::spendActionGauge(*unit);
    // Position 0 is a valid face; a negative one means that there is no face to move.
    if (const int position = battle().getUnitPosition(unit); position >= 0)
        hudLayer->moveDownFace(position);
}

}
