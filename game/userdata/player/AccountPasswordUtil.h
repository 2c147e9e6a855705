#pragma once

#include <string>

namespace korvan {

// What a player may choose to move to another device with.
class AccountPasswordUtil {
public:
    static constexpr int LONGEST_ACCOUNT = 16;
    static constexpr int LONGEST_PASSWORD = 32;

    // 8 to 16 letters, digits and "_".
    static bool isAccountValid(const std::string& account);
    // 8 to 32 letters and digits.
    static bool isPasswordValid(const std::string& password);

    // The form in which the game server takes a password. Anybody can turn it back, so it protects nothing.
    static std::string encryptOriginPwd(const std::string& password);
};

}
