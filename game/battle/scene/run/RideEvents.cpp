#include "game/battle/scene/BikeScene.h"

#include "game/assets/assetPath.h"
#include "game/battle/hud/BikeBackgroundEffectLayer.h"
#include "game/battle/hud/BikeColorBlinkLayer.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeFieldEffectLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeNode.h"
#include "game/battle/hud/BikeTypographyLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeBackgroundLayer.h"
#include "game/battle/stages/BikeFeverBackgroundLayer.h"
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

bool isUsedUp(const std::shared_ptr<BikePartsSkill>& skill)
{
    return skill->getBikePartsSkillMaster()->getLimitType() == BikePartsSkillMaster::LimitType::COUNTED
        && skill->getRestCount() < 1;
}

}

engine::Point BikeScene::getBikeEffectPoint() const
{
    return layers.action->getBikePoint() + layers.action->getPosition();
}

void BikeScene::onGotSphere(Element element, float strength)
{
    layers.hudEffect->playGotEnergy(layers.hud, getBikeEffectPoint(), element);
    pendingSphereGets.push_back({ element, strength });
    ++sphereGetCount;
}

void BikeScene::updateSphereGettingDelay()
{
    bool mayHurt = false;
    std::erase_if(pendingSphereGets, [&](SphereGettingDelay& sphere) {
        sphere.elapsed += step;
        if (sphere.element != Element::DAMAGE && sphere.elapsed <= SPHERE_FLIGHT_SECONDS)
            return false;
        battle.addSphere(sphere.element, sphere.strength);
        mayHurt = mayHurt || sphere.element == Element::DAMAGE;
        return true;
    });

    const int taken = std::exchange(sphereGetCount, 0);
    const auto& field = battle.getFieldBuff();
    if (taken > 0 && field && field->getFieldType() == FieldBuffType::SPHERE_DAMAGE && battle.enemyIsAlive()) {
        battle.dealsDamageBySphere(taken);
        mayHurt = true;
    }
    if (mayHurt)
        showLoseDialogIfKenroIsDead();
}

void BikeScene::onGotTreasure()
{
    layers.hudEffect->playGotTreasureBox(getBikeEffectPoint());
    battle.setTreasureNum(battle.getTreasureNum() + 1);
}

void BikeScene::showHurt()
{
    layers.hud->setImmediateUpdateHp(true);
    layers.hud->shake();
    layers.colorBlink->playRedBlink();
}

void BikeScene::onBikeFallen()
{
    battle.addDamageByFalling();
    showHurt();
    playEffect(assetToken, Sound::Fall);
    BattleVoiceEngine::getInstance()->play(assetToken, BattleVoiceEngine::FALL);
    if (!UserSettings::isBattleLightweightMode())
        layers.hudEffect->playOverlayEffect(
            layers.action->getBikeNode()->getPosition(), Resources::getPath(Resources::QAV::Dive));
    saveBikeState();
    showLoseDialogIfKenroIsDead();
}

void BikeScene::onBikeTrapCollision()
{
    battle.addDamageByCollision(actionController->getCurrentTrapDamage());
    showHurt();
    hudOnlyTimer = HIT_STOP_SECONDS;
    saveBikeState();
    showLoseDialogIfKenroIsDead();
}

void BikeScene::onBikeRubbleKnockBack()
{
    battle.addDamageByCollision(actionController->getCurrentTrapDamage());
    showHurt();
    playEffect(assetToken, Sound::Knockback);
    hudOnlyTimer = HIT_STOP_SECONDS;

    using Ride = BikeActionController;
    const auto distance = static_cast<float>(battle.getCurrentKnockBackDistance());
    const float seconds = std::max(1.f, distance / Ride::DISTANCE_PER_POINT / Ride::KNOCKBACK_SPEED);
    actionController->beginKnockback(seconds);
    if (battle.getCurrentEnemy()->getDistance() > 0)
        actionController->addEnemyDistanceOffset(distance, seconds);
    else
        pendingEnemyDistance = distance;
    layers.background->prepareDistanceMode();
    showLoseDialogIfKenroIsDead();
}

void BikeScene::onFeverStarted(int threshold, bool isResumed, bool isRaidBoost)
{
    layers.typography->showFeverModeAnimation(threshold, isRaidBoost);
    layers.feverBackground->showFeverBackground(isRaidBoost);
    layers.enemy->startFeverMode();
    clearStageInsertionEffects();
    if (!isResumed)
        soulGaugeController->addCountByFever();
    layers.fieldEffect->hideAfterWait(FIELD_SECONDS_INTO_A_FEVER);
}

void BikeScene::onFeverFinished()
{
    layers.feverBackground->hideFeverBackground(layers.background);
    layers.enemy->finishFeverMode();
    layers.fieldEffect->show();
}

void BikeScene::clearStageInsertionEffects()
{
    layers.enemy->clearStageInsertionEffect();
    layers.backgroundEffect->enumerateEffects(BikeBackgroundEffectLayer::EffectType::StageInsertion,
        [](engine::QAVNode* effect) { playLabel(effect, "scene", "exit"); });
}

void BikeScene::onPoisonProgression()
{
    playEffect(assetToken, Sound::SkillPoisonimpact);
    layers.action->showPoisonEffect();
    layers.hud->setImmediateUpdateHp(true);
    showLoseDialogIfKenroIsDead();
}

void BikeScene::onDeathTimerFinished(const std::shared_ptr<BikeBuff>& timer)
{
    battle.setHp(std::max(battle.getHp() - timer->getValue(), 0.f));
    saveBikeState();
    layers.hud->setImmediateUpdateHp(false);
    if (battle.getHp() == 0 && !quest->isMultiplay()) {
        layers.action->getBikeNode()->hideKenro();
        layers.action->getBikeNode()->setStaticMiruVisible(false);
    }

    rideUpdateBlocked = true;
    playEffect(assetToken, Sound::Scythe);
    const auto dealDeathTimerDamage = [this](const std::string&) {
        rideUpdateBlocked = false;
        layers.hud->setImmediateUpdateHp(true);
        showLoseDialogIfKenroIsDead();
    };
    layers.hudEffect->playOverlayEffect({ 0, engine::visibleSize().height },
        Resources::getPath(Resources::QAV::DeathDamage), false, { "end" }, dealDeathTimerDamage);
    layers.action->updateGrimReaper(0);
}

// A skill that raises the chain comes back here, through the battle state.
void BikeScene::execBikePartsSkill()
{
    if (battle.getBikePartsSkillList().empty() || battle.isBikePartsSkillDisable() || !actionController
        || std::exchange(isExecutingBikePartsSkill, true))
        return;

    BikePartsSkills skills = battle.getBikePartsSkillList();
    for (const auto& skill : skills) {
        if (actionController->execBikePartsSkill(skill)) {
            skill->updateRestCount();
            skill->setIsExecuted(1);
        }
    }
    if (std::erase_if(skills, isUsedUp) > 0)
        battle.setBikePartsSkillList(std::move(skills));
    isExecutingBikePartsSkill = false;
}

}
