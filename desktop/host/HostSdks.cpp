// The host's methods that the SDKs of the publisher, the parent company and the trackers have on a phone.
#include "desktop/host/Host.h"
#include "desktop/host/Signatures.h"
#include "game/base/Json.h"
#include "game/base/LazyJSON.h"
#include "game/platform/sdk/SdkEntries.h"
#include "game/platform/storvex/ListenerEntries.h"

namespace desktop {

namespace {

using namespace signatures;
using namespace korvan;

constexpr auto CHANNEL = "zelmar";
constexpr auto TRACKING_CHANNEL = "TD_PF_2_desktop";
constexpr int ADULT_AGE = 18;

void finishPayment(const HostCall& call, bool isSuccessful)
{
    const JsonPtr request = json::parse(call.arguments[0].text());
    const std::string orderId = LazyJSON::getStringByPath(request.get(), "orderId");
    const JsonPtr result = json::object({
        { "isSuccessful", isSuccessful ? "true" : "false" },
        { "channelId", CHANNEL },
        { "userId", LazyJSON::getStringByPath(request.get(), "userId") },
        { "orderId", orderId },
        { "tradeId", isSuccessful ? "trade-" + orderId : "" },
    });
    callNative(KORVAN_SDK_ENTRY(payResult), json::dump(result));
}

// What the publisher sells stands in the payment service's books too.
void bookPurchase(PretendShop& shop, const HostCall& call)
{
    const JsonPtr request = json::parse(call.arguments[0].text());
    std::string purchaseId;
    if (shop.order(LazyJSON::getStringByPath(request.get(), "productId"), purchaseId) != PretendShop::DONE)
        return;
    shop.pay(purchaseId);
    shop.finish();
}

auto delivering(auto entry, auto... values)
{
    return [=](const HostCall&) { callNative(entry, values...); };
}

auto refusing(auto failureEntry)
{
    return delivering(failureEntry, Host::PAYMENT_ACCOUNT_ERROR, "The service is closed");
}

}

void Host::definePublisherSdk()
{
    const Answer login = scripted(
        Service::LOGIN,
        [this](const HostCall&) {
            const std::string device = key.getDeviceId();
            callNative(KORVAN_SDK_ENTRY(loginResult), CHANNEL, "account-" + device, "Player", "token-" + device);
        },
        delivering(KORVAN_SDK_ENTRY(loginResult), CHANNEL, "", "", ""));
    const Answer pay = scripted(
        Service::PAYMENT,
        [this](const HostCall& call) {
            bookPurchase(shop, call);
            finishPayment(call, true);
        },
        [](const HostCall& call) { finishPayment(call, false); });
    const Answer tellAge = [this](const HostCall& call) {
        if (outcomeOf(Service::REAL_NAME) == Outcome::FAILURE)
            throw JavaException(call.method);
        return outcomeOf(Service::REAL_NAME) == Outcome::SUCCESS ? ADULT_AGE : 0;
    };

    define("com/zelmar/sdk/helper/SdkJniHelper",
        {
            { "initSDK", PLAIN },
            { "exitSDK", PLAIN },
            { "login", PLAIN, login },
            { "logout", PLAIN },
            { "getLoginState", GIVES_INT, always(0) },
            { "pay", TAKES_TEXT, pay },
            { "submitRoleData", TAKES_TEXT },
            { "antiAddictionQuery", PLAIN },
            { "antiAddictionRegister", PLAIN },
            { "getRealNameInfo", GIVES_INT, tellAge },
            { "gamePause", PLAIN },
            { "androidBackPressed", PLAIN },
            { "getFilesDir", GIVES_TEXT, always(deviceRoot) },
        });
    define("net/quorlith/velmoria/GameServices",
        { { "onActivityResult", "(Landroid/app/Activity;IILandroid/content/Intent;)V" } });
}

void Host::defineTracking()
{
    defineSingleton("net/quorlith/velmoria/TDAdTracking",
        {
            { "GetTDChannelID", GIVES_TEXT, always(TRACKING_CHANNEL) },
            { "UseSDKLogin", GIVES_FLAG, always(false) },
            { "UseSDKQuit", GIVES_FLAG, always(false) },
            { "RegisterUser", TAKES_TEXT },
            { "Login", TAKES_TEXT },
            { "Pay", "(Ljava/lang/String;Ljava/lang/String;I)V" },
        });
    define("net/quorlith/velmoria/Analytics",
        {
            { "setAccount", TAKES_TEXT },
            { "setAccountType", "(I)V" },
            { "setLevel", "(I)V" },
            { "setGameServer", TAKES_TEXT },
            { "onBegin", TAKES_TEXT },
            { "onCompleted", TAKES_TEXT },
            { "onFailed", TAKES_TWO_TEXTS },
            { "onPurchase", "(Ljava/lang/String;ID)V" },
            { "onUse", "(Ljava/lang/String;I)V" },
            { "onChargeRequest", "(Ljava/lang/String;Ljava/lang/String;DLjava/lang/String;DLjava/lang/String;)V" },
            { "onChargeSuccess", TAKES_TEXT },
            { "onReward", "(DLjava/lang/String;)V" },
        });
}

// The real service has long lists of words. This one refuses a sample word, and asks to try again when it is closed.
void Host::defineModeration()
{
    const std::string package = "net/olvane/storvex/moderation/";
    const std::string andListener = "L" + package + "KeywordFilterListener;)V";
    const auto isRestricted = [](const HostCall& call) {
        return call.arguments[0].text().find("gloom") != std::string::npos;
    };
    const auto tell = [](int result) {
        callNative(STORVEX_MODERATION_ENTRY(FilterListener, nativeOnCompleted), result);
    };
    const auto answering = [this](auto successEntry, auto failureEntry, auto... values) {
        return scripted(Service::MODERATION, delivering(successEntry, values...), refusing(failureEntry));
    };

    defineSingleton(package + "KeywordFilter",
        {
            { "getUuid", GIVES_TEXT, [this](const HostCall&) { return key.getDeviceId(); } },
            { "isAuthorized", GIVES_FLAG, always(true) },
            { "resetAuthorization", PLAIN },
            { "setCacheEnabled", "(Z)V" },
            { "sign", "(Ljava/lang/String;)Ljava/lang/String;",
                [](const HostCall& call) { return "signed " + call.arguments[0].text(); } },
            { "isRestricted", "(Ljava/lang/String;)Z", isRestricted },
            { "filter", "(Ljava/lang/String;L" + package + "FilteringResultListener;)V",
                scripted(
                    Service::MODERATION, [=](const HostCall& call) { tell(isRestricted(call) ? 1 : 2); },
                    [=](const HostCall&) { tell(3); }) },
            { "authorize", "(Ljava/lang/String;" + andListener,
                answering(STORVEX_MODERATION_ENTRY(AuthorizeListener, nativeOnSuccess),
                    STORVEX_MODERATION_ENTRY(AuthorizeListener, nativeOnFailure)) },
            { "registerXuid", "(Ljava/lang/String;Ljava/lang/String;" + andListener,
                answering(STORVEX_MODERATION_ENTRY(RegisterXuidListener, nativeOnSuccess),
                    STORVEX_MODERATION_ENTRY(RegisterXuidListener, nativeOnFailure)) },
            { "queryKeywordList", "(" + andListener,
                answering(STORVEX_MODERATION_ENTRY(QueryKeywordListListener, nativeOnSuccess),
                    STORVEX_MODERATION_ENTRY(QueryKeywordListListener, nativeOnFailure)) },
            { "queryXuid", "(I" + andListener,
                answering(STORVEX_MODERATION_ENTRY(QueryXuidListener, nativeOnSuccess),
                    STORVEX_MODERATION_ENTRY(QueryXuidListener, nativeOnFailure), "1", "desktop") },
        });
    for (const char* listener : { "AuthorizeListener", "RegisterXuidListener", "QueryKeywordListListener",
             "QueryXuidListener", "FilterListener" })
        define(package + "bridge/" + listener, { { "<init>", PLAIN } });
}

}
