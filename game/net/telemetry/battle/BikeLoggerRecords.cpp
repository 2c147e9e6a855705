// The records of a battle log: from a push, over the frame's group, into a stored partition.

#include "engine/settings/Settings.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"

#include <fmt/format.h>

namespace korvan {

namespace {

using enum BikeLogTag;

// Counts kept frames, those with records; empty ones don't bring a write nearer.
constexpr size_t FRAMES_PER_PARTITION = 200;
constexpr float SLOW_FRAME_SECONDS = 1.0f / 30;

// After a battle with one of these the player is asked for the log.
constexpr BikeLogTag ERROR_TAGS[] = { RELAY_CONNECTION_ERROR, RELAY_CLIENT_ERROR, RELAY_SERVER_ERROR };
// One slow frame is enough to make the tally positive, just like a relay warning.
constexpr BikeLogTag SERVICE_IMPROVEMENT_TAGS[] = { SLOW_FRAME, RELAY_WARNING };

}

void BikeLoggerManager::pushBikeLogData(BikeLogTag tag, const std::string& text)
{
    if (!isEnable())
        return;

    // Does nothing while a log runs; otherwise it opens one, so a record needs no explicit start
    // before it.
    startLogger();
    dataList.push_back(BikeLogData::create(++lastDataNum, tag, text));
    // Each tag stands in its list once, so count() adds 1 for a listed tag and 0 for others.
    errorLogCount += static_cast<int>(std::ranges::count(ERROR_TAGS, tag));
    serviceLogCount += static_cast<int>(std::ranges::count(SERVICE_IMPROVEMENT_TAGS, tag));
}

BikeLogHeader::Records::const_iterator BikeLoggerManager::findPending(BikeLogTag tag) const
{
    return std::ranges::find(tempDataList, tag, &BikeLogData::getTag);
}

void BikeLoggerManager::appendTempBikeLogData(BikeLogTag tag, const std::string& value)
{
    if (!isEnable())
        return;

    // The first value makes the pending record and later ones join it with commas: 12 and then 5
    // give "12,5". It is made with number 0, because the running number is given at the push.
    if (auto pending = findPending(tag); pending != tempDataList.end())
        (*pending)->addData(value);
    else
        tempDataList.push_back(BikeLogData::create(0, tag, value));
}

void BikeLoggerManager::replaceTempBikeLogData(BikeLogTag tag, const std::string& text)
{
    // With the old record gone, the append below makes a new one that holds just this text.
    if (auto pending = findPending(tag); isEnable() && pending != tempDataList.end())
        tempDataList.erase(pending);
    appendTempBikeLogData(tag, text);
}

void BikeLoggerManager::pushTempBikeLogData(BikeLogTag tag)
{
    auto pending = findPending(tag);
    if (!isEnable() || pending == tempDataList.end())
        return;

    std::string text = (*pending)->getData();
    tempDataList.erase(pending);
    // Makes a new record with the next running number, so numbers follow the order of pushes, not
    // the order in which collecting began.
    pushBikeLogData(tag, text);
}

std::string BikeLoggerManager::getTempBikeLogData(BikeLogTag tag) const
{
    auto pending = findPending(tag);
    // A missing record and one with empty text look the same to the caller.
    return isEnable() && pending != tempDataList.end() ? (*pending)->getData() : "";
}

void BikeLoggerManager::checkBikeSceneUpdateDeltaReferenceValue(float seconds)
{
    // The limit is about 0.033 seconds; a frame of 0.04 passes and is noted as a rate of about 25.
    if (!isEnable() || isSimulator || seconds < SLOW_FRAME_SECONDS)
        return;

    appendTempBikeLogData(SLOW_FRAME, fmt::format("{0}", 1.0 / seconds));
    pushTempBikeLogData(SLOW_FRAME);
}

void BikeLoggerManager::startBDCH(std::string name)
{
    damageHistory.emplace(std::move(name));
}

void BikeLoggerManager::pushBDCH(std::string_view function, std::string_view target, Operator operation,
    ValueType valueType, std::string_view value, std::string_view step)
{
    // Steps pushed before the first startBDCH() have no history to go to and are ignored.
    if (isEnable() && damageHistory)
        damageHistory->push(function, target, operation, valueType, value, step);
}

std::string BikeLoggerManager::endBDCH() const
{
    return isEnable() && damageHistory ? damageHistory->toString() : "";
}

void BikeLoggerManager::gameloop()
{
    // Counts every frame, with or without records, so the difference of two counts tells how many
    // frames lie between them.
    ++frameCount;
    // The exchange hands the records to the frame and leaves an empty list for the next one.
    if (!dataList.empty())
        headerList.push_back(BikeLogHeader::create(frameCount, std::exchange(dataList, {})));
    // The 200th kept frame triggers the write of partition 0, and the index then becomes 1. When
    // nothing was written the index stays, so the stored partitions have no gap.
    if (headerList.size() >= FRAMES_PER_PARTITION && savePartition())
        ++partitionIndex;
}

// False when no log is being recorded. Frames that come after a log's end belong to none, and are dropped as well.
bool BikeLoggerManager::savePartition()
{
    bool isRecording = isEnable() && logState.getState() == BikeLogState::RECORDING;
    if (isRecording) {
        // Writes before the lists are cleared below, as they hold the only copy of these frames.
        write(logState.getNumber(), partitionIndex, headerList);
        tempDataList.clear();
    }
    dataList.clear();
    headerList.clear();
    return isRecording;
}

void BikeLoggerManager::saveCurrentData()
{
    if (!savePartition())
        return;

    // Ends RECORDING, so another call returns above and leaves the settings alone.
    logState.saved();
    // Stored only after the log itself. The constructor reads it back, and the next log takes the
    // number after it.
    engine::Settings::getInstance()->setInt(KEY_LAST_SAVED_LOG, logState.getNumber());
}

}
