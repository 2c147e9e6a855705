/*
 * Adds the points that have come back since their stamp and writes them to the player's data.
 * Stamina and raid cost share one routine, which reaches its row through a table of functions:
 * read the stored points, ask for the rate, work out the growth, then lock the row and write. The
 * callers get the rate back whether or not anything was written.
 */
#include "game/userdata/clock/letPointsComeBack.h"

#include "game/base/leadingNumber.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/StaminaUpdateController.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/regenerateStamina.h"
#include "game/userdata/raids/RaidCost.h"
#include "game/userdata/raids/RaidCostUpdateController.h"

namespace korvan {

namespace {

// What comes back, and the row of the player's data that holds it.
struct Points {
    const char* type;
    Stamina (*read)();
    void (*write)(Stamina now);
    // Gives the seconds per point between two times, and sets the flag when the rate isn't the
    // same throughout.
    long (*getRate)(long from, long to, bool& hasChanged);
};

constexpr Points STAMINA{
    .type = UserData::TYPE_INFO,
    .read =
        [] { return Stamina{ UserData::getInstance()->getStamina(), UserData::getInstance()->getStaminaUpdatedAt() }; },
    .write =
        [](Stamina now) {
            // The caller holds the row's lock across both setters, since points and stamp belong
            // together.
            UserData::getInstance()->setStamina(now.points);
            UserData::getInstance()->setStaminaUpdatedAt(now.updatedAt);
        },
    .getRate = StaminaUpdateController::getCurrentRecoveryRate,
};

constexpr Points RAID_COST{
    .type = UserData::TYPE_RAID_COST,
    .read =
        [] {
            const auto held = RaidCost::get();
            // The stamp is held as text here; without a raid cost both values are 0.
            return held ? Stamina{ held->getCost(), leadingNumber<long>(held->getUpdatedAt()) } : Stamina();
        },
    .write = [](Stamina now) { UserData::getInstance()->setRaidCost(static_cast<int>(now.points), now.updatedAt); },
    .getRate = RaidCostUpdateController::getCurrentRecoveryRate,
};

RecoveryRate letComeBack(const Points& points, long maximum)
{
    const long now = Time::now();
    const Stamina stored = points.read();
    const long elapsed = now - stored.updatedAt;
    RecoveryRate rate;
    rate.secondsPerPoint = points.getRate(stored.updatedAt, now, rate.hasChanged);
    // A clock at or before the stamp would give no gain or a negative one.
    if (rate.hasChanged || elapsed < 1)
        return rate;

    // Every write goes to the disk, so the stamp of full points moves only when one would have come.
    const Stamina grown = regenerateStamina(stored, maximum, rate.secondsPerPoint, now);
    // At 300 seconds per point, 700 seconds bring two points and move the stamp by 600, while 200
    // seconds write nothing. Points above the maximum don't grow, so their stamp stays too.
    // Without a rate no point falls due, but the jump to the maximum still shows as a difference
    // in points.
    const bool isPointDue = stored.points <= maximum && rate.secondsPerPoint >= 1 && elapsed >= rate.secondsPerPoint;
    if (!isPointDue && grown.points == stored.points)
        return rate;

    // An answer may have brought others meanwhile, on its own thread.
    const auto lock = UserData::getInstance()->lockType(points.type);
    // The growth was worked out before the lock, so it counts only if points and stamp are still
    // those it started from.
    if (points.read() == stored)
        points.write(grown);
    return rate;
}

}

RecoveryRate letStaminaComeBack()
{
    const auto level = UserData::getInstance()->getUserInfoLevelMaster();
    // The maximum depends on the player's level; without one nothing is written and the rate stays
    // 0.
    return level ? letComeBack(STAMINA, level->getMaxStamina()) : RecoveryRate();
}

RecoveryRate letRaidCostComeBack()
{
    return RaidCost::get() ? letComeBack(RAID_COST, RaidCost::MAX_COST) : RecoveryRate();
}

}
