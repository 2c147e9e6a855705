#include "server/http/Listener.h"

#include "server/http/Connections.h"

#include <httplib.h>

#include <limits>

namespace server {

namespace {

constexpr const char* LOOPBACK = "127.0.0.1";
constexpr int BACKLOG = 128; // the library's own is smaller than one burst of downloads
constexpr time_t IDLE_SECONDS = 60;
constexpr size_t MOST_REQUEST_BYTES = 32 << 20;

// A thread for each open connection. Players keep theirs between two calls, which mustn't let others wait.
class Threads : public httplib::TaskQueue {
public:
    explicit Threads(int itsPort)
        : port(itsPort)
    {
    }

    // Newer versions of the library ask whether there is room.
    using Room = decltype(std::declval<httplib::TaskQueue>().enqueue(nullptr));
    Room enqueue(std::function<void()> serve) override
    {
        std::lock_guard lock(mutex);
        ++running;
        std::thread([this, serve = std::move(serve)] {
            serve();
            std::lock_guard lock(mutex);
            --running;
            ended.notify_all();
        }).detach();
        return Room(true);
    }

    // No new ones come any more.
    void shutdown() override
    {
        connections::cut(port, connections::ALL_CLIENTS);
        std::unique_lock lock(mutex);
        ended.wait(lock, [this] { return running == 0; });
    }

private:
    int port;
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

void deliver(Response response, const httplib::Request& received, httplib::Response& line)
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
    case Delivery::Silence: connections::waitForHangUp(received.local_port, received.remote_port); [[fallthrough]];
    case Delivery::Nothing: connections::cut(received.local_port, received.remote_port); break;
    case Delivery::Half: sendHalf(response, line); break;
    case Delivery::Endless: sendWithoutEnd(line); break;
    }
}

}

class Listener::Http : public httplib::Server {
public:
    explicit Http(const Listener::Handler& handler)
    {
        Get(".*", [handler](const httplib::Request& received, httplib::Response& line) {
            deliver(handler(toRequest(received)), received, line);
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
                    deliver(handler(std::move(request)), received, line);
                else
                    line.status = 400;
            });
        // What an answer itself says of idle connections replaces the library's "timeout=60, max=...".
        set_post_routing_handler([](const httplib::Request&, httplib::Response& line) {
            if (line.get_header_value_count("Keep-Alive") > 1)
                std::erase_if(
                    line.headers, [](const auto& header) { return header.second.find(", max=") != std::string::npos; });
        });
        new_task_queue = [this] { return new Threads(port); };
        set_keep_alive_timeout(IDLE_SECONDS); // is announced
        set_keep_alive_max_count(std::numeric_limits<int>::max());
        set_read_timeout(IDLE_SECONDS);
        set_write_timeout(IDLE_SECONDS);
        set_payload_max_length(MOST_REQUEST_BYTES);
        set_tcp_nodelay(true);
        set_socket_options([this](int socket) {
            listening = socket;
            int yes = 1;
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        });
    }

    // The port that is now ours, or -1.
    int bindTo(int wanted)
    {
        port = wanted == 0 ? bind_to_any_port(LOOPBACK) : bind_to_port(LOOPBACK, wanted) ? wanted : -1;
        if (port > 0)
            ::listen(listening, BACKLOG);
        return port;
    }

private:
    int listening = -1;
    int port = -1;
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
    http->stop();
    thread.join();
}

}
