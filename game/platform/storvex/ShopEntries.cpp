// What the listeners of the shop and of the deposit book hear.
#include "game/platform/storvex/ListenerEntries.h"
#include "game/platform/storvex/Payment.h"
#include "game/platform/storvex/deliver.h"
#include "game/platform/storvex/readElements.h"

using namespace storvex;
using engine::jni::toString;

namespace {

// Asked for inside each entry when Java calls it, so no entry keeps an answer of its own between
// calls.
const Payment::Answers& answers()
{
    return Payment::getInstance()->getAnswers();
}

// Each get(...) yields a value that converts to the type its setter takes, and that conversion
// picks the signature of the Java getter. Changing a setter's parameter type therefore changes
// which Java method is looked up. A missing getter doesn't stop the chain: Getters remembers it,
// and readElements() throws the whole list away afterwards.
Product readProduct(Getters& get)
{
    return Product::Builder()
        .setIdentifier(get("getId"))
        .setName(get("getName"))
        .setPrice(get("getPrice"))
        .setDescription(get("getDescription"))
        .setThumbnail(get("getThumbnailUrl"))
        .setCharge(get("getCharge"))
        .setFree(get("getFree"))
        .setBonus(get("getBonus"))
        .setTotal(get("getTotalAmount"))
        .setCampaignType(get("getCampaignType"))
        .setCampaignMode(get("getCampaignMode"))
        .setDefaultProductId(get("getDefaultId"))
        .setDefaultPrice(get("getDefaultPrice"))
        .setIncreaseGem(get("getIncreaseGem"))
        .setPriority(get("getPriority"))
        .setConsumable(get("getConsumable"))
        .setStartDatetime(get("getStartDatetime"))
        .setEndDatetime(get("getEndDatetime"))
        .setFormattedPrice(get("getFormattedPrice"))
        .setCountryCode(get("getCountryCode"))
        .setCurrencyCode(get("getCurrencyCode"))
        .setLimitedDatetime(get("getLimitedDatetime"))
        .setLimitedCount(get("getLimitedCount"))
        .setProductType(get("getProductType"))
        .setTicketValidDays(get("getTicketValidDays"))
        .setTicketIssuingGem(get("getTicketIssuingGem"))
        .setAmenityLabel(get("getAmenityLabel"))
        .setJson(get("toString"))
        .build();
}

// Shows how types lead to signatures: setValidDays() takes an int, so "getValidDays" is looked up
// as "()I", while the texts are looked up as "()Ljava/lang/String;". setAllowNextPurchase() takes
// an enum, which is read as an int and cast, so its getter has to return an int as well.
// "toString" is Java's own method, read like any other text.
Ticket readTicket(Getters& get)
{
    return Ticket::Builder()
        .setAmenityLabel(get("getAmenityLabel"))
        .setTicketStartDatetime(get("getTicketStartDatetime"))
        .setTicketEndDatetime(get("getTicketEndDatetime"))
        .setAllowNextPurchase(get("getAllowNextPurchase"))
        .setValidDays(get("getValidDays"))
        .setJson(get("toString"))
        .build();
}

// The values go in by position, so the getters have to stand in the order in which
// FixedTermBalance takes them.
FixedTermBalance readPortion(Getters& get)
{
    return { get("getCharge"), get("getFree"), get("getTotalAmount"), get("getChargeExpirationDate"),
        get("getFreeExpirationDate") };
}

// By position again: "getCharge" and "getFree" become balanceCharge and balanceFree, read as
// "()J", the price is read as "()D", and the type comes as an int that is cast to TransactionType.
Transaction readTransaction(Getters& get)
{
    return { get("getType"), get("getDate"), get("getReason"), get("getCharge"), get("getFree"), get("getPrice"),
        get("getChargeExpirationDate"), get("getFreeExpirationDate"), get("getFormattedPrice") };
}

}

// STORVEX_DELIVER defines both the success and the failure entry of a listener;
// STORVEX_DELIVER_FAILURE defines only the latter, for those whose success carries values and is
// written out below. A listener must stand in just one of the two groups, or its nativeOnFailure
// would be defined twice. The answer's expression is pasted into the entry's body, so it is
// evaluated at the call and not at start-up.
STORVEX_DELIVER(STORVEX_SHOP_ENTRY, SubmitListener, answers().submit)
STORVEX_DELIVER(STORVEX_SHOP_ENTRY, RestorePurchaseTransactionListener, answers().restorePurchaseTransaction)
STORVEX_DELIVER(STORVEX_SHOP_ENTRY, UpdatePurchaseAlertSettingListener, answers().updatePurchaseAlertSetting)

STORVEX_DELIVER_FAILURE(STORVEX_SHOP_ENTRY, QueryProductListListener, answers().queryProductList)
STORVEX_DELIVER_FAILURE(STORVEX_SHOP_ENTRY, QueryOrderListener, answers().queryOrder)
STORVEX_DELIVER_FAILURE(STORVEX_SHOP_ENTRY, QueryUnfinishedOrderListener, answers().queryUnfinishedOrder)
STORVEX_DELIVER_FAILURE(STORVEX_SHOP_ENTRY, ConfirmPurchaseTransactionListener, answers().confirmPurchaseTransaction)
STORVEX_DELIVER_FAILURE(STORVEX_SHOP_ENTRY, QueryCountryListener, answers().queryCountry)
STORVEX_DELIVER_FAILURE(STORVEX_SHOP_ENTRY, QueryTicketStatusListener, answers().queryTicketStatus)
STORVEX_DELIVER_FAILURE(STORVEX_SHOP_ENTRY, QueryPurchaseAlertListener, answers().queryPurchaseAlert)
STORVEX_DELIVER_FAILURE(STORVEX_SHOP_ENTRY, GetPurchaseAlertSettingListener, answers().getPurchaseAlertSetting)
STORVEX_DELIVER_FAILURE(STORVEX_DEPOSIT_ENTRY, QueryBalanceListener, answers().queryBalance)
STORVEX_DELIVER_FAILURE(STORVEX_DEPOSIT_ENTRY, QueryBalanceListListener, answers().queryBalanceList)
STORVEX_DELIVER_FAILURE(STORVEX_DEPOSIT_ENTRY, QueryHistoryListener, answers().queryHistory)
STORVEX_DELIVER_FAILURE(STORVEX_DEPOSIT_ENTRY, QueryRefundBalanceListener, answers().queryRefundBalance)

void STORVEX_SHOP_ENTRY(QueryProductListListener, nativeOnSuccess)(JNIEnv*, jclass, jint welcome, jobjectArray products)
{
    // The lambda runs only when every product could be read; otherwise the failure is posted with
    // NO_ANSWER. An array of length 0 counts as read, so it arrives as a success with an empty
    // list.
    deliverElements(answers().queryProductList, products, readProduct,
        [=](std::vector<Product> all) { return ProductList(std::move(all), welcome); });
}

void STORVEX_SHOP_ENTRY(QueryOrderListener, nativeOnSuccess)(JNIEnv* env, jclass, jstring purchaseId, jstring productId)
{
    // Java names the purchase first, but an Order takes the product first, so the two change
    // places here.
    answers().queryOrder.success.post({ toString(env, productId), toString(env, purchaseId) });
}

void STORVEX_SHOP_ENTRY(QueryOrderListener, nativeOnSuccessNeedsCaution)(
    JNIEnv* env, jclass, jstring purchaseId, jstring productId)
{
    // Goes to an answer of its own, and nothing is posted to queryOrder here. Whoever waits for an
    // order has to listen to both.
    answers().orderNeedsCaution.post({ toString(env, productId), toString(env, purchaseId) });
}

void STORVEX_SHOP_ENTRY(QueryUnfinishedOrderListener, nativeOnSuccess)(
    JNIEnv* env, jclass, jstring purchaseId, jstring productId, jstring receipt, jstring signature)
{
    // The order is completed before it is posted, because the receipt and the signature have no
    // place in this constructor call.
    Order order(toString(env, productId), toString(env, purchaseId));
    order.setReceipt(toString(env, receipt));
    order.setSignature(toString(env, signature));
    answers().queryUnfinishedOrder.success.post(order);
}

void STORVEX_SHOP_ENTRY(ConfirmPurchaseTransactionListener, nativeOnSuccess)(JNIEnv*, jclass, jboolean isConfirmed)
{
    // A purchase that isn't confirmed still arrives as a success, one that carries false. The
    // failure is kept for nativeOnFailure.
    answers().confirmPurchaseTransaction.success.post(isConfirmed != JNI_FALSE);
}

void STORVEX_SHOP_ENTRY(QueryCountryListener, nativeOnSuccess)(JNIEnv* env, jclass, jstring country)
{
    answers().queryCountry.success.post(toString(env, country));
}

void STORVEX_SHOP_ENTRY(QueryTicketStatusListener, nativeOnSuccess)(JNIEnv*, jclass, jobjectArray tickets)
{
    // One unreadable ticket spoils the answer: if the second of three lacks a getter, the third
    // isn't read and the failure is posted instead of a shorter list.
    deliverElements(answers().queryTicketStatus, tickets, readTicket,
        [](std::vector<Ticket> all) { return TicketList(std::move(all)); });
}

void STORVEX_SHOP_ENTRY(QueryPurchaseAlertListener, nativeOnSuccess)(
    JNIEnv*, jclass, jdouble total, jdouble threshold, jdouble price, jboolean isOn, jboolean isDue)
{
    // Three doubles in a row, then two flags: the compiler wouldn't notice a swap within either
    // group.
    answers().queryPurchaseAlert.success.post({ total, threshold, price, isOn != JNI_FALSE, isDue != JNI_FALSE });
}

void STORVEX_SHOP_ENTRY(GetPurchaseAlertSettingListener, nativeOnSuccess)(
    JNIEnv*, jclass, jboolean isOn, jdouble threshold)
{
    // The flag comes before the threshold here, while queryPurchaseAlert has the threshold first.
    answers().getPurchaseAlertSetting.success.post({ isOn != JNI_FALSE, threshold });
}

void STORVEX_DEPOSIT_ENTRY(QueryBalanceListener, nativeOnSuccess)(
    JNIEnv*, jclass, jlong charge, jlong free, jlong total)
{
    // The total is passed on as Java gives it and isn't worked out from the other two.
    answers().queryBalance.success.post({ charge, free, total });
}

void STORVEX_DEPOSIT_ENTRY(QueryBalanceListListener, nativeOnSuccess)(
    JNIEnv*, jclass, jlong total, jobjectArray portions, jboolean hasMore, jint offset, jint limit)
{
    // The total comes beside the portions and isn't summed from them, so a page with hasMore set
    // can hold less than the total says.
    deliverElements(answers().queryBalanceList, portions, readPortion, [=](std::vector<FixedTermBalance> all) {
        return BalanceList(total, std::move(all), hasMore != JNI_FALSE, offset, limit);
    });
}

void STORVEX_DEPOSIT_ENTRY(QueryHistoryListener, nativeOnSuccess)(
    JNIEnv*, jclass, jobjectArray transactions, jboolean hasMore, jint offset, jint limit)
{
    // The offset and the limit come as jint and widen to the int64_t that TransactionHistory
    // keeps, so no value is lost.
    deliverElements(answers().queryHistory, transactions, readTransaction, [=](std::vector<Transaction> all) {
        return TransactionHistory(std::move(all), hasMore != JNI_FALSE, offset, limit);
    });
}

void STORVEX_DEPOSIT_ENTRY(QueryRefundBalanceListener, nativeOnSuccess)(
    JNIEnv* env, jclass, jlong charge, jlong free, jlong total, jstring paybackCode)
{
    // The same three amounts as for queryBalance, in the same order, with the payback code last as
    // RefundBalance expects it.
    answers().queryRefundBalance.success.post({ charge, free, total, toString(env, paybackCode) });
}
