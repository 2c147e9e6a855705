/*
 * Forwards each call through JNI to the singleton of one Java class. Nothing is cached on this
 * side, so a key read after resetKey() comes from the host again.
 */
#include "game/net/identity/RegisterUserAndroid.h"

#include "engine/device/Jni.h"

namespace {

// JNI signature of a method that takes nothing and returns a String; it has to match the Java
// declaration exactly, or the lookup fails.
constexpr const char* GIVES_TEXT = "()Ljava/lang/String;";

engine::jni::Object getRegisterUserAndroid()
{
    return engine::jni::getSingleton("net.quorlith.velmoria.RegisterUser");
}

}

std::string RegisterUserAndroid::getAndroidDeviceID()
{
    return getRegisterUserAndroid().call<std::string>("GetDeviceID", GIVES_TEXT);
}

std::string RegisterUserAndroid::getPrivateKey()
{
    return getRegisterUserAndroid().call<std::string>("getPrivateKey", GIVES_TEXT);
}

std::string RegisterUserAndroid::getPublicKey()
{
    return getRegisterUserAndroid().call<std::string>("getPublicKey", GIVES_TEXT);
}

std::string RegisterUserAndroid::sign(const std::string& text)
{
    return getRegisterUserAndroid().call<std::string>("sign", "(Ljava/lang/String;)Ljava/lang/String;", text);
}

void RegisterUserAndroid::resetKey()
{
    getRegisterUserAndroid().call("ResetKey", "()V");
}
