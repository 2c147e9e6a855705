// The host's methods that the player's account with the payment service has on a phone.
#include "desktop/host/Host.h"
#include "desktop/host/Signatures.h"
#include "desktop/host/serving.h"
#include "game/platform/storvex/ListenerEntries.h"

namespace desktop {

using namespace signatures;

namespace {

constexpr char CLASS_PATH[] = "net/olvane/storvex/payment/Payment";
constexpr char TEXT[] = "Ljava/lang/String;";
constexpr char TWO_TEXTS[] = "Ljava/lang/String;Ljava/lang/String;";
constexpr char OUTSIDE_ACCOUNT[] = "ILjava/lang/String;Ljava/lang/String;";

auto telling(auto entry, auto... values)
{
    return [=](const HostCall&) { return tell(entry, values...); };
}

auto refusing(int code)
{
    return [=](const HostCall&) { return code; };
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
            SUCCEEDING("queryXuid", "I", QueryXuidListener, "1", "desktop"),
            SUCCEEDING("registerXuid", TWO_TEXTS, RegisterXuidListener),
            OPERATION(PAYMENT, "registerAge", "ZLjava/lang/String;", RegisterAgeListener, registerAge),
            OPERATION(PAYMENT, "verifyAge", "", VerifyAgeListener, tellAge),
        });
}

// No other device knows this one, so there is nobody whose account could be taken over.
void Host::defineMigration()
{
    const auto refuseCode = refusing(7004);
    const auto refuseAccount = refusing(7012);
    define("net/olvane/storvex/payment/migration/MigrationVerifyResult",
        { { "<init>", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V",
            [](const HostCall& call) { return call.arguments[0]; } } });
    defineOperations(CLASS_PATH,
        {
            SUCCEEDING("requestMigrationCode", "I", RequestMigrationCodeListener, "DESKTOP"),
            SUCCEEDING("registerMigrationPassword", TEXT, RegisterMigrationPasswordListener),
            OPERATION(PAYMENT, "verifyMigrationCode", TWO_TEXTS, VerifyMigrationCodeListener, refuseCode),
            SUCCEEDING("registerMigrationUserAccount", TWO_TEXTS, RegisterMigrationUserAccountListener),
            OPERATION(
                PAYMENT, "verifyMigrationUserAccount", TWO_TEXTS, VerifyMigrationUserAccountListener, refuseAccount),
            SUCCEEDING("request3rdPartyUserAccount", "", Request3rdPartyUserAccountListener, JavaArray()),
            SUCCEEDING("register3rdPartyUserAccount", OUTSIDE_ACCOUNT, Register3rdPartyUserAccountListener),
            SUCCEEDING("unregister3rdPartyUserAccount", "I", Unregister3rdPartyUserAccountListener),
            SUCCEEDING("clear3rdPartyUserAccount", OUTSIDE_ACCOUNT, Clear3rdPartyUserAccountListener, ""),
            OPERATION(PAYMENT, "verify3rdPartyUserAccount", OUTSIDE_ACCOUNT, Verify3rdPartyUserAccountListener,
                refuseAccount),
            SUCCEEDING("requestMigration", "Lnet/olvane/storvex/payment/migration/MigrationVerifyResult;",
                RequestMigrationListener),
        });
}

}
