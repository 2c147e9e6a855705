#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/shops_rows.h"

namespace korvan {

// A shop in the gacha area whose draws and goods are paid for with rings.
class RingShopMaster : public PackedRow<RingShopMaster, rows::RingShop> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::vector<std::string> getScheduleIds() const { return row.schedule_ids(); }
    std::vector<std::string> getVisibleQuestMasterIdList() const { return row.visible_quest_master_id_list(); }
    std::vector<std::string> getGachaIds() const { return row.gacha_ids(); }
    std::vector<std::string> getRingShopItemIds() const { return row.ring_shop_item_ids(); }
    std::string getHelpPath() const { return row.help_path(); }

    // Whether the player has unlocked all the quests that the shop asks for.
    bool meetQuestCondition() const;

    // Whether a shop is open now, for this player or not.
    static bool isRingOpen();

    // The first shop that is open for this player, or null.
    static std::shared_ptr<RingShopMaster> getOpenRingShop();
};

}
