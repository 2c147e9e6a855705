#pragma once

#include <atomic>
#include <chrono>
#include <deque>
#include <map>
#include <random>
#include <string>
#include <thread>

namespace support {

// A line to a UDP port of this machine on which every packet is late and some are lost, both ways.
//
//     BadLine line(room.getPort(), 200ms, 0.1);
//     RelayPeer ann(line.getPort(), ...);
class BadLine {
public:
    BadLine(int port, std::chrono::milliseconds delay, double loss);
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
    std::bernoulli_distribution isLost;
    std::mt19937 chance{ 1 };
    const int front;
    std::map<int, int> callers; // each one's port by the socket through which the far end knows it
    std::deque<Packet> onTheWay;
    std::atomic<bool> isStopping = false;
    std::thread thread;
};

}
