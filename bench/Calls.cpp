/*
 * Compares a game call with a bare libcurl request when both travel over a slow line to a local
 * server. Both go through timeCalls, which leaves the first call out and averages the next twenty.
 * The line's address has to be installed as the game host before signing up, so that the game's
 * calls take the slow way too.
 */
#include "bench/Comparison.h"
#include "game/base/Deployment.h"
#include "tests/support/Device.h"
#include "tests/support/FarLine.h"
#include "tests/support/GameCalls.h"
#include "tests/support/LocalServer.h"

#include <curl/curl.h>

using namespace std::chrono_literals;

namespace {

constexpr int CALLS = 20;

// The first one opens the connection.
double timeCalls(const std::function<void()>& call)
{
    call();
    return bench::timeOf([&] {
        for (int count = 0; count < CALLS; ++count)
            call();
    }) / CALLS;
}

size_t ignore(char*, size_t size, size_t count, void*)
{
    // Tells libcurl that all the bytes were taken; a smaller number would abort the transfer.
    return size * count;
}

double timeBareLibcurl(const std::string& url)
{
    CURL* curl = curl_easy_init();
    curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
    curl_easy_setopt(curl, CURLOPT_POSTFIELDS, "{}");
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, ignore);
    // Reusing one handle is what lets libcurl keep its connection between the calls.
    const double seconds = timeCalls([curl] { curl_easy_perform(curl); });
    curl_easy_cleanup(curl);
    return seconds;
}

}

MEASUREMENT(callsOverAFarLine)
{
    support::LocalServer server;
    support::Device device;
    korvan::Deployment deployment = korvan::Deployment::current();
    const std::string port = deployment.gameHost.substr(deployment.gameHost.find(':') + 1);
    support::FarLine line(std::stoi(port), 100ms);
    deployment.gameHost = "127.0.0.1:" + std::to_string(line.getPort());
    korvan::Deployment::install(deployment);

    support::signUp();
    const double ours = timeCalls([] { support::call("time"); });
    const double bare = timeBareLibcurl(korvan::GameServerRequest::getGameClientEndpoint() + "time");
    bench::compare("A game call over a line of 100 ms", ours, "libcurl, connected", bare, 1.1);
}
