#pragma once

#include "game/userdata/rows/UserRow.h"

namespace korvan {

// A number of one kind of raid item: the player's stock, or those chosen to be used.
class RaidItem : public UserRow<RaidItem, UserData::TYPE_RAID_ITEM> {
public:
    static constexpr int MAX_QUANTITY = 999;

    using UserRow::create;
    using UserRow::UserRow;
    static std::shared_ptr<RaidItem> create(const std::string& masterId, int quantity)
    {
        return create(describe(masterId, quantity).get());
    }

    std::string getRaidItemMasterId() const { return text("raid_item_master_id"); }
    int getQuantity() const { return integer("quantity"); }
    JsonPtr toJson() const { return describe(getRaidItemMasterId(), getQuantity()); }

private:
    static JsonPtr describe(const std::string& masterId, int quantity)
    {
        return json::object({ { "raid_item_master_id", masterId }, { "quantity", quantity } });
    }
};

}
