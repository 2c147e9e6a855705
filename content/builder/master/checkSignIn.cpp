/*
 * Checks the type of every reward in each month, those of single days as well as those for the
 * whole month, and stops at the first outside the known range.
 */
#include "content/builder/master/checkSignIn.h"

#include "game/master/bonuses/DailySignBonusMaster.h"

#include <fmt/format.h>

namespace content {

namespace {

using korvan::DailySignBonusMaster;

void checkReward(const SourceRow& month, std::string_view key, const korvan::JsonFields& reward)
{
    const int type = reward.integer("type");
    // Relies on UNIT being the lowest and SWEEP_TICKET the highest type. A new type beyond them is
    // refused until this range includes it.
    if (type < DailySignBonusMaster::UNIT || type > DailySignBonusMaster::SWEEP_TICKET)
        month.fail(fmt::format("a reward needs a \"type\" from {} to {}", int(DailySignBonusMaster::UNIT),
                       int(DailySignBonusMaster::SWEEP_TICKET)),
            key);
}

}

void checkSignIn(const MasterSources& sources)
{
    for (const auto& [id, month] : sources.getTable("daily_sign_bonus")) {
        const korvan::JsonFields fields(month.value);
        // The day is the key of its reward, so the fault can name it.
        for (const auto& [day, reward] : fields.members("bonus_list"))
            checkReward(month, day, reward);
        for (const auto& reward : fields.objects("month_bonus_list"))
            checkReward(month, "month_bonus_list", reward);
    }
}

}
