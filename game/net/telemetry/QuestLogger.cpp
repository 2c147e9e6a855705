/*
 * Fills the log context that both loggers send: the quest's facts from the battle's side, the
 * versions and log level from the server's setting.
 */
#include "game/net/telemetry/QuestLogger.h"

#include "game/base/LazyJSON.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

void QuestLogger::describeQuest(
    std::string questId, bool isMultiplayer, std::vector<std::string> deck, std::vector<std::string> enemyMasterIds)
{
    context.questId = std::move(questId);
    context.playType = isMultiplayer ? "multi" : "single";
    // Read once per description, so a change of the setting during the battle doesn't show in the
    // log.
    context.isLightweightMode = UserSettings::isBattleLightweightMode();
    context.deck = std::move(deck);
    context.enemy = std::move(enemyMasterIds);
}

void QuestLogger::takeSetting(const JsonPtr& logSetting)
{
    context.refreshDevice();
    // Without a setting the earlier versions and level stay; the device's facts are renewed either
    // way.
    if (!logSetting)
        return;

    targetAppVer = LazyJSON::getStringByPath(logSetting.get(), "log_app_ver");
    logLevel = LazyJSON::getStringByPath(logSetting.get(), "log_level");
    context.logVer = LazyJSON::getStringByPath(logSetting.get(), "log_ver");
}

}
