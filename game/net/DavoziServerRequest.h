#pragma once

#include "game/net/SimpleHttpRequest.h"

namespace korvan {

// The partner community app's one-time-password call.
class DavoziServerRequest : public SimpleHttpRequest {
public:
    using SimpleHttpRequest::SimpleHttpRequest;
};

}
