#pragma once

#include "engine/device/Jni.h"

// What the entries of the listener classes have in common. `answer` names the PendingAnswer that hears of it.

#define STORVEX_DELIVER_FAILURE(ENTRY, listener, answer)                                                               \
    void ENTRY(listener, nativeOnFailure)(JNIEnv * env, jclass, jint code, jstring message)                            \
    {                                                                                                                  \
        (answer).failure.post(code, engine::jni::toString(env, message));                                              \
    }

// For a listener whose success carries no values.
#define STORVEX_DELIVER(ENTRY, listener, answer)                                                                       \
    void ENTRY(listener, nativeOnSuccess)(JNIEnv*, jclass)                                                             \
    {                                                                                                                  \
        (answer).success.post();                                                                                       \
    }                                                                                                                  \
    STORVEX_DELIVER_FAILURE(ENTRY, listener, answer)
