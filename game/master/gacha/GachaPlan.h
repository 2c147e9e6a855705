#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/gacha_rows.h"

namespace korvan {

class Gacha2;

// Gachas that belong together, and the music of their screen.
class GachaPlan : public PackedRow<GachaPlan, rows::GachaPlan> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getGachaBgmPath() const { return row.gacha_bgm_path(); }

    // Those whose rates can be opened, in the plan's order.
    std::vector<std::shared_ptr<Gacha2>> getBelongedGachaList() const;
};

}
