/*
 * Exposes the limit on a quest's runs: a count, the schedules it belongs to, and whether starts or
 * clears are counted.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/quests_rows.h"

namespace korvan {

// How many starts or clears of a quest its schedules allow.
class QuestLimitMaster : public PackedRow<QuestLimitMaster, rows::QuestLimit> {
public:
    enum class LimitTypeEnum { NONE, CLEAR, START };

    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getLimitType() const { return row.limit_type(); }
    int getCount() const { return row.count(); }
    std::vector<std::string> getScheduleIds() const { return row.schedule_ids(); }

    LimitTypeEnum getLimitTypeEnum() const
    {
        // The match is exact and respects case: "clear" gives CLEAR, but "Clear" falls through to
        // NONE, like an empty or unlisted word.
        if (getLimitType() == "clear")
            return LimitTypeEnum::CLEAR;
        return getLimitType() == "start" ? LimitTypeEnum::START : LimitTypeEnum::NONE;
    }
};

}
