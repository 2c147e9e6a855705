/*
 * Sorts frame times into seven classes of frame rate and notes when the run began and ended.
 * makeData() writes the counts as decimal strings, both for the upload and for the snapshot, and
 * loadFromSnapshot() turns them back into numbers under the same keys.
 */
#include "game/net/telemetry/LogQuestFPSRatio.h"

#include "game/base/LazyJSON.h"
#include "game/base/leadingNumber.h"
#include "game/net/telemetry/LoggerRequest.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

namespace {

constexpr float RATES_PER_CLASS = 10;
// The position of a key is its index in `frames`, so both need the same order and the same length.
constexpr const char* CLASS_KEYS[] = { "under_10fps", "under_20fps", "under_30fps", "under_40fps", "under_50fps",
    "under_60fps", "upper_60fps" };

// A value below 1 counts as unset; later calls keep the first time.
void stampOnce(int& time)
{
    if (time < 1)
        time = static_cast<int>(Time::now());
}

}

std::shared_ptr<LogQuestFPSRatio> LogQuestFPSRatio::create()
{
    auto logger = std::make_shared<LogQuestFPSRatio>();
    if (!logger->load().empty())
        logger->deleteData();
    return logger;
}

void LogQuestFPSRatio::logStart(float)
{
    stampOnce(startTime);
}

void LogQuestFPSRatio::logUpdate(float seconds)
{
    // Covers a run whose first call is an update, without logStart() before it.
    stampOnce(startTime);
    countUpdate(seconds);
}

void LogQuestFPSRatio::logEnd(float seconds)
{
    stampOnce(endTime);
    // A time of 0 would give an infinite rate and count as a frame of the fastest class.
    if (seconds != 0)
        countUpdate(seconds);
}

void LogQuestFPSRatio::countUpdate(float seconds)
{
    float rate = 1 / seconds;
    size_t rateClass = 0;
    // 0.04 s is a rate of 25, which passes 10 and 20 but not 30, so it lands in class 2,
    // "under_30fps". A rate of exactly 10 already belongs to "under_20fps". The first condition
    // stops at the last class, which takes everything from 60 up.
    while (rateClass + 1 < frames.size() && rate >= RATES_PER_CLASS * float(rateClass + 1))
        ++rateClass;
    ++frames[rateClass];
    ++totalFrame;
}

void LogQuestFPSRatio::getRequestParams(const std::shared_ptr<LoggerRequest>& request) const
{
    if (!request)
        return;
    context.addTo(*request, logType);
    request->addParam("data", makeData());
}

JsonPtr LogQuestFPSRatio::makeData() const
{
    JsonPtr data = json::object({
        { "start_time", std::to_string(startTime) },
        { "end_time", std::to_string(endTime) },
        { "total_frame", std::to_string(totalFrame) },
    });
    for (size_t index = 0; index < frames.size(); ++index)
        json::set(data, CLASS_KEYS[index], std::to_string(frames[index]));
    return data;
}

std::string LogQuestFPSRatio::toString()
{
    JsonPtr snapshot = context.toJson(logType);
    json::set(snapshot, "data", makeData());
    return json::dump(snapshot);
}

bool LogQuestFPSRatio::loadFromSnapshot()
{
    // Text that can't be parsed ends the method before any field has been changed.
    JsonPtr snapshot = json::parse(load());
    if (!snapshot)
        return false;

    logType = LazyJSON::getStringByPath(snapshot.get(), "log_type");
    context = LogContext::fromJson(snapshot.get());

    const json_t* data = LazyJSON::getObjectByPath(snapshot.get(), "data");
    auto number = [data](const char* key) { return leadingNumber(LazyJSON::getStringByPath(data, key)); };
    startTime = number("start_time");
    endTime = number("end_time");
    totalFrame = number("total_frame");
    for (size_t index = 0; index < frames.size(); ++index)
        frames[index] = number(CLASS_KEYS[index]);
    return true;
}

}
