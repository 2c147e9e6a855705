/*
 * Links the accounts in two separate steps: one fetches a password and opens the partner's app
 * with it, the other sends the token kept in the user settings to the game server. Both report
 * their outcome through `onDone`.
 */
#include "game/app/links/PartnerLink.h"

#include "game/base/Deployment.h"
#include "game/base/LazyJSON.h"
#include "game/base/StringUtil.h"
#include "game/net/DavoziServerRequest.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/platform/links/DavoziUtil.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan::partnerLink {

namespace {

constexpr char PACKAGE_ID[] = "net.quorlith.korvan";

std::string getPasswordUrl()
{
    // The user id is encoded so that a character such as & stays part of the value: a&b becomes
    // a%26b.
    return fmt::format("{}/1/partner/otp?partner_game_id={}&partner_game_user_id={}",
        Deployment::current().partnerApiUrl, PACKAGE_ID, StringUtil::percentEncode(UserData::getInstance()->getID()));
}

}

void openAppWithPassword(std::function<void(bool)> onDone)
{
    auto onAnswer = [onDone](DavoziServerRequest& answer) {
        const std::string password = LazyJSON::getStringByPath(json::parse(answer.getResponseData()).get(), "otp");
        if (!password.empty())
            DavoziUtil::openDavoziAuthorizeScheme(password);
        // True means that the app was asked to open with a password, not that the player has
        // agreed to the link.
        onDone(!password.empty());
    };
    HttpClient::getInstance()->send(
        std::make_shared<DavoziServerRequest>(getPasswordUrl()), onAnswer, [onDone](auto&) { onDone(false); });
}

void connect(std::function<void(bool)> onDone)
{
    auto request = std::make_shared<GameServerRequest>("davozi_connection");
    request->addParam("token", UserSettings::getDavoziToken());
    request->addParam("action", "connect");
    // The token must be in the request before it is removed here. Removing it before sending means
    // that no outcome can leave it behind.
    UserSettings::removeDavoziAuthStatus();
    UserSettings::removeDavoziToken();

    HttpClient::getInstance()->send(
        request, [onDone](GameServerRequest&) { onDone(true); },
        [onDone](GameServerRequest& failed) { failed.handleErrors([onDone](bool) { onDone(false); }, true, false); });
}

}
