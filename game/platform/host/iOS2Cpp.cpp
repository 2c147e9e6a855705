/*
 * Small text helpers for Base64, asset addresses and the time.
 */
#include "game/platform/host/iOS2Cpp.h"

#include "game/base/Base64.h"
#include "game/userdata/clock/Time.h"

#include <fmt/chrono.h>

namespace {
constexpr int SLASHES_BEFORE_ASSET_NAME = 6;
}

std::string iOS2Cpp::str2Base64String(const std::string& text)
{
    return korvan::base64::encode(text);
}

std::string iOS2Cpp::getShortAssetsUrl(const std::string& url)
{
    int slashes = 0;
    for (size_t at = 0; at < url.size(); ++at) {
        if (url[at] == '/' && ++slashes == SLASHES_BEFORE_ASSET_NAME)
            return url.substr(at + 1);
    }
    return url;
}

std::string iOS2Cpp::getCurrentTime()
{
    return fmt::format("{:%Y-%m-%d %H:%M:%S}", fmt::localtime(korvan::Time::now()));
}
