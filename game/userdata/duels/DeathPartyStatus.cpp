/*
 * Builds the duel standing from the player's own row at each call.
 */
#include "game/userdata/duels/DeathPartyStatus.h"

#include "game/userdata/UserData.h"

namespace korvan {

std::shared_ptr<DeathPartyStatus> UserData::getDeathPartyStatus() const
{
    return toRecord<DeathPartyStatus>(findOwnRow(TYPE_DEATH_PARTY_STATUS));
}

}
