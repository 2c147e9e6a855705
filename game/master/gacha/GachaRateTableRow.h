/*
 * Wraps one packed rate record and reads its title, rate and unit ids straight from it, while the
 * sort position is a separate copy.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/gacha_rows.h"

namespace korvan {

// One line of a gacha's table of rates. Lines sort by their order.
class GachaRateTableRow : public PackedRow<GachaRateTableRow, rows::RateDetail> {
public:
    using PackedRow::PackedRow;

    std::string getTitle() const { return row.title(); }
    std::string getRate() const { return row.rate(); }
    std::vector<std::string> getUnitMasterIdList() const { return row.unit_master_id_list(); }
    int getOrder() const { return order; }
    void setOrder(int place) { order = place; }

    bool operator<(const GachaRateTableRow& other) const { return order < other.order; }

private:
    // Starts with the record's own order; setOrder changes this copy alone.
    int order = row.order();
};

}
