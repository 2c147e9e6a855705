/*
 * Gives read access to one packed row of confirmation text; each getter returns a string of its
 * own, so callers may change the result without touching the row.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/shops_rows.h"

namespace korvan {

// The text of the dialog that confirms a purchase.
class PurchaseConfirmDetailMaster : public PackedRow<PurchaseConfirmDetailMaster, rows::PurchaseConfirmDetail> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getTitle() const { return row.title(); }
    std::string getDescription() const { return row.description(); }
    std::string getNewsId() const { return row.news_id(); }
};

}
