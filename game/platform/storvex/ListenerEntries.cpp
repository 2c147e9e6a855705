/*
 * Receives the SDK's answers from Java and passes them to the callbacks that Payment and
 * KeywordFilter keep. Each entry finds the singleton's answers, turns its Java arguments into C++
 * values and posts them to the success or failure slot of its operation. The entries run on
 * whichever thread the SDK uses, so they call no game code themselves; the slots bring the values
 * to the engine thread.
 */
#include "game/platform/storvex/ListenerEntries.h"

#include "engine/device/Jni.h"
#include "game/platform/storvex/KeywordFilter.h"
#include "game/platform/storvex/Payment.h"

using engine::jni::toString;

namespace {

const storvex::Payment::Answers& answers()
{
    return storvex::Payment::getInstance()->getAnswers();
}

const storvex::KeywordFilter::Answers& moderation()
{
    return storvex::KeywordFilter::getInstance()->getAnswers();
}

}

// C linkage comes from the declaration in the header. With other parameters this would be a
// separate C++ overload under a mangled name, which Java couldn't find.
void STORVEX_PAYMENT_ENTRY(AuthorizeListener, nativeOnSuccess)(JNIEnv*, jclass)
{
    answers().authorize.success.post();
}

void STORVEX_PAYMENT_ENTRY(AuthorizeListener, nativeOnFailure)(JNIEnv* env, jclass, jint code, jstring message)
{
    // The text is copied out here because a jstring argument is a local reference, valid only on
    // this thread and until this function returns.
    answers().authorize.failure.post(code, toString(env, message));
}

void STORVEX_PAYMENT_ENTRY(UpdateUserTokenListener, nativeOnSuccess)(JNIEnv*, jclass)
{
    answers().updateUserToken.success.post();
}

void STORVEX_PAYMENT_ENTRY(UpdateUserTokenListener, nativeOnFailure)(JNIEnv* env, jclass, jint code, jstring message)
{
    answers().updateUserToken.failure.post(code, toString(env, message));
}

void STORVEX_PAYMENT_ENTRY(QueryXuidListener, nativeOnSuccess)(JNIEnv* env, jclass, jstring userId, jstring appId)
{
    // The braces build the Xuid by position, user id first and app id second. Both are strings, so
    // the compiler wouldn't notice a swap.
    answers().queryXuid.success.post({ toString(env, userId), toString(env, appId) });
}

void STORVEX_PAYMENT_ENTRY(QueryXuidListener, nativeOnFailure)(JNIEnv* env, jclass, jint code, jstring message)
{
    answers().queryXuid.failure.post(code, toString(env, message));
}

void STORVEX_DEPOSIT_ENTRY(QueryBalanceListener, nativeOnSuccess)(
    JNIEnv*, jclass, jlong charge, jlong free, jlong total)
{
    // Builds a Balance from the three amounts in the listener's order; the total is the service's
    // own figure, not a sum made here.
    answers().queryBalance.success.post({ charge, free, total });
}

void STORVEX_DEPOSIT_ENTRY(QueryBalanceListener, nativeOnFailure)(JNIEnv* env, jclass, jint code, jstring message)
{
    answers().queryBalance.failure.post(code, toString(env, message));
}

void STORVEX_MODERATION_ENTRY(AuthorizeListener, nativeOnSuccess)(JNIEnv*, jclass)
{
    moderation().authorize.success.post();
}

void STORVEX_MODERATION_ENTRY(AuthorizeListener, nativeOnFailure)(JNIEnv* env, jclass, jint code, jstring message)
{
    moderation().authorize.failure.post(code, toString(env, message));
}

void STORVEX_MODERATION_ENTRY(RegisterXuidListener, nativeOnSuccess)(JNIEnv*, jclass)
{
    moderation().registerXuid.success.post();
}

void STORVEX_MODERATION_ENTRY(RegisterXuidListener, nativeOnFailure)(JNIEnv* env, jclass, jint code, jstring message)
{
    moderation().registerXuid.failure.post(code, toString(env, message));
}

void STORVEX_MODERATION_ENTRY(QueryKeywordListListener, nativeOnSuccess)(JNIEnv*, jclass)
{
    // The slot is named after the C++ method, the listener after the Java one.
    moderation().updateKeywordList.success.post();
}

void STORVEX_MODERATION_ENTRY(QueryKeywordListListener, nativeOnFailure)(JNIEnv* env, jclass, jint code, jstring message)
{
    moderation().updateKeywordList.failure.post(code, toString(env, message));
}

void STORVEX_MODERATION_ENTRY(QueryXuidListener, nativeOnSuccess)(JNIEnv* env, jclass, jstring userId, jstring appId)
{
    moderation().queryXuid.success.post({ toString(env, userId), toString(env, appId) });
}

void STORVEX_MODERATION_ENTRY(QueryXuidListener, nativeOnFailure)(JNIEnv* env, jclass, jint code, jstring message)
{
    moderation().queryXuid.failure.post(code, toString(env, message));
}

void STORVEX_MODERATION_ENTRY(FilterListener, nativeOnCompleted)(JNIEnv*, jclass, jint result)
{
    // The cast keeps numbers outside the enum: a 3 arrives as CHECK_FAILED, while a 7 arrives as a
    // value equal to no enumerator, so a callback must not assume one of the three.
    moderation().filter.post(static_cast<storvex::ResultType>(result));
}
