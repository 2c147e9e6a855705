#pragma once

#include "game/base/Json.h"
#include "game/net/HttpRequest.h"

namespace korvan {

// A POST whose body is a JSON object of parameters.
class JsonRequest : public HttpRequest {
public:
    // Takes a number, a text, a vector of either, or a JSON value; the last value of a key holds. A truth value
    // travels as 0 or 1, which is what the servers expect.
    void addParam(std::string_view key, const json::Value& value) { json::set(params, key, value); }
    void addParam(std::string_view key, std::same_as<bool> auto flag) { addParam(key, flag ? 1 : 0); }

    const JsonPtr& getParams() const { return params; }

protected:
    // The subclass calls init().
    explicit JsonRequest(std::string address)
    {
        url = std::move(address);
        isPost = true;
    }

    std::string constructPostData() override { return json::dump(params); }

private:
    JsonPtr params = json::object();
};

}
