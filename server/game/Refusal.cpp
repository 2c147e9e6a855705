/*
 * Builds the answer for a refused call: status 400 and one entry for each code, all with the same
 * message. The codes are sent as text.
 */
#include "server/game/Refusal.h"

#include "game/base/Json.h"

namespace server {

namespace json = korvan::json;

Response refusal(const std::vector<int>& codes, const std::string& message)
{
    auto errors = json::array();
    for (int code : codes)
        json::append(errors, json::object({ { "code", std::to_string(code) }, { "message", message } }));
    return { .status = 400, .body = json::dump(json::object({ { "error_list", errors } })) };
}

}
