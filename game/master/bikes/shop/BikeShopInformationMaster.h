#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/bikes_rows.h"

namespace korvan {

// The news that the bike shop shows while the schedules are open.
class BikeShopInformationMaster : public PackedRow<BikeShopInformationMaster, rows::BikeShopInformation> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::vector<std::string> getScheduleIds() const { return row.schedule_ids(); }
    std::string getNewsId() const { return row.news_id(); }
};

}
