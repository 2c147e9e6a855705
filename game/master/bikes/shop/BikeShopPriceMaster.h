#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/bikes_rows.h"

namespace korvan {

// The prices of a product by how often it has been bought before. The last is the regular one and holds from then on.
class BikeShopPriceMaster : public PackedRow<BikeShopPriceMaster, rows::BikeShopPrice> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::vector<int> getPriceList() const { return row.price_list(); }
};

}
