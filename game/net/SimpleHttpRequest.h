#pragma once

#include "game/net/HttpRequest.h"

namespace korvan {

// A plain GET of any URL. The caller reads the status and the response data.
class SimpleHttpRequest : public HttpRequest {
public:
    explicit SimpleHttpRequest(std::string url)
        : HttpRequest(std::move(url), false)
    {
    }

    void setPostData(std::string text) { postData = std::move(text); }

protected:
    std::vector<std::string> constructHeaders() override { return {}; }
    std::string constructPostData() override { return postData; }
    void dataReceivedImpl(const std::string&, const std::string&) override {}

private:
    std::string postData;
};

}
