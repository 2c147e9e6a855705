#pragma once

#include "game/net/telemetry/battle/BikeLoggerManager.h"

namespace korvan {

// One record of the battle log.
inline void roomLog(BikeLogTag tag, const std::string& text = "")
{
    BikeLoggerManager::getInstance()->pushBikeLogData(tag, text);
}

}
