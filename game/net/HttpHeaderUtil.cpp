/*
 * Holds what the client says about itself for request headers and logs, in variables shared by the
 * whole process. setUp() fills the texts through the host activity and the getters hand out
 * copies, which are empty until it has run. The texts have no lock, so setUp() must be done before
 * other threads read them.
 */
#include "game/net/HttpHeaderUtil.h"

#include "game/base/Deployment.h"
#include "game/net/identity/RegisterUser.h"
#include "game/platform/host/HostActivity.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"

#include <atomic>

namespace korvan {

namespace {

std::string versionName;
std::string versionCode;
std::string userAgent;
std::string deviceName;
std::string osVersion;
// Atomic, unlike the texts above, so a new session may start while other threads build headers.
std::atomic<long> sessionTime = 0;

std::string askHost(const char* method)
{
    // The JNI signature means no arguments and a Java String as the result; a host method of any
    // other shape won't be found.
    return activity::call<std::string>(method, "()Ljava/lang/String;");
}

}

void HttpHeaderUtil::setUp()
{
    versionName = askHost("getAppVersionName");
    versionCode = askHost("getAppVersionCode");
    deviceName = askHost("getDeviceName");
    osVersion = askHost("getOsVersion");
    userAgent = askHost("getUserAgent");
}

std::string HttpHeaderUtil::getVersionName()
{
    return versionName;
}

std::string HttpHeaderUtil::getVersionCode()
{
    return versionCode;
}

std::string HttpHeaderUtil::getUserAgent()
{
    return userAgent;
}

std::string HttpHeaderUtil::getDeviceName()
{
    return deviceName;
}

std::string HttpHeaderUtil::getOsVersion()
{
    return osVersion;
}

void HttpHeaderUtil::setSessionId()
{
    sessionTime = Time::now();
}

std::string HttpHeaderUtil::getSessionId()
{
    // Joined without a separator: id "42" and time 1700000000 give "421700000000". Before
    // setSessionId() the time part is "0".
    return UserData::getInstance()->getID() + std::to_string(sessionTime);
}

std::string HttpHeaderUtil::getClientPrivateKey()
{
    return Deployment::current().clientKey;
}

std::string HttpHeaderUtil::scrambleWithUserPrivateKey(const std::string& text)
{
    return RegisterUser::getInstance()->sign(text);
}

}
