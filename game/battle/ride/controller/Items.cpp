/*
 * Handles what the bike collects and the item effects that skills bring. Items from the road go
 * through checkItemCollisions to takeItem, and those from skills through startItem; both end in
 * the same start methods. An effect that the ride's state doesn't allow yet waits in the battle's
 * queue, which executeQueuedItemSkills goes through again later. Spheres take their own path and
 * raise the chain when a group is complete.
 */
#include "game/battle/ride/BikeActionController.h"

#include "game/base/callIfSet.h"
#include "game/base/saturatingInt.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/battle/rules/road/BikeMapSphereGroupInstance.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/platform/sound/playEffect.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"

#include <cmath>

namespace korvan {

namespace {

using enum SkillComponentType;
using Item = ItemMaster::BikeMapItemType;
using Sound = Resources::Sound;

constexpr float SPHERE_CHANGE_SECONDS = 7;

// Indexed by the item's numeric value, so the order has to follow the enum, and an item without a
// label here would read past the end.
constexpr std::string_view ITEM_LABELS[] = { "", "FLIGHT_NORMAL", "FLIGHT_MINI", "MAGNET", "INVINCIBLE", "TREASURE_BOX",
    "FEVER", "SKILL_WAIT_DOWN", "SPHERE_CHANGE_FIRE", "SPHERE_CHANGE_WATER", "SPHERE_CHANGE_FOREST",
    "SPHERE_CHANGE_LIGHT", "SPHERE_CHANGE_DARK", "SPHERE_CHANGE_RAINBOW" };

Element elementOf(Item sphereChange)
{
    // The subtraction needs the sphere change items in the same order as the elements, with fire
    // as element 0. The item one after SPHERE_CHANGE_FIRE becomes Element(1). Rainbow is picked
    // out first and doesn't depend on that order.
    return sphereChange == Item::SPHERE_CHANGE_RAINBOW ? Element::RAINBOW
                                                       : Element(int(sphereChange) - int(Item::SPHERE_CHANGE_FIRE));
}

// An item that lengthens or shortens the party's effects of one kind.
struct Fluctuation {
    SkillComponentType item;
    BuffType buffType;
    SkillPeriodType periodType;
    // True when the item's value multiplies what is left of the effect, false when it is added.
    bool isRatio;
};

constexpr Fluctuation FLUCTUATIONS[] = {
    { ITEM_FLACTUATE_BUFF_COUNT_VALUE, BuffType::BUFF, SkillPeriodType::ACTION, false },
    { ITEM_FLACTUATE_BUFF_COUNT_RATIO, BuffType::BUFF, SkillPeriodType::ACTION, true },
    { ITEM_FLACTUATE_BUFF_PERIOD_VALUE, BuffType::BUFF, SkillPeriodType::SECOND, false },
    { ITEM_FLACTUATE_BUFF_PERIOD_RATIO, BuffType::BUFF, SkillPeriodType::SECOND, true },
    { ITEM_FLACTUATE_DEBUFF_COUNT_VALUE, BuffType::DEBUFF, SkillPeriodType::ACTION, false },
    { ITEM_FLACTUATE_DEBUFF_COUNT_RATIO, BuffType::DEBUFF, SkillPeriodType::ACTION, true },
    { ITEM_FLACTUATE_DEBUFF_PERIOD_VALUE, BuffType::DEBUFF, SkillPeriodType::SECOND, false },
    { ITEM_FLACTUATE_DEBUFF_PERIOD_RATIO, BuffType::DEBUFF, SkillPeriodType::SECOND, true },
};

bool canFluctuate(const BikeBuff& buff)
{
    // Effects that fail this test keep their length whatever the item does, among them the enemy's
    // death timer and its locks on chain and skills.
    return !SkillUtil::isExceptionBuffType(buff.getUnitSkillComponentType()) && !buff.getIsGenerateAfBuff()
        && !buff.is(EnemySkillType::DEATH_TIMER) && !buff.is(EnemySkillType::CHAIN_LOCK)
        && !buff.is(EnemySkillType::SKILL_LOCK);
}

}

void BikeActionController::checkSphereCollisions()
{
    actionLayer->checkSphereCollisions([this](const auto& group, float strength) { onGotSphere(group, strength); });
}

void BikeActionController::onGotSphere(const std::shared_ptr<BikeMapSphereGroupInstance>& group, float strength)
{
    // The count from before this sphere, so 1 means that it was the last of its group. Only then
    // does the chain grow, by the buff's value or else by 1, and groups of a fever don't add to
    // it.
    const int left = group->getCurrentSphereCount();
    group->setCurrentSphereCount(left - 1);
    callIfSet(callbacks.onGotSphere, group->getElement(), strength);
    soundController->playSphereSound(group->getElement(), float(left), float(group->getTotalSphereCount()));
    if (left != 1 || group->getFever())
        return;

    const auto buff = battle.getBuff(BUFF_CHAIN_UP_VALUE);
    increaseChainCount(false, true, buff ? saturatingInt(buff->getValue()) : 1);
}

void BikeActionController::checkItemCollisions()
{
    const Item item = actionLayer->checkItemCollisions(behavior);
    if (item == Item::EMPTY)
        return;

    // Fever is the only road item tested before it is taken. One that can't start now is queued
    // and still gets its sound and animation, but the return skips the voice and the log.
    if (item == Item::FEVER && !isItemSkillExecutable(ITEM_FEVER)) {
        battle.enqueueItemSkill(ITEM_FEVER, 0, SkillComponentMaster::create(ITEM_FEVER));
        playEffect(assetToken, Sound::Fever);
        return bike->playItemGet();
    }
    playBattleVoice(BattleVoiceEngine::ITEM_GET);
    takeItem(item);
    logRide(BikeLogTag::ITEM_TAKEN, ITEM_LABELS[size_t(item)]);
}

void BikeActionController::takeItem(Item item)
{
    switch (item) {
    case Item::FLIGHT: battle.setItemFlightCount(battle.getItemFlightCount() + 1); return startFlight();
    case Item::MINI_FLIGHT:
        battle.setItemFlightMiniCount(battle.getItemFlightMiniCount() + 1);
        return startFlightMini();
    case Item::MAGNET: battle.setItemMagnetCount(battle.getItemMagnetCount() + 1); return startMagnet();
    case Item::INVINCIBLE:
        // The negated flag adds 1 or 0, so an item taken under eternal invincibility isn't
        // counted.
        battle.setItemInvincibleCount(battle.getItemInvincibleCount() + !battle.getEternalInvincible());
        return startInvincible(false, false);
    case Item::RANDOM:
        playEffect(assetToken, Sound::Bagget);
        callIfSet(callbacks.onGotTreasure);
        return bike->playItemGet();
    case Item::FEVER: return startFever(ITEM_FEVER);
    case Item::SKILL_WAIT_DOWN: return startSkillWaitDown(nullptr, 1);
    // Every item without a case of its own is treated as a sphere change, so a new kind of item
    // needs a case above.
    default: return startChangeSphere(elementOf(item), SPHERE_CHANGE_SECONDS);
    }
}

bool BikeActionController::isItemSkillExecutable(SkillComponentType type) const
{
    const RideState state = getRideState();
    if (isRecovering(state))
        return false;
    // Both kinds of fever shut each other out: a running fever, a request for either one or a
    // knockback makes the new one wait.
    if (type == ITEM_FEVER || type == ITEM_RAID_BOOST_TIME_FEVER)
        return state != RideState::FeverFlight && !battle.getFever() && !feverItemRequested && !raidFeverItemRequested
            && knockback.phase == Knockback::None;
    if (type == ITEM_FLIGHT || type == ITEM_FLIGHT_MINI)
        return !isFlight(state) && knockback.phase == Knockback::None;
    // Magnets, barriers, chain changes and the rest wait only while the bike is recovering.
    return true;
}

void BikeActionController::startItem(const Component& component, float value)
{
    const SkillComponentType type = component->getType();
    // Nothing is lost when the state forbids the effect: type, value and component go into the
    // queue together.
    if (!isItemSkillExecutable(type))
        return battle.enqueueItemSkill(type, value, component);

    switch (type) {
    case ITEM_MAGNET: return startMagnet();
    case ITEM_FLIGHT: return startFlight();
    case ITEM_FLIGHT_MINI: return startFlightMini();
    case ITEM_INVINCIBLE: return startInvincible(false, false);
    case ITEM_INVINCIBLE2: return startInvincible(true, false);
    case ITEM_FEVER:
    case ITEM_RAID_BOOST_TIME_FEVER: return startFever(type);
    case ITEM_RESTORE_FEVER: return startRestoreFever();
    case ITEM_CHAIN_UP: return startChainUp(saturatingInt(value));
    case ITEM_CHAIN_DOWN: return startChainDown(saturatingInt(value));
    // Rounded up, so that a small share still costs a link: a chain of 25 with a value of 0.3
    // gives 7.5 and loses 8.
    case ITEM_CHAIN_DOWN_RATIO: return startChainDown(saturatingInt(std::ceil(battle.getChain() * value)));
    case ITEM_SKILL_WAIT_DOWN_ALL:
    case ITEM_SKILL_WAIT_DOWN_LEADER:
    case ITEM_SKILL_WAIT_DOWN_SUPPORTER:
    case ITEM_SKILL_WAIT_DOWN_MEMBER: return startSkillWaitDown(component, saturatingInt(value));
    case ITEM_SOUL_GAUGE_UP: return startSoulGaugeUp(saturatingInt(value));
    default: return startFluctuateBuff(type, value);
    }
}

void BikeActionController::executeQueuedItemSkills()
{
    for (size_t position = 0; position < battle.getItemSkillQueue().size();) {
        // The state is tested anew for each entry, as an effect started in this loop can block
        // later ones. Of two queued flights, the first sets the flight state and the second stays
        // in the queue.
        if (!isItemSkillExecutable(battle.getItemSkillQueue()[position].skillType)) {
            ++position;
            continue;
        }
        // The position stays put after a removal because the next entry moves up into it.
        const auto [type, value, component] = battle.dequeueItemSkill(position);
        // The component must match the type that was just tested, since startItem tests the
        // component's own type. A mismatch could put the entry back into the queue and keep this
        // loop going.
        startItem(component && component->getType() == type ? component : SkillComponentMaster::create(type), value);
    }
}

void BikeActionController::startMagnet()
{
    stopRubMagnet();
    playEffect(assetToken, Sound::Magnet);
    bike->playItemGet();
    bike->getMagnetEffect()->setVisible(true);
    battle.setMagnet(true);
    // A second magnet starts the time over; what was left of the first isn't added.
    magnetTime = 0;
}

void BikeActionController::stopMagnet()
{
    bike->getMagnetEffect()->setVisible(false);
    battle.setMagnet(false);
}

void BikeActionController::updateBikeMagnet()
{
    if (!battle.getMagnet())
        return;
    // Counts itemSeconds, not the frame's time. The frame that reaches the limit switches the
    // magnet off and collects nothing.
    magnetTime += itemSeconds;
    if (magnetTime < behavior.getMagnetTime())
        actionLayer->collectSpheres();
    else
        stopMagnet();
}

void BikeActionController::startChangeSphere(Element element, float seconds)
{
    playEffect(assetToken, Sound::SphereChange);
    battle.setFixedSphereElement(element, saturatingInt(seconds));
    actionLayer->changeSpheresElement(element);
    bike->playItemGet();
}

void BikeActionController::startSkillWaitDown(const Component& component, int turns)
{
    bike->playItemGet();
    // Without a component, as for an item from the road, the battle applies its own reduction and
    // turns goes unused.
    if (component)
        battle.skillWaitDownBySkill(component, turns);
    else
        battle.skillWaitDownByItem();
}

void BikeActionController::startSoulGaugeUp(int points)
{
    bike->playItemGet();
    soulGaugeController->addCountByUnitSkill(points);
}

void BikeActionController::startFluctuateBuff(SkillComponentType item, float value)
{
    const auto* change = std::ranges::find(FLUCTUATIONS, item, &Fluctuation::item);
    // startItem sends every type without a case here, so one missing from the table ends without
    // effect or animation.
    if (change == std::end(FLUCTUATIONS))
        return;

    bike->playItemGet();
    // Walks a BikeBuffs object of its own, because removeBuffIfExpired may take entries out of the
    // battle's buffs during the loop.
    for (const auto& buff : BikeBuffs(battle.getBuffs())) {
        if (!canFluctuate(*buff) || buff->getBuffType() != change->buffType
            || buff->getExpireType() != change->periodType)
            continue;
        // For effects counted in actions the expiration includes the uses already made, so these
        // are set aside before the change and added back after it. With an expiration of 5 and 2
        // uses, 3 are left; a ratio of 0.5 leaves 1 and sets 3, while a value of 2 leaves 5 and
        // sets 7. Effects timed in seconds have nothing to set aside.
        const int used = change->periodType == SkillPeriodType::ACTION ? buff->getUseCount() : 0;
        const float left = buff->getExpiration() - used;
        buff->setupExpiration(saturatingInt(used + (change->isRatio ? std::trunc(left * value) : left + value)));
        // A shortened effect may have nothing left: a value of -3 in the example above brings the
        // expiration down to the 2 uses already made.
        battle.removeBuffIfExpired(buff);
    }
}

}
