#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/stages_rows.h"

#include <array>

namespace korvan {

// The look of a road's spheres: one picture of equal cells, and the signs that announce them.
class SphereSetMaster : public PackedRow<SphereSetMaster, rows::SphereSet> {
public:
    using PackedRow::PackedRow;

    std::string getTexturePath() const { return row.texture_path(); }
    int getCellWidth() const { return row.texture_width(); }
    int getCellHeight() const { return row.texture_height(); }

    // By Element.
    std::array<std::string, 8> getWarningImages() const
    {
        return { row.warning_image_type0(), row.warning_image_type1(), row.warning_image_type2(),
            row.warning_image_type3(), row.warning_image_type4(), row.warning_image_type5(), row.warning_image_type6(),
            row.warning_image_type7() };
    }
};

}
