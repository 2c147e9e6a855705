/*
 * Finds the prices of a part by following the price id in its row to the price table on every
 * call.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/bikes_rows.h"

namespace korvan {

// The prices of a single part.
class BikeShopProductPartsRow : public PackedRow<BikeShopProductPartsRow, rows::BikeShopProductPartsItem> {
public:
    using PackedRow::PackedRow;

    std::vector<int> getPriceList() const
    {
        return rows::BikeShopPrice::find(row.bike_shop_price_master_id()).price_list();
    }
};

}
