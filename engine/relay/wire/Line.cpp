/*
 * Runs a connection on a detached thread that carries packets between a socket and two queues. The
 * owner fills `outbox` through `send` and empties `inbox` through `receive`, both under the mutex,
 * while `run` dials and `converse` loops until the connection ends. The last thing `run` queues is
 * LINE_ENDED with the reason.
 */
#include "engine/relay/wire/Line.h"

#include "engine/relay/Codes.h"

#include <charconv>
#include <thread>
#include <utility>

namespace relay::wire {

namespace {
constexpr std::chrono::milliseconds LOOK_AGAIN_AFTER{ 25 };

// What a table takes in memory beside its texts: up to forty times the room of its packet.
size_t weigh(const Hashtable& table)
{
    // Counts capacity, not size, as that is what is allocated. A value that is no table reads as
    // an empty one, which ends the recursion.
    size_t bytes = table.getEntries().capacity() * sizeof(Hashtable::Entry);
    for (const Hashtable::Entry& entry : table.getEntries())
        bytes += weigh(entry.value.asTable());
    return bytes;
}
}

std::shared_ptr<Line> Line::open(const std::string& address)
{
    const size_t colon = address.rfind(':');
    uint16_t port = 0;
    if (colon != std::string::npos)
        std::from_chars(address.data() + colon + 1, address.data() + address.size(), port);

    auto line = std::make_shared<Line>();
    // The port is still 0 without a colon, without digits after it, or for a number above 65535,
    // such as 70000.
    if (port == 0 || !(line->socket = Socket::open({ .mostPacketBytes = ANSWER_LIMITS.bytes })))
        return nullptr;
    std::thread(&Line::run, line, address.substr(0, colon), port).detach();
    return line;
}

void Line::send(std::string packet, bool isReliable)
{
    std::lock_guard lock(mutex);
    if (!socket)
        return;
    outbox.push_back({ std::move(packet), isReliable });
    // Later packets need no wake, as `sendQueued` takes the whole outbox at once.
    if (outbox.size() == 1)
        socket->wake();
}

std::optional<Message> Line::receive()
{
    std::lock_guard lock(mutex);
    // Renewed even when nothing has arrived, because asking is what shows that the game still
    // runs.
    lastAsked = std::chrono::steady_clock::now();
    if (inbox.empty())
        return std::nullopt;

    Incoming first = std::move(inbox.front());
    inbox.pop_front();
    unreadBytes -= first.bytes;
    return std::move(first.message);
}

void Line::setLongestPause(std::chrono::milliseconds longest)
{
    std::lock_guard lock(mutex);
    longestPause = longest;
}

void Line::close()
{
    std::lock_guard lock(mutex);
    isClosing = true;
    if (socket)
        socket->wake();
}

void Line::run(const std::string& hostName, int port)
{
    const auto relay = socket->dial(hostName, port);
    const int errorCode = relay ? converse(*relay) : code::UNREACHABLE;

    std::lock_guard lock(mutex);
    socket.reset();
    // Bypasses the limits of `keep`, so that the end gets through to a client with a full inbox.
    inbox.push_back({ { Kind::LINE_ENDED, { { CODE, errorCode } } }, 0 });
}

// Returns why it has ended.
int Line::converse(Socket::Peer relay)
{
    bool maySend = false;
    std::optional<int> end;
    const Socket::Handler take = [&](Socket::News news, Socket::Peer, std::string_view packet) {
        if (end)
            return;
        if (news == Socket::News::CONNECTED)
            maySend = true;
        else if (news == Socket::News::GONE)
            end = code::CONNECTION_LOST;
        else if (!keep(packet))
            end = code::TOO_MUCH_UNREAD;
    };

    while (!end) {
        if (isAbandoned()) {
            std::this_thread::sleep_for(LOOK_AGAIN_AFTER);
            continue;
        }
        socket->wait();
        // Turns false for good after the last packet; the loop then runs on until the socket
        // reports GONE.
        maySend = maySend && sendQueued(relay);
        socket->pump(take);
        maySend = maySend && sendQueued(relay);
    }
    return *end;
}

// False once the last packet is on its way.
bool Line::sendQueued(Socket::Peer relay)
{
    std::unique_lock lock(mutex);
    const std::vector<Outgoing> queued = std::exchange(outbox, {});
    const bool isLast = isClosing;
    // Released before the socket is used, so that a caller of `send` doesn't wait for it.
    lock.unlock();

    for (const Outgoing& each : queued)
        socket->send(relay, each.packet, each.isReliable);
    if (isLast)
        socket->close(relay);
    return !isLast;
}

// False when the client has fallen too far behind.
bool Line::keep(std::string_view packet)
{
    std::optional<Message> message = decode(packet, ANSWER_LIMITS);
    std::lock_guard lock(mutex);
    if (!message || isClosing)
        return true;
    // Checked before adding, so the last message may overshoot: at 67,108,863 unread bytes one
    // more is still kept.
    if (inbox.size() >= MOST_UNREAD_MESSAGES || unreadBytes >= MOST_UNREAD_BYTES)
        return false;

    const size_t bytes = packet.size() + weigh(message->fields);
    inbox.push_back({ std::move(*message), bytes });
    unreadBytes += bytes;
    return true;
}

bool Line::isAbandoned()
{
    std::lock_guard lock(mutex);
    // A closing line is never abandoned, or its last packets would stay unsent.
    return !isClosing && std::chrono::steady_clock::now() - lastAsked > longestPause;
}

}
