#pragma once

#include "game/platform/Singleton.h"

#include <string>

// The host's ad tracking, which also knows through which channel this package was distributed.
// On a host without it, nothing is reported and every answer is "" or false.
class TDAdTracking : public korvan::Singleton<TDAdTracking> {
public:
    TDAdTracking();

    // "TD_PF_<channel number>_..."
    std::string GetChannelId() const;

    // Whether the channel brings its own login, and its own dialog for quitting.
    bool HasLoginSystem() const;
    bool UseSDKQuitGame() const;

    void RegisterUser(const std::string& accountId) const;
    void Login(const std::string& accountId) const;
    void Pay(const std::string& accountId, const std::string& orderId, int amount) const;
};
