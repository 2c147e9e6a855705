#pragma once

#include <atomic>
#include <chrono>
#include <map>
#include <string>
#include <thread>

namespace support {

// A line to a TCP port of this machine on which all that is sent arrives half a round trip later.
//
//     FarLine line(port, 100ms);
//     deployment.gameHost = "127.0.0.1:" + std::to_string(line.getPort());
class FarLine {
public:
    FarLine(int port, std::chrono::milliseconds roundTrip);
    ~FarLine();

    int getPort() const;

private:
    using Clock = std::chrono::steady_clock;

    struct End {
        int other;
        Clock::time_point openedAt;
        bool hasEnded = false;
    };

    struct Packet {
        int toSocket;
        std::string bytes; // none for the end of the connection
    };

    void run();
    void open();
    void takeFrom(int socket);
    void deliverWhatIsDue();

    const int farPort;
    const std::chrono::milliseconds roundTrip;
    const int front;
    std::map<int, End> ends; // both of each connection, by their sockets
    std::multimap<Clock::time_point, Packet> onTheWay; // by the time when they are due
    std::atomic<bool> isStopping = false;
    std::thread thread;
};

}
