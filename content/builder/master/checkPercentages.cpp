/*
 * Compares each share in the listed fields with what its table writes for one percent, and stops
 * at the first that lies between 0 and that.
 */
#include "content/builder/master/checkPercentages.h"

#include "game/master/row/JsonFields.h"

#include <fmt/format.h>

namespace content {

namespace {

// Which fields hold a share, and what they write for one percent.
constexpr struct {
    const char* table;
    const char* field;
    int percent;
    const char* key = ""; // only for rows that have this word there
    const char* word = "";
} SHARES[] = {
    { "bike_parts_skill", "value", 1, "type", "buff_damage_cut" },
    { "bike_parts_skill_condition", "value", 1, "value_type", "rate" },
    { "leader_skill_condition", "value", 1, "value_type", "rate" },
    { "skill_condition", "value", 1, "value_type", "rate" },
    { "optical_camouflage", "avoidance_rate", 100 },
};

}

void checkPercentages(const MasterSources& sources)
{
    for (const auto& share : SHARES) {
        for (const auto& [id, row] : sources.getTable(share.table)) {
            const korvan::JsonFields fields(row.value);
            const double value = fields.number(share.field);
            // An avoidance_rate of 50 fails, as its table writes 100 for one percent, while 100
            // passes. Where percent is 1, a value of 0.3 fails. Exactly 0 is a share of nothing
            // and passes, as do negative values.
            if (fields.text(share.key) == share.word && value > 0 && value < share.percent)
                row.fail(fmt::format("\"{}\" takes {} for one percent", share.field, share.percent), share.field);
        }
    }
}

}
