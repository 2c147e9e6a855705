#include "game/platform/storvex/Payment.h"

#include "engine/device/Jni.h"

#include <fmt/format.h>

namespace storvex {

namespace {

namespace jni = engine::jni;

struct Service {
    const char* package;
    const char* className;

    jni::Object get() const { return jni::getSingleton(fmt::format("{}.{}", package, className)); }
};

constexpr Service PAYMENT{ "net.olvane.storvex.payment", "Payment" };
constexpr Service DEPOSIT_BOOK{ "net.olvane.storvex.payment.depositbook", "DepositBook" };

// A Java method that takes a listener after its own parameters and answers through it.
struct Operation {
    Service service;
    const char* method;
    const char* parameters;
    const char* listenerClass;
};

constexpr Operation AUTHORIZE{ PAYMENT, "authorize", "Ljava/lang/String;", "AuthorizeListener" };
constexpr Operation UPDATE_USER_TOKEN{ PAYMENT, "updateUserToken", "", "UpdateUserTokenListener" };
constexpr Operation QUERY_XUID{ PAYMENT, "queryXuid", "I", "QueryXuidListener" };
constexpr Operation QUERY_BALANCE{ DEPOSIT_BOOK, "queryBalance", "", "QueryBalanceListener" };

void ask(const Operation& operation, auto& pending, auto onSuccess, FailureCallback onFailure, const auto&... values)
{
    const jni::Object service = operation.service.get();
    const jni::Object listener =
        jni::construct(fmt::format("{}.bridge.{}", operation.service.package, operation.listenerClass).c_str());
    if (!service || !listener)
        return;

    pending.success.set(std::move(onSuccess));
    pending.failure.set(std::move(onFailure));
    const std::string signature =
        fmt::format("({}Lnet/olvane/storvex/payment/PaymentListener;)V", operation.parameters);
    service.call(operation.method, signature.c_str(), values..., listener);
}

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

void Payment::authorize(const std::string& tag, std::function<void()> onSuccess, FailureCallback onFailure)
{
    ask(AUTHORIZE, answers.authorize, std::move(onSuccess), std::move(onFailure), tag);
}

void Payment::updateUserToken(std::function<void()> onSuccess, FailureCallback onFailure)
{
    ask(UPDATE_USER_TOKEN, answers.updateUserToken, std::move(onSuccess), std::move(onFailure));
}

void Payment::queryXuid(std::function<void(const Xuid&)> onSuccess, FailureCallback onFailure, int selector)
{
    ask(QUERY_XUID, answers.queryXuid, std::move(onSuccess), std::move(onFailure), selector);
}

void Payment::queryBalance(std::function<void(const Balance&)> onSuccess, FailureCallback onFailure)
{
    ask(QUERY_BALANCE, answers.queryBalance, std::move(onSuccess), std::move(onFailure));
}

}
