#include "game/platform/sdk/SdkRecords.h"

#include "game/base/Json.h"

namespace json = korvan::json;

std::string payParamsToJson(const PayParams& request)
{
    return json::dump(json::object({
        { "orderId", request.orderId },
        { "userId", request.userId },
        { "productId", request.productId },
        { "productName", request.productName },
        { "price", request.price },
        { "buyNum", request.buyNum },
        { "coinNum", request.coinNum },
        { "roleId", request.roleId },
        { "roleName", request.roleName },
        { "roleLevel", request.roleLevel },
        { "serverId", request.serverId },
        { "changeRate", request.changeRate },
        { "gameMoneyName", request.gameMoneyName },
        { "balance", request.balance },
        { "vip", request.vip },
        { "partyName", request.partyName },
        { "extension", request.extension },
    }));
}

std::string roleParamsToJson(const RoleParams& role)
{
    return json::dump(json::object({
        { "roleId", role.roleId },
        { "roleName", role.roleName },
        { "roleLevel", role.roleLevel },
        { "serverId", role.serverId },
        { "serverName", role.serverName },
        { "submitState", role.submitState },
        { "professionId", role.professionId },
        { "profession", role.profession },
        { "gender", role.gender },
        { "professionRoleId", role.professionRoleId },
        { "professionRoleName", role.professionRoleName },
        { "power", role.power },
        { "vip", role.vip },
        { "partyId", role.partyId },
        { "partyName", role.partyName },
        { "partyRoleId", role.partyRoleId },
        { "partyRoleName", role.partyRoleName },
        { "friendList", role.friendList },
        { "roleCreateTime", role.roleCreateTime },
    }));
}

PayResult JsonToPayResult(const std::string& text)
{
    const korvan::JsonPtr answer = json::parse(text);
    const auto member = [&](const char* key) { return std::string(json::text(json_object_get(answer.get(), key))); };
    return {
        .isSuccessful = member("isSuccessful") == "true",
        .channelId = member("channelId"),
        .userId = member("userId"),
        .orderId = member("orderId"),
        .tradeId = member("tradeId"),
    };
}
