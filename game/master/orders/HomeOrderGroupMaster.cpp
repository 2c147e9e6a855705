/*
 * Turns the row's category number into the enum: 1 gives DAILY, while 3 or -5 gives UNKNOWN.
 */
#include "game/master/orders/HomeOrderGroupMaster.h"

namespace korvan {

HomeOrderGroupCategory HomeOrderGroupMaster::getCategory() const
{
    using enum HomeOrderGroupCategory;
    const auto category = static_cast<HomeOrderGroupCategory>(row.category());
    return category >= NORMAL && category <= LIMITED ? category : UNKNOWN;
}

}
