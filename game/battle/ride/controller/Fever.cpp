/*
 * Takes a fever from request to finish. Items set a flag and the chain is compared with its marks;
 * updateStartFeverMode picks one cause, starts the flight and asks the course for a fever tile.
 * While the bike flies, updateFeverFlight drives speed and map through Travel, and on the tile it
 * sets battle's fever flag and lets Flight complete. updateFinishFeverMode clears that flag once
 * the tile has gone.
 */
#include "game/battle/ride/controller/Fever.h"

#include "game/base/callIfSet.h"
#include "game/battle/ride/BikeRide.h"
#include "game/battle/ride/controller/Flight.h"
#include "game/battle/ride/controller/Knockback.h"
#include "game/battle/ride/controller/Travel.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/BikeTrapLayer.h"
#include "game/master/stages/StagePool.h"
#include "game/platform/sound/playEffect.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr int CHAIN_PER_FEVER = 10;

// Marks count from 10: 10 gives index 0 and 20 gives 1, up to LEVELS - 1.
int feverRangeOf(int threshold)
{
    return std::min(threshold / CHAIN_PER_FEVER, StagePool::LEVELS) - 1;
}

}

void Fever::startFever(SkillComponentType item)
{
    // The raid request makes no sound here; startFeverFlight plays one when the fever really
    // starts.
    if (item == SkillComponentType::ITEM_RAID_BOOST_TIME_FEVER) {
        raidFeverItemRequested = true;
        return;
    }
    playEffect(ride.token, Resources::Sound::Fever);
    ride.bike->playItemGet();
    feverItemRequested = true;
}

void Fever::startRestoreFever()
{
    BikeState& battle = ride.battle;
    ride.bike->playItemGet();
    // Rounds down to a full ten: with 40 used and a chain of 26, the used mark becomes 20. A used
    // mark at or below the chain is left alone.
    if (battle.getUsedFeverThreshold() > battle.getChain())
        battle.setUsedFeverThreshold(battle.getChain() / CHAIN_PER_FEVER * CHAIN_PER_FEVER);
}

// The lowest threshold that the chain has reached and that hasn't had its fever.
std::optional<int> Fever::shouldStartFeverByChain() const
{
    return ride.battle.findFever(ride.battle.getUsedFeverThreshold(), ride.battle.getChain());
}

void Fever::updateStartFeverMode()
{
    BikeState& battle = ride.battle;
    // A flight or a knock-back that has begun in this very frame keeps the bike.
    if (isFlight(ride.motion.getState()) || knockback.isBeingKnockedBack())
        return;
    // A request isn't lost when one of these holds: its flag is cleared further down, so it waits
    // for a frame that lets it through.
    if (battle.getFever() || ride.course.feverTileExists() || !ride.isInBattle() || !battle.getRecordingTime()
        || battle.getCurrentEnemy()->getIsCurrentSkillImmediate())
        return;

    int threshold = 0;
    // False when no item waits at all; the exchange then finds its flag unset and the chain is
    // asked.
    const bool isRaidBoost = !feverItemRequested && raidFeverItemRequested;
    if (std::exchange(isRaidBoost ? raidFeverItemRequested : feverItemRequested, false)) {
        feverRangeIndex = battle.getFeverSkillRange();
    } else {
        const auto reached = shouldStartFeverByChain();
        // Without a reached mark the used mark still rises to the chain, so losing and regaining
        // the same links earns nothing. From 12 used, a chain of 17 sets 17.
        battle.setUsedFeverThreshold(std::max(battle.getUsedFeverThreshold(), reached.value_or(battle.getChain())));
        if (!reached)
            return;
        threshold = *reached;
        feverRangeIndex = feverRangeOf(threshold);
    }

    startFeverFlight();
    ride.actionLayer->getTrapLayer()->disableTrapInterpolationUntilEnabledAgain();
    // The index is kept in a member because the course may not be ready for the tile until a later
    // frame of the flight.
    if (ride.course.getState() == BikeMapState::Stage)
        ride.course.insertFeverTile(feverRangeIndex);
    // An item's fever reports threshold 0; a chain's reports the mark that it used up.
    callIfSet(ride.events.onFeverStarted, threshold, false, isRaidBoost);
}

void Fever::resume()
{
    startFeverFlight();
    // Lays no tile itself: if the course has none, updateFeverFlight inserts one. The second
    // argument tells a resumed fever from a new one.
    callIfSet(ride.events.onFeverStarted, 0, true, false);
}

void Fever::startFeverFlight()
{
    playEffect(ride.token, Resources::Sound::Fever);
    BattleVoiceEngine::getInstance()->play(ride.token, BattleVoiceEngine::FEVER);
    ride.motion.setState(RideState::FeverFlight);
}

void Fever::updateFeverFlight(float dt)
{
    // Speed and map advance by this scaled time, so a dt of 0.1 at a rate of 3 moves them by 0.3.
    const float flown = dt * ride.behavior.getFlightSpeedMagnificationRate();
    ride.actionLayer->collectSpheres();
    travel.updateSpeed(flown);
    ride.motion.updateFloatingUpFromUnderground(dt);
    ride.bike->runFlightAction();

    if (!ride.course.feverTileExists()) {
        if (ride.course.getState() == BikeMapState::Stage)
            ride.course.insertFeverTile(feverRangeIndex);
    } else if (ride.course.bikeOnFeverTile(ride.motion.position.x)) {
        // From this call on, a missing fever tile means the end of the fever, not a tile still to
        // be laid.
        ride.battle.setFever(true);
        logRide(BikeLogTag::FEVER_START, "");
        ride.actionLayer->getTrapLayer()->enableTrapInterpolation();
        flight.onFlightCompleted();
    }
    travel.updateMap(flown);
}

void Fever::updateFinishFeverMode()
{
    if (!ride.battle.getFever() || ride.course.feverTileExists())
        return;
    // The callback comes before the flag falls, so its listeners run while the fever still counts
    // as on.
    callIfSet(ride.events.onFeverFinished);
    ride.battle.setFever(false);
    logRide(BikeLogTag::FEVER_END, "");
}

void Fever::updateRemainingFeverTime()
{
    // The estimate holds just for riding on the tile; in the air or outside a fever it is reset to
    // 0.
    if (!ride.battle.getFever() || ride.battle.getFlying() || !ride.course.feverTileExists())
        return ride.battle.setAddRemainingFeverTime(0);
    const float left = ride.course.getFeverPartsMasterLength() - ride.course.getCurrentPosition();
    const auto speed = static_cast<float>(ride.course.getSpeedFromMap(road::BIKE_X, ride.behavior));
    ride.battle.setAddRemainingFeverTime(std::max(left / speed, 0.f));
}

}
