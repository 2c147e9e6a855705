#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/shops_rows.h"

namespace korvan {

// Says that the purchase of a product has to be confirmed, and with which text.
class PurchaseConfirmMaster : public PackedRow<PurchaseConfirmMaster, rows::PurchaseConfirm> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getProductId() const { return row.product_id(); }
    std::vector<std::string> getScheduleIds() const { return row.schedule_ids(); }
    std::vector<std::string> getOs() const { return row.os(); }
    std::string getPurchaseConfirmDetailMasterId() const { return row.purchase_confirm_detail_master_id(); }

    // The first that applies to the product now, on this platform; null when none does.
    static std::shared_ptr<PurchaseConfirmMaster> getPurchaseConfirm(const std::string& productId);
};

}
