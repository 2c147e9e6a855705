#pragma once

#include <atomic>
#include <chrono>
#include <deque>
#include <map>
#include <string>
#include <thread>

namespace support {

// A line to a UDP port of this machine on which every packet is late, and one in so many is lost, both ways. They are
// counted: by chance the same one could be lost again and again, until the relay gives the caller up.
//
//     BadLine line(room.getPort(), 200ms, 10);
//     RelayPeer ann(line.getPort(), ...);
class BadLine {
public:
    BadLine(int port, std::chrono::milliseconds delay, int packetsToALostOne);
    ~BadLine();

    int getPort() const;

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
    const int packetsToALostOne;
    int packets = 0;
    const int front;
    std::map<int, int> callers; // each one's port by the socket through which the far end knows it
    std::deque<Packet> onTheWay;
    std::atomic<bool> isStopping = false;
    std::thread thread;
};

}
