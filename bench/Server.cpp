/*
 * Checks that a server call doesn't grow much dearer with the number of stored players. Two
 * servers, with 10 and 1,000 players, get the same calls in turns, and the fastest average of each
 * is compared.
 */
#include "bench/Comparison.h"
#include "tests/support/Rider.h"
#include "tests/support/TempFolder.h"

namespace {

namespace json = korvan::json;

// A server on a file, and one of its players.
struct Town {
    explicit Town(int playerCount)
    {
        // Starts at 1 because the rider is a player too: for 10, nine are added here.
        for (int count = 1; count < playerCount; ++count)
            server.addPlayer();
    }

    // Each call changes the player, so each is written.
    double timeCall()
    {
        constexpr int CALLS = 20;
        const auto seen = json::parse(R"({ "setting_list": [{ "setting_id": 20, "status": 1 }] })");
        auto calls = [&] {
            for (int count = 0; count < CALLS; ++count)
                rider.call("user/setting", seen);
        };
        return bench::timeOf(calls) / CALLS;
    }

    // The order matters: the server needs the folder's path and the rider needs the server. They
    // are destroyed in reverse.
    support::TempFolder folder;
    support::LocalServer server{ folder.path("server.sqlite") };
    support::Rider rider{ server };
};

}

MEASUREMENT(ServerCall)
{
    Town small(10);
    Town large(1000);
    double withFew = small.timeCall();
    double withMany = large.timeCall();
    for (int round = 0; round < 30; ++round) {
        withFew = std::min(withFew, small.timeCall());
        withMany = std::min(withMany, large.timeCall());
    }
    bench::compare("A server call with 1,000 players stored", withMany, "with 10", withFew, 1.2);
}
