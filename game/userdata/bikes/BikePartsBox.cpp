/*
 * Makes a stock from a bare row that holds only the time, then puts the real part in.
 */
#include "game/userdata/bikes/BikePartsBox.h"

namespace korvan {

std::shared_ptr<BikeSubPartsBox> BikeSubPartsBox::create(
    const std::shared_ptr<BikeSubParts>& kind, int count, int updatedAt)
{
    auto stock = create(json::object({ { "updated_at", updatedAt } }).get());
    stock->parts = BikeSubParts::create(kind->getMasterId(), kind->getLevel(), count);
    return stock;
}

}
