#pragma once

#include <jni.h>

// The native methods of the publisher's SDK class. It calls them on any of its threads.
#define KORVAN_SDK_ENTRY(name) Java_com_zelmar_sdk_helper_SdkJniHelper_##name

extern "C" {

JNIEXPORT void KORVAN_SDK_ENTRY(loginResult)(
    JNIEnv*, jclass, jstring channelId, jstring accessId, jstring username, jstring token);
JNIEXPORT void KORVAN_SDK_ENTRY(payResult)(JNIEnv*, jclass, jstring json);
JNIEXPORT void KORVAN_SDK_ENTRY(goToTitle)(JNIEnv*, jclass);
JNIEXPORT void KORVAN_SDK_ENTRY(exitApp)(JNIEnv*, jclass);
}
