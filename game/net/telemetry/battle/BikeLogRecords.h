#pragma once

#include "game/net/telemetry/battle/BikeLogState.h"
#include "game/net/telemetry/battle/BikeLogStore.h"

namespace korvan {

// The records of the battle log that is being written. They gather by frame, and 200 frames at a time are stored.
class BikeLogRecords {
public:
    void start(int logNumber);
    void push(BikeLogTag tag, const std::string& text);
    void endFrame();

    // Stores the rest, and ends the log. False when none was being written.
    bool finish();

    // After a battle with either, the player is asked for the log.
    bool hasErrors() const { return errorCount > 0; }
    bool hasServiceNotes() const { return serviceNoteCount > 0; }

private:
    bool savePartition();

    BikeLogState log;
    BikeLogFrames frames; // of the partition being filled
    BikeLogHeader::Records frameRecords;
    int frameCount = 0; // this and the next count through the life of the process
    int recordCount = 0;
    int partition = 0;
    int errorCount = 0;
    int serviceNoteCount = 0;
};

}
