#include "game/platform/storvex/ListenerEntries.h"

#include "engine/device/Jni.h"
#include "game/platform/storvex/Payment.h"

using engine::jni::toString;

namespace {

const storvex::Payment::Answers& answers()
{
    return storvex::Payment::getInstance()->getAnswers();
}

}

void STORVEX_PAYMENT_ENTRY(AuthorizeListener, nativeOnSuccess)(JNIEnv*, jclass)
{
    answers().authorize.success.post();
}

void STORVEX_PAYMENT_ENTRY(AuthorizeListener, nativeOnFailure)(JNIEnv* env, jclass, jint code, jstring message)
{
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
    answers().queryXuid.success.post({ toString(env, userId), toString(env, appId) });
}

void STORVEX_PAYMENT_ENTRY(QueryXuidListener, nativeOnFailure)(JNIEnv* env, jclass, jint code, jstring message)
{
    answers().queryXuid.failure.post(code, toString(env, message));
}

void STORVEX_DEPOSIT_ENTRY(QueryBalanceListener, nativeOnSuccess)(
    JNIEnv*, jclass, jlong charge, jlong free, jlong total)
{
    answers().queryBalance.success.post({ charge, free, total });
}

void STORVEX_DEPOSIT_ENTRY(QueryBalanceListener, nativeOnFailure)(JNIEnv* env, jclass, jint code, jstring message)
{
    answers().queryBalance.failure.post(code, toString(env, message));
}
