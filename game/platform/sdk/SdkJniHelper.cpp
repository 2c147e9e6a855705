/*
 * Sends the game's requests to static methods of the SDK's Java class and keeps the callbacks for
 * answers that come back later through the native entries. Login and payment each have one slot,
 * so a new request takes the place of the previous one.
 */
#include "game/platform/sdk/SdkJniHelper.h"

#include "engine/device/Jni.h"

namespace {

template <class Result = void>
Result callSdk(const char* method, const char* signature = "()V", const auto&... values)
{
    return engine::jni::callStatic<Result>("com/zelmar/sdk/helper/SdkJniHelper", method, signature, values...);
}

}

void SdkJniHelper::login(std::function<void(const LoginResult&)> callback)
{
    // Set before the call, as the SDK may answer from another thread before it returns.
    loginCallback.set(std::move(callback));
    callSdk("login");
}

void SdkJniHelper::pay(const PayParams& request, std::function<void(const PayResult&)> callback)
{
    // The JSON answer can't carry the caller's context, so this wrapper keeps it and puts it into
    // its own copy of the result.
    payCallback.set([callback = std::move(callback), context = request.callerContext](PayResult result) {
        result.callerContext = context;
        if (callback)
            callback(result);
    });
    callSdk("pay", "(Ljava/lang/String;)V", payParamsToJson(request));
}

void SdkJniHelper::listenForPayments(std::function<void(const PayResult&)> callback)
{
    // Shares the slot with pay(), so whichever is called later hears the next result.
    payCallback.set(std::move(callback));
}

void SdkJniHelper::submitRoleData(const RoleParams& role) const
{
    callSdk("submitRoleData", "(Ljava/lang/String;)V", roleParamsToJson(role));
}

void SdkJniHelper::initSDK() const
{
    callSdk("initSDK");
}

void SdkJniHelper::exitSDK() const
{
    callSdk("exitSDK");
}

void SdkJniHelper::logout() const
{
    callSdk("logout");
}

void SdkJniHelper::antiAddictionQuery() const
{
    callSdk("antiAddictionQuery");
}

void SdkJniHelper::antiAddictionRegister() const
{
    callSdk("antiAddictionRegister");
}

void SdkJniHelper::gamePause() const
{
    callSdk("gamePause");
}

void SdkJniHelper::androidBackPressed() const
{
    callSdk("androidBackPressed");
}

int SdkJniHelper::getLoginState() const
{
    return callSdk<int>("getLoginState", "()I");
}

int SdkJniHelper::getRealNameInfo() const
{
    return callSdk<int>("getRealNameInfo", "()I");
}

std::string SdkJniHelper::getFilesDir() const
{
    return callSdk<std::string>("getFilesDir", "()Ljava/lang/String;");
}
