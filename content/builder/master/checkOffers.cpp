/*
 * Looks up every schedule of the products and sale icons, and stops at the first whose period
 * leaves no pause before the next interval.
 */
#include "content/builder/master/checkOffers.h"

#include "game/master/row/JsonFields.h"

namespace content {

using korvan::JsonFields;

void checkOffers(const MasterSources& sources)
{
    const SourceTable& schedules = sources.getTable("schedule");
    for (const char* type : { "product", "bike_shop_product", "home_sale_icon" }) {
        for (const auto& [id, offer] : sources.getTable(type)) {
            for (const std::string& scheduleId : JsonFields(offer.value).texts("schedule_ids")) {
                const JsonFields schedule(schedules.at(scheduleId).value);
                // With an interval of 7, a period of 6 passes and one of 7 fails. An interval of 0
                // is left alone.
                if (schedule.integer("interval") > 0 && schedule.integer("period") >= schedule.integer("interval"))
                    offer.fail("the period of its schedule fills the interval, so the offer never ends", scheduleId);
            }
        }
    }
}

}
