#pragma once

#include "game/net/telemetry/LogContext.h"

namespace korvan {

class BikeQuest;

// What the frame-rate logger and the battle logger share: the server's log setting and the run that is being logged.
class QuestLogger {
public:
    void describeQuest(std::string questId, bool isMultiplayer, std::vector<std::string> deck,
        std::vector<std::string> enemyMasterIds);

    const std::string& getTargetAppVer() const { return targetAppVer; }
    const std::string& getLogLevel() const { return logLevel; }
    const std::string& getLogVer() const { return context.logVer; }
    const std::string& getTargetOS() const { return context.targetOS; }
    const std::string& getTargetOSVer() const { return context.targetOSVer; }
    const std::string& getTargetName() const { return context.targetName; }
    const std::string& getAppVersion() const { return context.appVersion; }
    const std::string& getUserId() const { return context.userId; }
    const std::string& getQuestId() const { return context.questId; }
    const std::string& getPlayType() const { return context.playType; }
    bool getIsLightweightMode() const { return context.isLightweightMode; }
    const std::vector<std::string>& getDeck() const { return context.deck; }
    const std::vector<std::string>& getEnemy() const { return context.enemy; }

protected:
    // Refreshes the device's facts and, unless it is null, takes the "log_setting" object of an answer.
    void takeSetting(const JsonPtr& logSetting);

    std::string targetAppVer;
    std::string logLevel;
    LogContext context;
};

}
