// The host's methods that the player's account with the payment service has on a phone.
#include "desktop/host/Host.h"
#include "desktop/host/Signatures.h"
#include "desktop/host/serving.h"
#include "game/platform/storvex/ListenerEntries.h"
#include "game/userdata/UserData.h"

namespace desktop {

using namespace signatures;

namespace {

constexpr char CLASS_PATH[] = "net/olvane/storvex/payment/Payment";
constexpr char TEXT[] = "Ljava/lang/String;";
constexpr char TWO_TEXTS[] = "Ljava/lang/String;Ljava/lang/String;";

auto telling(auto entry, auto... values)
{
    return [=](const HostCall&) { return tell(entry, values...); };
}

}

// An operation that always succeeds, with these values.
#define SUCCEEDING(method, parameters, listener, ...)                                                                  \
    OPERATION(PAYMENT, method, parameters, listener,                                                                   \
        telling(STORVEX_PAYMENT_ENTRY(listener, nativeOnSuccess) __VA_OPT__(, ) __VA_ARGS__))

void Host::definePaymentAccount()
{
    const auto registerAge = [this](const HostCall& call) -> int {
        if (const int refusal = shop.registerAge(call.arguments[0].flag(), call.arguments[1].text()))
            return refusal;
        return tell(STORVEX_PAYMENT_ENTRY(RegisterAgeListener, nativeOnSuccess));
    };
    const auto tellAge = [this](const HostCall&) {
        const auto [group, birthday] = shop.getAge();
        return tell(STORVEX_PAYMENT_ENTRY(VerifyAgeListener, nativeOnSuccess), group, birthday, 0.0);
    };

    const auto tellPlayer = [](const HostCall&) {
        const std::string playerId = korvan::UserData::getInstance()->getID();
        return tell(STORVEX_PAYMENT_ENTRY(QueryXuidListener, nativeOnSuccess), playerId, "desktop");
    };

    define("net/olvane/storvex/payment/PaymentError",
        { { "getErrorMessage", GIVES_TEXT, [](const HostCall& call) { return call.target; } },
            { "getErrorLevel", GIVES_INT, always(1) }, { "getErrorLocation", GIVES_INT, always(0) } });
    defineSingleton(CLASS_PATH,
        {
            { "initialize", "(Landroid/content/Context;Ljava/lang/String;Ljava/lang/String;Ljava/util/Map;)V" },
            { "getAppId", GIVES_TEXT, always("desktop") },
            { "getUuid", GIVES_TEXT, [this](const HostCall&) { return key.getDeviceId(); } },
            { "isAuthorized", GIVES_FLAG, always(true) },
            { "resetAuthorization", PLAIN },
            { "sign", "(Ljava/lang/String;)Ljava/lang/String;",
                [](const HostCall& call) { return "signed " + call.arguments[0].text(); } },
            { "getError", "(I)Lnet/olvane/storvex/payment/PaymentError;", always("The service is closed") },
            { "getGoogleAccountNames", "()[Ljava/lang/String;", always(JavaValue::List()) },
        });
    defineOperations(CLASS_PATH,
        {
            SUCCEEDING("authorize", TEXT, AuthorizeListener),
            SUCCEEDING("updateUserToken", "", UpdateUserTokenListener),
            OPERATION(PAYMENT, "queryXuid", "I", QueryXuidListener, tellPlayer),
            SUCCEEDING("registerXuid", TWO_TEXTS, RegisterXuidListener),
            OPERATION(PAYMENT, "registerAge", "ZLjava/lang/String;", RegisterAgeListener, registerAge),
            OPERATION(PAYMENT, "verifyAge", "", VerifyAgeListener, tellAge),
        });
}

}
