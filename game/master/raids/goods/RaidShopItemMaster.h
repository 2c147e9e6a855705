/*
 * Describes one offer of the raid shop: its price, its purchase limit and what the buyer gets.
 * Price units and goods are rows nested in the offer's own row, wrapped in their own classes on
 * request. The schedule and the limits are only reported here; nothing in the class enforces them.
 */
#pragma once

#include "game/master/Vocabulary.h"
#include "game/master/raids/goods/RaidGacheTicketMaster.h"
#include "game/master/raids/goods/RaidItemRefMaster.h"
#include "game/master/raids/goods/RaidRequiredUnitMaster.h"
#include "game/master/raids/goods/RaidRewardUnitMaster.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// An offer of the raid shop, paid for with raid points and perhaps units.
class RaidShopItemMaster : public PackedRow<RaidShopItemMaster, rows::RaidShopItem> {
public:
    enum PurchaseLimitType { NONE, DAILY, WEEKLY };

    // `NONE` has no entry, since it is the fallback in `getPurchaseLimitType`. A new period needs
    // both an enum value and a word here, or it would read as `NONE`.
    static constexpr Word<PurchaseLimitType> PERIODS[] = { { "daily", DAILY }, { "weekly", WEEKLY } };

    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getName() const { return row.name(); }
    std::string getDescription() const { return row.description(); }
    std::string getImagePath() const { return row.image_path(); }
    std::string getScheduleMasterId() const { return row.schedule_master_id(); }
    int getPriority() const { return row.priority(); }
    int getRequiredRaidPoint() const { return row.required_raid_point(); }
    auto getRequiredUnitList() const { return children<RaidRequiredUnitMaster>(row.required_unit_list()); }
    int getPurchaseCountLimit() const { return row.purchase_count_limit(); }
    PurchaseLimitType getPurchaseLimitType() const { return valueOf(PERIODS, row.purchase_limit_type(), NONE); }

    // What it gives: the first of each kind, or null.
    auto getGachaTicket() const { return child<RaidGacheTicketMaster>(row.gacha_ticket()[0]); }
    // Only the first entry is read, so a second unit in the same offer would not show up.
    auto getUnit() const { return child<RaidRewardUnitMaster>(row.unit()[0]); }
    auto getRaidItem() const { return child<RaidItemRefMaster>(row.raid_item()[0]); }
};

}
