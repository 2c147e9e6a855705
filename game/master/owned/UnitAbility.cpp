/*
 * Builds an ability slot from an id and a level, or from saved JSON, and writes it back under the
 * same two keys.
 */
#include "game/master/owned/UnitAbility.h"

#include "game/base/LazyJSON.h"
#include "game/userdata/UserDataTypes.h"

namespace korvan {

// The lookup reads the member, since the parameter has been moved from; abilityMasterId must stay
// declared before master.
UnitAbility::UnitAbility(std::string id, int level)
    : abilityMasterId(std::move(id))
    , level(level)
    , master(AbilityMaster::get(abilityMasterId))
{
}

UnitAbility::UnitAbility(json_t* slot)
    : UnitAbility(LazyJSON::getStringByPath(slot, UserDataTypes::KEY_UNITBOX_ABILITY_MASTER_ID),
          LazyJSON::getIntegerByPath(slot, UserDataTypes::KEY_UNITBOX_ABILITY_LEVEL))
{
}

JsonPtr UnitAbility::toJson() const
{
    return json::object({
        { UserDataTypes::KEY_UNITBOX_ABILITY_MASTER_ID, abilityMasterId },
        { UserDataTypes::KEY_UNITBOX_ABILITY_LEVEL, level },
    });
}

}
