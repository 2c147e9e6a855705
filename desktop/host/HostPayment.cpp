// The host's methods that the player's account with the payment service has on a phone.
#include "desktop/host/Host.h"
#include "desktop/host/Signatures.h"
#include "desktop/host/serving.h"
#include "game/platform/storvex/ListenerEntries.h"

#include <fmt/format.h>

namespace desktop {

using namespace signatures;

namespace {

constexpr char CLASS[] = "net/olvane/storvex/payment/Payment";
constexpr char TAKES_LISTENER[] = "(Lnet/olvane/storvex/payment/PaymentListener;)V";

// A method's signature with a listener after these parameters.
std::string listenedTo(const std::string& parameters)
{
    return "(" + parameters + (TAKES_LISTENER + 1);
}

auto telling(auto entry, auto... values)
{
    return [=](const HostCall&) { return tell(entry, values...); };
}

}

#define DONE(listener) SERVING(PAYMENT, listener, telling(STORVEX_PAYMENT_ENTRY(listener, nativeOnSuccess)))

void Host::definePaymentAccount()
{
    const auto tellXuid = telling(STORVEX_PAYMENT_ENTRY(QueryXuidListener, nativeOnSuccess), "1", "desktop");
    const auto registerAge = [this](const HostCall& call) -> int {
        if (const int refusal = shop.registerAge(call.arguments[0].flag(), call.arguments[1].text()))
            return refusal;
        return tell(STORVEX_PAYMENT_ENTRY(RegisterAgeListener, nativeOnSuccess));
    };
    const auto tellAge = [this](const HostCall&) {
        const auto [group, birthday] = shop.getAge();
        return tell(STORVEX_PAYMENT_ENTRY(VerifyAgeListener, nativeOnSuccess), group, birthday, 0.0);
    };
    const std::string text = "Ljava/lang/String;";

    define(
        CLASS, { { "initialize", "(Landroid/content/Context;Ljava/lang/String;Ljava/lang/String;Ljava/util/Map;)V" } });
    define("net/olvane/storvex/payment/PaymentError",
        { { "getErrorMessage", GIVES_TEXT, [](const HostCall& call) { return call.target; } },
            { "getErrorLevel", GIVES_INT, always(1) }, { "getErrorLocation", GIVES_INT, always(0) } });
    defineSingleton(CLASS,
        {
            { "getAppId", GIVES_TEXT, always("desktop") },
            { "getUuid", GIVES_TEXT, [this](const HostCall&) { return key.getDeviceId(); } },
            { "isAuthorized", GIVES_FLAG, always(true) },
            { "resetAuthorization", PLAIN },
            { "sign", "(Ljava/lang/String;)Ljava/lang/String;",
                [](const HostCall& call) { return "signed " + call.arguments[0].text(); } },
            { "getError", "(I)Lnet/olvane/storvex/payment/PaymentError;", always("The service is closed") },
            { "authorize", listenedTo(text), DONE(AuthorizeListener) },
            { "updateUserToken", TAKES_LISTENER, DONE(UpdateUserTokenListener) },
            { "queryXuid", listenedTo("I"), SERVING(PAYMENT, QueryXuidListener, tellXuid) },
            { "registerXuid", listenedTo(text + text), DONE(RegisterXuidListener) },
            { "registerAge", listenedTo("Z" + text), SERVING(PAYMENT, RegisterAgeListener, registerAge) },
            { "verifyAge", TAKES_LISTENER, SERVING(PAYMENT, VerifyAgeListener, tellAge) },
        });
    for (const char* listener : { "AuthorizeListener", "UpdateUserTokenListener", "QueryXuidListener",
             "RegisterXuidListener", "RegisterAgeListener", "VerifyAgeListener" })
        define(std::string("net/olvane/storvex/payment/bridge/") + listener, { { "<init>", PLAIN } });
}

// No other device knows this one, so there is nobody whose account could be taken over.
void Host::defineMigration()
{
    constexpr int NO_SUCH_CODE = 7004;
    constexpr int NO_SUCH_ACCOUNT = 7012;
    const auto refusing = [](int code) { return [=](const HostCall&) { return code; }; };
    const std::string text = "Ljava/lang/String;";
    const std::string outsideAccount = "I" + text + text;

    define("net/olvane/storvex/payment/migration/MigrationVerifyResult",
        { { "<init>", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V",
            [](const HostCall& call) { return call.arguments[0]; } } });
    define(CLASS,
        {
            { "getGoogleAccountNames", "()[Ljava/lang/String;", always(JavaValue::List()) },
            { "requestMigrationCode", listenedTo("I"),
                SERVING(PAYMENT, RequestMigrationCodeListener,
                    telling(STORVEX_PAYMENT_ENTRY(RequestMigrationCodeListener, nativeOnSuccess), "DESKTOP")) },
            { "registerMigrationPassword", listenedTo(text), DONE(RegisterMigrationPasswordListener) },
            { "verifyMigrationCode", listenedTo(text + text),
                SERVING(PAYMENT, VerifyMigrationCodeListener, refusing(NO_SUCH_CODE)) },
            { "registerMigrationUserAccount", listenedTo(text + text), DONE(RegisterMigrationUserAccountListener) },
            { "verifyMigrationUserAccount", listenedTo(text + text),
                SERVING(PAYMENT, VerifyMigrationUserAccountListener, refusing(NO_SUCH_ACCOUNT)) },
            { "request3rdPartyUserAccount", TAKES_LISTENER,
                SERVING(PAYMENT, Request3rdPartyUserAccountListener,
                    telling(STORVEX_PAYMENT_ENTRY(Request3rdPartyUserAccountListener, nativeOnSuccess), JavaArray())) },
            { "register3rdPartyUserAccount", listenedTo(outsideAccount), DONE(Register3rdPartyUserAccountListener) },
            { "unregister3rdPartyUserAccount", listenedTo("I"), DONE(Unregister3rdPartyUserAccountListener) },
            { "clear3rdPartyUserAccount", listenedTo(outsideAccount),
                SERVING(PAYMENT, Clear3rdPartyUserAccountListener,
                    telling(STORVEX_PAYMENT_ENTRY(Clear3rdPartyUserAccountListener, nativeOnSuccess), "")) },
            { "verify3rdPartyUserAccount", listenedTo(outsideAccount),
                SERVING(PAYMENT, Verify3rdPartyUserAccountListener, refusing(NO_SUCH_ACCOUNT)) },
            { "requestMigration", listenedTo("Lnet/olvane/storvex/payment/migration/MigrationVerifyResult;"),
                DONE(RequestMigrationListener) },
        });
    for (const char* listener : { "RequestMigrationCode", "RegisterMigrationPassword", "VerifyMigrationCode",
             "RegisterMigrationUserAccount", "VerifyMigrationUserAccount", "Request3rdPartyUserAccount",
             "Register3rdPartyUserAccount", "Unregister3rdPartyUserAccount", "Clear3rdPartyUserAccount",
             "Verify3rdPartyUserAccount", "RequestMigration" })
        define(fmt::format("net/olvane/storvex/payment/bridge/{}Listener", listener), { { "<init>", PLAIN } });
}

}
