/*
 * Keeps the chain count and runs a fever from its request to its end. An item or a reached chain
 * mark makes one due, and updateStartFeverMode turns that into a fever flight once the bike is
 * free. updateFeverFlight carries the bike until it is on the fever tile, where the fever itself
 * begins; updateFinishFeverMode ends it when the tile is gone. The chain, the used mark and the
 * fever flag live in battle, while requests that still wait are flags of the controller.
 */
#include "game/battle/ride/BikeActionController.h"

#include "game/base/callIfSet.h"
#include "game/base/saturatingInt.h"
#include "game/battle/ride/BikeMapSequence.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/BikeTrapLayer.h"
#include "game/master/stages/StagePool.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/platform/sound/playEffect.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"

namespace korvan {

namespace {

constexpr int CHAIN_PER_FEVER = 10;

// Turns a chain mark into a zero-based index: 30 gives 2 as long as StagePool::LEVELS is at least
// 3, and higher marks stop at the last level. A mark below 10 would give -1.
int feverRangeOf(int threshold)
{
    return std::min(threshold / CHAIN_PER_FEVER, StagePool::LEVELS) - 1;
}

}

void BikeActionController::increaseChainCount(bool isForced, bool bySphere, int count)
{
    // The flight towards the fever tile counts as fever already, although battle's flag is set on
    // arrival.
    const bool isInFever = battle.getFever() || getRideState() == RideState::FeverFlight;
    if (battle.haveBuff(EnemySkillType::CHAIN_LOCK) || (isInFever && !isForced))
        return;

    const int before = battle.getChain();
    // The gain is cut to the room below the limit: at 47 of 50, a count of 10 gains 3. At the
    // limit it is 0, yet the sound, the action and the callback still run.
    const int gained = std::min(count, battle.getMaxChainLimitCount() - before);
    battle.setChain(before + gained);
    battle.updateHpByRegenOnAbility(AbilityFunctionType::CHAIN_REGEN, gained);
    soundController->playBankEffect(BikeSoundController::CHAINUP);
    bike->runChainUpAction(before + gained);
    callIfSet(callbacks.onGotChain, bySphere, gained);
    logRide(BikeLogTag::CHAIN_UP, isForced, bySphere, before, before + gained);
}

void BikeActionController::decreaseChainCount()
{
    // A guard is spent in place of the whole loss. Without one, a chain of 9 loses 5 and keeps 4.
    if (battle.getChainGuardCount() < 1)
        return decreaseChainCount(battle.getChain() - battle.getChain() / 2);
    battle.useChainGuard();
    playEffect(assetToken, Resources::Sound::SkillBlock);
}

void BikeActionController::decreaseChainCount(int count)
{
    const int before = battle.getChain();
    battle.setChain(std::max(before - count, 0));
    logRide(BikeLogTag::CHAIN_DOWN, before, battle.getChain());
}

void BikeActionController::startChainUp(int count)
{
    bike->playItemGet();
    increaseChainCount(true, false, count);
}

void BikeActionController::startChainDown(int count)
{
    bike->playItemGet();
    decreaseChainCount(count);
}

void BikeActionController::updateChainStatus()
{
    int chain = battle.getChain();
    for (const auto& buff : battle.getBuffs()) {
        if (buff->is(SkillComponentType::BUFF_CHAIN_UP_ATTACK_AND_BIKE_SPEED) && !buff->isExpired())
            chain = saturatingInt(chain + buff->getValue());
    }
    mapSequence->updateSpeedRangeByChain(chain);
}

// The lowest threshold that the chain has reached and that hasn't had its fever.
std::optional<int> BikeActionController::shouldStartFeverByChain() const
{
    return battle.findFever(battle.getUsedFeverThreshold(), battle.getChain());
}

// True while a request waits, even if updateStartFeverMode can't serve it yet.
bool BikeActionController::isFeverDue() const
{
    return feverItemRequested || raidFeverItemRequested || shouldStartFeverByChain();
}

void BikeActionController::startFever(SkillComponentType item)
{
    // A raid item is just noted, without the sound and the bike's action. Both requests are flags,
    // not counters, so using the same item twice before a fever starts still brings one.
    if (item == SkillComponentType::ITEM_RAID_BOOST_TIME_FEVER) {
        raidFeverItemRequested = true;
        return;
    }
    playEffect(assetToken, Resources::Sound::Fever);
    bike->playItemGet();
    feverItemRequested = true;
}

void BikeActionController::startRestoreFever()
{
    bike->playItemGet();
    // Lets marks above the present chain be earned again after a loss. With a used mark of 50 and
    // a chain of 37, the used mark drops to 30.
    if (battle.getUsedFeverThreshold() > battle.getChain())
        battle.setUsedFeverThreshold(battle.getChain() / CHAIN_PER_FEVER * CHAIN_PER_FEVER);
}

void BikeActionController::updateStartFeverMode()
{
    // A flight or a knock-back that has begun in this very frame keeps the bike.
    if (isFlight(getRideState()) || isBeingKnockedBack())
        return;
    // The current enemy is dereferenced last, after isInBattle has confirmed that one is alive;
    // keep that order.
    if (battle.getFever() || mapSequence->feverTileExists() || !isInBattle() || !battle.getRecordingTime()
        || battle.getCurrentEnemy()->getIsCurrentSkillImmediate())
        return;

    int threshold = 0;
    // An ordinary item goes before a raid item. The exchange clears just the flag that is served,
    // so with both set the raid item waits for a later fever.
    const bool isRaidBoost = !feverItemRequested && raidFeverItemRequested;
    if (std::exchange(isRaidBoost ? raidFeverItemRequested : feverItemRequested, false)) {
        feverRangeIndex = battle.getFeverSkillRange();
    } else {
        const auto reached = shouldStartFeverByChain();
        // The used mark never goes down here. When a mark is reached it becomes the used one, so a
        // chain that jumped over two marks gets the second fever later. When none is reached, the
        // mark follows the chain: used 30 and chain 34 give 34.
        battle.setUsedFeverThreshold(std::max(battle.getUsedFeverThreshold(), reached.value_or(battle.getChain())));
        if (!reached)
            return;
        threshold = *reached;
        feverRangeIndex = feverRangeOf(threshold);
    }

    startFeverFlight();
    actionLayer->getTrapLayer()->disableTrapInterpolationUntilEnabledAgain();
    // In another map state the tile can't be laid yet; updateFeverFlight tries again on its later
    // calls.
    if (mapSequence->getState() == BikeMapState::Stage)
        mapSequence->insertFeverTile(feverRangeIndex);
    callIfSet(callbacks.onFeverStarted, threshold, false, isRaidBoost);
}

void BikeActionController::startFeverFlight()
{
    playEffect(assetToken, Resources::Sound::Fever);
    BattleVoiceEngine::getInstance()->play(assetToken, BattleVoiceEngine::FEVER);
    motion.setState(RideState::FeverFlight);
}

void BikeActionController::updateFeverFlight(float dt)
{
    // Scaled time makes the road pass faster during the flight. Rising from underground keeps to
    // the real dt.
    const float flown = dt * behavior.getFlightSpeedMagnificationRate();
    actionLayer->collectSpheres();
    updateSpeed(flown);
    motion.updateFloatingUpFromUnderground(dt);
    bike->runFlightAction();

    if (!mapSequence->feverTileExists()) {
        if (mapSequence->getState() == BikeMapState::Stage)
            mapSequence->insertFeverTile(feverRangeIndex);
    } else if (mapSequence->bikeOnFeverTile(motion.position.x)) {
        // The fever begins on arrival, not at take-off. Trap interpolation, off since the start of
        // the flight, comes back here.
        battle.setFever(true);
        logRide(BikeLogTag::FEVER_START, "");
        actionLayer->getTrapLayer()->enableTrapInterpolation();
        onFlightCompleted();
    }
    updateMap(flown);
}

void BikeActionController::updateFinishFeverMode()
{
    if (!battle.getFever() || mapSequence->feverTileExists())
        return;
    // Listeners are told first, so they still find battle in fever.
    callIfSet(callbacks.onFeverFinished);
    battle.setFever(false);
    logRide(BikeLogTag::FEVER_END, "");
}

void BikeActionController::updateRemainingFeverTime()
{
    if (!battle.getFever() || battle.getFlying() || !mapSequence->feverTileExists())
        return battle.setAddRemainingFeverTime(0);
    // Remaining length over present speed: 300 left at a speed of 150 gives 2. Past the end the
    // result is held at 0.
    const float left = mapSequence->getFeverPartsMasterLength() - mapSequence->getCurrentPosition();
    battle.setAddRemainingFeverTime(std::max(left / mapSequence->getSpeedFromMap(road::BIKE_X, behavior), 0.f));
}

}
