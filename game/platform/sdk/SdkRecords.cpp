/*
 * Writes payment and role records as flat JSON objects and reads payment results back. Writing
 * goes through one helper that takes a list of names and values. Reading runs a streaming handler
 * that gathers the outermost strings in a map, from which the result is filled by name. The member
 * names are the contract with the Java side and don't follow a renamed field.
 */
#include "game/platform/sdk/SdkRecords.h"

// Only the streaming half of the library: its document.h doesn't compile with current compilers.
// Its empty stack does arithmetic on a null pointer, which is harmless but stops the sanitizer.
#pragma clang attribute push(__attribute__((no_sanitize("pointer-overflow"))), apply_to = function)
#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>
#pragma clang attribute pop

#include <map>
#include <variant>

namespace {

using Member = std::pair<const char*, std::variant<std::string_view, int64_t>>;

// Strings are only viewed, not copied, so they must outlive the call; the records passed by the
// callers do. Numbers of type int widen to 64 bits.
std::string objectOf(std::initializer_list<Member> members)
{
    rapidjson::StringBuffer text;
    rapidjson::Writer writer(text);
    writer.StartObject();
    for (const auto& [key, value] : members) {
        writer.Key(key);
        if (auto* words = std::get_if<std::string_view>(&value))
            writer.String(words->data(), static_cast<rapidjson::SizeType>(words->size()));
        else
            writer.Int64(std::get<int64_t>(value));
    }
    writer.EndObject();
    return text.GetString();
}

// Collects those members of the outermost object that are strings.
struct TextMembers : rapidjson::BaseReaderHandler<rapidjson::UTF8<>, TextMembers> {
    // Returning false from a handler makes the reader stop with an error, which is how nest()
    // enforces its limit.
    bool StartObject() { return nest(1); }
    bool EndObject(rapidjson::SizeType) { return nest(-1); }
    bool StartArray() { return nest(1); }
    bool EndArray(rapidjson::SizeType) { return nest(-1); }

    bool Key(const char* text, rapidjson::SizeType length, bool)
    {
        // Copied because the reader reuses its buffer before the value arrives.
        key.assign(text, length);
        return true;
    }

    bool String(const char* text, rapidjson::SizeType length, bool)
    {
        // Depth 1 is the inside of the outermost object. From
        // {"orderId":"a","x":{"orderId":"b"},"y":["c"]} only orderId = a is kept. Of two members
        // with the same name, the later wins.
        if (depth == 1)
            texts[key].assign(text, length);
        return true;
    }

    bool nest(int change)
    {
        // The reader calls itself for each level, so the limit also bounds its use of the stack.
        // Level 65 ends the parse.
        constexpr int DEEPEST = 64;
        return (depth += change) <= DEEPEST;
    }

    std::map<std::string, std::string> texts;
    std::string key;
    int depth = 0;
};

std::map<std::string, std::string> textMembersOf(const std::string& text)
{
    TextMembers members;
    rapidjson::StringStream stream(text.c_str());
    // All or nothing: an error near the end also discards the members read before it. A leading
    // bracket is turned away first, since strings directly in an array would be at depth 1 as
    // well.
    if (!text.starts_with('[') && rapidjson::Reader().Parse(stream, members))
        return members.texts;
    return {};
}

}

// The server id is a string here, but a number in the role record.
std::string payParamsToJson(const PayParams& request)
{
    return objectOf({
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
    return objectOf({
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
    // Not const, because [] adds an empty string for a name that is missing.
    auto members = textMembersOf(text);
    // Success has to arrive as the string "true"; a bare JSON true isn't collected and counts as
    // failure. The caller's context stays empty until the wrapper in SdkJniHelper::pay() fills it
    // in.
    return {
        .isSuccessful = members["isSuccessful"] == "true",
        .channelId = members["channelId"],
        .userId = members["userId"],
        .orderId = members["orderId"],
        .tradeId = members["tradeId"],
    };
}
