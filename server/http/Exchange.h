#pragma once

#include "game/net/isSameHeader.h"

#include <algorithm>
#include <map>
#include <string>

namespace server {

using Headers = std::map<std::string, std::string>;

// What a client has sent.
struct Request {
    // Without the service's prefix: "user/login", "masterdata/1/masterdata.zip", "web/performance_logger".
    std::string path;
    bool isPost = false;
    Headers headers;
    std::string body;
    std::map<std::string, std::string> query; // what follows the "?" of the URL

    // "" when the header is missing.
    std::string header(const std::string& name) const
    {
        auto found =
            std::ranges::find_if(headers, [&](const auto& each) { return korvan::isSameHeader(each.first, name); });
        return found == headers.end() ? "" : found->second;
    }
};

// How much of an answer goes onto the line.
enum class Delivery {
    Whole,
    Nothing, // the connection closes without a byte
    Half, // it closes in the middle of the body
    Silence, // it stays open, but nothing comes
    Endless, // the body never ends
};

struct Response {
    int status = 200;
    std::string body = {};
    std::string contentType = "application/json";
    Headers headers = {}; // one with an empty value is left out
    Delivery delivery = Delivery::Whole;
};

}
