/*
 * Points the log upload at the web/performance_logger path below the current deployment's base
 * endpoint.
 */
#include "game/net/telemetry/LoggerRequest.h"

#include "game/base/Deployment.h"

namespace korvan {

LoggerRequest::LoggerRequest()
    : JsonRequest(Deployment::current().getBaseEndpoint() + "web/performance_logger")
{
    init();
}

}
