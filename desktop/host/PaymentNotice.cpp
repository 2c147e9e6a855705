/*
 * Builds a JSON request to a path under the deployment's base endpoint, with a header that hashes
 * the post data followed by the payment secret.
 */
#include "desktop/host/PaymentNotice.h"

#include "game/base/Deployment.h"
#include "game/net/Digest.h"

namespace desktop {

using namespace korvan;

PaymentNotice::PaymentNotice(const std::string& path)
    : JsonRequest(Deployment::current().getBaseEndpoint() + path)
{
    init();
}

std::vector<std::string> PaymentNotice::constructHeaders()
{
    return { "X-PAYMENT-SIGNATURE: " + sha1Hex(constructPostData() + Deployment::current().paymentAppSecret) };
}

}
