#pragma once

#include "game/net/telemetry/battle/BikeLoggerManager.h"

#include <fmt/format.h>

namespace korvan {

// One record of the battle log. Its values aren't even formatted while no log is kept.
template <class... Values>
void logRide(BikeLogTag tag, const Values&... values)
{
    auto* log = BikeLoggerManager::getInstance();
    if (!log->isEnable())
        return;
    (log->appendTempBikeLogData(tag, fmt::format("{0}", values)), ...);
    log->pushTempBikeLogData(tag);
}

}
