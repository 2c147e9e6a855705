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
    static constexpr int PLAYER_HAS_MOVED = 19130105; // to another phone

    int code = 0;
    std::string message;

    int getCode() const { return code; }
    const std::string& getMessage() const { return message; }

    // A maintenance, an outdated version or a broken chain of signatures: it meets whoever plays, and passes.
    bool isPassing() const
    {
        return code == UNDER_MAINTENANCE || (code >= CLIENT_UPDATE_REQUIRED && code <= ASSET_UPDATE_REQUIRED);
    }
    // The server doesn't know this player, or no longer on this phone.
    bool deniesPlayer() const { return code == AUTHENTICATION_FAILED || code == 10100202 || code == PLAYER_HAS_MOVED; }
    // Whether any other call would be refused now too, so that it says nothing of what was asked.
    bool isAboutAnyCall() const { return isPassing() || deniesPlayer(); }
    bool operator==(const GameServerError&) const = default;
};

}
