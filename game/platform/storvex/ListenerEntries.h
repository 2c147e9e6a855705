/*
 * Declares the C functions that the Java virtual machine looks up when a listener class of the SDK
 * calls its native methods. One macro for each Java package builds the exported name from listener
 * and method, and STORVEX_LISTENER uses it to declare a success and a failure entry together. The
 * names carry no parameter types, so a list that differs from the Java declaration still links and
 * then reads wrong arguments.
 */
#pragma once

#include <jni.h>

// The native methods of the SDK's listener classes. It calls them on any of its threads.
#define STORVEX_PAYMENT_ENTRY(listener, name) Java_net_olvane_storvex_payment_bridge_##listener##_##name
// JNI writes an underscore inside a name as _1, so this plain joining works only for classes and
// methods without one. A listener QueryOrderListener with nativeOnSuccess ends in
// _QueryOrderListener_nativeOnSuccess.
#define STORVEX_SHOP_ENTRY(listener, name) Java_net_olvane_storvex_payment_shop_bridge_##listener##_##name
#define STORVEX_DEPOSIT_ENTRY(listener, name) Java_net_olvane_storvex_payment_depositbook_bridge_##listener##_##name
#define STORVEX_MODERATION_ENTRY(listener, name) Java_net_olvane_storvex_moderation_bridge_##listener##_##name

// Every listener hears of a success, with the values that follow its name here, or of a failure.
#define STORVEX_LISTENER(ENTRY, listener, ...)                                                                         \
    JNIEXPORT void ENTRY(listener, nativeOnSuccess)(JNIEnv*, jclass __VA_OPT__(, ) __VA_ARGS__);                       \
    JNIEXPORT void ENTRY(listener, nativeOnFailure)(JNIEnv*, jclass, jint code, jstring message)

// clang-format off
extern "C" {

// The account
STORVEX_LISTENER(STORVEX_PAYMENT_ENTRY, AuthorizeListener);
// With no values after the listener, __VA_OPT__ drops the comma too, and nativeOnSuccess takes
// just the environment and the class.
STORVEX_LISTENER(STORVEX_PAYMENT_ENTRY, UpdateUserTokenListener);
STORVEX_LISTENER(STORVEX_PAYMENT_ENTRY, QueryXuidListener, jstring userId, jstring appId);
STORVEX_LISTENER(STORVEX_PAYMENT_ENTRY, RegisterXuidListener);
STORVEX_LISTENER(STORVEX_PAYMENT_ENTRY, VerifyAgeListener, jint group, jstring date, jdouble limit);
STORVEX_LISTENER(STORVEX_PAYMENT_ENTRY, RegisterAgeListener);

// Moving to another device
STORVEX_LISTENER(STORVEX_PAYMENT_ENTRY, RequestMigrationCodeListener, jstring migrationCode);
STORVEX_LISTENER(STORVEX_PAYMENT_ENTRY, RegisterMigrationPasswordListener);
// The three Verify listeners for a move share these six values: three strings that identify the
// source account, then the amounts of its balance. They come in the order in which
// MigrationVerifyResult and Balance take them.
STORVEX_LISTENER(STORVEX_PAYMENT_ENTRY, VerifyMigrationCodeListener,
    jstring token, jstring uuid, jstring xuid, jlong charge, jlong free, jlong total);
STORVEX_LISTENER(STORVEX_PAYMENT_ENTRY, RegisterMigrationUserAccountListener);
STORVEX_LISTENER(STORVEX_PAYMENT_ENTRY, VerifyMigrationUserAccountListener,
    jstring token, jstring uuid, jstring xuid, jlong charge, jlong free, jlong total);
STORVEX_LISTENER(STORVEX_PAYMENT_ENTRY, Request3rdPartyUserAccountListener, jobjectArray accounts);
STORVEX_LISTENER(STORVEX_PAYMENT_ENTRY, Register3rdPartyUserAccountListener);
STORVEX_LISTENER(STORVEX_PAYMENT_ENTRY, Unregister3rdPartyUserAccountListener);
// Unlike the register and unregister listeners beside it, this one brings a text with its success.
STORVEX_LISTENER(STORVEX_PAYMENT_ENTRY, Clear3rdPartyUserAccountListener, jstring text);
STORVEX_LISTENER(STORVEX_PAYMENT_ENTRY, Verify3rdPartyUserAccountListener,
    jstring token, jstring uuid, jstring xuid, jlong charge, jlong free, jlong total);
STORVEX_LISTENER(STORVEX_PAYMENT_ENTRY, RequestMigrationListener);

// The shop
STORVEX_LISTENER(STORVEX_SHOP_ENTRY, QueryProductListListener, jint welcome, jobjectArray products);
// The purchase comes before the product here, while Order's constructor takes the product first.
// Both are strings, so mixing them up would compile.
STORVEX_LISTENER(STORVEX_SHOP_ENTRY, QueryOrderListener, jstring purchaseId, jstring productId);
// A third outcome beside success and failure, with the same values as a success. STORVEX_LISTENER
// makes only two entries, so this one is declared by hand.
JNIEXPORT void STORVEX_SHOP_ENTRY(QueryOrderListener, nativeOnSuccessNeedsCaution)(
    JNIEnv*, jclass, jstring purchaseId, jstring productId);
// Carries the receipt and signature as well, which Order takes through its setters rather than its
// constructor.
STORVEX_LISTENER(STORVEX_SHOP_ENTRY, QueryUnfinishedOrderListener,
    jstring purchaseId, jstring productId, jstring receipt, jstring signature);
STORVEX_LISTENER(STORVEX_SHOP_ENTRY, SubmitListener);
STORVEX_LISTENER(STORVEX_SHOP_ENTRY, RestorePurchaseTransactionListener);
STORVEX_LISTENER(STORVEX_SHOP_ENTRY, ConfirmPurchaseTransactionListener, jboolean isConfirmed);
STORVEX_LISTENER(STORVEX_SHOP_ENTRY, QueryCountryListener, jstring country);
STORVEX_LISTENER(STORVEX_SHOP_ENTRY, QueryTicketStatusListener, jobjectArray tickets);
STORVEX_LISTENER(STORVEX_SHOP_ENTRY, QueryPurchaseAlertListener,
    jdouble total, jdouble threshold, jdouble price, jboolean isOn, jboolean isDue);
STORVEX_LISTENER(STORVEX_SHOP_ENTRY, GetPurchaseAlertSettingListener, jboolean isOn, jdouble threshold);
STORVEX_LISTENER(STORVEX_SHOP_ENTRY, UpdatePurchaseAlertSettingListener);

// The deposit book
STORVEX_LISTENER(STORVEX_DEPOSIT_ENTRY, QueryBalanceListener, jlong charge, jlong free, jlong total);
// The amount is a jlong but offset and limit are jint, as Java declares them; BalanceList widens
// both to 64 bits.
STORVEX_LISTENER(STORVEX_DEPOSIT_ENTRY, QueryBalanceListListener,
    jlong total, jobjectArray portions, jboolean hasMore, jint offset, jint limit);
STORVEX_LISTENER(STORVEX_DEPOSIT_ENTRY, QueryHistoryListener,
    jobjectArray transactions, jboolean hasMore, jint offset, jint limit);
STORVEX_LISTENER(STORVEX_DEPOSIT_ENTRY, QueryRefundBalanceListener,
    jlong charge, jlong free, jlong total, jstring paybackCode);

// Moderation
STORVEX_LISTENER(STORVEX_MODERATION_ENTRY, AuthorizeListener);
STORVEX_LISTENER(STORVEX_MODERATION_ENTRY, RegisterXuidListener);
STORVEX_LISTENER(STORVEX_MODERATION_ENTRY, QueryKeywordListListener);
STORVEX_LISTENER(STORVEX_MODERATION_ENTRY, QueryXuidListener, jstring userId, jstring appId);
// The filter has one entry for all outcomes: a check that failed arrives as a result number too,
// so there is no failure entry with a code and a message.
JNIEXPORT void STORVEX_MODERATION_ENTRY(FilterListener, nativeOnCompleted)(JNIEnv*, jclass, jint result);

}
// clang-format on
