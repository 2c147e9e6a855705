/*
 * Writes a change of state as two entries under one tag, the old state first, and pushes them
 * together.
 */
#include "game/screens/results/together/logResultStep.h"

#include "game/net/telemetry/battle/BikeLoggerManager.h"

namespace korvan {

void logResultStep(const std::string& from, const std::string& to)
{
    BikeLoggerManager* log = BikeLoggerManager::getInstance();
    log->appendTempBikeLogData(BikeLogTag::RESULT, from);
    log->appendTempBikeLogData(BikeLogTag::RESULT, to);
    log->pushTempBikeLogData(BikeLogTag::RESULT);
}

}
