#include "game/net/transferOverKeptConnection.h"

#include "game/base/leadingNumber.h"

#include <algorithm>
#include <cstring>
#include <ctime>
#include <list>
#include <memory>
#include <mutex>
#include <utility>

#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace korvan {

namespace {

// A server that doesn't say how long it keeps an idle connection keeps it for longer, as do the networks between.
constexpr long LONGEST_IDLE_SECONDS = 30;

// We give it up before the server does, or a request could meet its end on the way.
constexpr long SECONDS_AHEAD = 2;

using Store = std::unique_ptr<CURLSH, decltype(&curl_share_cleanup)>;

Store makeStore()
{
    Store store(curl_share_init(), curl_share_cleanup);
    curl_share_setopt(store.get(), CURLSHOPT_SHARE, CURL_LOCK_DATA_CONNECT);
    return store;
}

struct Connection {
    std::string server; // "http://host:port"
    Store store = makeStore(); // libcurl's, which may only serve one transfer at a time
    curl_socket_t socket = CURL_SOCKET_BAD;
    std::time_t goodUntil = 0;
};

std::mutex mutex;

// Never destroyed: other threads may still use it while the process ends.
std::list<Connection>& idleConnections()
{
    static auto* connections = new std::list<Connection>;
    return *connections;
}

// Runs on while the phone sleeps.
std::time_t now()
{
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return time.tv_sec;
}

std::string localAddressOf(int socket)
{
    sockaddr_storage address{};
    socklen_t size = sizeof address;
    auto* generic = reinterpret_cast<sockaddr*>(&address);
    char text[NI_MAXHOST] = "";
    if (getsockname(socket, generic, &size) == 0)
        getnameinfo(generic, size, text, sizeof text, nullptr, 0, NI_NUMERICHOST);
    return text;
}

// When the phone has changed its network, the old connection is silent for ever. The way to the server then begins at
// another address, which a datagram socket finds out without sending anything.
bool isOnCurrentNetwork(int connected)
{
    sockaddr_storage server{};
    socklen_t size = sizeof server;
    auto* generic = reinterpret_cast<sockaddr*>(&server);
    if (getpeername(connected, generic, &size) != 0)
        return false;

    const int probe = socket(server.ss_family, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    const bool isSame = connect(probe, generic, size) == 0 && localAddressOf(probe) == localAddressOf(connected);
    close(probe);
    return isSame;
}

// Nothing is on its way by now but the server's goodbye, which libcurl takes for a sign of life over TLS.
bool hasEnded(int socket)
{
    pollfd heard{ socket, POLLIN, 0 };
    return poll(&heard, 1, 0) != 0;
}

// The one that was used last, or a new one that libcurl has yet to open.
Connection take(const std::string& server)
{
    std::lock_guard lock(mutex);
    auto& idle = idleConnections();
    std::erase_if(idle, [](const Connection& connection) {
        return now() >= connection.goodUntil || hasEnded(connection.socket) || !isOnCurrentNetwork(connection.socket);
    });
    const auto found = std::ranges::find(idle, server, &Connection::server);
    if (found == idle.end())
        return { server };

    Connection taken = std::move(*found);
    idle.erase(found);
    return taken;
}

long idleSecondsAllowedBy(CURL* curl)
{
    curl_header* header = nullptr;
    curl_easy_header(curl, "Keep-Alive", 0, CURLH_HEADER, -1, &header);
    const char* timeout = header ? std::strstr(header->value, "timeout=") : nullptr;
    return timeout ? std::min(leadingNumber<long>(timeout + std::strlen("timeout=")), LONGEST_IDLE_SECONDS)
                   : LONGEST_IDLE_SECONDS;
}

void keep(Connection connection, CURL* curl)
{
    connection.goodUntil = now() + idleSecondsAllowedBy(curl) - SECONDS_AHEAD;
    std::lock_guard lock(mutex);
    idleConnections().push_front(std::move(connection));
}

// When a kept connection ends before a byte of the answer has come, libcurl would send the request again by itself.
// But the server may have carried it out.
struct OnlyOnce {
    CURL* curl;
    long heardBefore = -1;
    bool hasRefused = false;

    static int allow(void* self, char*, char*, int, int)
    {
        auto& [curl, heardBefore, hasRefused] = *static_cast<OnlyOnce*>(self);
        long heard = 0;
        curl_easy_getinfo(curl, CURLINFO_HEADER_SIZE, &heard); // grows with each redirect
        hasRefused = std::exchange(heardBefore, heard) == heard;
        return hasRefused ? CURL_PREREQFUNC_ABORT : CURL_PREREQFUNC_OK;
    }
};

}

CURLcode transferOverKeptConnection(CURL* curl, const std::string& url)
{
    Connection connection = take(url.substr(0, url.find('/', url.find("//") + 2)));
    OnlyOnce onlyOnce{ curl };
    curl_easy_setopt(curl, CURLOPT_SHARE, connection.store.get());
    curl_easy_setopt(curl, CURLOPT_MAXCONNECTS, 1L);
    curl_easy_setopt(curl, CURLOPT_PREREQFUNCTION, OnlyOnce::allow);
    curl_easy_setopt(curl, CURLOPT_PREREQDATA, &onlyOnce);

    const CURLcode result = curl_easy_perform(curl);
    curl_easy_getinfo(curl, CURLINFO_ACTIVESOCKET, &connection.socket);
    curl_easy_setopt(curl, CURLOPT_SHARE, nullptr);
    if (connection.socket != CURL_SOCKET_BAD)
        keep(std::move(connection), curl);
    return onlyOnce.hasRefused ? CURLE_GOT_NOTHING : result;
}

}
