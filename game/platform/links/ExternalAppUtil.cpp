/*
 * Asks the host about an installed app by its URL scheme and package.
 */
#include "game/platform/links/ExternalAppUtil.h"

#include "game/platform/host/HostActivity.h"

namespace korvan {

std::string ExternalAppUtil::getInstalledUrlScheme(const std::string& scheme, const std::string& package) const
{
    // An empty answer means not installed.
    if (scheme.empty() || package.empty())
        return {};
    return activity::call<std::string>(
        "getInstalledUrlScheme", "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;", scheme, package);
}

}
