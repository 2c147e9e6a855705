#pragma once

#include "engine/frame/Agenda.h"
#include "engine/input/Listener.h"
#include "game/net/telemetry/QuestLogger.h"
#include "game/net/telemetry/battle/BikeDamageCalculatorHistory.h"
#include "game/net/telemetry/battle/BikeLogRecords.h"

#include <functional>
#include <optional>

namespace korvan {

// Records what happens in a battle, frame by frame, and after the battle offers the player to upload the log. While it
// is not enabled, which is the rule, recording costs one test of a flag. For the engine thread, except setup().
class BikeLoggerManager : public QuestLogger, public BikeLogStore {
public:
    static BikeLoggerManager* getInstance();

    // Takes the "log_setting" object of an answer, from any thread. Only from then on does an enabled manager run.
    void setup(const JsonPtr& logSetting);

    // describeQuest() with the unit master ids of the current deck. Defined with the battle, whose record it reads.
    void setQuest(const std::shared_ptr<BikeQuest>& quest);

    bool isEnable() const { return debug || isRecordEnabled || isAutoSendEnabled; }
    bool getDebug() const { return debug; }
    void setDebug(bool isOn) { debug = isOn; }
    int getBikeLogNumber() const { return bikeLogNumber; }
    bool getIsSimulator() const { return isSimulator; }

    // The first record starts a log too.
    void startLogger();
    void restartLogger() { startLogger(); }

    // Ends the log. `onStopped` runs when the player has been asked and the upload, if any, is over.
    void stopLogger(std::function<void()> onStopped);

    // Uploads a stored log; `onEnded` receives true when that *failed*. Ignored while another upload runs.
    void sendLog(int logNumber, std::function<void(bool)> onEnded);

    // Uploads the latest log, if logs are sent without asking.
    void forceSendLog();

    void pushBikeLogData(BikeLogTag tag, const std::string& text);

    // A record of several values is collected as the tag's pending record and then pushed.
    void appendTempBikeLogData(BikeLogTag tag, const std::string& value);
    void replaceTempBikeLogData(BikeLogTag tag, const std::string& text);
    void pushTempBikeLogData(BikeLogTag tag);
    std::string getTempBikeLogData(BikeLogTag tag) const;

    // Records a frame that took a thirtieth of a second or more.
    void checkBikeSceneUpdateDeltaReferenceValue(float seconds);

    // The steps of one damage formula; endBDCH() returns them as the text of a record.
    void startBDCH(std::string name);
    void pushBDCH(std::string_view function, std::string_view target, Operator operation, ValueType valueType,
        std::string_view value, std::string_view step);
    std::string endBDCH() const;

    static std::string getTagName(BikeLogTag tag) { return std::string(BikeLogTagInfo::of(tag).name); }
    static std::string getTagFormat(BikeLogTag tag) { return std::string(BikeLogTagInfo::of(tag).format); }

private:
    enum class State {
        NONE,
        START,
        RUNNING,
        CHECK_LOG,
        SEND_LOG_START,
        SEND_LOG_SUCCESS,
        SEND_LOG_FAILURE,
        SEND_LOG_END,
        IDLE,
    };

    BikeLoggerManager();

    void update();
    void watchTouches();
    void checkLog();
    void askToSend(const char* messageKey);
    void startUpload();
    void retryOrGiveUp();
    void endUpload(bool hasFailed);
    void callStopCallback();
    void finishStop();
    void saveCurrentData();
    BikeLogHeader::Records::const_iterator findPending(BikeLogTag tag) const;

    static constexpr char KEY_LAST_SAVED_LOG[] = "bike_log_number";

    int bikeLogNumber;
    bool isSimulator;
    bool debug = false;
    bool isRecordEnabled = false; // these two are the server's to give, and no log setting does
    bool isAutoSendEnabled = false; // uploads without asking
    engine::Agenda agenda;
    State state = State::NONE;
    State nextState = State::NONE;

    BikeLogRecords records;
    BikeLogHeader::Records tempDataList; // pending records
    std::optional<BikeDamageCalculatorHistory> damageHistory;
    engine::Ref<engine::Listener> touchListener;

    std::function<void()> stopCallback;
    std::function<void(bool)> sendCallback;
    int sendLogNumber = 0;
    int sendRetryCount = 0; // counts through the life of the process
};

}
