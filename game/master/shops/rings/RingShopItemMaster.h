#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/shops_rows.h"
#include "game/master/shops/rings/RingShopItemMissionCondition.h"
#include "game/master/shops/rings/RingShopItemQuestCondition.h"

namespace korvan {

// A good of the ring shop's exchange. Its texts, price and picture are read through `getRow`.
class RingShopItemMaster : public PackedRow<RingShopItemMaster, rows::RingShopItem> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::vector<std::string> getScheduleIds() const { return row.schedule_ids(); }
    auto getVisibleQuestDifficultyClearList() const
    {
        return children<RingShopItemQuestCondition>(row.visible_quest_difficulty_clear_list());
    }
    auto getBuyableQuestDifficultyClearList() const
    {
        return children<RingShopItemQuestCondition>(row.buyable_quest_difficulty_clear_list());
    }
    auto getBuyableQuestMissionList() const
    {
        return children<RingShopItemMissionCondition>(row.buyable_quest_mission_list());
    }

    // A good that is sold out is hidden.
    bool isVisible() const;
    // Asks the conditions only, neither schedule nor limit: that is what `isVisible` is for.
    bool isBuyable() const;

    bool hasPurchaseCountLimit() const { return row.purchase_count_limit() >= 0; }
    int getRestPurchaseCount() const;
    bool meetPurchaseCountLimit() const { return !hasPurchaseCountLimit() || getRestPurchaseCount() > 0; }

    bool containsUnit() const { return !row.units().empty(); }
    // The master id and the count of the first unit given.
    std::pair<std::string, int> getUnitData() const
    {
        return { row.units()[0].unit_master_id(), row.units()[0].count() };
    }
};

}
