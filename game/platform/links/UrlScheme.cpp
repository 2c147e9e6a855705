/*
 * Builds addresses and hands them to the host to open. Those for the partner app also carry a
 * salted SHA-1 checksum, and isFromDavozi checks incoming values against one made the same way.
 */
#include "game/platform/links/UrlScheme.h"

#include "engine/base/Log.h"
#include "game/Openers.h"
#include "game/base/Base64.h"
#include "game/base/Deployment.h"
#include "game/platform/host/HostActivity.h"

#include <openssl/sha.h>

namespace korvan {

namespace {

// The partner computes the same, so neither the hash nor the place of the salt is ours to change.
std::string checksumTextOf(const std::string& text)
{
    // The salt is kept as Base64, but its decoded bytes are what gets hashed, after the text.
    const std::string salted = text + base64::decode(Deployment::current().partnerAppSalt);
    unsigned char digest[SHA_DIGEST_LENGTH];
    SHA1(reinterpret_cast<const unsigned char*>(salted.data()), salted.size(), digest);
    // Each byte takes two digits, 10 as "0A", so 20 bytes give 40.
    return fmt::format("checksum={:02X}", fmt::join(digest, ""));
}

bool handOver(const char* method, const char* signature, const std::string& url)
{
    if (activity::has(method, signature))
        return activity::call<bool>(method, signature, url);
    engine::logWarning("openUrl missing.");
    return false;
}

}

void UrlScheme::open(const std::string& scheme, const std::string& host, const std::string& path) const
{
    if (scheme.empty() || host.empty())
        return;

    // "a?b=1" already has a query and goes on with "&", while "a" gets "?".
    const char separator = path.find('?') == std::string::npos ? '?' : '&';
    // The format below adds the slash itself, so "/a" and "a" end up alike.
    const std::string page = path.substr(path.starts_with('/') ? 1 : 0);
    handOver("openUrl", "(Ljava/lang/String;)V",
        fmt::format("{}://{}/{}{}{}", scheme, host, page, separator, openers::getRequestParameters()));
}

bool UrlScheme::open(const std::string& url) const
{
    return !url.empty() && handOver("openUrlWithResult", "(Ljava/lang/String;)Z", url);
}

bool UrlScheme::openDavozi(const std::string& url) const
{
    // The hash covers the address without the "#" and what follows.
    return open(url + "#" + checksumTextOf(url));
}

bool UrlScheme::isFromDavozi(const std::string& first, const std::string& second, const std::string& checksumText)
{
    return checksumText == checksumTextOf(first + ":" + second);
}

}
