#pragma once

#include "game/net/telemetry/battle/BikeLogHeader.h"

namespace korvan {

// Battle logs in the app data: each is a row of numbered partitions, which ends at the first one that is missing.
class BikeLogStore {
public:
    static std::string getIdentifier(int logNumber, int partition);

    // The text in which frames are stored and uploaded.
    static std::string toString(const BikeLogFrames& frames);

    static void write(int logNumber, int partition, const BikeLogFrames& frames);
    static BikeLogFrames getDataByNumber(int logNumber);
    static void remove(int logNumber);

    // By frame, and within a frame by record number.
    static void sortDataList(BikeLogFrames& frames);
};

}
