/*
 * Wraps one row of the raid item table, reading each value from the row when asked.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// An item that is won and used in raids.
class RaidItemMaster : public PackedRow<RaidItemMaster, rows::RaidItem> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getName() const { return row.name(); }
    std::string getDescription() const { return row.description(); }
    // Handed on as the row's own text; no word table turns it into an enum here, so callers
    // compare strings.
    std::string getType() const { return row.type(); }
    int getValue() const { return row.value(); }
    std::string getImagePath() const { return row.image_path(); }
    std::string getSmallImagePath() const { return row.small_image_path(); }
};

}
