#include "server/http/Listener.h"

#include <httplib.h>
#include <poll.h>

#include <set>

namespace server {

namespace {

constexpr const char* LOOPBACK = "127.0.0.1";
constexpr int BACKLOG = 128; // the library's own is smaller than one burst of downloads
constexpr time_t IDLE_SECONDS = 60;
constexpr size_t MOST_REQUEST_BYTES = 32 << 20;

// The connection that this thread is serving.
thread_local int connection = -1;

// A thread for each open connection. Players keep theirs between two calls, which mustn't let others wait.
class Threads : public httplib::TaskQueue {
public:
    void enqueue(std::function<void()> serve) override
    {
        std::lock_guard lock(mutex);
        ++running;
        std::thread([this, serve = std::move(serve)] {
            serve();
            std::lock_guard lock(mutex);
            --running;
            ended.notify_all();
        }).detach();
    }

    void shutdown() override
    {
        std::unique_lock lock(mutex);
        ended.wait(lock, [this] { return running == 0; });
    }

private:
    std::mutex mutex;
    std::condition_variable ended;
    int running = 0;
};

Request toRequest(const httplib::Request& received)
{
    Headers headers(received.headers.begin(), received.headers.end());
    return { .path = received.path,
        .isPost = received.method == "POST",
        .headers = std::move(headers),
        .query = { received.params.begin(), received.params.end() } };
}

void waitForHangUp()
{
    pollfd watched = { connection, POLLRDHUP, 0 };
    poll(&watched, 1, -1);
}

void sendHalf(Response& response, httplib::Response& line)
{
    size_t announced = std::max<size_t>(response.body.size(), 1);
    line.set_content_provider(
        announced, response.contentType, [body = std::move(response.body)](size_t, size_t, httplib::DataSink& sink) {
            sink.write(body.data(), body.size() / 2);
            return false;
        });
}

void sendWithoutEnd(httplib::Response& line)
{
    line.set_chunked_content_provider(
        "application/octet-stream", [blanks = std::string(1 << 16, ' ')](size_t, httplib::DataSink& sink) {
            return sink.write(blanks.data(), blanks.size());
        });
}

void deliver(Response response, httplib::Response& line)
{
    // Left unset, the status becomes 200 or, for a request of a range, 206.
    if (response.status != 200)
        line.status = response.status;
    for (const auto& [name, value] : response.headers) {
        if (!value.empty())
            line.set_header(name, value);
    }

    switch (response.delivery) {
    case Delivery::Whole:
        line.body = std::move(response.body);
        line.set_header("Content-Type", response.contentType);
        break;
    case Delivery::Silence: waitForHangUp(); [[fallthrough]];
    case Delivery::Nothing: shutdown(connection, SHUT_RDWR); break;
    case Delivery::Half: sendHalf(response, line); break;
    case Delivery::Endless: sendWithoutEnd(line); break;
    }
}

}

// The library's server with the connections in our own hands, so that one can be cut and all can be closed at once.
class Listener::Http : public httplib::Server {
public:
    explicit Http(const Listener::Handler& handler)
    {
        Get(".*", [handler](const httplib::Request& received, httplib::Response& line) {
            deliver(handler(toRequest(received)), line);
        });
        // The body is read here because the library would take an uploaded log for a form, and refuse a long one.
        Post(".*",
            [handler](const httplib::Request& received, httplib::Response& line, const httplib::ContentReader& read) {
                Request request = toRequest(received);
                auto append = [&request](const char* bytes, size_t size) {
                    // The library's own limit knows nothing of chunked or compressed bodies.
                    const bool fits = size <= MOST_REQUEST_BYTES - request.body.size();
                    if (fits)
                        request.body.append(bytes, size);
                    return fits;
                };
                if (!received.is_multipart_form_data() && read(append))
                    deliver(handler(std::move(request)), line);
                else
                    line.status = 400;
            });
        new_task_queue = [] { return new Threads; };
        set_keep_alive_timeout(IDLE_SECONDS); // is announced
        set_payload_max_length(MOST_REQUEST_BYTES);
        set_tcp_nodelay(true);
        set_socket_options([](int socket) {
            int yes = 1;
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        });
    }

    // The port that is now ours, or -1.
    int bindTo(int wanted)
    {
        int bound = wanted == 0 ? bind_to_any_port(LOOPBACK) : bind_to_port(LOOPBACK, wanted) ? wanted : -1;
        if (bound > 0)
            ::listen(svr_sock_, BACKLOG);
        return bound;
    }

    void hangUp()
    {
        stop();
        std::lock_guard lock(mutex);
        isClosed = true;
        for (int socket : connections)
            shutdown(socket, SHUT_RDWR);
    }

private:
    bool process_and_close_socket(int socket) override
    {
        connection = socket;
        if (admit(socket))
            httplib::detail::process_client_socket(socket, IDLE_SECONDS, 0, IDLE_SECONDS, 0, [this](auto& stream) {
                bool isLast = false;
                while (process_request(stream, false, isLast, nullptr) && !isLast) {}
                return true;
            });

        std::lock_guard lock(mutex);
        connections.erase(socket);
        shutdown(socket, SHUT_RDWR);
        return close(socket) == 0;
    }

    bool admit(int socket)
    {
        std::lock_guard lock(mutex);
        connections.insert(socket);
        return !isClosed;
    }

    std::mutex mutex;
    std::set<int> connections;
    bool isClosed = false;
};

std::unique_ptr<Listener> Listener::open(int port, Handler handler)
{
    auto http = std::make_unique<Http>(handler);
    int bound = http->bindTo(port);
    if (bound <= 0)
        return nullptr;
    return std::unique_ptr<Listener>(new Listener(std::move(http), bound));
}

Listener::Listener(std::unique_ptr<Http> bound, int boundPort)
    : http(std::move(bound))
    , port(boundPort)
    , thread([this] { http->listen_after_bind(); })
{
    // The library ignores a stop that comes before it runs.
    while (!http->is_running())
        std::this_thread::sleep_for(std::chrono::microseconds(100));
}

Listener::~Listener()
{
    http->hangUp();
    thread.join();
}

}
