/*
 * Sends requests to the game server and hands back the finished request or its JSON. Registering
 * comes before anything that needs a player, so signUp does it first and then fetches the rows.
 */
#include "tests/support/GameCalls.h"

#include "game/base/LazyJSON.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/net/identity/RegisterUser.h"
#include "game/userdata/UserData.h"

#include <stdexcept>

namespace support {

using namespace korvan;

namespace {

// Turns a failed request into an exception with the server's own text, where call leaves the check
// to its caller.
JsonPtr answerOf(const std::string& path, std::string_view params = "{}")
{
    auto request = call(path, params);
    if (!request->isSuccess())
        throw std::runtime_error(path + " failed: " + request->getResponseData());
    return request->getResponse();
}

}

std::shared_ptr<GameServerRequest> call(const std::string& path, std::string_view params)
{
    auto request = std::make_shared<GameServerRequest>(path);
    // The text must be a JSON object: each member becomes one parameter, and "{}" sends none.
    for (auto [key, value] : json::members(json::parse(params)))
        request->addParam(key, value);
    request->send();
    return request;
}

void registerPlayer()
{
    HttpHeaderUtil::setUp();
    JsonPtr params = json::object({ { "token", RegisterUser::getInstance()->getPublicKeyPem() } });
    JsonPtr answer = answerOf("user/register", json::dump(params));
    UserData::getInstance()->setID(LazyJSON::getStringByPath(answer.get(), "user_id"));
}

void signUp()
{
    registerPlayer();
    answerOf("user_data");
}

}
