#pragma once

#include "game/platform/Singleton.h"

#include <functional>
#include <string>

// The publisher's login as other editions call it. This edition signs in through SdkJniHelper, so it does nothing.
class ZelmarSdk : public korvan::Singleton<ZelmarSdk> {
public:
    void login(const std::function<void(const std::string&, const std::string&)>&) {}
    void loginCallback(const std::string&, const std::string&) {}
};
