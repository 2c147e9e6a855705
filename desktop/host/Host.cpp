/*
 * Fills the table of methods that the game calls through JNI, and keeps how the services behind
 * them are to behave. The constructor registers the methods group by group. The answers made by
 * scripted() and serving() look up the outcome when they are called, not when they are made, so
 * script() and refuse() also affect methods registered long before. Both maps of settings are read
 * and written under one mutex.
 */
#include "desktop/host/Host.h"

#include "desktop/Folders.h"
#include "engine/files/Files.h"

namespace desktop {

namespace {
constexpr double UPTIME_AT_START = 3600; // seconds; an uptime of 0 would tell the game that there is no such clock
}

// The members after deviceRoot build on it and not on `root`, which has been moved from by then.
// This relies on deviceRoot being declared first.
Host::Host(std::string root)
    : deviceRoot(std::move(root))
    , key(deviceRoot + "/keystore")
    , shop(projectFolder(), std::filesystem::absolute(deviceRoot) / "payment.json")
{
    engine::files::createDirectories(getAssetDataFolder());
    engine::files::createDirectories(getJsonFolder());

    defineDevice();
    defineOutsideWorld();
    defineKeyStore();
    definePublisherSdk();
    defineTracking();
    definePaymentAccount();
    defineMigration();
    defineOutsideAccounts();
    defineShop();
    defineOrders();
    defineSpendingAlert();
    defineDepositBook();
    defineModeration();
}

void Host::script(Service service, Outcome outcome)
{
    // Scripting the app with whatever outcome installs it, even NO_ANSWER. A scheme that begins
    // with davozi is then given back as found, and others get an empty text.
    if (service == Service::PARTNER_APP)
        answer("KorvanActivity.getInstalledUrlScheme", [](const HostCall& call) {
            return call.arguments[0].text().starts_with("davozi") ? call.arguments[0] : "";
        });

    std::lock_guard lock(outcomesMutex);
    outcomes[service] = outcome;
}

void Host::refuse(const std::string& method, int code)
{
    std::lock_guard lock(outcomesMutex);
    refusals[method] = code;
}

int Host::refusalOf(const std::string& method) const
{
    std::lock_guard lock(outcomesMutex);
    const auto found = refusals.find(method);
    // 0 means no refusal, whether the method was never refused or the refusal was ended by storing
    // 0.
    return found == refusals.end() ? 0 : found->second;
}

void Host::defineOperations(const std::string& classPath, const std::vector<Operation>& operations)
{
    const std::string package = classPath.substr(0, classPath.rfind('/'));
    for (const Operation& operation : operations) {
        const std::string charset = operation.takesCharset ? "Ljava/lang/String;" : "";
        // With "I" as parameters and the usual listener this gives
        // (ILnet/olvane/storvex/payment/PaymentListener;)V. A charset adds another string before
        // the bracket.
        const std::string signature = "(" + operation.parameters + "L" + operation.listenerType + ";" + charset + ")V";
        define(classPath, { { operation.method, signature, operation.answer } });
        // The game creates the listener itself, so its class needs a constructor. It lies in the
        // package's bridge folder.
        define(package + "/bridge/" + operation.listener, { { "<init>", "()V" } });
    }
}

Host::Answer Host::serving(std::function<int(const HostCall&)> work, FailureEntry fail) const
{
    return [=, this](const HostCall& call) {
        // A refusal of the single method goes before the outcome of the whole service: with code
        // 16002 set, the call fails with 16002 even while the service is scripted to FAILURE or
        // NO_ANSWER. `work` runs only if neither stands in the way, and a result other than 0 is
        // delivered as a failure too.
        int refusal = refusalOf(call.method);
        if (refusal == SILENT || (refusal == 0 && outcomeOf(Service::PAYMENT_ACCOUNT) == Outcome::NO_ANSWER))
            return JavaValue();
        if (refusal == 0)
            refusal = outcomeOf(Service::PAYMENT_ACCOUNT) == Outcome::FAILURE ? PAYMENT_ACCOUNT_ERROR : work(call);
        if (refusal != 0)
            callNative(fail, refusal, "The service is closed");
        return JavaValue();
    };
}

void Host::setClock(std::function<double()> secondsSinceStart)
{
    answer("KorvanActivity.getElapsedRealTimeMilliseconds", [clock = std::move(secondsSinceStart)](const HostCall&) {
        // A clock at 1.5 s gives (3600 + 1.5) * 1000 = 3601500 milliseconds.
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
        // outcomeOf() has released the mutex by the time the delivery runs, so a delivery may
        // itself ask for outcomes.
        if (const Outcome outcome = outcomeOf(service); outcome != Outcome::NO_ANSWER)
            (outcome == Outcome::SUCCESS ? success : failure)(call);
        return JavaValue();
    };
}

}
