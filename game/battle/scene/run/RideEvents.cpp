/*
 * Turns what happens on the ride into effects, sounds and changes of the battle state. The ride
 * controller and the battle state get callbacks from here, and update() settles collected spheres
 * step by step. Events that can cost HP end by asking Defeat whether the party has fallen, after
 * the damage has been applied. Hits stop the ride for a moment through holdForHit(), and a death
 * timer stops it until its animation ends.
 */
#include "game/battle/scene/run/RideEvents.h"

#include "game/app/SceneBase.h"
#include "game/assets/assetPath.h"
#include "game/battle/hud/BikeBackgroundEffectLayer.h"
#include "game/battle/hud/BikeColorBlinkLayer.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeFieldEffectLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeTypographyLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/battle/scene/BattleRun.h"
#include "game/battle/scene/end/Defeat.h"
#include "game/battle/scene/fight/EnemyDistance.h"
#include "game/battle/scene/run/saveRun.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeBackgroundLayer.h"
#include "game/battle/stages/BikeFeverBackgroundLayer.h"
#include "game/battle/stages/BikeMultiSkillBackgroundLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/master/bikes/BikePartsSkillMaster.h"
#include "game/platform/sound/playEffect.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"
#include "game/ui/animation/movies.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

using Sound = Resources::Sound;

constexpr float SPHERE_FLIGHT_SECONDS = 0.5f;
constexpr float HIT_STOP_SECONDS = 0.3f;
constexpr float FIELD_SECONDS_INTO_A_FEVER = 0.5f;

// Only counted skills can run out. One with a rest count of 0 is used up, one with 1 is not, and
// skills of other limit types stay whatever their count.
bool isUsedUp(const std::shared_ptr<BikePartsSkill>& skill)
{
    return skill->getBikePartsSkillMaster()->getLimitType() == BikePartsSkillMaster::LimitType::COUNTED
        && skill->getRestCount() < 1;
}

}

RideEvents::RideEvents(BattleRun& run, EnemyDistance& distance, Defeat& defeat)
    : run(run)
    , distance(distance)
    , defeat(defeat)
{
}

// The handlers are bound to this object, so it has to live as long as the controller may call
// them.
BikeActionControllerCallbacks RideEvents::listenToRide()
{
    const auto calling = [this](auto handler) { return std::bind_front(handler, this); };
    return {
        .onGotSphere = calling(&RideEvents::onGotSphere),
        .onGotChain =
            [this](bool bySphere, int added) {
                // Only chain steps gained by a sphere fill the soul gauge; others are ignored
                // here.
                if (bySphere)
                    run.soulGauge->addCountByChainUp(added);
            },
        .onGotTreasure = calling(&RideEvents::onGotTreasure),
        .onBikeFallen = calling(&RideEvents::onBikeFallen),
        .onBikeTrapCollision = calling(&RideEvents::onBikeTrapCollision),
        .onBikeRubbleKnockBack = calling(&RideEvents::onBikeRubbleKnockBack),
        .onFeverStarted = calling(&RideEvents::onFeverStarted),
        .onFeverFinished = calling(&RideEvents::onFeverFinished),
        .onMultiSkillReceived =
            [this](bool isTransformation) {
                if (run.layers.multiSkillBackground)
                    run.layers.multiSkillBackground->showMultiSkillBackground(isTransformation);
            },
        .onStageInsertionEffectFinished =
            [this] {
                clearStageInsertionEffects();
                run.layers.fieldEffect->show();
            },
        .onPlayerHpChanged = [this] { defeat.showLoseDialogIfKenroIsDead(); },
    };
}

// Each callback is tied to the scene through whileAlive(), because the battle state keeps them and
// may call later.
void RideEvents::listenToBattleState()
{
    auto* scene = &run.scene;
    run.battle.setPoisonProgressionCallback(whileAlive(scene, [this] { onPoisonProgression(); }));
    run.battle.setDeathTimerUpdatedCallback(
        whileAlive(scene, [this](int count) { run.layers.action->getBikeNode()->setDeathTimerCount(count); }));
    run.battle.setDeathTimerFinishedCallback(
        whileAlive(scene, [this](std::shared_ptr<BikeBuff> timer) { onDeathTimerFinished(timer); }));
    run.battle.setBikePartsSkillCallback(whileAlive(scene, [this] { execBikePartsSkill(); }));
}

void RideEvents::update()
{
    updateSphereGettingDelay();
    // Reported after the spheres have been settled, so the count covers only those still on their
    // way.
    run.battle.getActionQueue().setSphereGettingDelayCount(static_cast<int>(pendingSphereGets.size()));
}

// True tells the caller that this step belongs to a hit stop. The HUD keeps updating meanwhile.
// With steps of 0.125 s, a stop of 0.3 s holds three calls (0.175, 0.05, then below 0 left), and
// the fourth returns false.
bool RideEvents::holdForHit()
{
    if (hitStopLeft <= 0)
        return false;
    hitStopLeft -= run.step;
    run.layers.updateHud(run.step);
    return true;
}

engine::Point RideEvents::getBikeEffectPoint() const
{
    return run.layers.action->getBikePoint() + run.layers.action->getPosition();
}

// The sphere's effect starts at once, but its value is only queued. The separate count remembers
// the pickup itself for the field's damage.
void RideEvents::onGotSphere(Element element, float strength)
{
    run.layers.hudEffect->playGotEnergy(run.layers.hud, getBikeEffectPoint(), element);
    pendingSphereGets.push_back({ element, strength });
    ++sphereGetCount;
}

void RideEvents::updateSphereGettingDelay()
{
    bool mayHurt = false;
    std::erase_if(pendingSphereGets, [&](SphereGettingDelay& sphere) {
        sphere.elapsed += run.step;
        // Damage spheres don't wait for the flight and count at the next update. Others need more
        // than 0.5 s: with steps of 0.25 s they stay at 0.25 and 0.5 and are added at 0.75, in the
        // third update.
        if (sphere.element != Element::DAMAGE && sphere.elapsed <= SPHERE_FLIGHT_SECONDS)
            return false;
        run.battle.addSphere(sphere.element, sphere.strength);
        mayHurt = mayHurt || sphere.element == Element::DAMAGE;
        return true;
    });

    // Pickups since the last update, reset even if no field uses them, so old ones can't hurt
    // under a later field. Three spheres taken between two updates give one call with 3, whether
    // or not they have landed yet.
    const int taken = std::exchange(sphereGetCount, 0);
    const auto& field = run.battle.getFieldBuff();
    if (taken > 0 && field && field->getFieldType() == FieldBuffType::SPHERE_DAMAGE && run.battle.enemyIsAlive()) {
        run.battle.dealsDamageBySphere(taken);
        mayHurt = true;
    }
    // Asked once, after the queue has been cleaned up and all damage of this step is in.
    if (mayHurt)
        defeat.showLoseDialogIfKenroIsDead();
}

void RideEvents::onGotTreasure()
{
    run.layers.hudEffect->playGotTreasureBox(getBikeEffectPoint());
    run.battle.setTreasureNum(run.battle.getTreasureNum() + 1);
}

// Expects the damage to be in the battle state already; it only makes the loss visible.
void RideEvents::showHurt()
{
    run.layers.hud->setImmediateUpdateHp(true);
    run.layers.hud->shake();
    run.layers.colorBlink->playRedBlink();
}

void RideEvents::onBikeFallen()
{
    run.battle.addDamageByFalling();
    showHurt();
    playEffect(run.token, Sound::Fall);
    BattleVoiceEngine::getInstance()->play(run.token, BattleVoiceEngine::FALL);
    if (!UserSettings::isBattleLightweightMode())
        run.layers.hudEffect->playSplash(run.layers.action->getBikeNode()->getPosition());
    // Saved before the defeat check, so the loss of HP is kept whatever that check leads to.
    saveBikeState(run);
    defeat.showLoseDialogIfKenroIsDead();
}

void RideEvents::onBikeTrapCollision()
{
    run.battle.addDamageByCollision(run.ride->getCurrentTrapDamage());
    showHurt();
    // Starts the full stop anew; a hit during an earlier stop doesn't add to the time left.
    hitStopLeft = HIT_STOP_SECONDS;
    saveBikeState(run);
    defeat.showLoseDialogIfKenroIsDead();
}

void RideEvents::onBikeRubbleKnockBack()
{
    run.battle.addDamageByCollision(run.ride->getCurrentTrapDamage());
    showHurt();
    playEffect(run.token, Sound::Knockback);
    hitStopLeft = HIT_STOP_SECONDS;
    // Besides the damage and the stop, a rubble hit changes the distance to the enemy, which a
    // plain trap doesn't.
    distance.knockBack();
    defeat.showLoseDialogIfKenroIsDead();
}

void RideEvents::onFeverStarted(int threshold, bool isResumed, bool isRaidBoost)
{
    run.layers.typography->showFeverModeAnimation(threshold, isRaidBoost);
    run.layers.feverBackground->showFeverBackground(isRaidBoost);
    run.layers.enemy->startFeverMode();
    clearStageInsertionEffects();
    // A resumed fever has had its start before, so it doesn't fill the gauge a second time.
    if (!isResumed)
        run.soulGauge->addCountByFever();
    // The field effect stays for the first 0.5 s of the fever and returns in onFeverFinished().
    run.layers.fieldEffect->hideAfterWait(FIELD_SECONDS_INTO_A_FEVER);
}

void RideEvents::onFeverFinished()
{
    run.layers.feverBackground->hideFeverBackground(run.layers.background);
    run.layers.enemy->finishFeverMode();
    run.layers.fieldEffect->show();
}

// The background's effects aren't removed but sent to their exit label, so they play their way
// out. Used both when a stage insertion ends and when a fever starts.
void RideEvents::clearStageInsertionEffects()
{
    run.layers.enemy->clearStageInsertionEffect();
    run.layers.backgroundEffect->enumerateEffects(BikeBackgroundEffectLayer::EffectType::StageInsertion,
        [](engine::QAVNode* effect) { playLabel(effect, "scene", "exit"); });
}

void RideEvents::onPoisonProgression()
{
    playEffect(run.token, Sound::SkillPoisonimpact);
    run.layers.action->showPoisonEffect();
    run.layers.hud->setImmediateUpdateHp(true);
    defeat.showLoseDialogIfKenroIsDead();
}

void RideEvents::onDeathTimerFinished(const std::shared_ptr<BikeBuff>& timer)
{
    // HP stops at 0: with 30 left, a timer worth 50 gives 0, not -20. The comparison with exactly
    // 0 below relies on this.
    run.battle.setHp(std::max(run.battle.getHp() - timer->getValue(), 0.f));
    saveBikeState(run);
    // The loss is in the state and saved by now, but the HUD is told to show it at once only when
    // the animation reaches its end.
    run.layers.hud->setImmediateUpdateHp(false);
    if (run.battle.getHp() == 0 && !run.quest->isMultiplay()) {
        run.layers.action->getBikeNode()->hideKenro();
        run.layers.action->getBikeNode()->setStaticMiruVisible(false);
    }

    // Stays set until the effect reports its end label. The defeat check waits for the same
    // moment, so the lose dialog doesn't cover the animation.
    isRideStopped = true;
    playEffect(run.token, Sound::Scythe);
    const auto dealDeathTimerDamage = [this](const std::string&) {
        isRideStopped = false;
        run.layers.hud->setImmediateUpdateHp(true);
        defeat.showLoseDialogIfKenroIsDead();
    };
    run.layers.hudEffect->playOverlayEffect({ 0, engine::visibleSize().height },
        Resources::getPath(Resources::QAV::DeathDamage), false, { "end" }, dealDeathTimerDamage);
    run.layers.action->updateGrimReaper(0);
}

// A skill that raises the chain comes back here, through the battle state.
void RideEvents::execBikePartsSkill()
{
    // The exchange has to come last: it sets the flag only when the earlier tests let the call
    // through. Placed earlier, a return for an empty list would leave the flag set and block every
    // later call.
    if (run.battle.getBikePartsSkillList().empty() || run.battle.isBikePartsSkillDisable() || !run.ride
        || std::exchange(isExecutingBikePartsSkill, true))
        return;

    // Works on a copy, since a skill may change the battle state while the loop runs. The copy
    // shares the skill objects, so the counts updated below apply to the state's own list too.
    BikePartsSkills skills = run.battle.getBikePartsSkillList();
    for (const auto& skill : skills) {
        if (run.ride->execBikePartsSkill(skill)) {
            skill->updateRestCount();
            skill->setIsExecuted(1);
        }
    }
    // The list is written back only if a skill has run out; otherwise the state's list already
    // holds the same skills.
    if (std::erase_if(skills, isUsedUp) > 0)
        run.battle.setBikePartsSkillList(std::move(skills));
    isExecutingBikePartsSkill = false;
}

}
