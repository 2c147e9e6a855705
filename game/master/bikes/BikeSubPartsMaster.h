#pragma once

#include "game/master/bikes/BikePartsRow.h"

#include <fmt/format.h>

namespace korvan {

// One kind of sub part, of which a bike has several.
class BikeSubPartsMaster : public BikePartsRow<BikeSubPartsMaster, rows::BikeSubParts> {
public:
    using BikePartsRow::BikePartsRow;

    // Of the row with that id; of this one for none.
    std::string getFrameImagePath(const std::string& id = "") const
    {
        return fmt::format("bike/bike_parts/image/frame/sub/sub{0:0>4}.png", id.empty() ? getId() : id);
    }
};

}
