#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/shops_rows.h"

namespace korvan {

// A good of the ring shop asks for an achieved mission. The quest itself need not be cleared.
class RingShopItemMissionCondition
    : public PackedRow<RingShopItemMissionCondition, rows::RingShopItemMissionCondition> {
public:
    using PackedRow::PackedRow;

    bool isMet() const;
};

}
