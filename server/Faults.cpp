/*
 * Builds faults in two ways and hands them out by path. Those made by instead never ask for the
 * usual answer, so the call isn't carried out; those made by spoiled ask for it first and then
 * change it, so the call has its effect. Faults::take returns a copy of the fault, which therefore
 * runs after the lock is released and can sleep without holding up other requests.
 */
#include "server/Faults.h"

#include "server/game/Refusal.h"

#include <ranges>
#include <thread>

namespace server {

namespace fault {

namespace {

Fault instead(Response response)
{
    return [response](const Request&, const auto&) { return response; };
}

Fault spoiled(std::function<void(Response&)> spoil)
{
    return [spoil](const Request&, const auto& usual) {
        Response response = usual();
        spoil(response);
        return response;
    };
}

Fault delivered(Delivery delivery)
{
    return spoiled([delivery](Response& response) { response.delivery = delivery; });
}

}

Fault slow(std::chrono::milliseconds delay)
{
    return spoiled([delay](Response&) { std::this_thread::sleep_for(delay); });
}

Fault noAnswer()
{
    return instead({ .delivery = Delivery::Nothing });
}

Fault lostAnswer()
{
    return delivered(Delivery::Nothing);
}

Fault cut()
{
    return delivered(Delivery::Half);
}

Fault silence()
{
    return instead({ .delivery = Delivery::Silence });
}

Fault neverEnding()
{
    return delivered(Delivery::Endless);
}

Fault wrongSignature()
{
    return header("X-KORVAN-RESPONSE-SIGNATURE", std::string(40, '0'));
}

Fault wrongBytes()
{
    return spoiled([](Response& response) {
        // Inverting changes every byte, whatever its value, and keeps the length.
        for (char& byte : response.body)
            byte = static_cast<char>(~byte);
    });
}

Fault status(int code)
{
    return instead({ .status = code });
}

Fault notFound()
{
    return status(404);
}

Fault error(std::vector<int> codes)
{
    return instead(refusal(codes, "refused on purpose"));
}

Fault error(int code)
{
    return error(std::vector{ code });
}

Fault maintenance()
{
    return error(UNDER_MAINTENANCE);
}

Fault answer(std::string body, int status)
{
    return instead({ .status = status, .body = std::move(body) });
}

Fault header(std::string name, std::string value)
{
    return spoiled([name, value](Response& response) { response.headers[name] = value; });
}

}

void Faults::add(std::string pattern, Fault fault, int times, int every)
{
    std::lock_guard lock(mutex);
    // At least 1, because take divides by it.
    rules.push_back({ std::move(pattern), std::move(fault), times, std::max(every, 1) });
}

void Faults::clear()
{
    std::lock_guard lock(mutex);
    rules.clear();
}

Fault Faults::take(const std::string& path)
{
    std::lock_guard lock(mutex);
    for (Rule& rule : rules | std::views::reverse) {
        // The order of the tests matters: a request is counted only while the rule has strikes
        // left and its path matches. With every = 3 and times = 2 the third and the sixth are
        // struck. A rule that isn't due lets older ones have their turn, but one that strikes ends
        // the search, and older rules don't count that request.
        if (rule.timesLeft > 0 && matches(rule.pattern, path) && ++rule.seen % rule.every == 0) {
            --rule.timesLeft;
            return rule.fault;
        }
    }
    return nullptr;
}

bool Faults::matches(std::string_view pattern, std::string_view path)
{
    if (pattern.ends_with('*'))
        return path.starts_with(pattern.substr(0, pattern.size() - 1));
    return pattern == path;
}

}
