/*
 * Receives the SDK's calls from Java and passes them on to SdkJniHelper or the engine's main
 * queue.
 */
#include "game/platform/sdk/SdkEntries.h"

#include "engine/device/Jni.h"
#include "engine/scene/Director.h"
#include "game/platform/sdk/SdkJniHelper.h"

using engine::jni::toString;

void KORVAN_SDK_ENTRY(loginResult)(
    JNIEnv* env, jclass, jstring channelId, jstring accessId, jstring username, jstring token)
{
    // The strings are copied here because the Java references end with this call, while the
    // callback runs later.
    SdkJniHelper::getInstance()->onLoginResult(
        { toString(env, channelId), toString(env, accessId), toString(env, username), toString(env, token) });
}

void KORVAN_SDK_ENTRY(payResult)(JNIEnv* env, jclass, jstring json)
{
    SdkJniHelper::getInstance()->onPayResult(toString(env, json));
}

void KORVAN_SDK_ENTRY(goToTitle)(JNIEnv*, jclass)
{
    SdkJniHelper::getInstance()->goToTitle();
}

void KORVAN_SDK_ENTRY(exitApp)(JNIEnv*, jclass)
{
    // Ending the director is left to the main queue, since this thread may be any.
    engine::mainQueue().async([] { engine::Director::getInstance().end(); });
}
