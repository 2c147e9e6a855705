#pragma once

#include <string>

namespace storvex {

// The id that the payment service has issued for a player, with the id of the application that it belongs to.
class Xuid {
public:
    Xuid() = default;
    Xuid(std::string user, std::string application)
        : userId(std::move(user))
        , appId(std::move(application))
    {
    }

    const std::string& xuid() const { return userId; }
    const std::string& xappid() const { return appId; }

private:
    std::string userId;
    std::string appId;
};

}
