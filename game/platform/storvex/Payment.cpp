#include "game/platform/storvex/Payment.h"

#include "game/platform/storvex/Operation.h"

namespace storvex {

namespace {

constexpr char LISTENER[] = "net/olvane/storvex/payment/PaymentListener";
constexpr Service PAYMENT{ "net.olvane.storvex.payment", "Payment", LISTENER };
constexpr Service DEPOSIT_BOOK{ "net.olvane.storvex.payment.depositbook", "DepositBook", LISTENER };

constexpr Operation AUTHORIZE{ PAYMENT, "authorize", "Ljava/lang/String;", "AuthorizeListener" };
constexpr Operation UPDATE_USER_TOKEN{ PAYMENT, "updateUserToken", "", "UpdateUserTokenListener" };
constexpr Operation QUERY_XUID{ PAYMENT, "queryXuid", "I", "QueryXuidListener" };
constexpr Operation QUERY_BALANCE{ DEPOSIT_BOOK, "queryBalance", "", "QueryBalanceListener" };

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
