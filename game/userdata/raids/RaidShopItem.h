#pragma once

#include "game/master/raids/goods/RaidShopItemMaster.h"
#include "game/userdata/rows/UserRow.h"

namespace korvan {

// How often the player has taken one offer of the raid shop.
class RaidShopItem : public UserRow<RaidShopItem, UserData::TYPE_RAID_SHOP_ITEM> {
public:
    using UserRow::create;
    using UserRow::UserRow;
    // For an offer that was never taken; null when the tables don't have it.
    static std::shared_ptr<RaidShopItem> create(const std::string& masterId)
    {
        return RaidShopItemMaster::get(masterId) ? create(json::object({ { KEY_MASTER_ID, masterId } }).get())
                                                 : nullptr;
    }

    auto getRaidShopItemMaster() const { return RaidShopItemMaster::get(text(KEY_MASTER_ID)); }
    int getExchangedQuantity() const { return integer("exchanged_quantity"); }
    void setExchangedQuantity(int value) { put("exchanged_quantity", value); }

private:
    static constexpr char KEY_MASTER_ID[] = "raid_shop_item_master_id";
};

}
