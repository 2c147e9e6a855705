/*
 * Writes an entry back in the two fields that it is read from.
 */
#include "game/userdata/bikes/BikeSkinBook.h"

namespace korvan {

JsonPtr BikeSkinBook::toJson() const
{
    return json::object(
        { { "bike_skin_master_id", getSkinId() }, { "status", getStatus() == GAINED ? "gained" : "not_gained" } });
}

}
