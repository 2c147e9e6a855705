#pragma once

#include <string>

namespace korvan {

// One entry of a refused call's error list. The message is for developers: players see a text chosen by the code.
struct GameServerError {
    static constexpr int UNDER_MAINTENANCE = 10100101;
    static constexpr int AUTHENTICATION_FAILED = 10100201;
    static constexpr int CLIENT_UPDATE_REQUIRED = 10100203;
    static constexpr int BROKEN_SIGNATURE_CHAIN = 10100204;
    static constexpr int MASTER_UPDATE_REQUIRED = 10100205;
    static constexpr int ASSET_UPDATE_REQUIRED = 10100206;
    static constexpr int GACHA_UNDER_MAINTENANCE = 10300113;

    int code = 0;
    std::string message;

    int getCode() const { return code; }
    const std::string& getMessage() const { return message; }
    // Whether any other call would be refused now too, so that it says nothing of what was asked.
    bool isAboutAnyCall() const
    {
        return code == UNDER_MAINTENANCE || (code >= AUTHENTICATION_FAILED && code <= ASSET_UPDATE_REQUIRED);
    }
    bool operator==(const GameServerError&) const = default;
};

}
