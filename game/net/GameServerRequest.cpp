// The sending half of a game-server call. GameServerResponse.cpp holds the receiving half.

#include "game/net/GameServerRequest.h"

#include "game/base/Deployment.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/net/identity/RegisterUser.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/userdata/UserData.h"
#include "game/userdata/appdata/AppData.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"

#include <mutex>

namespace korvan {

namespace {

constexpr const char* KEY_LAST_SIGNATURE = "LAST_SIGNATURE";
constexpr int PUBLISHER_PLATFORM = 2;

// Held from reading the last signature until the answer has moved the chain on.
std::mutex signatureMutex;

std::string senderId()
{
    std::string id = UserData::getInstance()->getID();
    return id.empty() ? UserSettings::getTemporaryUserId() : id;
}

int platformNumber()
{
    int channel = RegisterUser::getInstance()->getChannelIdNumber();
    return channel == 0 ? PUBLISHER_PLATFORM : channel;
}

}

GameServerRequest::GameServerRequest(const std::string& path)
    : JsonRequest(getGameClientEndpoint() + path)
{
    init();
}

void GameServerRequest::send()
{
    std::lock_guard lock(signatureMutex);
    HttpRequest::send();
}

std::string GameServerRequest::constructPostData()
{
    signatureSource = JsonRequest::constructPostData();
    return signatureSource;
}

std::vector<std::string> GameServerRequest::constructHeaders()
{
    std::string timestamp = std::to_string(Time::getInstance()->getCurrentTime(true));
    std::string userId = senderId();
    signatureSource += userId + HttpHeaderUtil::getClientPrivateKey() + timestamp;
    sentSignature = HttpHeaderUtil::scrambleWithUserPrivateKey(signatureSource);
    if (forceBlankSignature)
        setLastSignature(BLANK_SIGNATURE);

    return {
        "X-KORVAN-SIGNATURE: " + sentSignature,
        "X-KORVAN-LAST-SIGNATURE: " + getLastSignature(),
        "X-KORVAN-AGE: " + std::to_string(SdkJniHelper::getInstance()->getRealNameInfo()),
        "X-KORVAN-OS: android",
        "X-KORVAN-PLATFORM: " + std::to_string(platformNumber()),
        "X-KORVAN-OS-VERSION: " + HttpHeaderUtil::getOsVersion(),
        "X-KORVAN-DEVICE: " + HttpHeaderUtil::getDeviceName(),
        "X-KORVAN-CLIENT-SID: " + HttpHeaderUtil::getSessionId(),
        "X-KORVAN-USER: " + userId,
        "User-Agent: " + HttpHeaderUtil::getUserAgent(),
        "Content-Type: application/json",
        "X-KORVAN-CLIENT-VERSION: " + HttpHeaderUtil::getVersionName(),
        "X-KORVAN-MASTER-VERSION: " + std::to_string(AppDataVersion::getMasterDataVersion()),
        "X-KORVAN-ASSET-VERSION: 0",
        "X-KORVAN-CLIENT-TIMESTAMP: " + timestamp,
    };
}

std::string GameServerRequest::getLastSignature()
{
    std::string stored = AppData::getInstance()->get(KEY_LAST_SIGNATURE);
    return stored.empty() ? BLANK_SIGNATURE : stored;
}

void GameServerRequest::setLastSignature(const std::string& signature)
{
    AppData::getInstance()->put(KEY_LAST_SIGNATURE, signature);
}

std::string GameServerRequest::getBaseEndpoint()
{
    return Deployment::current().getBaseEndpoint();
}

std::string GameServerRequest::getGameClientEndpoint()
{
    return Deployment::current().getGameClientEndpoint();
}

std::string GameServerRequest::getCloudfrontEndpoint()
{
    return Deployment::current().getContentEndpoint();
}

}
