// The host's methods with which the player's account moves from another device to this one. The devices meet at the
// game server, where the payment service keeps who may be taken over, and by what.
#include "desktop/host/Host.h"
#include "desktop/host/PaymentNotice.h"
#include "desktop/host/serving.h"
#include "game/master/row/JsonFields.h"
#include "game/net/Digest.h"
#include "game/net/HttpClient.h"
#include "game/net/identity/RegisterUser.h"
#include "game/platform/storvex/ListenerEntries.h"
#include "game/userdata/UserData.h"

namespace desktop {

using namespace korvan;

namespace {

constexpr char CLASS_PATH[] = "net/olvane/storvex/payment/Payment";
constexpr char TEXT[] = "Ljava/lang/String;";
constexpr char TWO_TEXTS[] = "Ljava/lang/String;Ljava/lang/String;";
constexpr char OUTSIDE_ACCOUNT[] = "ILjava/lang/String;Ljava/lang/String;";
constexpr char RESULT_CLASS[] = "net/olvane/storvex/payment/migration/MigrationVerifyResult";

// The service's codes for what it refuses.
constexpr int NO_CONNECTION = 1000;
constexpr int WRONG_CODE = 7004;
constexpr int WRONG_ACCOUNT = 7012;
constexpr int ACCOUNT_IS_TAKEN = 8022;

std::string getMigrationCode()
{
    return "RIDER" + UserData::getInstance()->getID();
}

// All that leaves the device of a password.
std::string makeToken(const std::string& account, const std::string& password)
{
    return sha512Hex(account + "\n" + password);
}

std::shared_ptr<PaymentNotice> notify(const std::string& path, const std::string& token)
{
    const auto notice = std::make_shared<PaymentNotice>("payment/migration/" + path);
    notice->addParam("token", token);
    return notice;
}

// Tells the game what the server makes of a notice. The result 0 says that nothing has been refused yet.
int ask(std::shared_ptr<PaymentNotice> notice, std::function<void(const JsonFields&)> succeed, auto fail, int refusal)
{
    const auto finish = [=](const std::shared_ptr<HttpRequest>& answered) {
        if (answered->isSuccess())
            return succeed(JsonFields(json::parse(answered->getResponseData())));
        const bool isRefused = answered->getStatus() == HttpRequest::STATUS_CLIENT_ERROR;
        callNative(fail, isRefused ? refusal : NO_CONNECTION, "The account can't be moved");
    };
    HttpClient::getInstance()->sendRequestAsync(notice, finish, finish);
    return 0;
}

int offer(const std::string& kind, const std::string& token, const std::string& deviceId, auto succeed, auto fail)
{
    const auto notice = notify("offer", token);
    notice->addParam("kind", kind);
    notice->addParam("user_id", UserData::getInstance()->getID());
    notice->addParam("device_id", deviceId);
    return ask(notice, [=](const JsonFields&) { tell(succeed); }, fail, ACCOUNT_IS_TAKEN);
}

int find(const std::string& token, auto succeed, auto fail, int refusal)
{
    const auto describe = [=](const JsonFields& found) {
        const int gems = found.integer("gems");
        tell(succeed, token, found.text("device_id"), found.text("user_id"), 0, gems, gems);
    };
    return ask(notify("find", token), describe, fail, refusal);
}

}

// The two entries of a listener.
#define ENTRIES(listener)                                                                                              \
    STORVEX_PAYMENT_ENTRY(listener, nativeOnSuccess), STORVEX_PAYMENT_ENTRY(listener, nativeOnFailure)

void Host::defineMigration()
{
    const auto tellCode = [](const HostCall&) {
        return tell(STORVEX_PAYMENT_ENTRY(RequestMigrationCodeListener, nativeOnSuccess), getMigrationCode());
    };
    const auto offerCode = [this](const HostCall& call) {
        return offer("code", makeToken(getMigrationCode(), call.arguments[0].text()), key.getDeviceId(),
            ENTRIES(RegisterMigrationPasswordListener));
    };
    const auto findCode = [](const HostCall& call) {
        return find(makeToken(call.arguments[0].text(), call.arguments[1].text()), ENTRIES(VerifyMigrationCodeListener),
            WRONG_CODE);
    };
    const auto offerAccount = [this](const HostCall& call) {
        return offer("account", makeToken(call.arguments[0].text(), call.arguments[1].text()), key.getDeviceId(),
            ENTRIES(RegisterMigrationUserAccountListener));
    };
    const auto findAccount = [](const HostCall& call) {
        return find(makeToken(call.arguments[0].text(), call.arguments[1].text()),
            ENTRIES(VerifyMigrationUserAccountListener), WRONG_ACCOUNT);
    };
    const auto move = [](const HostCall& call) {
        const auto notice = notify("move", call.arguments[0].text());
        notice->addParam("public_key", RegisterUser::getInstance()->getPublicKeyPem());
        return ask(
            notice, [](const JsonFields&) { tell(STORVEX_PAYMENT_ENTRY(RequestMigrationListener, nativeOnSuccess)); },
            STORVEX_PAYMENT_ENTRY(RequestMigrationListener, nativeOnFailure), WRONG_ACCOUNT);
    };

    define(RESULT_CLASS,
        { { "<init>", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V",
            [](const HostCall& call) { return call.arguments[0]; } } });
    defineOperations(CLASS_PATH,
        {
            OPERATION(PAYMENT, "requestMigrationCode", "I", RequestMigrationCodeListener, tellCode),
            OPERATION(PAYMENT, "registerMigrationPassword", TEXT, RegisterMigrationPasswordListener, offerCode),
            OPERATION(PAYMENT, "verifyMigrationCode", TWO_TEXTS, VerifyMigrationCodeListener, findCode),
            OPERATION(
                PAYMENT, "registerMigrationUserAccount", TWO_TEXTS, RegisterMigrationUserAccountListener, offerAccount),
            OPERATION(
                PAYMENT, "verifyMigrationUserAccount", TWO_TEXTS, VerifyMigrationUserAccountListener, findAccount),
            OPERATION(
                PAYMENT, "requestMigration", "L" + std::string(RESULT_CLASS) + ";", RequestMigrationListener, move),
        });
}

// The desktop has no other platforms on which a player could have an account.
void Host::defineOutsideAccounts()
{
    const auto listNone = [](const HostCall&) {
        return tell(STORVEX_PAYMENT_ENTRY(Request3rdPartyUserAccountListener, nativeOnSuccess), JavaArray());
    };
    const auto refuse = [](const HostCall&) { return WRONG_ACCOUNT; };
    defineOperations(CLASS_PATH,
        {
            OPERATION(PAYMENT, "request3rdPartyUserAccount", "", Request3rdPartyUserAccountListener, listNone),
            OPERATION(
                PAYMENT, "register3rdPartyUserAccount", OUTSIDE_ACCOUNT, Register3rdPartyUserAccountListener, refuse),
            OPERATION(PAYMENT, "unregister3rdPartyUserAccount", "I", Unregister3rdPartyUserAccountListener, refuse),
            OPERATION(PAYMENT, "clear3rdPartyUserAccount", OUTSIDE_ACCOUNT, Clear3rdPartyUserAccountListener, refuse),
            OPERATION(PAYMENT, "verify3rdPartyUserAccount", OUTSIDE_ACCOUNT, Verify3rdPartyUserAccountListener, refuse),
        });
}

}
