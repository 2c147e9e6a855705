#pragma once

#include <string>

namespace korvan {

// What the client says about itself in requests and logs.
class HttpHeaderUtil {
public:
    // Asks the host for the application's and the device's facts. Called once, before any request is built.
    static void setUp();

    static std::string getVersionName();
    static std::string getVersionCode();
    static std::string getUserAgent();
    static std::string getDeviceName();
    static std::string getOsVersion();

    // Starts a new client session.
    static void setSessionId();

    // The user id followed by the session's start in epoch seconds.
    static std::string getSessionId();

    static std::string getClientPrivateKey();

    // The device key's signature of the text; "" when the host can't sign.
    static std::string scrambleWithUserPrivateKey(const std::string& text);
};

}
