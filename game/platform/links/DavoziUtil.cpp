/*
 * Finds the partner app through its row in the collaboration target master and reaches it by URL.
 * The row supplies the scheme, package and store link, while the authorize and profile addresses
 * are fixed here and go through openDavozi, which adds a checksum.
 */
#include "game/platform/links/DavoziUtil.h"

#include "game/master/campaigns/CollaborationTargetSchemeMaster.h"
#include "game/platform/links/ExternalAppUtil.h"
#include "game/platform/links/UrlScheme.h"
#include "game/userdata/UserData.h"

#include <fmt/format.h>

namespace korvan {

namespace {
constexpr auto AUTHORIZE_ADDRESS =
    "davozi://partner/authorize?partner_game_id=net.quorlith.korvan&partner_game_user_id={0}&otp={1}";
constexpr auto PROFILE_ADDRESS =
    "davozi://partner/user/profile?partner_game_id=net.quorlith.korvan&partner_game_user_id={0}";
}

bool DavoziUtil::isInstalled()
{
    // Without the row the host isn't asked; a row with an empty scheme or package also counts as
    // not installed.
    const auto app = getNamed<CollaborationTargetSchemeMaster>(DAVOZI_ID);
    return app
        && !ExternalAppUtil::getInstance()
                ->getInstalledUrlScheme(app->getGoogleScheme(), app->getGooglePackage())
                .empty();
}

void DavoziUtil::openMarket()
{
    if (const auto app = getNamed<CollaborationTargetSchemeMaster>(DAVOZI_ID))
        UrlScheme::getInstance()->open(app->getGoogleStoreLink());
}

void DavoziUtil::openDavoziAuthorizeScheme(const std::string& oneTimePassword)
{
    UrlScheme::getInstance()->openDavozi(
        fmt::format(AUTHORIZE_ADDRESS, UserData::getInstance()->getID(), oneTimePassword));
}

void DavoziUtil::openProfile(const std::string& userId)
{
    UrlScheme::getInstance()->openDavozi(fmt::format(PROFILE_ADDRESS, userId));
}

}
