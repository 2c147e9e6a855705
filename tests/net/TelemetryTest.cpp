/*
 * Drives the two telemetry loggers frame by frame on a Stage and looks at what reaches the local
 * server. The log level arrives inside an ordinary answer and decides whether frame rates are
 * uploaded. FrameRateLog collects the result of each upload, while BattleLog replaces the dialogs
 * with callbacks, records frames, stops the logger and reads the stored log back. Uploads finish
 * asynchronously, so the tests step the stage until a callback has come before they check
 * anything.
 */
#include "engine/settings/Settings.h"
#include "game/Openers.h"
#include "game/base/LazyJSON.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/net/telemetry/LogQuestFPSRatio.h"
#include "game/net/telemetry/LoggerManager.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/userdata/UserData.h"
#include "tests/net/Online.h"
#include "tests/support/HeldAnswer.h"
#include "tests/support/Stage.h"

using namespace korvan;
using namespace support;
using namespace testing;

namespace {

constexpr const char* LOG_HOST = "web/performance_logger";
constexpr auto FPS = LoggerManager::QUEST_FPS_RATIO;

class Telemetry : public Online {
protected:
    void receiveLogLevel(const std::string& level)
    {
        // The setting travels with the answer to any simple call; the step afterwards gives the
        // stage a frame before the test goes on.
        server.script("time", fault::answer(R"({"log_setting": {"log_ver": "v2", "log_level": ")" + level + "\"}}"));
        call("time");
        stage.step();
    }

    Stage stage;
};

class FrameRateLog : public Telemetry {
protected:
    void upload()
    {
        // Each callback adds an entry, so the vector shows a missing or repeated report as well as
        // a failed one.
        logger->sendLog(FPS, [this](bool hasArrived) { results.push_back(hasArrived); });
    }

    bool waitForResults(size_t count)
    {
        return stage.waitUntil([&] { return results.size() >= count; });
    }

    LoggerManager* logger = LoggerManager::getInstance();
    std::vector<bool> results;
};

class BattleLog : public Telemetry {
protected:
    BattleLog()
    {
        // Starting from 10 makes the next log number 11, which is why the tests read recordsOf(11)
        // and the BLM11 keys.
        engine::Settings::getInstance()->setInt("bike_log_number", 10);
        logger = BikeLoggerManager::getInstance();
        logger->setDebug(true);
        receiveLogLevel("0");
        // Answers at once with the value that agrees has at that moment, so a test can set it
        // after the fixture is built. The second callback counts how often the dialog is
        // dismissed.
        openers::askToSendBattleLog = [this](auto, auto, auto onAnswer) { onAnswer(agrees, [this] { ++dismissals; }); };
        // Sends directly, without a loading layer, but keeps both callbacks so that the logger
        // learns how the upload went.
        openers::sendBehindLoadingLayer = [](auto request, auto onSuccess, auto onFailure) {
            HttpClient::getInstance()->sendRequestAsync(request, onSuccess, onFailure);
        };
    }

    void recordFrames(int count)
    {
        // Each frame gets one record holding its own number, so a lost or misplaced frame can be
        // told from the text.
        for (int frame = 0; frame < count; ++frame) {
            logger->pushBikeLogData(BikeLogTag::ITEM_TAKEN, std::to_string(frame));
            stage.step();
        }
    }

    void stop()
    {
        stage.step(2);
        bool hasStopped = false;
        logger->stopLogger([&] { hasStopped = true; });
        ASSERT_TRUE(stage.waitUntil([&] { return hasStopped; }));
        stage.step(3);
    }

    // "tag:text" of each stored record.
    static std::vector<std::string> recordsOf(int logNumber)
    {
        std::vector<std::string> records;
        for (const auto& frame : BikeLogStore::getDataByNumber(logNumber)) {
            for (const auto& record : frame->getDataList())
                records.push_back(std::to_string(static_cast<int>(record->getTag())) + ":" + record->getData());
        }
        return records;
    }

    BikeLoggerManager* logger = nullptr;
    bool agrees = false;
    int dismissals = 0;
};

}

TEST_F(FrameRateLog, CountsFramesByRateAndUploadsThemWithTheRun)
{
    receiveLogLevel("3");
    logger->describeQuest("10101", true, { "1", "2" }, { "900" });
    // 0.5 s is 2 frames a second and counts under 10; 0.1 s is 10 and counts under 20; the two of
    // 1/60 s count under 60. 0.01 s and 0 s go to the top group, so a frame without duration is
    // still counted and the total is 6.
    for (float seconds : { 0.5f, 0.1f, 1.0f / 60, 1.0f / 60, 0.01f, 0.0f })
        logger->loggerUpdate(FPS, seconds);
    logger->loggerEnd(FPS, 0);
    upload();
    ASSERT_TRUE(waitForResults(1));
    EXPECT_THAT(results, ElementsAre(true));

    JsonPtr log = server.arrivals(LOG_HOST).at(0).params();
    const std::pair<const char*, const char*> expected[] = {
        { "log_type", R"("quest_fps_ratio")" },
        { "log_ver", R"("v2")" },
        { "user_id", R"("100020")" },
        { "play_type", R"("multi")" },
        { "is_lightweight_mode", "0" },
        { "deck", R"(["1","2"])" },
        { "data.total_frame", R"("6")" },
        { "data.under_10fps", R"("1")" },
        { "data.under_20fps", R"("1")" },
        { "data.under_60fps", R"("2")" },
        { "data.upper_60fps", R"("2")" },
    };
    // Comparing the dumped JSON checks the type too: the counts must be strings, while the
    // lightweight flag is the number 0.
    for (auto [path, value] : expected)
        EXPECT_EQ(json::dump(LazyJSON::getJsonByPath(log.get(), path)), value) << path;

    stage.step(5);
    EXPECT_EQ(logger->getQuestFpsRatio(), nullptr) << "the next run would count on from this one";
}

TEST_F(FrameRateLog, TriesFourTimesAndThenReportsOnce)
{
    receiveLogLevel("1");
    server.script(LOG_HOST, fault::status(500));
    logger->loggerUpdate(FPS, 0.02f);
    upload();
    ASSERT_TRUE(waitForResults(1));
    // The extra frames give a fifth try or a second report time to show up.
    stage.step(10);
    EXPECT_THAT(results, ElementsAre(false));
    EXPECT_THAT(server.arrivals(LOG_HOST), SizeIs(4));
}

TEST_F(FrameRateLog, HoldsUpNoCallOfThePlayer)
{
    receiveLogLevel("1");
    // Keeps the log upload waiting for its answer while the player's own call is made, so the two
    // are certain to overlap.
    const HeldAnswer log(server, LOG_HOST);
    logger->loggerUpdate(FPS, 0.02f);
    upload();
    ASSERT_TRUE(stage.waitUntil([&] { return log.isAsked(); }));

    bool isAnswered = false;
    const auto onAnswer = [&](GameServerRequest&) { isAnswered = true; };
    // The same callback serves success and failure, because only the fact that an answer comes
    // matters here.
    HttpClient::getInstance()->send(std::make_shared<GameServerRequest>("time"), onAnswer, onAnswer);
    EXPECT_TRUE(stage.waitUntil([&] { return isAnswered; }, std::chrono::seconds(20)));
}

TEST_F(FrameRateLog, SendsNothingAtOtherLevelsAndLosesNoJobWheneverItIsQueued)
{
    receiveLogLevel("2");
    // Leaves 0 to 5 frames between one report and the next upload, so that a new job meets the
    // logger at different points of finishing the last one. Each job must still report, even
    // though nothing is sent.
    for (int framesBetween = 0; framesBetween < 6; ++framesBetween) {
        logger->loggerUpdate(FPS, 0.02f);
        upload();
        ASSERT_TRUE(waitForResults(framesBetween + 1));
        stage.step(framesBetween);
    }
    EXPECT_THAT(results, Each(false));
    EXPECT_THAT(server.arrivals(LOG_HOST), IsEmpty());
}

TEST_F(FrameRateLog, ASnapshotReadsBackUntilTheNextLoggerIsMade)
{
    auto saved = LogQuestFPSRatio::create();
    saved->context = { .questId = "7", .isLightweightMode = true, .enemy = { "900" } };
    // 0.04 s is 25 frames a second, hence the one frame under 30.
    saved->logUpdate(0.04f);
    saved->save();

    // Built directly, because create() drops the snapshot, as the last check shows.
    LogQuestFPSRatio loaded;
    ASSERT_TRUE(loaded.loadFromSnapshot());
    EXPECT_EQ(loaded.getUnder30Frame(), 1);
    EXPECT_EQ(loaded.toString(), saved->toString());
    EXPECT_FALSE(LogQuestFPSRatio::create()->loadFromSnapshot());
}

TEST_F(BattleLog, ALongBattleIsStoredInPartitionsAndUploadedWholeWhenThePlayerAgrees)
{
    agrees = true;
    recordFrames(450);
    stop();

    AppDataDAO store;
    // json_array_size() gives 0 for a missing array, so the fourth key shows that no further
    // partition was filled: 450 records make 200, 200 and 50.
    std::vector<size_t> sizes;
    for (const char* key : { "BLM11_0", "BLM11_1", "BLM11_2", "BLM11_3" })
        sizes.push_back(json_array_size(json_object_get(json::parse(store.findByIdentifier(key)).get(), "d")));
    EXPECT_THAT(sizes, ElementsAre(200, 200, 50, 0));
    EXPECT_EQ(recordsOf(11).back(), "82:449");
    EXPECT_EQ(engine::Settings::getInstance()->getInt("bike_log_number"), 11);
    EXPECT_EQ(dismissals, 1);

    JsonPtr log = server.arrivals(LOG_HOST).at(0).params();
    EXPECT_EQ(LazyJSON::getStringByPath(log.get(), "log_type"), "quest_operation");
    // The upload must carry all partitions joined into one text, not just the last one written.
    EXPECT_EQ(LazyJSON::getStringByPath(log.get(), "data"), BikeLogStore::toString(BikeLogStore::getDataByNumber(11)));
}

TEST_F(BattleLog, RecordsPendingValuesTouchesSlowFramesAndDamageSteps)
{
    // Pending values of one tag are joined with commas into "0,1,3". The first push takes them, so
    // the second CHAIN_UP push below finds none and adds no record.
    for (const char* value : { "0", "1", "3" })
        logger->appendTempBikeLogData(BikeLogTag::CHAIN_UP, value);
    logger->appendTempBikeLogData(BikeLogTag::RESULT, "old");
    logger->replaceTempBikeLogData(BikeLogTag::RESULT, "new");
    for (BikeLogTag tag : { BikeLogTag::CHAIN_UP, BikeLogTag::CHAIN_UP, BikeLogTag::RESULT })
        logger->pushTempBikeLogData(tag);
    // This tag leaves no record, so "lost" is missing from the expected list.
    logger->pushBikeLogData(static_cast<BikeLogTag>(150), "lost");
    logger->checkBikeSceneUpdateDeltaReferenceValue(0.03f);
    // 1 / 0.25 gives the 4 in the record "73:4".
    logger->checkBikeSceneUpdateDeltaReferenceValue(0.25f);
    // Steps gather between startBDCH() and endBDCH(), which returns them as one JSON text. That
    // text is then pushed like any other value and becomes the record with tag 83.
    logger->startBDCH("attack");
    logger->pushBDCH("chain", "damage", Operator::MULTIPLY, ValueType::DECIMAL, "1.25", "0");
    logger->pushBikeLogData(BikeLogTag::UNIT_ATTACK, logger->endBDCH());
    stage.tap(engine::Point{ 100, 100 });
    stop();

    const char* history = R"(83:{"s":"attack","d":[{"1":1,"2":"chain","3":"damage","4":4,"5":2,"6":"1.25","7":"0"}]})";
    EXPECT_THAT(recordsOf(11), ElementsAre("77:0,1,3", "94:new", "102:", "73:4", history, "1:", "3:"));
    EXPECT_THAT(server.arrivals(LOG_HOST), IsEmpty());
}

TEST_F(BattleLog, LeavesNothingOfACrashedLogWithItsNumberOrOfTheLogTenBefore)
{
    BikeLogFrames old = { BikeLogHeader::create(1, { BikeLogData::create(1, BikeLogTag::RESULT, "old") }) };
    // Log 11 gets two partitions because the new run fills only the first; the second would
    // survive if the old log were merely overwritten. Log 1 is ten before 11 and must go, while
    // log 2 must stay.
    for (auto [number, partition] : { std::pair{ 1, 0 }, { 2, 0 }, { 11, 0 }, { 11, 1 } })
        BikeLogStore::write(number, partition, old);

    recordFrames(1);
    stop();
    EXPECT_THAT(recordsOf(11), ElementsAre("82:0"));
    EXPECT_THAT(recordsOf(1), IsEmpty());
    EXPECT_THAT(recordsOf(2), SizeIs(1));
}

TEST_F(BattleLog, AFailingUploadEndsAfterThreeTriesAndLaterOnesAfterOne)
{
    agrees = true;
    server.script(LOG_HOST, fault::noAnswer());
    // The counts add up over both rounds: three tries in the first, then a single one in the
    // second makes 4.
    for (int tries : { 3, 4 }) {
        recordFrames(1);
        stop();
        EXPECT_THAT(server.arrivals(LOG_HOST), SizeIs(tries));
    }
    EXPECT_EQ(dismissals, 2);
}

TEST_F(BattleLog, SwitchedOffItStoresNothingAndStopsAtOnce)
{
    logger->setDebug(false);
    recordFrames(2);
    bool hasStopped = false;
    logger->stopLogger([&] { hasStopped = true; });
    // Checked without stepping the stage, so the callback must have run inside stopLogger()
    // itself.
    EXPECT_TRUE(hasStopped);
    EXPECT_EQ(logger->getBikeLogNumber(), 10);
    EXPECT_THAT(recordsOf(11), IsEmpty());
}
