#pragma once

#include <jni.h>

// The native methods of the SDK's listener classes. It calls them on any of its threads.
#define STORVEX_PAYMENT_ENTRY(listener, name) Java_net_olvane_storvex_payment_bridge_##listener##_##name
#define STORVEX_DEPOSIT_ENTRY(listener, name) Java_net_olvane_storvex_payment_depositbook_bridge_##listener##_##name
#define STORVEX_MODERATION_ENTRY(listener, name) Java_net_olvane_storvex_moderation_bridge_##listener##_##name

extern "C" {

JNIEXPORT void STORVEX_PAYMENT_ENTRY(AuthorizeListener, nativeOnSuccess)(JNIEnv*, jclass);
JNIEXPORT void STORVEX_PAYMENT_ENTRY(AuthorizeListener, nativeOnFailure)(JNIEnv*, jclass, jint, jstring);

JNIEXPORT void STORVEX_PAYMENT_ENTRY(UpdateUserTokenListener, nativeOnSuccess)(JNIEnv*, jclass);
JNIEXPORT void STORVEX_PAYMENT_ENTRY(UpdateUserTokenListener, nativeOnFailure)(JNIEnv*, jclass, jint, jstring);

JNIEXPORT void STORVEX_PAYMENT_ENTRY(QueryXuidListener, nativeOnSuccess)(JNIEnv*, jclass, jstring, jstring);
JNIEXPORT void STORVEX_PAYMENT_ENTRY(QueryXuidListener, nativeOnFailure)(JNIEnv*, jclass, jint, jstring);

JNIEXPORT void STORVEX_DEPOSIT_ENTRY(QueryBalanceListener, nativeOnSuccess)(JNIEnv*, jclass, jlong, jlong, jlong);
JNIEXPORT void STORVEX_DEPOSIT_ENTRY(QueryBalanceListener, nativeOnFailure)(JNIEnv*, jclass, jint, jstring);

JNIEXPORT void STORVEX_MODERATION_ENTRY(AuthorizeListener, nativeOnSuccess)(JNIEnv*, jclass);
JNIEXPORT void STORVEX_MODERATION_ENTRY(AuthorizeListener, nativeOnFailure)(JNIEnv*, jclass, jint, jstring);
JNIEXPORT void STORVEX_MODERATION_ENTRY(RegisterXuidListener, nativeOnSuccess)(JNIEnv*, jclass);
JNIEXPORT void STORVEX_MODERATION_ENTRY(RegisterXuidListener, nativeOnFailure)(JNIEnv*, jclass, jint, jstring);
JNIEXPORT void STORVEX_MODERATION_ENTRY(QueryKeywordListListener, nativeOnSuccess)(JNIEnv*, jclass);
JNIEXPORT void STORVEX_MODERATION_ENTRY(QueryKeywordListListener, nativeOnFailure)(JNIEnv*, jclass, jint, jstring);
JNIEXPORT void STORVEX_MODERATION_ENTRY(QueryXuidListener, nativeOnSuccess)(JNIEnv*, jclass, jstring, jstring);
JNIEXPORT void STORVEX_MODERATION_ENTRY(QueryXuidListener, nativeOnFailure)(JNIEnv*, jclass, jint, jstring);
JNIEXPORT void STORVEX_MODERATION_ENTRY(FilterListener, nativeOnCompleted)(JNIEnv*, jclass, jint);
}
