#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/gacha_rows.h"

namespace korvan {

// An extra that a draw may bring. What it holds is the server's business; the game shows its description.
class GachaReward : public PackedRow<GachaReward, rows::GachaReward> {
public:
    using PackedRow::PackedRow;

    std::string getDesctiption() const { return row.description(); }
};

}
