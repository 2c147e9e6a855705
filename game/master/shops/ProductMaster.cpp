/*
 * Narrows all products down to those that are both on schedule at the given time and meant for
 * this platform.
 */
#include "game/master/shops/ProductMaster.h"

#include "game/master/shops/SalesPlatform.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

std::vector<std::shared_ptr<ProductMaster>> ProductMaster::getOnSale(long time)
{
    auto products = getAll();
    // A product that names no platform is dropped too.
    std::erase_if(products, [time](const auto& product) {
        return !Schedule::canPlay(product->getScheduleIds(), time) || !namesThisPlatform(product->getOs());
    });
    return products;
}

}
