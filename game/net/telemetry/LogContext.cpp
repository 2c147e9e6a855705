/*
 * Converts the facts shared by the logs between three forms: the struct, a JSON object for
 * snapshots, and the parameters of a request. toJson() is the common source of the last two, and
 * fromJson() reads the same keys back.
 */
#include "game/net/telemetry/LogContext.h"

#include "game/base/LazyJSON.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/net/telemetry/LoggerRequest.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

constexpr std::string_view KEY_LIGHTWEIGHT = "is_lightweight_mode";

// Drives both toJson() and fromJson(), so a text field added here is stored, restored and uploaded
// without further code.
constexpr std::pair<std::string_view, std::string LogContext::*> TEXTS[] = {
    { "log_ver", &LogContext::logVer },
    { "target_os", &LogContext::targetOS },
    { "target_os_ver", &LogContext::targetOSVer },
    { "target_name", &LogContext::targetName },
    { "app_version", &LogContext::appVersion },
    { "user_id", &LogContext::userId },
    { "quest_id", &LogContext::questId },
    { "play_type", &LogContext::playType },
};

}

// Leaves the log version, quest, play type, deck and enemies untouched.
void LogContext::refreshDevice()
{
    targetOS = "android";
    targetOSVer = HttpHeaderUtil::getOsVersion();
    targetName = HttpHeaderUtil::getDeviceName();
    appVersion = HttpHeaderUtil::getVersionName();
    userId = UserData::getInstance()->getID();
}

void LogContext::addTo(LoggerRequest& request, const std::string& logType) const
{
    for (auto [key, value] : json::members(toJson(logType)))
        request.addParam(key, value);
    // The loop has already handed this key over as a JSON boolean; here it follows as the number 1
    // or 0.
    request.addParam(KEY_LIGHTWEIGHT, isLightweightMode ? 1 : 0);
}

JsonPtr LogContext::toJson(const std::string& logType) const
{
    JsonPtr result = json::object({ { "log_type", logType } });
    for (const auto& [key, field] : TEXTS)
        json::set(result, key, this->*field);
    json::set(result, KEY_LIGHTWEIGHT, isLightweightMode);
    json::set(result, "deck", deck);
    json::set(result, "enemy", enemy);
    return result;
}

// "log_type" isn't part of the struct, so whoever restores a snapshot must read it separately.
LogContext LogContext::fromJson(const json_t* stored)
{
    LogContext context;
    for (const auto& [key, field] : TEXTS)
        context.*field = LazyJSON::getStringByPath(stored, key);
    context.isLightweightMode = LazyJSON::getBoolByPath(stored, KEY_LIGHTWEIGHT);
    context.deck = LazyJSON::getStringVectorByPath(stored, "deck");
    context.enemy = LazyJSON::getStringVectorByPath(stored, "enemy");
    return context;
}

}
