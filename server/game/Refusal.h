#pragma once

#include "server/http/Exchange.h"

#include <vector>

namespace server {

constexpr int UNDER_MAINTENANCE = 10100101;
constexpr int BAD_REQUEST = 10100102;
constexpr int AUTHENTICATION_FAILED = 10100201;
constexpr int CLIENT_UPDATE_REQUIRED = 10100203;
constexpr int BROKEN_SIGNATURE_CHAIN = 10100204;
constexpr int MASTER_UPDATE_REQUIRED = 10100205;
constexpr int BOX_IS_FULL = 10100207;
constexpr int OUT_OF_SCHEDULE = 10100211;
constexpr int PRICE_HAS_CHANGED = 10100212; // since the player was asked
constexpr int NOT_ENOUGH_GEMS = 10200102;
constexpr int NOT_ENOUGH = 10200103;
constexpr int NOT_ENOUGH_STAMINA = 10380101;
constexpr int NOT_OPEN = 10380103;
constexpr int NOT_ON_SALE = 10620103;
constexpr int PLAYER_HAS_MOVED = 19130105; // to another device

// Thrown out of a path. Whatever the call had changed by then is dropped.
struct Refusal {
    int code;
    std::string message;
};

[[noreturn]] inline void refuse(int code, std::string message)
{
    throw Refusal{ code, std::move(message) };
}

inline void require(bool holds, int code, std::string_view otherwise)
{
    if (!holds)
        refuse(code, std::string(otherwise));
}

// The answer that refuses a game call with these error codes.
Response refusal(const std::vector<int>& codes, const std::string& message);

}
