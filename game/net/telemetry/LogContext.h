#pragma once

#include "game/base/Json.h"

namespace korvan {

class LoggerRequest;

// What every uploaded log says about the device, the player and the run.
struct LogContext {
    std::string logVer;
    std::string targetOS;
    std::string targetOSVer;
    std::string targetName;
    std::string appVersion;
    std::string userId;
    std::string questId;
    std::string playType;
    bool isLightweightMode = false;
    std::vector<std::string> deck;
    std::vector<std::string> enemy;

    // Takes the device's facts and the user id as they are now.
    void refreshDevice();

    // The parameters that stand before a log's "data".
    void addTo(LoggerRequest& request, const std::string& logType) const;

    JsonPtr toJson(const std::string& logType) const;
    static LogContext fromJson(const json_t* stored);
};

}
