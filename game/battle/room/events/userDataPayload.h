#pragma once

#include "engine/relay/Hashtable.h"
#include "game/battle/room/PhotonRemotePlayer.h"

// The event by which a player says who they are and what they ride with.
namespace korvan::userDataPayload {

// The local player, with the current deck and bike.
relay::Hashtable write(bool isReadyOnRoom, bool isOrganizationOnRoom);

// Whatever the tables don't know is left out.
std::shared_ptr<PhotonRemotePlayer> read(int playerNr, const relay::Hashtable& payload);

// Puts an artifact of that kind in a slot. False, and nothing happens, when the tables don't know it.
bool equip(PhotonRemotePlayer& player, int slot, const std::string& artifactMasterId, bool isGenerated);

}
