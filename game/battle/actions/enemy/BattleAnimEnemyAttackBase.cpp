/*
 * Moves the bullets and the blocker, and plays out the hit on the party. The bullet helpers only
 * read the bullet step's time, so the subclass has to advance it. In the target step the first
 * call decides the hit and shows it, and the leader is then thrown back. After that the HP is
 * taken, once, and the leader returns while the subclass may still hold the step open. Whatever is
 * done to the party's layer is also undone if the animation is dropped.
 */
#include "game/battle/actions/enemy/BattleAnimEnemyAttackBase.h"

#include "game/base/Resources.h"
#include "game/battle/hud/BikeColorBlinkLayer.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/hits/enemySkillRules.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"

namespace korvan {

using namespace engine;
using enum BattleAnimState;

namespace {

constexpr float BLOCKER_RUN_UP = 50;
constexpr float DAMAGE_SOUND_DELAY = 0.1f;
constexpr float OWN_VOICE_DELAY = 0.25f;

}

void BattleAnimEnemyAttackBase::loadBullets(const std::vector<std::string>& files)
{
    // The offset grows with the enemy's scale, and both ends are raised by the same amount, so the
    // path keeps its slope.
    const Point raise{ 0, EFFECT_BULLET_OFFSET_BOTTOM * enemyLayer->getEnemyScale() };
    bulletPath = { enemyLayer->getEnemySpriteDefaultPosition() + raise, unitLayer->getUnitPosition() + raise };
    bulletNodes = unitEffectLayer->createEffects(files, true);
}

bool BattleAnimEnemyAttackBase::updateStraightBullets()
{
    const float elapsed = step(BULLET).elapsed;
    for (const auto& bullet : bulletNodes)
        moveToProcess(bullet, bulletPath, BULLET_EFFECT_NORMAL_DURATION, elapsed);
    if (elapsed <= BULLET_EFFECT_NORMAL_DURATION)
        return true;

    removeBullets();
    return false;
}

void BattleAnimEnemyAttackBase::callBlocker()
{
    if (!hit.isBlocked)
        return;

    sendPartyHomeWhenDropped();
    unitLayer->createBlockUnit(blockUnit);
    const auto [leader, home] = getLeaderWayHome();
    // The blocker starts 50 behind the leader's present place and runs to a point set off from the
    // leader's home. With the leader at x 300 it starts at 250.
    attackUnitPath = { leader - Point(BLOCKER_RUN_UP, 0), home + Point(UNIT_ATTACK_DX, 0) };
    // A negative position has no face to move up.
    if (const int position = battle().getUnitPosition(blockUnit); position >= 0)
        hudLayer->moveUpFace(position);
}

bool BattleAnimEnemyAttackBase::updateBlocker()
{
    const float elapsed = step(BULLET).elapsed;
    // When the leader is the blocker, nobody is swapped, but the step still waits for as long as a
    // swap would take.
    if (hit.isBlocked && !blockUnit->isLeader()) {
        fadeOutProcess(unitLayer->getLeaderUnitNode(), ATTACK_UNIT_OUT_DURATION, elapsed);
        fadeInProcess(unitLayer->getBlockUnitNode(), ATTACK_UNIT_IN_DURATION, elapsed);
        moveToProcess(unitLayer->getBlockUnitNode(), attackUnitPath, ATTACK_UNIT_IN_DURATION, elapsed);
    }
    return hit.isBlocked && elapsed <= ATTACK_UNIT_OUT_DURATION;
}

bool BattleAnimEnemyAttackBase::updateTarget(float seconds)
{
    Step& target = step(TARGET);
    if (target.begin())
        hitParty();
    const float elapsed = target.elapsed += seconds;
    // The exchange stands last, so voiceDone is set only once the voice is due. In front, it would
    // use up the voice on the first update.
    if (elapsed > DAMAGE_SOUND_DELAY && hit.reachesTarget() && !std::exchange(voiceDone, true))
        sayDamageVoice();
    if (elapsed <= TARGET_EFFECT_DURATION) {
        moveToProcess(unitLayer->getLeaderUnitNode(), leaderPath, TARGET_EFFECT_DURATION, elapsed);
        return true;
    }

    if (!std::exchange(hpApplied, true)) {
        // The way back begins where the throw ended. A leader who was missed hasn't moved and
        // starts from the same place.
        leaderPath = { leaderPath.target, BikeUnitLayer::getUnitBasePosition() };
        onKnockedBack();
        takeHp();
    }
    const float returning = elapsed - TARGET_EFFECT_DURATION;
    moveToProcess(unitLayer->getLeaderUnitNode(), leaderPath, KNOCK_BACKED_UNIT_RETURN_DURATION, returning);
    // The leader may be home already while the subclass still has a beam or a descent to finish.
    if (returning <= KNOCK_BACKED_UNIT_RETURN_DURATION || isStillAttacking())
        return true;

    cleanup();
    return false;
}

void BattleAnimEnemyAttackBase::hitParty()
{
    calcMiss();
    calcCritical();
    // Gets the hit with miss and critical already settled, and comes before the label that shows
    // the damage.
    enemySkillRules::landHit(*action, hit, *soulGaugeController);

    const Point leader = getLeaderWayHome().start;
    // On a miss both ends are the same point, so the leader stands still for the usual time.
    leaderPath = { leader, leader - Point(hit.reachesTarget() ? DAMAGE_DX : 0, 0) };
    // A miss gets the plain impact, so the subclass can't make its label look critical.
    const Impact impact = hit.reachesTarget() ? getImpact() : Impact();
    if (hit.reachesTarget())
        showImpact(impact);
    showDamageLabel({
        .position = unitLayer->getUnitPosition(),
        .damage = hit.damage,
        .element = action->getSubjectEnemy()->getElement(),
        .isMiss = hit.isMiss,
        .isBlock = hit.isBlocked,
        .isCritical = hit.isCritical || impact.looksCritical,
        .unit = blockUnit,
    });
}

void BattleAnimEnemyAttackBase::showImpact(const Impact& impact)
{
    sendPartyHomeWhenDropped();
    unitEffectLayer->playSkillEffect(unitLayer->getUnitPosition(), impact.effects, 1);
    colorBlinkLayer->playRedBlink();
    if (impact.shakesHard)
        hudLayer->shakeBig();
    else
        hudLayer->shake();
    // A critical hit replaces the sound given by the subclass, but doesn't add one where there was
    // none.
    if (!impact.sound.empty())
        playActionSound(hit.isCritical ? Resources::getPath(Resources::Sound::SkillCritical) : impact.sound);
    blinkLeader();
}

void BattleAnimEnemyAttackBase::sayDamageVoice() const
{
    const auto leader = battle().getLeaderUnit();
    if (!leader || !leader->canSayDamageVoice())
        return BattleVoiceEngine::getInstance()->play(assetToken, BattleVoiceEngine::DAMAGE);
    // The callback holds the leader and the token but not this animation, so it doesn't need the
    // animation to be alive when it runs.
    unitLayer->scheduleOnce(
        "damageVoice", OWN_VOICE_DELAY, [leader, token = assetToken] { leader->sayDamageVoice(token); });
}

void BattleAnimEnemyAttackBase::takeHp()
{
    const int hp = enemySkillRules::hurtParty(*action, hit.damage);
    markActionDone();
    // The action has just been marked as done, so it is among those removed when the party has no
    // HP left.
    if (hp == 0)
        battle().getActionQueue().popDoneActions();
}

void BattleAnimEnemyAttackBase::sendPartyHomeWhenDropped()
{
    // Keeps the layer instead of this object, since it runs while the animation is being dropped.
    // Fading in over zero seconds shows the leader at once.
    undoWhenDropped([party = Ref(unitLayer)] {
        party->deleteBlockUnit();
        fadeInProcess(party->getLeaderUnitNode(), 0, 0);
        if (Node* leader = party->getLeaderUnitNode())
            leader->setPosition(BikeUnitLayer::getUnitBasePosition());
    });
}

}
