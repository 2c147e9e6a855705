#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/stages_rows.h"

namespace korvan {

// The layers behind the road, back to front, under the id of a quest's background. The lists run in parallel.
class StageBackgroundMaster : public PackedRow<StageBackgroundMaster, rows::StageBackground> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getBackgroundType() const { return row.background_type(); }
    std::vector<std::string> getTexturePaths() const { return row.texture_paths(); }
    std::vector<float> getRatioSpeeds() const { return row.ratio_speeds(); }
    std::vector<float> getRatioHeights() const { return row.ratio_heights(); }
};

}
