#include "server/game/goods/Rank.h"

#include "game/userdata/clock/StaminaUpdateController.h"
#include "server/game/Schedules.h"
#include "server/game/goods/grow.h"

namespace server {

namespace {

constexpr char STAMINA[] = "current_stamina";
constexpr char UPDATED_AT[] = "stamina_updated_at";

Row getLevels(const Call& call)
{
    return call.tables.find("user_info_master", call.player.info().text("user_info_master_id"));
}

long getSecondsPerPoint(Tables& tables, std::time_t time)
{
    for (const Row& campaign : tables.all("stamina_recovery")) {
        if (isOnSchedule(tables, campaign, time))
            return campaign.integer("recovery_time");
    }
    return korvan::StaminaUpdateController::DEFAULT_RECOVERY_TIME;
}

}

Row getLimits(const Call& call)
{
    return getLevels(call).object("level_table." + std::to_string(call.player.info().integer("level")));
}

void regenerateStamina(const Call& call)
{
    const Row info = call.player.info();
    const int maximum = getLimits(call).integer("max_stamina");
    int points = info.integer(STAMINA);
    std::time_t countedTo = info.time(UPDATED_AT);
    long rate = getSecondsPerPoint(call.tables, countedTo);
    while (points < maximum && countedTo + rate <= call.now) {
        ++points;
        countedTo += rate;
        rate = getSecondsPerPoint(call.tables, countedTo);
    }

    // The client can't count across a change of rate.
    const bool startsAnew = points >= maximum || rate != getSecondsPerPoint(call.tables, call.now);
    info.set(STAMINA, points);
    info.setTime(UPDATED_AT, startsAnew ? call.now : countedTo);
}

int addExperience(Call& call, int experience)
{
    regenerateStamina(call);
    const Row info = call.player.info();
    const Row levels = getLevels(call);
    const Growth before{ info.integer("level"), info.integer("current_experience") };
    const Growth after = grow(levels, before, experience, levels.integer("max_level"));
    info.set("level", after.level);
    info.set("current_experience", after.experience);

    if (after.level > before.level) {
        info.set(STAMINA, std::max(info.integer(STAMINA), getLimits(call).integer("max_stamina")));
        info.setTime(UPDATED_AT, call.now);
    }
    call.send("user_info");
    return experience - after.leftOver;
}

}
