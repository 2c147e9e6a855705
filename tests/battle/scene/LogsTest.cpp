/*
 * Checks which logs reach the server after a run, depending on the player's answer. The fixture
 * switches logging on, taps through to the question about the log and picks uploads of one type
 * out of the requests the server received. A lost run answered with No comes first, so that
 * anything it leaves behind would show in the uploads of the won run answered with Yes.
 */
#include "desktop/pilot/shortcuts.h"
#include "game/base/Json.h"
#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/net/telemetry/LogQuestFPSRatio.h"
#include "game/net/telemetry/LoggerManager.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "tests/support/LosingScreen.h"
#include "tests/support/isAtHomeOrMap.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

using namespace korvan;
using namespace support;

namespace {

// A player whose runs are logged, and who is asked about their battle logs.
class Logs : public testing::Test, protected LosingScreen {
protected:
    Logs()
    {
        BikeLoggerManager::getInstance()->setDebug(true);
        const JsonPtr setting = json::object({ { "log_level", "1" } });
        LoggerManager::getInstance()->setup(setting);
        BikeLoggerManager::getInstance()->setup(setting);
    }

    // Taps through the result, if there is one, to the question about the log.
    bool leaveAnswering(const char* button)
    {
        const std::string question = "common_quest_operation_message";
        const auto isAsked = [&, frame = 0]() mutable {
            if (shows(tableText(question)))
                return true;
            // Taps on every 20th call only, which leaves the screens time to react in between. The
            // centre is tapped when neither button is there.
            if (++frame % 20 == 0 && !tapText("OK") && !tapText("Close"))
                tap(engine::visibleSize().center());
            return false;
        };
        return waitUntil(isAsked, std::chrono::minutes(1)) && answer(question, button) && waitUntil(isAtHomeOrMap);
    }

    static int countFrames() { return LoggerManager::getInstance()->getQuestFpsRatio()->getTotalFrame(); }

    std::vector<JsonPtr> uploads(std::string_view type) const
    {
        std::vector<JsonPtr> found;
        // Both kinds of log arrive at the same path, so only their log_type tells them apart.
        for (const auto& arrival : server.arrivals("web/performance_logger")) {
            if (LazyJSON::getStringByPath(arrival.params().get(), "log_type") == type)
                found.push_back(arrival.params());
        }
        return found;
    }
};

}

TEST_F(Logs, TellOfTheWonRunAndNotOfTheLostOneBeforeIt)
{
    ASSERT_TRUE(desktop::startQuest(*this, "10101"));
    ASSERT_TRUE(rideTo(BikeSceneState::Idle) && lose());
    giveUp();
    ASSERT_TRUE(leaveAnswering("No"));
    EXPECT_TRUE(server.arrivals("web/performance_logger").empty());

    // Taken before the second run starts. After a single step the count must be lower than this,
    // which holds only if it began anew.
    const int framesOfLostRun = countFrames();
    ASSERT_TRUE(desktop::startQuest(*this, "10102"));
    step();
    EXPECT_LT(countFrames(), framesOfLostRun);
    ASSERT_TRUE(winQuickly());
    ASSERT_TRUE(leaveAnswering("Yes"));

    const auto rates = uploads("quest_fps_ratio");
    ASSERT_EQ(rates.size(), 1u);
    EXPECT_EQ(LazyJSON::getStringByPath(rates[0].get(), "quest_id"), "10102");
    EXPECT_GT(std::stol(LazyJSON::getStringByPath(rates[0].get(), "data.total_frame")), 0);

    const auto records = uploads("quest_operation");
    ASSERT_EQ(records.size(), 1u);
    const std::string text = LazyJSON::getStringByPath(records[0].get(), "data");
    // The comma belongs to the search: a tag of 1 is looked for as "t":1, and so is not found in
    // "t":12, by mistake.
    for (auto tag : { BikeLogTag::BATTLE_START, BikeLogTag::ENEMY_HIT, BikeLogTag::BATTLE_END })
        EXPECT_THAT(text, testing::HasSubstr(fmt::format(R"("t":{},)", static_cast<int>(tag))));
}
