#pragma once

#include "game/net/telemetry/LogContext.h"
#include "game/userdata/appdata/AppDataSnapshot.h"

#include <array>

namespace korvan {

// Counts the frames of one run by frame rate, in steps of ten frames a second.
class LogQuestFPSRatio : public AppDataSnapshot {
public:
    // Deletes a snapshot that an earlier logger has left.
    static std::shared_ptr<LogQuestFPSRatio> create();

    std::string getIdentifier() override { return "quest_fps_ratio"; }
    std::string toString() override;

    // False when there is no snapshot, or none that can be read.
    bool loadFromSnapshot();

    // Each takes a frame's time in seconds. logEnd(0) only notes the end.
    void logStart(float seconds);
    void logUpdate(float seconds);
    void logEnd(float seconds);
    void countUpdate(float seconds);

    void getRequestParams(const std::shared_ptr<LoggerRequest>& request) const;
    std::string getDataString() const { return json::dump(makeData()); }

    int getStartTime() const { return startTime; }
    int getEndTime() const { return endTime; }
    int getTotalFrame() const { return totalFrame; }
    int getUnder10Frame() const { return frames[0]; }
    int getUnder20Frame() const { return frames[1]; }
    int getUnder30Frame() const { return frames[2]; }
    int getUnder40Frame() const { return frames[3]; }
    int getUnder50Frame() const { return frames[4]; }
    int getUnder60Frame() const { return frames[5]; }
    int getUpper60Frame() const { return frames[6]; }

    std::string logType;
    LogContext context;

private:
    JsonPtr makeData() const;

    int startTime = 0;
    int endTime = 0;
    int totalFrame = 0;
    std::array<int, 7> frames = {};
};

}
