/*
 * Makes a new unit from its master id and raises it to its highest values, without ability and
 * limit break while its profile isn't gained.
 */
#include "game/screens/units/book/createBookUnit.h"

#include "game/master/owned/Unit2.h"

namespace korvan {

std::shared_ptr<Unit2> createBookUnit(const std::string& unitMasterId)
{
    auto unit = std::make_shared<Unit2>(unitMasterId, 1, 1, 0);
    if (unit->getGainedProfileStatus() == Unit2::NOT_GAINED)
        unit->setMaxStatusWithoutAbilityAndLimitbreak();
    else
        unit->setMaxStatus();
    return unit;
}

}
