#pragma once

#include <atomic>
#include <chrono>
#include <deque>
#include <functional>
#include <map>
#include <string>
#include <thread>
#include <vector>

namespace support {

// A line to a UDP port of this machine on which every packet is late, and those that `loses` picks are lost, both ways.
//
//     BadLine line(room.getPort(), 200ms, [packets = 0](auto) mutable { return ++packets % 10 == 0; });
//     RelayPeer ann(line.getPort(), ...);
class BadLine {
public:
    // Asked on a thread of its own.
    using Loses = std::function<bool(std::string_view packet)>;

    BadLine(int port, std::chrono::milliseconds delay, Loses loses);
    ~BadLine();

    int getPort() const;

    // From now on the far end hears every caller from another port, and nobody listens at the old one any more.
    void changePorts() { isChangingPorts = true; }

private:
    using Clock = std::chrono::steady_clock;

    struct Packet {
        Clock::time_point due;
        int socket;
        int toPort;
        std::string bytes;
    };

    void run();
    void takeFrom(int socket);
    int getSocketOf(int callerPort);
    void deliverWhatIsDue();

    const int farPort;
    const std::chrono::milliseconds delay;
    const Loses loses;
    const int front;
    std::map<int, int> callers; // each one's port by the socket through which the far end knows it
    std::vector<int> oldSockets;
    std::deque<Packet> onTheWay;
    std::atomic<bool> isChangingPorts = false;
    std::atomic<bool> isStopping = false;
    std::thread thread;
};

}
