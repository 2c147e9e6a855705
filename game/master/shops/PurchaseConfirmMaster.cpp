/*
 * Finds the confirmation for a product by walking the rows in order and stopping at the first
 * match.
 */
#include "game/master/shops/PurchaseConfirmMaster.h"

#include "game/master/shops/SalesPlatform.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

std::shared_ptr<PurchaseConfirmMaster> PurchaseConfirmMaster::getPurchaseConfirm(const std::string& productId)
{
    for (const auto& confirm : getAll()) {
        // The product is compared first, so other products' rows cost no schedule check.
        if (confirm->getProductId() == productId && namesThisPlatform(confirm->getOs())
            && Schedule::canPlay(confirm->getScheduleIds()))
            return confirm;
    }
    return nullptr;
}

}
