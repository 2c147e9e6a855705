// The payment service's shop and its deposit book.
#include "game/platform/storvex/Operation.h"
#include "game/platform/storvex/Payment.h"

namespace storvex {

namespace jni = engine::jni;

namespace {

constexpr char LISTENER[] = "net/olvane/storvex/payment/PaymentListener";
constexpr Service SHOP{ "net.olvane.storvex.payment.shop", "Shop", LISTENER };
constexpr Service DEPOSIT_BOOK{ "net.olvane.storvex.payment.depositbook", "DepositBook", LISTENER };

constexpr char PRODUCT[] = "Lnet/olvane/storvex/payment/shop/Product;";
constexpr char ORDER[] = "Lnet/olvane/storvex/payment/shop/Order;";

constexpr Operation QUERY_PRODUCT_LIST{ SHOP, "queryProductList", "", "QueryProductListListener" };
constexpr Operation QUERY_ORDER{ SHOP, "queryOrder", PRODUCT, "QueryOrderListener",
    "net/olvane/storvex/payment/shop/OrderListener" };
constexpr Operation QUERY_UNFINISHED_ORDER{ SHOP, "queryUnfinishedOrder", "", "QueryUnfinishedOrderListener" };
constexpr Operation SUBMIT{ SHOP, "submit", ORDER, "SubmitListener" };
constexpr Operation RESTORE{ SHOP, "restorePurchaseTransaction", "", "RestorePurchaseTransactionListener" };
constexpr Operation CONFIRM{ SHOP, "confirmPurchaseTransaction", "", "ConfirmPurchaseTransactionListener" };
constexpr Operation QUERY_COUNTRY{ SHOP, "queryCountry", "", "QueryCountryListener" };
constexpr Operation QUERY_TICKET_STATUS{ SHOP, "queryTicketStatus", "", "QueryTicketStatusListener" };
constexpr Operation QUERY_ALERT{ SHOP, "queryPurchaseAlert", PRODUCT, "QueryPurchaseAlertListener", LISTENER, true };
constexpr Operation GET_ALERT_SETTING{ SHOP, "getPurchaseAlertSetting", "", "GetPurchaseAlertSettingListener" };
constexpr Operation UPDATE_ALERT_SETTING{ SHOP, "updatePurchaseAlertSetting", "ZD",
    "UpdatePurchaseAlertSettingListener", LISTENER, true };

constexpr Operation QUERY_BALANCE{ DEPOSIT_BOOK, "queryBalance", "", "QueryBalanceListener" };
constexpr Operation QUERY_BALANCE_OF{ DEPOSIT_BOOK, "queryBalance", "I", "QueryBalanceListener" };
constexpr Operation QUERY_BALANCE_LIST{ DEPOSIT_BOOK, "queryBalanceList", "II", "QueryBalanceListListener" };
constexpr Operation QUERY_BALANCE_LIST_OF{ DEPOSIT_BOOK, "queryBalanceList", "III", "QueryBalanceListListener" };
constexpr Operation QUERY_HISTORY{ DEPOSIT_BOOK, "queryHistory", "II", "QueryHistoryListener" };
constexpr Operation QUERY_REFUND_BALANCE{ DEPOSIT_BOOK, "queryRefundBalance", "", "QueryRefundBalanceListener" };

jni::Object toJava(const Product& product)
{
    const jni::Object json = jni::construct("org/json/JSONObject", "(Ljava/lang/String;)V", { product.json() });
    if (!json)
        return {};
    return jni::construct("net/olvane/storvex/payment/shop/Product", "(Lorg/json/JSONObject;)V", { json });
}

jni::Object toJava(const Order& order)
{
    return jni::construct("net/olvane/storvex/payment/shop/Order", "(Ljava/lang/String;Ljava/lang/String;Z)V",
        { order.purchaseIdentifier(), order.productIdentifier(), false });
}

void refuseProduct(const FailureCallback& onFailure)
{
    constexpr int INVALID_PRODUCT = 17213;
    if (onFailure)
        onFailure(INVALID_PRODUCT, "ProductIdentifier is invalid");
}

}

void Payment::queryProductList(Callback<ProductList> onSuccess, FailureCallback onFailure)
{
    const auto remember = [this, onSuccess = std::move(onSuccess)](const ProductList& list) {
        for (const Product& product : list.products())
            products.insert_or_assign(product.identifier(), product);
        if (onSuccess)
            onSuccess(list);
    };
    askOrFail(QUERY_PRODUCT_LIST, answers.queryProductList, remember, onFailure);
}

void Payment::queryOrder(const std::string& productIdentifier, Callback<Order> onSuccess,
    Callback<Order> onSuccessNeedsCaution, FailureCallback onFailure)
{
    const auto known = products.find(productIdentifier);
    if (known == products.end())
        return refuseProduct(onFailure);
    queryOrder(known->second, std::move(onSuccess), std::move(onSuccessNeedsCaution), std::move(onFailure));
}

void Payment::queryOrder(
    const Product& product, Callback<Order> onSuccess, Callback<Order> onSuccessNeedsCaution, FailureCallback onFailure)
{
    answers.orderNeedsCaution.set(std::move(onSuccessNeedsCaution));
    askOrFail(QUERY_ORDER, answers.queryOrder, std::move(onSuccess), onFailure, toJava(product));
}

void Payment::queryUnfinishedOrder(Callback<Order> onSuccess, FailureCallback onFailure)
{
    askOrFail(QUERY_UNFINISHED_ORDER, answers.queryUnfinishedOrder, std::move(onSuccess), onFailure);
}

void Payment::submit(const Order& order, DoneCallback onSuccess, FailureCallback onFailure)
{
    askOrFail(SUBMIT, answers.submit, std::move(onSuccess), onFailure, toJava(order));
}

void Payment::restoreOrder(DoneCallback onSuccess, FailureCallback onFailure)
{
    askOrFail(RESTORE, answers.restorePurchaseTransaction, std::move(onSuccess), onFailure);
}

void Payment::confirmPurchaseTransaction(Callback<bool> onSuccess, FailureCallback onFailure)
{
    askOrFail(CONFIRM, answers.confirmPurchaseTransaction, std::move(onSuccess), onFailure);
}

void Payment::queryCountry(Callback<std::string> onSuccess, FailureCallback onFailure)
{
    askOrFail(QUERY_COUNTRY, answers.queryCountry, std::move(onSuccess), onFailure);
}

void Payment::queryTicketStatus(Callback<TicketList> onSuccess, FailureCallback onFailure)
{
    askOrFail(QUERY_TICKET_STATUS, answers.queryTicketStatus, std::move(onSuccess), onFailure);
}

void Payment::queryPurchaseAlert(
    const std::string& productIdentifier, Callback<PurchaseAlert> onSuccess, FailureCallback onFailure)
{
    const auto known = products.find(productIdentifier);
    if (known == products.end())
        return refuseProduct(onFailure);
    queryPurchaseAlert(known->second, std::move(onSuccess), std::move(onFailure));
}

void Payment::queryPurchaseAlert(const Product& product, Callback<PurchaseAlert> onSuccess, FailureCallback onFailure)
{
    askOrFail(QUERY_ALERT, answers.queryPurchaseAlert, std::move(onSuccess), onFailure, toJava(product));
}

void Payment::getPurchaseAlertSetting(Callback<PurchaseAlertSetting> onSuccess, FailureCallback onFailure)
{
    askOrFail(GET_ALERT_SETTING, answers.getPurchaseAlertSetting, std::move(onSuccess), onFailure);
}

void Payment::updatePurchaseAlertSetting(
    const PurchaseAlertSetting& setting, DoneCallback onSuccess, FailureCallback onFailure)
{
    askOrFail(UPDATE_ALERT_SETTING, answers.updatePurchaseAlertSetting, std::move(onSuccess), onFailure,
        setting.purchaseAlert(), setting.thresholdAmount());
}

void Payment::queryBalance(Callback<Balance> onSuccess, FailureCallback onFailure)
{
    ask(QUERY_BALANCE, answers.queryBalance, std::move(onSuccess), std::move(onFailure));
}

void Payment::queryBalance(int selector, Callback<Balance> onSuccess, FailureCallback onFailure)
{
    if (selector < 0)
        return queryBalance(std::move(onSuccess), std::move(onFailure));
    askOrFail(QUERY_BALANCE_OF, answers.queryBalance, std::move(onSuccess), onFailure, selector);
}

void Payment::queryBalanceList(int offset, int limit, Callback<BalanceList> onSuccess, FailureCallback onFailure)
{
    askOrFail(QUERY_BALANCE_LIST, answers.queryBalanceList, std::move(onSuccess), onFailure, offset, limit);
}

void Payment::queryBalanceList(
    int selector, int offset, int limit, Callback<BalanceList> onSuccess, FailureCallback onFailure)
{
    if (selector < 0)
        return queryBalanceList(offset, limit, std::move(onSuccess), std::move(onFailure));
    askOrFail(
        QUERY_BALANCE_LIST_OF, answers.queryBalanceList, std::move(onSuccess), onFailure, offset, limit, selector);
}

void Payment::queryTransactionHistory(
    int offset, int limit, Callback<TransactionHistory> onSuccess, FailureCallback onFailure)
{
    askOrFail(QUERY_HISTORY, answers.queryHistory, std::move(onSuccess), onFailure, offset, limit);
}

void Payment::queryRefundBalance(Callback<RefundBalance> onSuccess, FailureCallback onFailure)
{
    askOrFail(QUERY_REFUND_BALANCE, answers.queryRefundBalance, std::move(onSuccess), onFailure);
}

}
