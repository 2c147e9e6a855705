#pragma once

#include "game/net/telemetry/battle/BikeLoggerManager.h"

// Records for the battle log. It is off as a rule, and then none of these makes its text.
namespace korvan::battleLog {

inline bool isOn()
{
    return BikeLoggerManager::getInstance()->isEnable();
}

// An action or a buff, as its JSON.
template <class Record>
void write(BikeLogTag tag, const Record& record)
{
    if (isOn())
        BikeLoggerManager::getInstance()->pushBikeLogData(tag, record.toString());
}

inline void write(BikeLogTag tag, int amount)
{
    if (isOn())
        BikeLoggerManager::getInstance()->pushBikeLogData(tag, std::to_string(amount));
}

// Removes the records for which `goes` holds, each with a line in the log. Returns how many went.
template <class Record, class Test>
size_t removeIf(std::vector<std::shared_ptr<Record>>& records, BikeLogTag tag, Test goes)
{
    return std::erase_if(records, [&](const std::shared_ptr<Record>& record) {
        const bool isGoing = goes(*record);
        if (isGoing)
            write(tag, *record);
        return isGoing;
    });
}

}
