/*
 * Ties the records pushed during one frame to that frame's count, the unit in which a log is
 * stored, read back and sorted.
 */
#pragma once

#include "game/net/telemetry/battle/BikeLogData.h"

#include <algorithm>
#include <vector>

namespace korvan {

// The records of one frame.
class BikeLogHeader {
public:
    using Records = std::vector<std::shared_ptr<BikeLogData>>;

    static std::shared_ptr<BikeLogHeader> create(long frameCount, Records records)
    {
        return std::make_shared<BikeLogHeader>(frameCount, std::move(records));
    }

    BikeLogHeader(long frameCount, Records records)
        : frameCount(frameCount)
        , dataList(std::move(records))
    {
    }

    long getFrameCount() const { return frameCount; }
    const Records& getDataList() const { return dataList; }
    // The running numbers rise with each push, so this restores the order of the pushes. It
    // changes the frame itself, for everyone who holds it.
    void sortByNumber() { std::ranges::sort(dataList, {}, &BikeLogData::getNum); }

private:
    long frameCount;
    Records dataList;
};

using BikeLogFrames = std::vector<std::shared_ptr<BikeLogHeader>>;

}
