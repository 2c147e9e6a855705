#pragma once

#include "game/net/JsonRequest.h"

namespace korvan {

// The upload of one log. It is not signed, and of its answer only the status class counts.
class LoggerRequest : public JsonRequest {
public:
    LoggerRequest();

protected:
    std::vector<std::string> constructHeaders() override { return {}; }
    void dataReceivedImpl(const std::string&, const std::string&) override {}
};

}
