/*
 * Takes a battle log from its first record to its upload as a state machine. Methods ask for a
 * step through nextState, and update(), which runs each frame once setup() has found the logger
 * enabled, takes it over and does that step's work. A stopped log goes to CHECK_LOG, which saves
 * it and decides about sending; an upload runs from SEND_LOG_START over its result to
 * SEND_LOG_END; then IDLE removes an old log and NONE ends the frame loop. Records arrive
 * meanwhile through pushBikeLogData(), directly or by way of the pending records.
 */
#include "game/net/telemetry/battle/BikeLoggerManager.h"

#include "engine/dispatch/Queue.h"
#include "engine/input/Input.h"
#include "engine/settings/Settings.h"
#include "game/Openers.h"
#include "game/base/StringResource.h"
#include "game/net/HttpClient.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/net/telemetry/LoggerRequest.h"

#include <fmt/format.h>

namespace korvan {

namespace {
constexpr int KEPT_LOGS = 10;
constexpr int MOST_RETRIES = 2;
constexpr float SLOW_FRAME_SECONDS = 1.0f / 30;
constexpr std::string_view UPDATE = "update";
constexpr std::string_view GAMELOOP = "gameloop";
}

BikeLoggerManager* BikeLoggerManager::getInstance()
{
    // Allocated once and not deleted, so the callbacks that capture `this` stay valid.
    static auto* instance = new BikeLoggerManager;
    return instance;
}

BikeLoggerManager::BikeLoggerManager()
    : bikeLogNumber(engine::Settings::getInstance()->getInt(KEY_LAST_SAVED_LOG))
    , isSimulator(HttpHeaderUtil::getDeviceName() == "simulator")
{
}

void BikeLoggerManager::setup(const JsonPtr& logSetting)
{
    // The state and flags have no lock, so the whole change is moved to the engine's queue.
    engine::mainQueue().async([this, logSetting] {
        takeSetting(logSetting);
        if (logSetting)
            isRecordEnabled = isAutoSendEnabled = false;

        if (isEnable())
            agenda.everyFrame(UPDATE, [this](float) { update(); });
        else
            agenda.cancel(UPDATE);
    });
}

void BikeLoggerManager::startLogger()
{
    if (!isEnable())
        return;
    if (state == State::IDLE)
        nextState = State::RUNNING;
    if (state != State::NONE)
        return;

    // Must come before the number is raised: it closes a log that is still recording under its own
    // number, and otherwise clears frames left over since the last one.
    saveCurrentData();
    // After a saved log 7 this one is 8. The settings learn of 8 only when it is saved.
    records.start(++bikeLogNumber);
    agenda.everyFrame(GAMELOOP, [this](float) { records.endFrame(); });
    watchTouches();
    // Set directly instead of waiting for update(), so that further records in the same frame
    // don't start another log.
    state = State::START;
    nextState = State::RUNNING;
}

void BikeLoggerManager::watchTouches()
{
    // The claim brings the moves and the end; it doesn't swallow, so the game sees the touch as ever.
    touchListener = engine::Input::getInstance().addWatcher({
        .onBegan =
            [this](const engine::Touch&) {
                pushBikeLogData(BikeLogTag::TOUCH_BEGAN, "");
                return true;
            },
        .onMoved = [this](const engine::Touch&) { pushBikeLogData(BikeLogTag::TOUCH_MOVED, ""); },
        .onEnded = [this](const engine::Touch&) { pushBikeLogData(BikeLogTag::TOUCH_ENDED, ""); },
    });
}

void BikeLoggerManager::stopLogger(std::function<void()> onStopped)
{
    stopCallback = std::move(onStopped);
    // Only a running log goes through the check and the question; in other states the callback
    // runs at once.
    if (isEnable() && state == State::RUNNING) {
        // Taken out of the field before the removal, so a later stop finds no listener to remove
        // again.
        if (touchListener)
            std::exchange(touchListener, nullptr)->remove();
        nextState = State::CHECK_LOG;
        return;
    }

    if (state == State::IDLE)
        nextState = State::NONE;
    callStopCallback();
}

void BikeLoggerManager::callStopCallback()
{
    // Emptied before the call, so the callback runs only once, even if it stops the logger again.
    if (auto callback = std::exchange(stopCallback, nullptr))
        callback();
}

void BikeLoggerManager::finishStop()
{
    nextState = State::IDLE;
    callStopCallback();
}

void BikeLoggerManager::update()
{
    if (state == nextState)
        return;

    // Taken over before the work, because the work may set nextState again. That step then waits
    // for the next frame.
    state = nextState;
    switch (state) {
    case State::NONE: return agenda.cancel(GAMELOOP);
    case State::START:
    case State::RUNNING: return;
    case State::CHECK_LOG: return checkLog();
    case State::SEND_LOG_START: return startUpload();
    case State::SEND_LOG_SUCCESS: return endUpload(false);
    case State::SEND_LOG_FAILURE: return retryOrGiveUp();
    // The callback also marks an upload as running, and sendLog() refuses while it is set.
    // Clearing it here admits the next upload.
    case State::SEND_LOG_END: sendCallback = nullptr; return finishStop();
    // With 25 as the latest number, log 15 goes and 16 to 25 stay. Below ten the result isn't
    // positive, and no log has such a number.
    case State::IDLE: nextState = State::NONE; return remove(bikeLogNumber - KEPT_LOGS);
    }
}

void BikeLoggerManager::checkLog()
{
    // The upload reads the log from the store, so its last frames have to be there before anything
    // is sent.
    saveCurrentData();
    if (isAutoSendEnabled) {
        forceSendLog();
        // Nobody is asked here, so the stop counts as over while the upload still runs.
        callStopCallback();
    } else if (records.hasErrors()) {
        askToSend("common_quest_operation_error");
    } else if (records.hasServiceNotes() || debug) {
        askToSend("common_quest_operation_message");
    } else {
        finishStop();
    }
}

void BikeLoggerManager::askToSend(const char* messageKey)
{
    // Until the answer, state and nextState are both CHECK_LOG and update() rests. A yes reaches
    // finishStop() later, through SEND_LOG_END, and the dialog is dismissed when the upload ends.
    auto onAnswer = [this, number = bikeLogNumber](bool isYes, std::function<void()> dismiss) {
        if (isYes)
            return sendLog(number, [dismiss](bool) { dismiss(); });
        if (dismiss)
            dismiss();
        finishStop();
    };
    openers::askToSendBattleLog(tableText("common_quest_operation_title"), tableText(messageKey), onAnswer);
}

void BikeLoggerManager::sendLog(int logNumber, std::function<void(bool)> onEnded)
{
    if (sendCallback)
        return;

    // Closes a log that is still recording, since only stored frames are uploaded.
    saveCurrentData();
    sendLogNumber = logNumber;
    sendCallback = std::move(onEnded);
    nextState = State::SEND_LOG_START;
}

void BikeLoggerManager::forceSendLog()
{
    // The lambda does nothing but must be there: an empty function would not mark the upload as
    // running.
    if (isAutoSendEnabled)
        sendLog(bikeLogNumber, [](bool) {});
}

void BikeLoggerManager::startUpload()
{
    BikeLogFrames frames = getDataByNumber(sendLogNumber);
    // A log with nothing stored ends as failed without a retry, as another try would find the
    // same.
    if (frames.empty())
        return endUpload(true);

    auto request = std::make_shared<LoggerRequest>();
    context.addTo(*request, "quest_operation");
    request->addParam("data", toString(frames));

    // The answers only request a state; the callbacks and retries follow from update().
    auto onSuccess = [this](auto) { nextState = State::SEND_LOG_SUCCESS; };
    auto onFailure = [this](auto) { nextState = State::SEND_LOG_FAILURE; };
    if (isAutoSendEnabled)
        HttpClient::getInstance()->sendRequestAsync(request, onSuccess, onFailure);
    else
        openers::sendBehindLoadingLayer(request, onSuccess, onFailure);
}

void BikeLoggerManager::retryOrGiveUp()
{
    // Compares first, then counts: from 0, the first and second failures lead to another try, and
    // the third gives up.
    if (sendRetryCount++ < MOST_RETRIES)
        nextState = State::SEND_LOG_START;
    else
        endUpload(true);
}

void BikeLoggerManager::endUpload(bool hasFailed)
{
    nextState = State::SEND_LOG_END;
    // The callback stays set during its own call, so a sendLog() made from inside it is ignored.
    if (sendCallback)
        sendCallback(hasFailed);
}

void BikeLoggerManager::saveCurrentData()
{
    // finish() is true once per log, so the repeated calls from the check and from sendLog() store
    // the number a single time.
    if (!isEnable() || !records.finish())
        return;

    tempDataList.clear();
    engine::Settings::getInstance()->setInt(KEY_LAST_SAVED_LOG, bikeLogNumber);
}

void BikeLoggerManager::pushBikeLogData(BikeLogTag tag, const std::string& text)
{
    if (!isEnable())
        return;

    // Has to come before the push: starting a log clears the records gathered so far, and would
    // take this one with them.
    startLogger();
    records.push(tag, text);
}

BikeLogHeader::Records::const_iterator BikeLoggerManager::findPending(BikeLogTag tag) const
{
    // A tag has at most one pending record, because appending extends the one that exists. The
    // first match is therefore the only one.
    return std::ranges::find(tempDataList, tag, &BikeLogData::getTag);
}

void BikeLoggerManager::appendTempBikeLogData(BikeLogTag tag, const std::string& value)
{
    if (!isEnable())
        return;

    if (auto pending = findPending(tag); pending != tempDataList.end())
        (*pending)->addData(value);
    else
        tempDataList.push_back(BikeLogData::create(0, tag, value));
}

void BikeLoggerManager::replaceTempBikeLogData(BikeLogTag tag, const std::string& text)
{
    if (auto pending = findPending(tag); isEnable() && pending != tempDataList.end())
        tempDataList.erase(pending);
    appendTempBikeLogData(tag, text);
}

void BikeLoggerManager::pushTempBikeLogData(BikeLogTag tag)
{
    auto pending = findPending(tag);
    if (!isEnable() || pending == tempDataList.end())
        return;

    // Copied first, since erasing may free the record that holds the text.
    std::string text = (*pending)->getData();
    tempDataList.erase(pending);
    pushBikeLogData(tag, text);
}

std::string BikeLoggerManager::getTempBikeLogData(BikeLogTag tag) const
{
    auto pending = findPending(tag);
    return isEnable() && pending != tempDataList.end() ? (*pending)->getData() : "";
}

void BikeLoggerManager::checkBikeSceneUpdateDeltaReferenceValue(float seconds)
{
    if (!isEnable() || isSimulator || seconds < SLOW_FRAME_SECONDS)
        return;

    // Notes the rate rather than the time: a frame of 0.05 seconds gives about 20. The test above
    // also keeps zero out of the division.
    appendTempBikeLogData(BikeLogTag::SLOW_FRAME, fmt::format("{0}", 1.0 / seconds));
    pushTempBikeLogData(BikeLogTag::SLOW_FRAME);
}

void BikeLoggerManager::startBDCH(std::string name)
{
    // Replaces the previous history, so the steps of two attacks don't mix.
    damageHistory.emplace(std::move(name));
}

void BikeLoggerManager::pushBDCH(std::string_view function, std::string_view target, Operator operation,
    ValueType valueType, std::string_view value, std::string_view step)
{
    if (isEnable() && damageHistory)
        damageHistory->push(function, target, operation, valueType, value, step);
}

std::string BikeLoggerManager::endBDCH() const
{
    // The history stays after this, and can be read again until the next startBDCH().
    return isEnable() && damageHistory ? damageHistory->toString() : "";
}

}
