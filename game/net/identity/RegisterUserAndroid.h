#pragma once

#include <string>

// The host's keeper of the device id and the device's key pair. Where the host can't answer, the result is "".
class RegisterUserAndroid {
public:
    static std::string getAndroidDeviceID();
    static std::string getPrivateKey();
    static std::string getPublicKey();
    static std::string sign(const std::string& text);
    static void resetKey();
};
