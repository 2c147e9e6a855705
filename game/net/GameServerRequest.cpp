#include "game/net/GameServerRequest.h"

#include "engine/dispatch/Queue.h"
#include "game/Openers.h"
#include "game/base/Deployment.h"
#include "game/base/LazyJSON.h"
#include "game/base/StringUtil.h"
#include "game/base/leadingNumber.h"
#include "game/net/Digest.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/net/errors/ServerErrorRule.h"
#include "game/net/identity/RegisterUser.h"
#include "game/net/isSameHeader.h"
#include "game/net/telemetry/LoggerManager.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/userdata/Refetch.h"
#include "game/userdata/UserData.h"
#include "game/userdata/appdata/AppData.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/sections/Sections.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>
#include <mutex>

namespace korvan {

namespace {

constexpr const char* KEY_LAST_SIGNATURE = "LAST_SIGNATURE";
constexpr int PUBLISHER_PLATFORM = 2;

// Anybody can send an unsigned answer, and a JSON tree can take a hundred times the room of its text.
constexpr size_t MOST_UNSIGNED_BYTES = 256 << 10;

// With these the server has not taken the call's signature into its chain.
constexpr int CODES_THAT_KEEP_THE_CHAIN[] = { 10100102, 10100204, 10100208, 10100209, 10460106 };

// Held from reading the last signature until the answer has moved the chain on.
std::mutex signatureMutex;
LostAnswers lostAnswers; // guarded by it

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

// Every answer repeats the versions; the disk hears of them only when they change.
void storeRequiredClientVersion(const std::string& version)
{
    if (version != AppDataVersion::getRequiredClientVersion())
        AppDataVersion::setRequiredClientVersion(version);
}

void storeAnnouncedMasterVersion(long long version)
{
    if (version != AppDataVersion::getResponseMasterDataVersion())
        AppDataVersion::setResponseMasterDataVersion(version);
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
    const LostAnswers::Call call{ get_ShortQuestUrl(), JsonRequest::constructPostData() };
    const bool hasPlayer = !UserData::getInstance()->getID().empty();
    const bool isInformed = !hasPlayer || !lostAnswers.demandRefetchBefore(call);
    if (isInformed || (refetchPlayer() && !needsShownData))
        exchange(call);

    // A server whose chain has moved on doesn't know the lost call again. Whether it was carried out, the data tells.
    const bool isChainBroken = isRefused() && hasError(GameServerError::BROKEN_SIGNATURE_CHAIN);
    if (hasPlayer && isChainBroken && lostAnswers.mayHaveMovedChain())
        refetchPlayer(true);
}

void GameServerRequest::exchange(const LostAnswers::Call& call)
{
    HttpRequest::send();
    const bool hasLeftDevice = uploadNow > 0;
    if (!isSuccess() && !isRefused() && hasLeftDevice)
        lostAnswers.noteLost(call);
    else if (isSuccess() && lostAnswers.noteHeard(call))
        engine::mainQueue().async(Refetch::noteDone); // between two frames, and before the caller hears of its answer

    // Naming the same signature until then, a call that is sent again is known to the server as the one that was lost.
    if (canUpdateSignature && !lostAnswers.areMissing())
        updateLastSignature();
}

// Without an answer to this one, the call itself isn't sent, and fails in the same way. The signature that the device
// has heard last tells a server what was missed. One whose chain has moved on without the device takes only the blank.
bool GameServerRequest::refetchPlayer(bool startsChainAfresh)
{
    const std::string lastHeard = getLastSignature();
    GameServerRequest refetch(LostAnswers::REFETCH);
    refetch.forceBlankSignature = startsChainAfresh;
    refetch.exchange({ LostAnswers::REFETCH, refetch.JsonRequest::constructPostData() });
    if (!startsChainAfresh && refetch.isRefused() && refetch.hasAnyError(CODES_THAT_KEEP_THE_CHAIN))
        return refetchPlayer(true);

    hasRefetched = refetch.isSuccess();
    if (!hasRefetched) {
        setLastSignature(lastHeard); // by which the lost call is known if it comes again
        status = refetch.status;
        errors = refetch.errors;
        response = refetch.response;
    }
    return hasRefetched;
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

// The answer: HttpRequest::send hands it over, on the sending thread and before the caller hears of it

void GameServerRequest::dataReceivedImpl(const std::string& headers, const std::string& body)
{
    readHeaders(headers, body);
    if (!headers.empty() && !isAnswerSigned)
        status = STATUS_SERVER_ERROR;

    if (status == STATUS_NO_RESPONSE) {
        ++_noResponseCount;
        return;
    }

    _noResponseCount = 0;
    if (status == STATUS_SUCCESS)
        successDataReceivedImpl(body);
    else
        errorDataReceivedImpl(body);

    // Support codes wipe data on the device, so only the server itself may give them.
    if (isAnswerSigned) {
        execCustomerServiceCode(body, [](bool didAllWork) {
            if (!didAllWork)
                openers::returnToTitle();
        });
    }
}

void GameServerRequest::readHeaders(const std::string& headers, const std::string& body)
{
    for (std::string_view line : StringUtil::split(headers, '\n')) {
        size_t colon = line.find(':');
        if (colon != std::string_view::npos)
            takeHeader(StringUtil::trim(line.substr(0, colon)), StringUtil::trim(line.substr(colon + 1)), body);
    }
}

void GameServerRequest::takeHeader(const std::string& name, const std::string& value, const std::string& body)
{
    const auto is = [&name](const char* known) { return isSameHeader(name, known); };
    if (is("X-KORVAN-REQUIRED-CLIENT-VERSION")) {
        storeRequiredClientVersion(value);
    } else if (is("X-KORVAN-MASTER-VERSION")) {
        masterVersion = value;
        storeAnnouncedMasterVersion(leadingNumber<long long>(value));
    } else if (is("X-KORVAN-SERVER-TIMESTAMP")) {
        Time::getInstance()->setServerTime(value);
    } else if (is("X-KORVAN-RESPONSE-SIGNATURE")) {
        validateResponseSignature(value, body);
    } else if (is("X-KORVAN-PHOTON-VERSION-NAME")) {
        engine::mainQueue().async([value] { openers::setRelayVersionName(value); });
    } else if (is("X-KORVAN-CAN-UPDATE-SIGNATURE")) {
        canUpdateSignature = value == "1";
    }
}

std::string GameServerRequest::expectedResponseSignature(const std::string& body)
{
    return sha1Hex(body + Deployment::current().responseSalt);
}

void GameServerRequest::validateResponseSignature(const std::string& signature, const std::string& body)
{
    isAnswerSigned = signature == expectedResponseSignature(body);
    if (!isAnswerSigned)
        status = STATUS_SERVER_ERROR;
}

const JsonPtr& GameServerRequest::parsed(const std::string& body)
{
    if (!parsedBody && (isAnswerSigned || body.size() <= MOST_UNSIGNED_BYTES))
        parsedBody = json::parse(body);
    return parsedBody;
}

void GameServerRequest::successDataReceivedImpl(const std::string& body)
{
    const JsonPtr& answer = parsed(body);
    if (updateUserData(answer))
        response = answer;
    else
        status = STATUS_SERVER_ERROR;
}

bool GameServerRequest::updateUserData(JsonPtr root)
{
    SectionsResult result = applySections(root, typesReplacedBy(get_ShortQuestUrl(), getParams()));
    if (result == SectionsResult::Refused)
        return false;

    if (JsonPtr logSetting = json::share(LazyJSON::getObjectByPath(root.get(), "log_setting"))) {
        LoggerManager::getInstance()->setup(logSetting);
        BikeLoggerManager::getInstance()->setup(logSetting);
    }
    return result == SectionsResult::Applied;
}

void GameServerRequest::errorDataReceivedImpl(const std::string& body)
{
    response = parsed(body);
    const json_t* list = LazyJSON::getArrayByPath(response.get(), "error_list");
    if (!list) {
        status = STATUS_SERVER_ERROR;
        return;
    }

    errors.clear();
    for (const json_t* entry : json::items(list)) {
        const json_t* code = json_object_get(entry, "code");
        const json_t* message = json_object_get(entry, "message");
        if (json_is_string(code) && json_is_string(message))
            errors.push_back({ leadingNumber(json_string_value(code)), std::string(json::text(message)) });
    }

    // Only the server itself may take the saved run or the player's id away.
    if (!isAnswerSigned)
        std::erase_if(errors, [](const auto& error) { return ServerErrorRule::of(error.code).hasSideEffects(); });
}

bool GameServerRequest::hasError(int code) const
{
    return std::ranges::count(errors, code, &GameServerError::code) > 0;
}

std::string GameServerRequest::getErrorText() const
{
    return errors.empty() ? "" : ServerErrorRule::of(errors.front().code).getText();
}

bool GameServerRequest::hasAnyError(std::span<const int> codes) const
{
    return std::ranges::any_of(codes, [this](int code) { return hasError(code); });
}

GameServerRequest::Refusal GameServerRequest::getRefusal() const
{
    if (!isRefused())
        return Refusal::None;
    if (std::ranges::any_of(errors, &GameServerError::isPassing))
        return Refusal::Passing;
    return std::ranges::any_of(errors, &GameServerError::deniesPlayer) ? Refusal::UnknownPlayer : Refusal::Other;
}

void GameServerRequest::updateLastSignature()
{
    const bool isTaken = isSuccess() || (!errors.empty() && !hasAnyError(CODES_THAT_KEEP_THE_CHAIN));
    if (isTaken && !sentSignature.empty())
        setLastSignature(sentSignature);
}

void GameServerRequest::execCustomerServiceCode(const std::string& body, std::function<void(bool)> onDone)
{
    const json_t* list = LazyJSON::getArrayByPath(parsed(body).get(), "cs_code");
    if (!list)
        return;

    std::vector<int> codes;
    for (const json_t* entry : json::items(list))
        codes.push_back(LazyJSON::getIntegerByPath(entry, "code"));
    engine::mainQueue().async([codes, onDone] { openers::execCsCodes(codes, onDone); });
}

// What all calls share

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
