#include "game/platform/sdk/SdkRecords.h"

#include <rapidjson/reader.h>
#include <rapidjson/writer.h>

#include <map>
#include <variant>

namespace {

struct Member {
    const char* key;
    std::variant<int64_t, std::string_view> value;
};

std::string writeObject(std::initializer_list<Member> members)
{
    rapidjson::StringBuffer buffer;
    rapidjson::Writer writer(buffer);
    writer.StartObject();
    for (const auto& [key, value] : members) {
        writer.Key(key);
        if (const auto* text = std::get_if<std::string_view>(&value))
            writer.String(text->data(), text->size());
        else
            writer.Int64(std::get<int64_t>(value));
    }
    writer.EndObject();
    return buffer.GetString();
}

// Collects the members of the outermost object that are strings. (The library's document class doesn't compile.)
struct TextMembers : rapidjson::BaseReaderHandler<rapidjson::UTF8<>, TextMembers> {
    bool StartObject() { return ++depth; }
    bool StartArray() { return depth++ > 0; }
    bool EndObject(rapidjson::SizeType) { return depth--; }
    bool EndArray(rapidjson::SizeType) { return depth--; }

    bool Key(const char* text, rapidjson::SizeType length, bool)
    {
        key.assign(text, length);
        return true;
    }

    bool String(const char* text, rapidjson::SizeType length, bool)
    {
        if (depth == 1)
            texts[key].assign(text, length);
        return true;
    }

    int depth = 0;
    std::string key;
    std::map<std::string, std::string> texts;
};

}

std::string payParamsToJson(const PayParams& request)
{
    return writeObject({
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
    });
}

std::string roleParamsToJson(const RoleParams& role)
{
    return writeObject({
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
    });
}

PayResult JsonToPayResult(const std::string& text)
{
    rapidjson::StringStream stream(text.c_str());
    TextMembers answer;
    if (rapidjson::Reader().Parse<rapidjson::kParseIterativeFlag>(stream, answer).IsError())
        return {};

    return {
        .isSuccessful = answer.texts["isSuccessful"] == "true",
        .channelId = answer.texts["channelId"],
        .userId = answer.texts["userId"],
        .orderId = answer.texts["orderId"],
        .tradeId = answer.texts["tradeId"],
    };
}
