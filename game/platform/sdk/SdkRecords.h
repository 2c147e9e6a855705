#pragma once

#include "engine/base/Ref.h"

#include <cstdint>
#include <string>

// What passes between the game and the publisher's SDK, and the JSON texts in which it travels.

struct LoginResult {
    std::string channelId;
    std::string channelAccessId;
    std::string channelUsername;
    std::string channelToken;
};

// Who asked for a payment: `weak(this)`. The answer may come long after that dialog has closed.
using CallerContext = engine::WeakRef<engine::RefCounted>;

struct PayParams {
    std::string orderId;
    std::string userId;
    std::string productId;
    std::string productName;
    int price = 0; // in hundredths of the currency's unit
    int buyNum = 1;
    int coinNum = 0;
    std::string serverId;
    std::string roleId;
    std::string roleName;
    int roleLevel = 0;
    int changeRate = 1;
    std::string gameMoneyName = "钻石";
    int balance = 0;
    int vip = 0;
    std::string partyName;
    std::string extension;
    CallerContext callerContext; // not sent; comes back in the result
};

struct PayResult {
    bool isSuccessful = false;
    std::string channelId;
    std::string userId;
    std::string orderId;
    std::string tradeId;
    CallerContext callerContext;
};

struct RoleParams {
    // Values of `submitState`: why the record is sent.
    static constexpr int REGISTERED = 1;
    static constexpr int LOGGED_IN = 2;
    static constexpr int LEVELLED_UP = 3;
    static constexpr int LOGGING_OUT = 4;

    static constexpr auto NONE = "无";

    std::string roleId;
    std::string roleName;
    int roleLevel = 1;
    int serverId = 1;
    std::string serverName;
    int submitState = 0;
    int professionId = 0;
    std::string profession = NONE;
    std::string gender = NONE;
    int professionRoleId = 0;
    std::string professionRoleName = NONE;
    int power = 0;
    int vip = 0;
    int partyId = 0;
    std::string partyName = NONE;
    int partyRoleId = 0;
    std::string partyRoleName = NONE;
    std::string friendList = NONE;
    int64_t roleCreateTime = 0;
};

std::string payParamsToJson(const PayParams& request);
std::string roleParamsToJson(const RoleParams& role);

// What is missing or isn't a string keeps its default, so a text that isn't a JSON object is a failed payment.
PayResult JsonToPayResult(const std::string& text);
