#pragma once

struct _ENetHost;

namespace relay::wire {

// Lets a peer go on from another address, as a phone does that changes from Wi-Fi to the mobile network, or whose
// router gives out a new port. It is known by a checksum that holds the connection's own number, which nobody else
// knows. Both ends need it.
void followMovedPeers(_ENetHost& host);

}
