#pragma once

#include "game/userdata/bikes/BikeShopItem.h"

namespace korvan {

// How often the player has bought one product of the bike shop, as a whole bike and as parts.
class BikeShopCount : public UserRow<BikeShopCount, UserData::TYPE_BIKE_SHOP_COUNT> {
public:
    using UserRow::UserRow;

    // Null for a product that is no longer on offer.
    auto getBikeShopItem() const { return BikeShopItem::get(getProductId()); }
    int getBikeSetCount() const { return integer("bike_set_count"); }
    int getBikePartsCount() const { return integer("bike_parts_count"); }

    bool save() const { return saveAs(getProductId()); }

private:
    std::string getProductId() const { return text("bike_shop_product_master_id"); }
};

}
