/*
 * Starts the effects of items, whether the bike touches them on the road or a unit's skill brings
 * them. Road items go through checkItemCollisions and takeItem, which also counts some of them in
 * the battle state. Skill items go through startItem, which starts them or puts them into the
 * battle state's queue. executeQueuedItemSkills has to be called again and again, as it is what
 * brings waiting items back to startItem. Both ways end in the same controllers for flight, fever,
 * magnet, invincibility and chain.
 */
#include "game/battle/ride/controller/RideItems.h"

#include "game/base/callIfSet.h"
#include "game/base/saturatingInt.h"
#include "game/battle/ride/BikeRide.h"
#include "game/battle/ride/controller/Chain.h"
#include "game/battle/ride/controller/Fever.h"
#include "game/battle/ride/controller/Flight.h"
#include "game/battle/ride/controller/Invincibility.h"
#include "game/battle/ride/controller/Knockback.h"
#include "game/battle/ride/controller/Magnets.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/platform/sound/playEffect.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"

#include <algorithm>
#include <cmath>

namespace korvan {

namespace {

using enum SkillComponentType;
using Item = ItemMaster::BikeMapItemType;
using Sound = Resources::Sound;

constexpr float SPHERE_CHANGE_SECONDS = 7;

// Indexed by the item's number, so the labels have to stand in the order of the enum, and a new
// kind of item needs an entry here before it can be logged.
constexpr std::string_view ITEM_LABELS[] = { "", "FLIGHT_NORMAL", "FLIGHT_MINI", "MAGNET", "INVINCIBLE", "TREASURE_BOX",
    "FEVER", "SKILL_WAIT_DOWN", "SPHERE_CHANGE_FIRE", "SPHERE_CHANGE_WATER", "SPHERE_CHANGE_FOREST",
    "SPHERE_CHANGE_LIGHT", "SPHERE_CHANGE_DARK", "SPHERE_CHANGE_RAINBOW" };

Element elementOf(Item sphereChange)
{
    // Counts from the first sphere change: SPHERE_CHANGE_FIRE gives element 0, the next one 1.
    // This holds only while both enums list the elements in the same order. Rainbow is named
    // outright and so doesn't depend on it.
    return sphereChange == Item::SPHERE_CHANGE_RAINBOW ? Element::RAINBOW
                                                       : Element(int(sphereChange) - int(Item::SPHERE_CHANGE_FIRE));
}

// An item that lengthens or shortens the party's effects of one kind.
struct Fluctuation {
    SkillComponentType item;
    BuffType buffType;
    SkillPeriodType periodType;
    // True when the item's value is a factor for what is left, false when it is added to it.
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

// Effects whose length an item must leave alone, whatever their buff type and period type are.
bool canFluctuate(const BikeBuff& buff)
{
    return !SkillUtil::isExceptionBuffType(buff.getUnitSkillComponentType()) && !buff.getIsGenerateAfBuff()
        && !buff.is(EnemySkillType::DEATH_TIMER) && !buff.is(EnemySkillType::CHAIN_LOCK)
        && !buff.is(EnemySkillType::SKILL_LOCK);
}

}

RideItems::RideItems(BikeRide& ride, Knockback& knockback, Invincibility& invincibility, Chain& chain, Magnets& magnets,
    Flight& flight, Fever& fever)
    : ride(ride)
    , knockback(knockback)
    , invincibility(invincibility)
    , chain(chain)
    , magnets(magnets)
    , flight(flight)
    , fever(fever)
{
}

void RideItems::checkItemCollisions()
{
    const Item item = ride.actionLayer->checkItemCollisions(ride.behavior);
    if (item == Item::EMPTY)
        return;

    // Fever is the one road item that can be put off. It joins the same queue as the skills'
    // items, with value 0, since starting a fever needs only the type. The early return leaves out
    // the voice and the log entry.
    if (item == Item::FEVER && !isItemSkillExecutable(ITEM_FEVER)) {
        ride.battle.enqueueItemSkill(ITEM_FEVER, 0, SkillComponentMaster::create(ITEM_FEVER));
        playEffect(ride.token, Sound::Fever);
        return ride.bike->playItemGet();
    }
    ride.playBattleVoice(BattleVoiceEngine::ITEM_GET);
    takeItem(item);
    logRide(BikeLogTag::ITEM_TAKEN, ITEM_LABELS[size_t(item)]);
}

void RideItems::takeItem(Item item)
{
    BikeState& battle = ride.battle;
    switch (item) {
    case Item::FLIGHT: battle.setItemFlightCount(battle.getItemFlightCount() + 1); return flight.startFlight();
    case Item::MINI_FLIGHT:
        battle.setItemFlightMiniCount(battle.getItemFlightMiniCount() + 1);
        return flight.startFlightMini();
    case Item::MAGNET: battle.setItemMagnetCount(battle.getItemMagnetCount() + 1); return magnets.startMagnet();
    case Item::INVINCIBLE:
        // The negated flag counts as 1 or 0, so an item taken during eternal invincibility isn't
        // counted, though startInvincible is still called.
        battle.setItemInvincibleCount(battle.getItemInvincibleCount() + !battle.getEternalInvincible());
        return invincibility.startInvincible(false, false);
    case Item::RANDOM:
        playEffect(ride.token, Sound::Bagget);
        callIfSet(ride.events.onGotTreasure);
        return ride.bike->playItemGet();
    case Item::FEVER: return fever.startFever(ITEM_FEVER);
    case Item::SKILL_WAIT_DOWN: return startSkillWaitDown(nullptr, 1);
    // Whatever has no case above is taken for a sphere change, so a new kind of item must get its
    // own case, or elementOf would work out a wrong element from its number.
    default: return startChangeSphere(elementOf(item), SPHERE_CHANGE_SECONDS);
    }
}

// Tells whether an item may start at this moment. startItem and the queue both rely on it, so an
// item that the queue lets go isn't sent straight back. Nothing starts while the bike is
// recovering; fever and flight also need the knockback to be over and must not start on top of
// themselves.
bool RideItems::isItemSkillExecutable(SkillComponentType type) const
{
    const RideState state = ride.motion.getState();
    if (isRecovering(state))
        return false;
    if (type == ITEM_FEVER || type == ITEM_RAID_BOOST_TIME_FEVER)
        return state != RideState::FeverFlight && !ride.battle.getFever() && !fever.isItemWaiting()
            && knockback.isOver();
    if (type == ITEM_FLIGHT || type == ITEM_FLIGHT_MINI)
        return !isFlight(state) && knockback.isOver();
    return true;
}

void RideItems::startItem(const Component& component, float value)
{
    const SkillComponentType type = component->getType();
    // Queued with its value and component, so that it can later start just as it would have now.
    if (!isItemSkillExecutable(type))
        return ride.battle.enqueueItemSkill(type, value, component);

    switch (type) {
    case ITEM_MAGNET: return magnets.startMagnet();
    case ITEM_FLIGHT: return flight.startFlight();
    case ITEM_FLIGHT_MINI: return flight.startFlightMini();
    case ITEM_INVINCIBLE: return invincibility.startInvincible(false, false);
    case ITEM_INVINCIBLE2: return invincibility.startInvincible(true, false);
    case ITEM_FEVER:
    case ITEM_RAID_BOOST_TIME_FEVER: return fever.startFever(type);
    case ITEM_RESTORE_FEVER: return fever.startRestoreFever();
    case ITEM_CHAIN_UP: return chain.startChainUp(saturatingInt(value));
    case ITEM_CHAIN_DOWN: return chain.startChainDown(saturatingInt(value));
    // The value is the share of the chain to take off, rounded up: a chain of 25 and a value of
    // 0.5 give 12.5, so 13 are lost. Any positive share of a running chain thus costs at least
    // one.
    case ITEM_CHAIN_DOWN_RATIO: return chain.startChainDown(saturatingInt(std::ceil(ride.battle.getChain() * value)));
    case ITEM_SKILL_WAIT_DOWN_ALL:
    case ITEM_SKILL_WAIT_DOWN_LEADER:
    case ITEM_SKILL_WAIT_DOWN_SUPPORTER:
    case ITEM_SKILL_WAIT_DOWN_MEMBER: return startSkillWaitDown(component, saturatingInt(value));
    case ITEM_SOUL_GAUGE_UP: return startSoulGaugeUp(saturatingInt(value));
    default: return startFluctuateBuff(type, value);
    }
}

// Goes through the whole queue, so an item that still has to wait doesn't hold up those behind it.
// Those that start do so in the order in which they were queued.
void RideItems::executeQueuedItemSkills()
{
    const auto& queue = ride.battle.getItemSkillQueue();
    for (size_t position = 0; position < queue.size();) {
        if (!isItemSkillExecutable(queue[position].skillType)) {
            ++position;
            continue;
        }
        // Taking an entry out moves the next one to this position, so the position stays as it is.
        // The entry is taken out before it starts, as starting one may change what the following
        // ones are allowed to do.
        const auto [type, value, component] = ride.battle.dequeueItemSkill(position);
        // startItem goes by the component's type, so a missing component, or one of another type
        // than the entry, is replaced by a new one of the queued type.
        startItem(component && component->getType() == type ? component : SkillComponentMaster::create(type), value);
    }
}

void RideItems::startChangeSphere(Element element, float seconds)
{
    playEffect(ride.token, Sound::SphereChange);
    ride.battle.setFixedSphereElement(element, saturatingInt(seconds));
    ride.actionLayer->changeSpheresElement(element);
    ride.bike->playItemGet();
}

void RideItems::startSkillWaitDown(const Component& component, int turns)
{
    ride.bike->playItemGet();
    // The road's item has no component, and its number of turns isn't used. A skill's item hands
    // both on.
    if (component)
        ride.battle.skillWaitDownBySkill(component, turns);
    else
        ride.battle.skillWaitDownByItem();
}

void RideItems::startSoulGaugeUp(int points)
{
    ride.bike->playItemGet();
    ride.soulGaugeController->addCountByUnitSkill(points);
}

void RideItems::startFluctuateBuff(SkillComponentType item, float value)
{
    const auto* change = std::ranges::find(FLUCTUATIONS, item, &Fluctuation::item);
    // startItem sends every type that it has no case for to this method, so one that isn't in the
    // table ends here without effect.
    if (change == std::end(FLUCTUATIONS))
        return;

    ride.bike->playItemGet();
    // Walks over a copy of the list, since removeBuffIfExpired may take buffs out of the battle
    // state's own list during the loop.
    for (const auto& buff : BikeBuffs(ride.battle.getBuffs())) {
        if (!canFluctuate(*buff) || buff->getBuffType() != change->buffType
            || buff->getExpireType() != change->periodType)
            continue;
        const int used = change->periodType == SkillPeriodType::ACTION ? buff->getUseCount() : 0;
        const float left = buff->getExpiration() - used;
        // Only what is left is changed, and the uses already made are added again. With an
        // expiration of 5 actions and 2 used, 3 are left: a ratio of 1.5 gives 4.5, cut to 4, so
        // the new expiration is 6; an added value of 2 gives 7. For effects that run in seconds,
        // used is 0, so the ratio applies to the whole expiration.
        buff->setupExpiration(saturatingInt(used + (change->isRatio ? std::trunc(left * value) : left + value)));
        ride.battle.removeBuffIfExpired(buff);
    }
}

}
