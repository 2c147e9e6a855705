/*
 * Plays a game-server call without a network. The setters choose a status and either a body or a
 * list of errors; send() waits, builds the answer with matching headers and passes it to the
 * inherited dataReceivedImpl(). Until a setter is called, the outcome is no response.
 */
#include "game/net/MockGameServerRequest.h"

#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/storage/LocalStorage.h"

#include <fmt/format.h>

#include <thread>

namespace korvan {

void MockGameServerRequest::setSuccessResult(std::string body)
{
    cannedStatus = STATUS_SUCCESS;
    cannedBody = std::move(body);
}

void MockGameServerRequest::setSuccessResultFromFile(const char* path)
{
    std::string bytes = LocalStorage::getInstance()->getResourcesFileData(path).value_or("");
    // Cuts the text at the first zero byte; without one, find() gives npos and the whole file is
    // taken.
    setSuccessResult(bytes.substr(0, bytes.find('\0')));
}

void MockGameServerRequest::setClientErrorResult(std::vector<GameServerError> list)
{
    cannedStatus = STATUS_CLIENT_ERROR;
    cannedErrors = std::move(list);
}

void MockGameServerRequest::setServerErrorResult(std::vector<GameServerError> list)
{
    cannedStatus = STATUS_SERVER_ERROR;
    errors.insert(errors.end(), list.begin(), list.end());
    cannedErrors = std::move(list);
}

void MockGameServerRequest::setNoResponseErrorResult()
{
    cannedStatus = STATUS_NO_RESPONSE;
    cannedErrors.clear();
}

void MockGameServerRequest::send()
{
    // Blocks the calling thread, two seconds unless setDelay() says otherwise.
    std::this_thread::sleep_for(delay);
    status = cannedStatus;
    // Has to come before the headers, whose response signature is computed from this body.
    responseData = makeBody();
    responseHeaders = fmt::format("X-KORVAN-LATEST-CLIENT-VERSION: 9.9.9\n"
                                  "X-KORVAN-MASTER-VERSION: {}\n"
                                  "X-KORVAN-SERVER-TIMESTAMP: 1234567890\n"
                                  "X-KORVAN-SIGNATURE: BLANK_SIGNATURE\n"
                                  "X-KORVAN-RESPONSE-SIGNATURE: {}\n",
        AppDataVersion::getMasterDataVersion(), expectedResponseSignature(responseData));
    dataReceivedImpl(responseHeaders, responseData);
}

std::string MockGameServerRequest::makeBody() const
{
    // Errors take precedence over a canned body. Code 7 with message "x" gives
    // {"error_list":[{"code":"7","message":"x"}]}, the code as text.
    if (cannedErrors.empty())
        return cannedBody;

    JsonPtr list = json::array();
    for (const auto& [code, message] : cannedErrors)
        json::append(list, json::object({ { "code", std::to_string(code) }, { "message", message } }));
    return json::dump(json::object({ { "error_list", list } }));
}

}
