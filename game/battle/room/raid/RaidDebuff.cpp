/*
 * Works out from the skill tables whether a stored debuff still runs and for how long, and makes a
 * battle buff of it. All three methods go through findPeriod, whose empty result means that the
 * tables lack the component or level, as distinct from a period of 0.
 */
#include "game/battle/room/raid/RaidDebuff.h"

#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

namespace {

std::optional<int> findPeriod(const std::shared_ptr<SkillComponentMaster>& component, int level)
{
    const auto growth = component ? component->getSkillPowerGrowthMaster() : nullptr;
    const auto* row = growth ? growth->findLevel(level) : nullptr;
    return row ? std::optional(row->getPeriod()) : std::nullopt;
}

}

std::shared_ptr<BikeBuff> RaidDebuff::createBuff() const
{
    const auto component = SkillComponentMaster::get(skillComponentId);
    if (!findPeriod(component, skillLevel))
        return nullptr;

    auto buff = BikeBuff::createBikeBuffByRaid(component, skillLevel, false);
    buff->setDebuffStartTime(startTime);
    return buff;
}

bool RaidDebuff::isRunning() const
{
    const auto component = SkillComponentMaster::get(skillComponentId);
    return findPeriod(component, skillLevel)
        && (component->getPeriodType() == SkillPeriodType::FOREVER || getSecondsLeft() > 0);
}

int RaidDebuff::getSecondsLeft() const
{
    using Limits = std::numeric_limits<int>;
    const int64_t period = findPeriod(SkillComponentMaster::get(skillComponentId), skillLevel).value_or(0);
    // Started at 1000 with a period of 30, it has 20 seconds left at 1010. The sum is done in 64
    // bits and clamped, so extreme start times can't wrap around.
    const int64_t left = period + startTime - Time::now();
    return static_cast<int>(std::clamp<int64_t>(left, Limits::min(), Limits::max()));
}

}
