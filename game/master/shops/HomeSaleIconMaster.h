#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// A sale icon as far as its schedule goes; SaleIconMaster reads the whole row.
class HomeSaleIconMaster : public JsonRow<HomeSaleIconMaster, MasterTypes::TYPE_HOME_SALE_ICON> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids", UP_TO_NULL); }
};

}
