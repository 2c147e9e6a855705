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

// The answer that refuses a game call with these error codes.
Response refusal(const std::vector<int>& codes, const std::string& message);

}
