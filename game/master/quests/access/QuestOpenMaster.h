#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/quests_rows.h"

namespace korvan {

// How often a locked quest or section may be opened, and at what price in keys or paid currency.
class QuestOpenMaster : public PackedRow<QuestOpenMaster, rows::QuestOpen> {
public:
    using PackedRow::PackedRow;

    std::string getID() const { return row.id(); }
    int getDailyLimit() const { return row.daily_limit(); }
    int getKey() const { return row.key(); }
    int getHc() const { return row.hc(); }
    std::vector<std::string> getScheduleIds() const { return row.schedule_ids(); }
};

}
