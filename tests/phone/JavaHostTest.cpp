#include "desktop/Folders.h"
#include "engine/files/Files.h"
#include "tests/support/LocalServer.h"
#include "tests/support/TempFolder.h"

#include <poll.h>
#include <thread>

namespace {

using namespace korvan;
using namespace std::chrono_literals;

// The shared library in a real Java VM, under the host of phone/host. What it has come to is seen from the server.
class JavaHost {
public:
    JavaHost()
    {
        server.serveFolder(desktop::builtContentFolder() / "host");
        const std::string run = desktop::projectFolder() / "phone/host/run";
        const std::string build = desktop::buildFolder().filename();
        const std::string command = fmt::format(
            "'{}' {} {} {} >{} 2>&1", run, build, folder.path(), writeDeployment(), folder.path("complaints"));
        orders = ::popen(("ALSOFT_DRIVERS=null ALSOFT_LOGLEVEL=0 timeout -s KILL 280 " + command).c_str(), "w");
    }

    ~JavaHost() { end(); }

    // False when nobody is left to take it.
    bool order(const std::string& line)
    {
        fmt::print(orders, "{}\n", line);
        return std::fflush(orders) == 0;
    }

    // Gives an order every second, like an impatient user, until the game asks the server for `path` once more.
    bool insist(const std::string& line, const std::string& path)
    {
        const size_t before = server.arrivals(path).size();
        while (server.arrivals(path).size() == before) {
            if (Clock::now() > deadline || !order(line))
                return false;
            for (int moment = 0; moment < 20 && server.arrivals(path).size() == before; ++moment)
                std::this_thread::sleep_for(50ms);
        }
        return true;
    }

    // What the VM, the sanitizers and the game had to complain of, once the VM has ended by itself, with its input
    // open.
    std::string end()
    {
        if (orders && order("end")) {
            pollfd input{ .fd = ::fileno(orders) };
            ::poll(&input, 1, -1);
        }
        if (!orders || ::pclose(std::exchange(orders, nullptr)) == 0)
            return engine::files::read(folder.path("complaints")).value_or("");
        return "It didn't end. " + engine::files::read(folder.path("complaints")).value_or("");
    }

private:
    using Clock = std::chrono::steady_clock;

    std::string writeDeployment()
    {
        const std::string local = desktop::projectFolder() / "server/deployment.json";
        const JsonPtr settings = json::parse(engine::files::read(local).value());
        for (const char* host : { "game_host", "content_host", "relay_host" })
            json::set(settings, host, Deployment::current().gameHost);
        return folder.write("deployment.json", json::dump(settings));
    }

    support::LocalServer server;
    support::TempFolder folder;
    FILE* orders = nullptr;
    Clock::time_point deadline = Clock::now() + 240s;
};

}

TEST(JavaHost, TakesThePlayerHome)
{
    JavaHost host;
    // The middle of the title is also where its question about the terms is answered.
    ASSERT_TRUE(host.insist("tap 568 456", "web/information")) << "The home opens with the news. " << host.end();
    ASSERT_TRUE(host.insist("pause\nresume", "maintenance/maintenance.json")) << host.end();
    host.order("key 4"); // back, which closes the news
    ASSERT_TRUE(host.insist("tap 125 475", "sign_in/list")) << "The day's gift hides the calendar. " << host.end();
    host.order("picture " + (desktop::buildFolder() / "pictures/java-host.png").string());
    EXPECT_EQ(host.end(), "");
}
