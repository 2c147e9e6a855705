/*
 * Gathers records into frames and frames into stored partitions. A push adds to the current frame,
 * endFrame() closes that frame under its count, and finish() writes what is left. Only a log
 * opened by start() is written: without one, a save just clears what has gathered.
 */
#include "game/net/telemetry/battle/BikeLogRecords.h"

#include <utility>

namespace korvan {

namespace {

using enum BikeLogTag;

constexpr size_t FRAMES_PER_PARTITION = 200;

constexpr BikeLogTag ERROR_TAGS[] = { RELAY_CONNECTION_ERROR, RELAY_CLIENT_ERROR, RELAY_SERVER_ERROR };
constexpr BikeLogTag SERVICE_IMPROVEMENT_TAGS[] = { SLOW_FRAME, RELAY_WARNING };

}

void BikeLogRecords::start(int logNumber)
{
    BikeLogStore::remove(logNumber); // a log that a crash cut short had the same number
    log = BikeLogState(logNumber);
    log.recording();
    partition = errorCount = serviceNoteCount = 0;
}

void BikeLogRecords::push(BikeLogTag tag, const std::string& text)
{
    frameRecords.push_back(BikeLogData::create(++recordCount, tag, text));
    errorCount += static_cast<int>(std::ranges::count(ERROR_TAGS, tag));
    serviceNoteCount += static_cast<int>(std::ranges::count(SERVICE_IMPROVEMENT_TAGS, tag));
}

void BikeLogRecords::endFrame()
{
    ++frameCount;
    // A frame without records is counted but not kept, so the counts in a log may jump, say from 5
    // to 9.
    if (!frameRecords.empty())
        frames.push_back(BikeLogHeader::create(frameCount, std::exchange(frameRecords, {})));
    // The index moves on only after a write. With 450 kept frames, partitions 0 and 1 take 200
    // each, and finish() writes the last 50 as partition 2.
    if (frames.size() >= FRAMES_PER_PARTITION && savePartition())
        ++partition;
}

bool BikeLogRecords::finish()
{
    if (!savePartition())
        return false;
    // Leaves the RECORDING state, so a second finish() writes nothing and returns false.
    log.saved();
    return true;
}

// Frames that come after a log's end belong to none, and are dropped.
bool BikeLogRecords::savePartition()
{
    const bool isRecording = log.getState() == BikeLogState::RECORDING;
    if (isRecording)
        BikeLogStore::write(log.getNumber(), partition, frames);
    frameRecords.clear();
    frames.clear();
    return isRecording;
}

}
