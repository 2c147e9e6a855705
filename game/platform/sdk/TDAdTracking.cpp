/*
 * Asks the host's tracking object for facts about the channel and reports registrations, logins
 * and payments to it. The object is fetched anew for every call, so no Java reference is held in
 * between.
 */
#include "game/platform/sdk/TDAdTracking.h"

#include "engine/base/Log.h"
#include "engine/device/Jni.h"

namespace {

engine::jni::Object tracker()
{
    return engine::jni::getSingleton("net.quorlith.velmoria.TDAdTracking");
}

}

TDAdTracking::TDAdTracking()
{
    engine::logDebug("TDAdTracking created");
}

std::string TDAdTracking::GetChannelId() const
{
    return tracker().call<std::string>("GetTDChannelID", "()Ljava/lang/String;");
}

bool TDAdTracking::HasLoginSystem() const
{
    // The Java methods have names of their own here and in UseSDKQuitGame(), so renaming one side
    // leaves the other untouched.
    return tracker().call<bool>("UseSDKLogin", "()Z");
}

bool TDAdTracking::UseSDKQuitGame() const
{
    return tracker().call<bool>("UseSDKQuit", "()Z");
}

void TDAdTracking::RegisterUser(const std::string& accountId) const
{
    tracker().call("RegisterUser", "(Ljava/lang/String;)V", accountId);
}

void TDAdTracking::Login(const std::string& accountId) const
{
    tracker().call("Login", "(Ljava/lang/String;)V", accountId);
}

void TDAdTracking::Pay(const std::string& accountId, const std::string& orderId, int amount) const
{
    tracker().call("Pay", "(Ljava/lang/String;Ljava/lang/String;I)V", accountId, orderId, amount);
}
