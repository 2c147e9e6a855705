/*
 * Feeds the frame-rate logger during a quest and uploads its result through a small state machine.
 * sendLog() queues a tag and starts update() on every frame. Each step only sets `nextState`, and
 * the next update() takes it over and acts on it, so a job moves from IDLE through the upload to
 * SEND_LOG_END and back. Once the queue is empty, END leads to reset(), which stops the frame
 * calls.
 */
#include "game/net/telemetry/LoggerManager.h"

#include "engine/dispatch/Queue.h"
#include "game/base/leadingNumber.h"
#include "game/net/HttpClient.h"
#include "game/net/telemetry/LogQuestFPSRatio.h"
#include "game/net/telemetry/LoggerRequest.h"

namespace korvan {

namespace {
// Comes on top of the first attempt, which makes four in all.
constexpr int MOST_RETRIES = 3;
}

LoggerManager* LoggerManager::getInstance()
{
    static auto* instance = new LoggerManager;
    return instance;
}

void LoggerManager::setup(const JsonPtr& logSetting)
{
    // The lambda holds its own reference to the setting, which therefore lives until the main
    // queue gets to it.
    engine::mainQueue().async([this, logSetting] {
        takeSetting(logSetting);
        logLevelNumber = leadingNumber(logLevel);
    });
}

// Null while nothing is logged under the tag.
LogQuestFPSRatio* LoggerManager::prepareLogger(LoggerTag tag)
{
    if (tag != QUEST_FPS_RATIO || !checkLogLevel(tag))
        return nullptr;

    if (!questFpsRatio) {
        questFpsRatio = LogQuestFPSRatio::create();
        questFpsRatio->logType = questFpsRatio->getIdentifier();
    }
    // Copied on each call, so the logger carries the latest quest and player even if they were set
    // after it was created.
    questFpsRatio->context = context;
    return questFpsRatio.get();
}

void LoggerManager::loggerStart(LoggerTag tag, float seconds)
{
    if (auto* logger = prepareLogger(tag))
        logger->logStart(seconds);
}

void LoggerManager::loggerUpdate(LoggerTag tag, float seconds)
{
    if (auto* logger = prepareLogger(tag))
        logger->logUpdate(seconds);
}

void LoggerManager::loggerEnd(LoggerTag tag, float seconds)
{
    if (auto* logger = prepareLogger(tag))
        logger->logEnd(seconds);
}

void LoggerManager::sendLog(LoggerTag tag, std::function<void(bool)> onSent)
{
    // NOP queues nothing but still starts an idle machine, which runs through IDLE and END to
    // reset() and so drops the frame-rate logger.
    if (tag != NOP) {
        jobs.push_back(tag);
        callbacks.emplace_back(tag, std::move(onSent));
    }
    // A machine that is already running finds the new job by itself, in IDLE or in END.
    if (nextState == State::NONE) {
        nextState = State::IDLE;
        agenda.everyFrame("update", [this](float) { update(); });
    }
}

void LoggerManager::showCommonDialog(const std::string& text, std::function<void()> done)
{
    // While one such upload is pending, a further call is dropped and its `done` isn't called.
    if (otherLogger)
        return;

    context.refreshDevice();
    otherLogger = LogQuestFPSRatio::create();
    otherLogger->logType = otherLogger->getIdentifier();
    otherLogger->context = context;
    otherLogger->context.logVer = text;
    otherLogger->context.playType = "";
    otherLogger->context.isLightweightMode = false;
    // Runs on success and on failure alike, so `done` doesn't tell whether the text arrived.
    sendLog(QUEST_FPS_RATIO, [this, done](bool) {
        otherLogger = nullptr;
        if (done)
            done();
    });
}

void LoggerManager::update()
{
    // Nothing has changed, which is also how the machine waits for the answer to an upload.
    if (state == nextState)
        return;

    state = nextState;
    switch (state) {
    case State::NONE: break;
    case State::IDLE: return takeNextJob();
    case State::SEND_LOG_START: return startUpload();
    case State::SEND_LOG_SUCCESS: return finishJob(true);
    case State::SEND_LOG_FAILURE: return retryOrGiveUp();
    case State::SEND_LOG_END: nextState = State::IDLE; break;
    // A job may have been queued since IDLE found none, so the queue is checked again before the
    // reset.
    case State::END: return jobs.empty() ? reset() : takeNextJob();
    }
}

void LoggerManager::takeNextJob()
{
    if (jobs.empty()) {
        nextState = State::END;
        return;
    }

    currentTag = jobs.front();
    jobs.pop_front();
    retryCount = 0;
    nextState = State::SEND_LOG_START;
}

void LoggerManager::startUpload()
{
    const auto& logger = questFpsRatio ? questFpsRatio : otherLogger;
    if (currentTag != QUEST_FPS_RATIO || !logger)
        return finishJob(false);

    auto request = std::make_shared<LoggerRequest>();
    logger->getRequestParams(request);
    HttpClient::getInstance()->sendRequestAsync(
        request, [this](auto) { nextState = State::SEND_LOG_SUCCESS; },
        [this](auto) { nextState = State::SEND_LOG_FAILURE; }, engine::globalQueue());
}

void LoggerManager::retryOrGiveUp()
{
    // The count is 0, 1 and 2 at the first three failures, which each start another attempt; the
    // fourth finds 3 and gives up.
    if (retryCount++ < MOST_RETRIES)
        nextState = State::SEND_LOG_START;
    else
        finishJob(false);
}

void LoggerManager::finishJob(bool hasArrived)
{
    nextState = State::SEND_LOG_END;
    // The list is emptied before the loop, so a callback that calls sendLog() adds to the new list
    // without disturbing this one. Every callback of the finished tag runs now: with two jobs of
    // one tag queued, the first to finish answers both.
    for (auto& [tag, callback] : std::exchange(callbacks, {})) {
        if (tag != currentTag)
            callbacks.emplace_back(tag, std::move(callback));
        else if (callback)
            callback(hasArrived);
    }
}

void LoggerManager::reset()
{
    // Both must return to NONE, or the next sendLog() wouldn't start the machine again.
    state = nextState = State::NONE;
    questFpsRatio = nullptr;
    agenda.cancelAll();
}

}
