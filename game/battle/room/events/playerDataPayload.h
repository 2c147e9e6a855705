#pragma once

#include "engine/relay/Hashtable.h"
#include "game/battle/room/PhotonRemotePlayer.h"

namespace korvan {
class BikeBuff;
}

// The event by which a player tells how their party fares. Each stands alone, so one that is lost needs no repair.
namespace korvan::playerDataPayload {

RemotePlayerBuffInfo describe(const BikeBuff& buff);

// Both touch only the part of the record that a battle changes.
relay::Hashtable write(const PhotonRemotePlayer& party);
void read(const relay::Hashtable& payload, PhotonRemotePlayer& party);

}
