// What the listeners of the account and of its moves between devices hear.
#include "game/platform/storvex/ListenerEntries.h"
#include "game/platform/storvex/Payment.h"
#include "game/platform/storvex/deliver.h"
#include "game/platform/storvex/readElements.h"

using namespace storvex;
using engine::jni::toString;

namespace {

// The entries are free functions without an object of their own, so they reach the listeners
// through the Payment singleton, asked anew each time.
const Payment::Answers& answers()
{
    return Payment::getInstance()->getAnswers();
}

// Reads one account from its Java object. Braces evaluate from left to right, so the getters are
// called in the order written, which must also be the order of the struct's fields.
Migration3rdPartyUserAccount readAccount(Getters& get)
{
    return { get("getPlatform"), get("getHashedAccountId"), get("getStatus") };
}

}

// A listener under STORVEX_DELIVER is done with its one line. One under STORVEX_DELIVER_FAILURE
// also needs its own nativeOnSuccess below, because the values of its success differ; a new
// listener of that kind takes both.
STORVEX_DELIVER(STORVEX_PAYMENT_ENTRY, AuthorizeListener, answers().authorize)
STORVEX_DELIVER(STORVEX_PAYMENT_ENTRY, UpdateUserTokenListener, answers().updateUserToken)
STORVEX_DELIVER(STORVEX_PAYMENT_ENTRY, RegisterXuidListener, answers().registerXuid)
STORVEX_DELIVER(STORVEX_PAYMENT_ENTRY, RegisterAgeListener, answers().registerAge)
STORVEX_DELIVER(STORVEX_PAYMENT_ENTRY, RegisterMigrationPasswordListener, answers().registerMigrationPassword)
STORVEX_DELIVER(STORVEX_PAYMENT_ENTRY, RegisterMigrationUserAccountListener, answers().registerMigrationUserAccount)
STORVEX_DELIVER(STORVEX_PAYMENT_ENTRY, Register3rdPartyUserAccountListener, answers().register3rdPartyUserAccount)
STORVEX_DELIVER(STORVEX_PAYMENT_ENTRY, Unregister3rdPartyUserAccountListener, answers().unregister3rdPartyUserAccount)
STORVEX_DELIVER(STORVEX_PAYMENT_ENTRY, RequestMigrationListener, answers().requestMigration)

STORVEX_DELIVER_FAILURE(STORVEX_PAYMENT_ENTRY, QueryXuidListener, answers().queryXuid)
STORVEX_DELIVER_FAILURE(STORVEX_PAYMENT_ENTRY, VerifyAgeListener, answers().verifyAge)
STORVEX_DELIVER_FAILURE(STORVEX_PAYMENT_ENTRY, RequestMigrationCodeListener, answers().requestMigrationCode)
STORVEX_DELIVER_FAILURE(STORVEX_PAYMENT_ENTRY, VerifyMigrationCodeListener, answers().verifyMigrationCode)
STORVEX_DELIVER_FAILURE(STORVEX_PAYMENT_ENTRY, VerifyMigrationUserAccountListener, answers().verifyMigrationUserAccount)
STORVEX_DELIVER_FAILURE(STORVEX_PAYMENT_ENTRY, Request3rdPartyUserAccountListener, answers().request3rdPartyUserAccount)
STORVEX_DELIVER_FAILURE(STORVEX_PAYMENT_ENTRY, Clear3rdPartyUserAccountListener, answers().clear3rdPartyUserAccount)
STORVEX_DELIVER_FAILURE(STORVEX_PAYMENT_ENTRY, Verify3rdPartyUserAccountListener, answers().verify3rdPartyUserAccount)

void STORVEX_PAYMENT_ENTRY(QueryXuidListener, nativeOnSuccess)(JNIEnv* env, jclass, jstring userId, jstring appId)
{
    // The jstring references are valid only during this call, so their text is taken out before it
    // is posted.
    answers().queryXuid.success.post({ toString(env, userId), toString(env, appId) });
}

void STORVEX_PAYMENT_ENTRY(VerifyAgeListener, nativeOnSuccess)(
    JNIEnv* env, jclass, jint group, jstring date, jdouble limit)
{
    // The number becomes an AgeGroup by its value, so the Java side must count in the enum's
    // order: 2 is FROM_16_TO_19. Other numbers survive the cast, and AgeGroupToString calls them
    // "Unsubmitted".
    answers().verifyAge.success.post({ AgeGroup(group), toString(env, date), limit });
}

void STORVEX_PAYMENT_ENTRY(RequestMigrationCodeListener, nativeOnSuccess)(JNIEnv* env, jclass, jstring migrationCode)
{
    answers().requestMigrationCode.success.post(toString(env, migrationCode));
}

void STORVEX_PAYMENT_ENTRY(VerifyMigrationCodeListener, nativeOnSuccess)(
    JNIEnv* env, jclass, jstring token, jstring uuid, jstring xuid, jlong charge, jlong free, jlong total)
{
    // The inner braces group the three amounts. All are jlong, so swapping two would still
    // compile; the total is passed on as received, not added up here.
    answers().verifyMigrationCode.success.post(
        { toString(env, token), toString(env, uuid), toString(env, xuid), { charge, free, total } });
}

void STORVEX_PAYMENT_ENTRY(VerifyMigrationUserAccountListener, nativeOnSuccess)(
    JNIEnv* env, jclass, jstring token, jstring uuid, jstring xuid, jlong charge, jlong free, jlong total)
{
    // Takes the same six values as the migration code, but posts to a listener of its own, which
    // keeps the two kinds of verification apart.
    answers().verifyMigrationUserAccount.success.post(
        { toString(env, token), toString(env, uuid), toString(env, xuid), { charge, free, total } });
}

void STORVEX_PAYMENT_ENTRY(Verify3rdPartyUserAccountListener, nativeOnSuccess)(
    JNIEnv* env, jclass, jstring token, jstring uuid, jstring xuid, jlong charge, jlong free, jlong total)
{
    // The third entry with these six values in this order; a change to the shared shape concerns
    // all three.
    answers().verify3rdPartyUserAccount.success.post(
        { toString(env, token), toString(env, uuid), toString(env, xuid), { charge, free, total } });
}

void STORVEX_PAYMENT_ENTRY(Request3rdPartyUserAccountListener, nativeOnSuccess)(JNIEnv*, jclass, jobjectArray accounts)
{
    // Each array element is read by readAccount, and std::identity leaves the outcome as it is.
    deliverElements(answers().request3rdPartyUserAccount, accounts, readAccount, std::identity());
}

void STORVEX_PAYMENT_ENTRY(Clear3rdPartyUserAccountListener, nativeOnSuccess)(JNIEnv* env, jclass, jstring text)
{
    answers().clear3rdPartyUserAccount.success.post(toString(env, text));
}
