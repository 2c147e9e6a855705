#include "desktop/host/Host.h"

#include "engine/files/Files.h"

namespace desktop {

namespace {
constexpr double UPTIME_AT_START = 3600; // seconds; an uptime of 0 would tell the game that there is no such clock
}

Host::Host(std::string root)
    : deviceRoot(std::move(root))
    , key(deviceRoot + "/keystore")
{
    engine::files::createDirectories(getAssetDataFolder());
    engine::files::createDirectories(getJsonFolder());

    defineDevice();
    defineOutsideWorld();
    defineKeyStore();
    definePublisherSdk();
    defineTracking();
    definePaymentAccount();
    defineModeration();
}

void Host::script(Service service, Outcome outcome)
{
    if (service == Service::PARTNER_APP)
        answer("KorvanActivity.getInstalledUrlScheme", [](const HostCall& call) {
            return call.arguments[0].text().starts_with("davozi") ? call.arguments[0] : "";
        });

    std::lock_guard lock(outcomesMutex);
    outcomes[service] = outcome;
}

void Host::setClock(std::function<double()> secondsSinceStart)
{
    answer("KorvanActivity.getElapsedRealTimeMilliseconds", [clock = std::move(secondsSinceStart)](const HostCall&) {
        return std::llround((UPTIME_AT_START + clock()) * 1000);
    });
}

Host::Outcome Host::outcomeOf(Service service) const
{
    std::lock_guard lock(outcomesMutex);
    if (outcomes.contains(service))
        return outcomes.at(service);
    return service == Service::PARTNER_APP ? Outcome::NO_ANSWER : Outcome::SUCCESS;
}

Host::Answer Host::scripted(Service service, Delivery success, Delivery failure) const
{
    return [=, this](const HostCall& call) {
        if (const Outcome outcome = outcomeOf(service); outcome != Outcome::NO_ANSWER)
            (outcome == Outcome::SUCCESS ? success : failure)(call);
        return JavaValue();
    };
}

}
