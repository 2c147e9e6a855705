#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

struct _ENetEvent;
struct _ENetHost;

namespace relay::wire {

// One UDP port and its connections, each a single ordered stream of packets with keep-alives: all that the relay and
// its clients use of ENet. A peer is gone when nothing at all has come from it for some seconds, but not because the
// line loses much. It works only while it is pumped. One thread at a time may use it; any may `wake` it.
class Socket {
public:
    // A place among the connections. After GONE, another connection may take it.
    using Peer = int;

    enum class News { CONNECTED, PACKET, GONE };
    using Handler = std::function<void(News, Peer, std::string_view packet)>;

    struct Settings {
        std::optional<int> loopbackPort = {}; // to be called at; 0 takes a free one
        int mostPeers = 1;
        size_t mostPacketBytes = 0;
    };

    // Null when the port is taken.
    static std::unique_ptr<Socket> open(const Settings& settings);
    // Peers that are left are told, once and without waiting.
    ~Socket();

    int getPort() const;

    // Blocks while the name is looked up. CONNECTED or GONE follows.
    std::optional<Peer> dial(const std::string& hostName, int port);

    // A peer that has let too much pile up is dropped instead.
    void send(Peer peer, std::string_view packet, bool isReliable = true);
    // Ends the connection when all that was sent has arrived. GONE follows.
    void close(Peer peer);
    // The same for every peer, without any more news. Blocks, but no longer than that.
    void closeAll(std::chrono::milliseconds longest);

    // Sends what is queued, and reports a bounded number of arrivals.
    void pump(const Handler& handler);
    // Sleeps until there may be something to pump, or somebody wakes it.
    void wait();
    void wake();

private:
    using Clock = std::chrono::steady_clock;

    Socket(_ENetHost* host, const Settings& settings);
    void drop(Peer peer);
    void report(const _ENetEvent& event, const Handler& handler);
    void tendPeers();

    _ENetHost* host;
    int wakeSignal;
    std::vector<size_t> backlogs; // by peer: the bytes that it hasn't acknowledged
    std::vector<Clock::time_point> lastHeard; // by peer
    std::vector<Peer> dropped;
    bool hasWork = false;
};

}
