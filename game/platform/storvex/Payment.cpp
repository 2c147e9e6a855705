/*
 * Starts the SDK and handles the account part of the payment service, and reads the service's time
 * texts. Plain questions go straight to the Java object, which is fetched for each call. Requests
 * with callbacks go through ask or askOrFail, which store them in answers for the listener entries
 * to post to; the choice between the two decides whether a caller hears anything when the service
 * is missing.
 */
#include "game/platform/storvex/Payment.h"

#include "game/base/leadingNumber.h"
#include "game/platform/host/HostActivity.h"
#include "game/platform/storvex/Operation.h"

#include <ctime>

namespace storvex {

namespace jni = engine::jni;

namespace {

// Static Java methods are called on the class, so initialize needs its path; the other methods use
// the instance that PAYMENT finds.
constexpr char CLASS_PATH[] = "net/olvane/storvex/payment/Payment";
constexpr Service PAYMENT{ "net.olvane.storvex.payment", "Payment", "net/olvane/storvex/payment/PaymentListener" };

constexpr Operation AUTHORIZE{ PAYMENT, "authorize", "Ljava/lang/String;", "AuthorizeListener" };
constexpr Operation UPDATE_USER_TOKEN{ PAYMENT, "updateUserToken", "", "UpdateUserTokenListener" };
constexpr Operation QUERY_XUID{ PAYMENT, "queryXuid", "I", "QueryXuidListener" };
constexpr Operation REGISTER_XUID{ PAYMENT, "registerXuid", "Ljava/lang/String;Ljava/lang/String;",
    "RegisterXuidListener" };
constexpr Operation VERIFY_AGE{ PAYMENT, "verifyAge", "", "VerifyAgeListener" };
// Z is the flag and comes first, so registerAge passes isMinor before birthday, the reverse of its
// own parameters.
constexpr Operation REGISTER_AGE{ PAYMENT, "registerAge", "ZLjava/lang/String;", "RegisterAgeListener" };

}

// Copies the settings into a Java map, which is handed over even when it is empty. If the map or
// the activity can't be had, the SDK is not started and the caller isn't told.
void Payment::initialize(
    const std::string& appId, const std::string& appSecret, const std::map<std::string, std::string>& settings)
{
    const jni::Object map = jni::construct("java/util/HashMap");
    for (const auto& [key, value] : settings)
        map.call<jni::Object>("put", "(Ljava/lang/Object;Ljava/lang/Object;)Ljava/lang/Object;", key, value);

    const auto activity = korvan::activity::call<jni::Object>("getActivity", "()Landroid/app/Activity;");
    if (map && activity)
        jni::callStatic(CLASS_PATH, "initialize",
            "(Landroid/content/Context;Ljava/lang/String;Ljava/lang/String;Ljava/util/Map;)V", activity, appId,
            appSecret, map);
}

std::string Payment::appId() const
{
    return PAYMENT.get().call<std::string>("getAppId", "()Ljava/lang/String;");
}

std::string Payment::uuid() const
{
    return PAYMENT.get().call<std::string>("getUuid", "()Ljava/lang/String;");
}

bool Payment::isAuthorized() const
{
    return PAYMENT.get().call<bool>("isAuthorized", "()Z");
}

void Payment::resetAuthorization() const
{
    PAYMENT.get().call("resetAuthorization", "()V");
}

void Payment::sign(const std::string& text, std::string& signature) const
{
    // Writes to signature only when the call gave an answer, so a failed call leaves the caller's
    // text as it was.
    if (jni::Answer answer = jni::invoke(PAYMENT.get(), "sign", "(Ljava/lang/String;)Ljava/lang/String;", { text });
        answer.isGiven)
        signature = std::move(answer).as<std::string>();
}

// Asks Java for the error object behind a code, then reads its three properties one by one.
PaymentError Payment::getError(int code) const
{
    const auto error =
        PAYMENT.get().call<jni::Object>("getError", "(I)Lnet/olvane/storvex/payment/PaymentError;", code);
    jni::Answer message = jni::invoke(error, "getErrorMessage", "()Ljava/lang/String;", {});
    const jni::Answer level = jni::invoke(error, "getErrorLevel", "()I", {});
    const jni::Answer location = jni::invoke(error, "getErrorLocation", "()I", {});
    // All or nothing: if one property is missing, the result is a default error that doesn't even
    // carry the code.
    if (!message.isGiven || !level.isGiven || !location.isGiven)
        return PaymentError::Builder().build();
    return PaymentError::Builder()
        .setErrorCode(code)
        .setErrorMessage(std::move(message).as<std::string>())
        .setErrorLevel(ErrorLevelType(level.integer))
        .setErrorLocation(ErrorLocationType(location.integer))
        .build();
}

void Payment::authorize(const std::string& tag, DoneCallback onSuccess, FailureCallback onFailure)
{
    // The result of ask is dropped, so without the service neither callback ever runs.
    ask(AUTHORIZE, answers.authorize, std::move(onSuccess), std::move(onFailure), tag);
}

void Payment::updateUserToken(DoneCallback onSuccess, FailureCallback onFailure)
{
    ask(UPDATE_USER_TOKEN, answers.updateUserToken, std::move(onSuccess), std::move(onFailure));
}

void Payment::queryXuid(Callback<Xuid> onSuccess, FailureCallback onFailure, int selector)
{
    ask(QUERY_XUID, answers.queryXuid, std::move(onSuccess), std::move(onFailure), selector);
}

void Payment::registerXuid(const Xuid& xuid, DoneCallback onSuccess, FailureCallback onFailure)
{
    // onFailure isn't moved, because askOrFail takes it by reference and needs it again to report
    // a missing service.
    askOrFail(REGISTER_XUID, answers.registerXuid, std::move(onSuccess), onFailure, xuid.xuid(), xuid.xappid());
}

void Payment::verifyAge(Callback<AgeVerification> onSuccess, FailureCallback onFailure)
{
    askOrFail(VERIFY_AGE, answers.verifyAge, std::move(onSuccess), onFailure);
}

void Payment::registerAge(const std::string& birthday, bool isMinor, DoneCallback onSuccess, FailureCallback onFailure)
{
    askOrFail(REGISTER_AGE, answers.registerAge, std::move(onSuccess), onFailure, isMinor, birthday);
}

long Payment::convertToUnixTime(const std::string& text)
{
    std::tm date{};
    // strptime stops after the seconds and leaves the zone unread; only a null result means that
    // the text is no time.
    if (!strptime(text.c_str(), "%Y-%m-%dT%H:%M:%S", &date))
        return -1;
    // timegm reads the fields as UTC whatever the device's zone, so the text's own offset must
    // come off. For "2016-04-01T10:00:00+0900" that is 1459504800 - 32400 = 1459472400, which is
    // 01:00 UTC.
    return timegm(&date) - getTimeZoneOffsetFromString(text);
}

int Payment::getTimeZoneOffsetFromString(const std::string& text)
{
    size_t sign = text.rfind('+');
    // Without a plus this may find a hyphen of the date instead of a zone's minus.
    if (sign == std::string::npos)
        sign = text.rfind('-');
    if (sign == std::string::npos)
        return 0;

    const std::string zone = text.substr(sign + 1);
    // Tells a zone from the rest of a date: "2016-04-01T10:00:00" leaves "01T10:00:00", eleven
    // characters, and counts as UTC.
    if (zone.size() != 2 && zone.size() != 4)
        return 0;
    const int hours = korvan::leadingNumber(zone.substr(0, 2));
    // For a zone of two digits this is an empty text, not an error, since substr may start at the
    // very end.
    const int minutes = korvan::leadingNumber(zone.substr(2));
    // In seconds, positive east of UTC: "-0330" gives -(3 * 60 + 30) * 60 = -12600.
    return (text[sign] == '-' ? -1 : 1) * (hours * 60 + minutes) * 60;
}

}
