#pragma once

#include "game/master/bikes/shop/BikeShopProductPartsRow.h"
#include "game/master/bikes/shop/BikeShopProductSetRow.h"

namespace korvan {

// One product of the bike shop: a set of skin and main part, or a single part.
class BikeShopProductMaster : public PackedRow<BikeShopProductMaster, rows::BikeShopProduct> {
public:
    enum class SellType { OTHER, DAILY, PARTS_DAILY };

    using PackedRow::PackedRow;

    static SellType convertToSellType(std::string_view text)
    {
        if (text == "daily")
            return SellType::DAILY;
        return text == "parts_daily" ? SellType::PARTS_DAILY : SellType::OTHER;
    }

    std::string getId() const { return row.id(); }
    std::vector<std::string> getScheduleIds() const { return row.schedule_ids(); }
    SellType getSellType() const { return convertToSellType(row.sell_type()); }
    int getOrder() const { return row.order(); }

    // Of several entries the last counts; null when there is none.
    auto getBikeSet() const { return child<BikeShopProductSetRow>(row.bike_set().back()); }
    auto getBikeParts() const { return child<BikeShopProductPartsRow>(row.bike_parts().back()); }
};

}
