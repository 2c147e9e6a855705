/*
 * Runs an ENet host and turns its events into news for a handler. Sending and closing only queue
 * work; pumping reports dropped peers, services ENet until it has no more events or the bound is
 * reached, and then looks after resend times and silent peers. `hasWork` ties the calls together:
 * whatever queues something sets it, and the next wait then returns at once. A peer is named by
 * its index in ENet's array, which also indexes `backlogs` and `lastHeard`.
 */
#include "engine/relay/wire/Socket.h"

#include "engine/relay/wire/followMovedPeers.h"

#include <enet/enet.h>

#include <algorithm>
#include <poll.h>
#include <span>
#include <sys/eventfd.h>
#include <unistd.h>
#include <utility>

namespace relay::wire {

namespace {

constexpr int CHANNELS = 1; // with more there would be no single order
constexpr int MOST_NEWS_A_PUMP = 512;
constexpr int RESEND_TICK_MILLISECONDS = 25;
constexpr enet_uint32 LONGEST_WAIT_MILLISECONDS = 250; // for an acknowledgement, unless the line is slow
constexpr enet_uint32 LONGEST_DIAL_MILLISECONDS = 7000;
constexpr std::chrono::milliseconds LONGEST_SILENCE{ 4500 };
constexpr size_t MOST_BACKLOG_BYTES = 8 << 20;
// The fixed charge lets tiny packets reach the backlog limit too: 32768 empty ones weigh 8 MiB.
constexpr size_t BOOKKEEPING_BYTES_A_PACKET = 256;
constexpr enet_uint32 LARGEST_DATAGRAM = 1200; // many mobile networks and tunnels drop larger ones without a word

// Runs once the connection stands, and so also replaces the short timeouts that `dial` has set.
void tune(ENetPeer* peer)
{
    // ENet counts only acknowledgements. Its patience must outlast ours, which counts whatever arrives.
    enet_peer_timeout(peer, 0, ENET_PEER_TIMEOUT_MAXIMUM, ENET_PEER_TIMEOUT_MAXIMUM);
    // The little that is sent unreliably isn't worth dropping when the round trip wavers. Set any earlier, it
    // would fail the handshake.
    peer->packetThrottleDeceleration = 0;
}

// ENet doubles the wait each time that the same packet is lost, and whatever was sent after it waits as well.
void resendSoon(ENetPeer& peer)
{
    if (enet_list_empty(&peer.sentReliableCommands))
        return;

    // With a round trip of 40 ms no wait exceeds 250 ms; with 300 ms the cap is 600 ms.
    const enet_uint32 longest = std::max(LONGEST_WAIT_MILLISECONDS, 2 * peer.roundTripTime);
    const ENetListIterator end = enet_list_end(&peer.sentReliableCommands);
    for (ENetListIterator each = enet_list_begin(&peer.sentReliableCommands); each != end;
        each = enet_list_next(each)) {
        enet_uint32& wait = reinterpret_cast<ENetOutgoingCommand*>(each)->roundTripTimeout;
        wait = std::min(wait, longest);
    }
    // ENet doesn't look at the single waits before `nextTimeout`, so the shortened ones would have
    // no effect until the old time had passed.
    const auto* first = static_cast<ENetOutgoingCommand*>(enet_list_front(&peer.sentReliableCommands));
    peer.nextTimeout = first->sentTime + first->roundTripTimeout;
}

size_t weightOf(const ENetPacket* packet)
{
    return packet->dataLength + BOOKKEEPING_BYTES_A_PACKET;
}

// ENet calls this when it destroys the packet, while its length can still be read. `userData`
// points into `backlogs`, which therefore mustn't be resized after the constructor.
void takeOffBacklog(ENetPacket* packet)
{
    *static_cast<size_t*>(packet->userData) -= weightOf(packet);
}

}

std::unique_ptr<Socket> Socket::open(const Settings& settings)
{
    static const bool isReady = enet_initialize() == 0;
    const ENetAddress address{ ENET_HOST_TO_NET_32(INADDR_LOOPBACK),
        static_cast<enet_uint16>(settings.loopbackPort.value_or(0)) };
    ENetHost* host = enet_host_create(settings.loopbackPort ? &address : nullptr, settings.mostPeers, CHANNELS, 0, 0);
    return std::unique_ptr<Socket>(isReady && host ? new Socket(host, settings) : nullptr);
}

Socket::Socket(ENetHost* host, const Settings& settings)
    : host(host)
    , wakeSignal(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC))
    , backlogs(settings.mostPeers)
    , lastHeard(settings.mostPeers)
{
    host->maximumPacketSize = settings.mostPacketBytes;
    host->maximumWaitingData = MOST_BACKLOG_BYTES;
    host->mtu = LARGEST_DATAGRAM - sizeof(enet_uint32); // ENet forgets the checksum when it fills one
    // Creating the host has already given each peer the default size, so the new one, 1200 - 4 =
    // 1196, must be set in them too.
    for (ENetPeer& peer : std::span(host->peers, host->peerCount))
        peer.mtu = host->mtu;
    followMovedPeers(*host);
}

Socket::~Socket()
{
    // Disconnecting at once throws away a peer's queue, so what was sent last has to go out
    // before.
    enet_host_flush(host);
    for (ENetPeer& peer : std::span(host->peers, host->peerCount))
        enet_peer_disconnect_now(&peer, 0);
    enet_host_destroy(host);
    ::close(wakeSignal);
}

int Socket::getPort() const
{
    return host->address.port;
}

std::optional<Socket::Peer> Socket::dial(const std::string& hostName, int port)
{
    ENetAddress address{ .port = static_cast<enet_uint16>(port) };
    if (enet_address_set_host(&address, hostName.c_str()) != 0)
        return std::nullopt;

    ENetPeer* peer = enet_host_connect(host, &address, CHANNELS, 0);
    if (!peer)
        return std::nullopt;
    // A dial without an answer is given up after about 7 seconds, and `pump` then reports GONE.
    enet_peer_timeout(peer, 0, LONGEST_DIAL_MILLISECONDS, LONGEST_DIAL_MILLISECONDS);
    hasWork = true;
    return peer->incomingPeerID;
}

void Socket::send(Peer to, std::string_view bytes, bool isReliable)
{
    ENetPeer* peer = &host->peers[to];
    // Packets for a peer that is still connecting or already closing are discarded without a word.
    if (peer->state != ENET_PEER_STATE_CONNECTED)
        return;

    hasWork = true;
    // The check comes before the new packet is counted, so the backlog may pass the limit by one
    // packet.
    if (backlogs[to] > MOST_BACKLOG_BYTES)
        return drop(to);

    ENetPacket* packet = enet_packet_create(bytes.data(), bytes.size(), isReliable ? ENET_PACKET_FLAG_RELIABLE : 0);
    backlogs[to] += weightOf(packet);
    packet->userData = &backlogs[to];
    packet->freeCallback = takeOffBacklog;
    // ENet has one limit for both directions, and ours is meant for what arrives.
    const size_t limit = std::exchange(host->maximumPacketSize, bytes.size());
    // A packet that ENet refuses is still ours. Destroying it runs `takeOffBacklog`, which undoes
    // the charge made above.
    if (enet_peer_send(peer, 0, packet) != 0)
        enet_packet_destroy(packet);
    host->maximumPacketSize = limit;
}

void Socket::close(Peer peer)
{
    enet_peer_disconnect_later(&host->peers[peer], 0);
    hasWork = true;
}

void Socket::closeAll(std::chrono::milliseconds longest)
{
    const std::span peers(host->peers, host->peerCount);
    for (ENetPeer& peer : peers)
        enet_peer_disconnect_later(&peer, 0);

    const auto end = std::chrono::steady_clock::now() + longest;
    const auto isOpen = [](const ENetPeer& peer) { return peer.state != ENET_PEER_STATE_DISCONNECTED; };
    // `hasWork` makes the first wait return at once, so the farewells go out without delay.
    for (hasWork = true; std::ranges::any_of(peers, isOpen) && std::chrono::steady_clock::now() < end;) {
        wait();
        pump([](auto...) {});
    }
}

// ENet raises no event for a peer disconnected this way, so its place is noted for `pump` to
// report as GONE.
void Socket::drop(Peer peer)
{
    enet_peer_disconnect_now(&host->peers[peer], 0);
    dropped.push_back(peer);
}

void Socket::pump(const Handler& handler)
{
    hasWork = true;
    for (int count = 0; hasWork && count < MOST_NEWS_A_PUMP; ++count) {
        // Before ENet can give their places away.
        while (!dropped.empty()) {
            // The handler may send, and so drop further peers. The list is taken out before it is
            // walked, and looked at again afterwards.
            for (Peer peer : std::exchange(dropped, {}))
                handler(News::GONE, peer, {});
        }

        ENetEvent event;
        hasWork = enet_host_service(host, &event, 0) > 0;
        if (hasWork)
            report(event, handler);
    }
    tendPeers();
}

void Socket::report(const ENetEvent& event, const Handler& handler)
{
    const Peer peer = event.peer->incomingPeerID;
    if (event.type == ENET_EVENT_TYPE_RECEIVE) {
        // The packet is freed when the handler returns, so the handler must copy whatever it wants
        // to keep.
        const std::unique_ptr<ENetPacket, void (*)(ENetPacket*)> packet(event.packet, enet_packet_destroy);
        handler(News::PACKET, peer, { reinterpret_cast<const char*>(packet->data), packet->dataLength });
    } else if (event.type == ENET_EVENT_TYPE_CONNECT) {
        tune(event.peer);
        handler(News::CONNECTED, peer, {});
    } else {
        handler(News::GONE, peer, {});
    }
}

void Socket::tendPeers()
{
    const Clock::time_point now = Clock::now();
    for (ENetPeer& peer : std::span(host->peers, host->peerCount)) {
        if (peer.state == ENET_PEER_STATE_DISCONNECTED)
            continue;

        resendSoon(peer);
        const Peer place = peer.incomingPeerID;
        // The exchange stands first so that the count is reset each time. Silence isn't measured
        // during the handshake, which has limits of its own.
        if (std::exchange(peer.incomingDataTotal, 0) > 0 || peer.state < ENET_PEER_STATE_CONNECTED)
            lastHeard[place] = now;
        else if (now - lastHeard[place] > LONGEST_SILENCE)
            drop(place);
    }
}

void Socket::wait()
{
    if (hasWork)
        return;

    pollfd watched[] = { { host->socket, POLLIN }, { wakeSignal, POLLIN } };
    eventfd_t wakes = 0;
    // Reading resets the signal's counter; otherwise each later poll would return at once.
    if (poll(watched, std::size(watched), RESEND_TICK_MILLISECONDS) > 0 && watched[1].revents)
        eventfd_read(wakeSignal, &wakes);
}

// The counter keeps a wake that comes before `wait` has begun, and several wakes end just one
// sleep.
void Socket::wake()
{
    eventfd_write(wakeSignal, 1);
}

}
