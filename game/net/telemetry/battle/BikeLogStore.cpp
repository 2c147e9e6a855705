/*
 * Turns frames into JSON text and back, and keeps them in the app data with one row per partition.
 * Reading and removing both walk up from partition 0 and stop at the first that can't be read, so
 * a log's partitions must be written from 0 without a gap. The number of partitions is stored
 * nowhere.
 */
#include "game/net/telemetry/battle/BikeLogStore.h"

#include "game/base/Json.h"
#include "game/base/LazyJSON.h"
#include "game/userdata/appdata/AppDataDAO.h"

#include <fmt/format.h>

namespace korvan {

namespace {

// Null where the log ends.
JsonPtr readPartition(int logNumber, int partition)
{
    return json::parse(AppDataDAO().findByIdentifier(BikeLogStore::getIdentifier(logNumber, partition)));
}

JsonPtr toJson(const BikeLogHeader& frame)
{
    JsonPtr records = json::array();
    for (const auto& record : frame.getDataList()) {
        int tag = static_cast<int>(record->getTag());
        json::append(records, json::object({ { "n", record->getNum() }, { "t", tag }, { "d", record->getData() } }));
    }
    return json::object({ { "f", frame.getFrameCount() }, { "d", records } });
}

// Reads the keys that toJson() writes, so the two must change together. A stored number that is no
// tag becomes an empty UNDEFINED record in create().
std::shared_ptr<BikeLogHeader> toFrame(const json_t* stored)
{
    BikeLogHeader::Records records;
    for (const json_t* record : json::items(LazyJSON::getArrayByPath(stored, "d"))) {
        int number = LazyJSON::getIntegerByPath(record, "n");
        auto tag = static_cast<BikeLogTag>(LazyJSON::getIntegerByPath(record, "t"));
        records.push_back(BikeLogData::create(number, tag, LazyJSON::getStringByPath(record, "d")));
    }
    return BikeLogHeader::create(LazyJSON::getIntegerByPath(stored, "f"), std::move(records));
}

}

std::string BikeLogStore::getIdentifier(int logNumber, int partition)
{
    // The underscore keeps the numbers apart: log 1, partition 21 is BLM1_21, while log 12,
    // partition 1 is BLM12_1.
    return fmt::format("BLM{0}_{1}", logNumber, partition);
}

std::string BikeLogStore::toString(const BikeLogFrames& frames)
{
    JsonPtr list = json::array();
    for (const auto& frame : frames)
        json::append(list, toJson(*frame));
    return json::dump(json::object({ { "d", list } }));
}

void BikeLogStore::write(int logNumber, int partition, const BikeLogFrames& frames)
{
    AppDataDAO().insertOrUpdate(getIdentifier(logNumber, partition), toString(frames));
}

BikeLogFrames BikeLogStore::getDataByNumber(int logNumber)
{
    BikeLogFrames frames;
    // `stored` lives through the pass, because the frame pointers in the inner loop point into it.
    // A log without partition 0 gives an empty list.
    for (int partition = 0; JsonPtr stored = readPartition(logNumber, partition); ++partition) {
        for (const json_t* frame : json::items(LazyJSON::getArrayByPath(stored.get(), "d")))
            frames.push_back(toFrame(frame));
    }
    return frames;
}

void BikeLogStore::remove(int logNumber)
{
    // Each row is read before it is deleted, as that is how the end of the log is found. For a
    // number that was never stored, the loop ends at once.
    for (int partition = 0; readPartition(logNumber, partition); ++partition)
        AppDataDAO().deleteByIdentifier(getIdentifier(logNumber, partition));
}

void BikeLogStore::sortDataList(BikeLogFrames& frames)
{
    std::ranges::sort(frames, {}, &BikeLogHeader::getFrameCount);
    // Frames are shared pointers, so their records are reordered for other holders too, not just
    // in this list.
    for (const auto& frame : frames)
        frame->sortByNumber();
}

}
