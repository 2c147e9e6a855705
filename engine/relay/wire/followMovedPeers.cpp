#include "engine/relay/wire/followMovedPeers.h"

#include <enet/enet.h>

#include <cstring>

namespace relay::wire {

namespace {

bool isSame(const ENetAddress& one, const ENetAddress& other)
{
    return one.host == other.host && one.port == other.port;
}

// The sum is taken over the datagram with the connection's number in the sum's own place.
bool isSignedFor(const ENetPeer& peer, enet_uint8* datagram, size_t length, size_t sumAt)
{
    enet_uint32 sum = 0;
    const size_t restAt = sumAt + sizeof sum;
    if (length < restAt)
        return false;

    memcpy(&sum, datagram + sumAt, sizeof sum);
    enet_uint32 number = peer.connectID;
    const ENetBuffer parts[] = { { datagram, sumAt }, { &number, sizeof number },
        { datagram + restAt, length - restAt } };
    return enet_crc32(parts, std::size(parts)) == sum;
}

// ENet asks this before it looks at a datagram, and drops what comes from an address that it doesn't know.
int followSender(ENetHost* host, ENetEvent*)
{
    ENetProtocolHeader header;
    if (host->receivedDataLength < sizeof header)
        return 0;
    memcpy(&header, host->receivedData, sizeof header);
    const unsigned first = ENET_NET_TO_HOST_16(header.peerID);
    const size_t place = first & ENET_PROTOCOL_MAXIMUM_PEER_ID;
    if (place >= host->peerCount)
        return 0;

    ENetPeer& peer = host->peers[place];
    const size_t sumAt = first & ENET_PROTOCOL_HEADER_FLAG_SENT_TIME ? sizeof header : sizeof header.peerID;
    if (peer.state == ENET_PEER_STATE_CONNECTED && !isSame(peer.address, host->receivedAddress)
        && isSignedFor(peer, host->receivedData, host->receivedDataLength, sumAt))
        peer.address = host->receivedAddress;
    return 0;
}

}

void followMovedPeers(ENetHost& host)
{
    host.checksum = enet_crc32;
    host.intercept = followSender;
}

}
