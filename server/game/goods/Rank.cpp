/*
 * Keeps the player's level, experience and stamina, with limits from the level table that the
 * player's row names. Stamina is stored as points and a time, and brought up to date when it is
 * needed.
 */
#include "server/game/goods/Rank.h"

#include "game/userdata/clock/StaminaUpdateController.h"
#include "server/game/goods/grow.h"
#include "server/game/goods/regrow.h"

namespace server {

namespace {

constexpr char STAMINA[] = "current_stamina";
constexpr char UPDATED_AT[] = "stamina_updated_at";

Row getLevels(const Call& call)
{
    return call.tables.find("user_info_master", call.player.info().text("user_info_master_id"));
}

}

Row getLimits(const Call& call)
{
    return getLevels(call).object("level_table." + std::to_string(call.player.info().integer("level")));
}

void regenerateStamina(const Call& call)
{
    const Row info = call.player.info();
    const Regrowth now = regrow(call.tables, "stamina_recovery", korvan::StaminaUpdateController::DEFAULT_RECOVERY_TIME,
        { info.integer(STAMINA), info.time(UPDATED_AT) }, getLimits(call).integer("max_stamina"), call.now);
    info.set(STAMINA, now.points);
    // Stores the time that belongs to these points, as regrow has counted it, rather than now.
    info.setTime(UPDATED_AT, now.countedTo);
}

int addExperience(Call& call, int experience)
{
    // Must precede the new level, so that the time gone by is counted under the old maximum.
    regenerateStamina(call);
    const Row info = call.player.info();
    const Row levels = getLevels(call);
    const Growth before{ info.integer("level"), info.integer("current_experience") };
    const Growth after = grow(levels, before, experience, levels.integer("max_level"));
    info.set("level", after.level);
    info.set("current_experience", after.experience);

    if (after.level > before.level) {
        // getLimits reads the level just set. With a new maximum of 120, 40 points become 120, but
        // 130 stay.
        info.set(STAMINA, std::max(info.integer(STAMINA), getLimits(call).integer("max_stamina")));
        info.setTime(UPDATED_AT, call.now);
    }
    call.send("user_info");
    return experience - after.leftOver;
}

}
