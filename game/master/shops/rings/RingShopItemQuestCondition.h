#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/shops_rows.h"

namespace korvan {

// A good of the ring shop asks for a cleared quest, perhaps at a least difficulty.
class RingShopItemQuestCondition : public PackedRow<RingShopItemQuestCondition, rows::RingShopItemQuestCondition> {
public:
    using PackedRow::PackedRow;

    bool isMet() const;
};

}
