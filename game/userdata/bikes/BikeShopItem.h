/*
 * Gives typed access to one shop offer: the row holds ids and a due time, and each master is
 * looked up by its id when asked for.
 */
#pragma once

#include "game/master/bikes/BikeMainPartsMaster.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/bikes/shop/BikeShopProductMaster.h"
#include "game/userdata/rows/UserRow.h"

namespace korvan {

// One offer of the player's bike shop. Its id is its product's.
class BikeShopItem : public UserRow<BikeShopItem, UserData::TYPE_BIKE_SHOP_ITEM> {
public:
    using UserRow::UserRow;

    std::string getId() const { return text("id"); }
    auto getBikeShopProductMaster() const { return BikeShopProductMaster::get(text("bike_shop_product_master_id")); }
    auto getBikeSkinMaster() const { return BikeSkinMaster::get(text("bike_skin_master_id")); }
    auto getBikeMainPartsMaster() const { return BikeMainPartsMaster::get(text("bike_main_parts_master_id")); }
    int getDueTimestamp() const { return integer("due_timestamp"); }

    // The key is `id`, not the `bike_shop_product_master_id` that the product lookup uses.
    bool save() const { return saveAs(getId()); }
};

}
