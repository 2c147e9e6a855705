#pragma once

#include "engine/relay/wire/Message.h"
#include "engine/relay/wire/Socket.h"

#include <deque>
#include <mutex>

namespace relay::wire {

// A client's connection, kept by a thread of its own so that it lives through a frame that takes seconds. The thread
// shares it: after `close` it stays until the last packet has arrived, and nobody waits for that.
//
// While nobody asks for messages any more, it sends nothing either, not even keep-alives.
class Line {
public:
    static constexpr std::chrono::seconds LONGEST_PAUSE{ 10 };
    static constexpr size_t MOST_UNREAD_MESSAGES = 8192;
    static constexpr size_t MOST_UNREAD_BYTES = 64 << 20; // in memory

    // Null when the address isn't "host:port", or there is no socket to be had.
    static std::shared_ptr<Line> open(const std::string& address);

    void send(std::string packet, bool isReliable);
    // The oldest message that has arrived. The last of all is LINE_ENDED.
    std::optional<Message> receive();
    void setLongestPause(std::chrono::milliseconds longest);
    void close();

private:
    struct Outgoing {
        std::string packet;
        bool isReliable;
    };

    struct Incoming {
        Message message;
        size_t bytes;
    };

    void run(const std::string& hostName, int port);
    int converse(Socket::Peer relay);
    bool sendQueued(Socket::Peer relay);
    bool keep(std::string_view packet);
    bool isAbandoned();

    std::mutex mutex; // guards all below, though not the socket's use
    std::unique_ptr<Socket> socket; // null when the thread has ended
    std::vector<Outgoing> outbox;
    std::deque<Incoming> inbox;
    size_t unreadBytes = 0;
    bool isClosing = false;
    std::chrono::milliseconds longestPause = LONGEST_PAUSE;
    std::chrono::steady_clock::time_point lastAsked = std::chrono::steady_clock::now();
};

}
