#pragma once

#include "engine/frame/Agenda.h"
#include "game/net/telemetry/QuestLogger.h"

#include <deque>
#include <functional>

namespace korvan {

class LogQuestFPSRatio;

// Measures the frame rate of quests and uploads it, when the server's log level asks for that. For the engine thread,
// except setup().
class LoggerManager : public QuestLogger {
public:
    // Only QUEST_FPS_RATIO has a logger; a job of another tag fails without a request.
    enum LoggerTag { NOP, QUEST_FPS_RATIO, QUEST_LOW_FPS_PROCCESS, QUEST_STATE_SNAPSHOT, QUEST_OPERATION };

    static LoggerManager* getInstance();

    // Takes the "log_setting" object of an answer, from any thread; it is in force after the main queue's next turn.
    void setup(const JsonPtr& logSetting);

    // describeQuest() with the owned-unit ids of the current deck. Defined with the battle, whose record it reads.
    void setQuest(const std::shared_ptr<BikeQuest>& quest);

    bool checkLogLevel(LoggerTag) const { return logLevelNumber == 1 || logLevelNumber == 3; }

    void loggerStart(LoggerTag tag, float seconds);
    void loggerUpdate(LoggerTag tag, float seconds);
    void loggerEnd(LoggerTag tag, float seconds);

    // Queues an upload, which is tried up to four times. `onSent` may be empty; it learns whether the tag's next
    // finished upload arrived.
    void sendLog(LoggerTag tag, std::function<void(bool)> onSent);

    // Uploads an empty frame-rate log with `text` as its version. Despite the name it shows nothing.
    void showCommonDialog(const std::string& text, std::function<void()> done);
    bool getShowingOtherCommonDialog() const { return otherLogger != nullptr; }

    const std::shared_ptr<LogQuestFPSRatio>& getQuestFpsRatio() const { return questFpsRatio; }

private:
    enum class State { NONE, IDLE, SEND_LOG_START, SEND_LOG_SUCCESS, SEND_LOG_FAILURE, SEND_LOG_END, END };

    // One step of the uploads; runs every frame while there are any.
    void update();

    LogQuestFPSRatio* prepareLogger(LoggerTag tag);
    void takeNextJob();
    void startUpload();
    void retryOrGiveUp();
    void finishJob(bool hasArrived);
    void reset();

    engine::Agenda agenda;
    int logLevelNumber = 0;
    std::shared_ptr<LogQuestFPSRatio> questFpsRatio;
    std::shared_ptr<LogQuestFPSRatio> otherLogger;
    State state = State::NONE;
    State nextState = State::NONE;
    std::deque<LoggerTag> jobs;
    std::vector<std::pair<LoggerTag, std::function<void(bool)>>> callbacks;
    LoggerTag currentTag = NOP;
    int retryCount = 0;
};

}
