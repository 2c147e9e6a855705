/*
 * Turns collected spheres and items into changes of the chain count held in BikeState. A group's
 * last sphere leads from onGotSphere to increaseChainCount, which caps the gain and tells the
 * sound, the bike and the scene. Losses end in the counted decreaseChainCount, which stops at
 * zero. updateChainStatus hands the present chain to the course, so a change reaches the speed
 * range at its next call.
 */
#include "game/battle/ride/controller/Chain.h"

#include "game/base/callIfSet.h"
#include "game/base/saturatingInt.h"
#include "game/battle/ride/BikeRide.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/platform/sound/playEffect.h"

#include <algorithm>

namespace korvan {

// What the sphere gives the party is left to the scene's RideEvents.
void Chain::onGotSphere(const std::shared_ptr<BikeMapSphereGroupInstance>& group, float strength)
{
    const int left = group->getCurrentSphereCount();
    group->setCurrentSphereCount(left - 1);
    callIfSet(ride.events.onGotSphere, group->getElement(), strength);
    ride.soundController->playSphereSound(group->getElement(), float(left), float(group->getTotalSphereCount()));
    // left is the count before this pick-up, so 1 means the group is now empty. Fever groups add
    // nothing to the chain.
    if (left != 1 || group->getFever())
        return;

    const auto buff = ride.battle.getBuff(SkillComponentType::BUFF_CHAIN_UP_VALUE);
    increaseChainCount(false, true, buff ? saturatingInt(buff->getValue()) : 1);
}

void Chain::increaseChainCount(bool isForced, bool bySphere, int count)
{
    BikeState& battle = ride.battle;
    const bool isInFever = battle.getFever() || ride.motion.getState() == RideState::FeverFlight;
    if (battle.haveBuff(EnemySkillType::CHAIN_LOCK) || (isInFever && !isForced))
        return;

    const int before = battle.getChain();
    // With a limit of 100 and a chain of 98, a count of 5 gains 2; regeneration and listeners get
    // the 2.
    const int gained = std::min(count, battle.getMaxChainLimitCount() - before);
    battle.setChain(before + gained);
    battle.updateHpByRegenOnAbility(AbilityFunctionType::CHAIN_REGEN, gained);
    ride.soundController->playBankEffect(BikeSoundController::CHAINUP);
    ride.bike->runChainUpAction(before + gained);
    callIfSet(ride.events.onGotChain, bySphere, gained);
    logRide(BikeLogTag::CHAIN_UP, isForced, bySphere, before, before + gained);
}

void Chain::decreaseChainCount()
{
    const int chain = ride.battle.getChain();
    // An odd chain loses the larger half: 7 loses 4 and keeps 3.
    if (ride.battle.getChainGuardCount() < 1)
        return decreaseChainCount(chain - chain / 2);
    ride.battle.useChainGuard();
    playEffect(ride.token, Resources::Sound::SkillBlock);
}

void Chain::decreaseChainCount(int count)
{
    const int before = ride.battle.getChain();
    ride.battle.setChain(std::max(before - count, 0));
    logRide(BikeLogTag::CHAIN_DOWN, before, ride.battle.getChain());
}

void Chain::startChainUp(int count)
{
    ride.bike->playItemGet();
    increaseChainCount(true, false, count);
}

void Chain::startChainDown(int count)
{
    ride.bike->playItemGet();
    // Goes by the counted overload, so a chain guard is neither asked nor spent.
    decreaseChainCount(count);
}

void Chain::updateChainStatus()
{
    int chain = ride.battle.getChain();
    for (const auto& buff : ride.battle.getBuffs()) {
        // The buff lengthens just this local copy: the course speeds up while the stored chain
        // stays as it was.
        if (buff->is(SkillComponentType::BUFF_CHAIN_UP_ATTACK_AND_BIKE_SPEED) && !buff->isExpired())
            chain = saturatingInt(chain + buff->getValue());
    }
    ride.course.updateSpeedRangeByChain(chain);
}

}
