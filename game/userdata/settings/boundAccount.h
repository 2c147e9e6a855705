#pragma once

#include "game/userdata/settings/UserSettings.h"

namespace korvan {

// The account that this device has tied its player to last. "" when it knows of none, which only the server can settle.
constexpr char BOUND_ACCOUNT[] = "lastest_register_user";

inline std::string getBoundAccount()
{
    return UserSettings::getStringValue(BOUND_ACCOUNT, "");
}

inline void setBoundAccount(const std::string& account)
{
    UserSettings::setStringValue(BOUND_ACCOUNT, account);
}

}
