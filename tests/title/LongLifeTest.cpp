#include "desktop/pilot/AutoRider.h"
#include "desktop/pilot/shortcuts.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/scene/end/battleCalls.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/quests/QuestBook.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/visitAllAreas.h"
#include "tests/title/RestlessPlayer.h"
#include "tests/title/expectOneMind.h"

using namespace korvan;
using namespace support;

namespace {

constexpr int QUESTS_A_DAY = 15;
constexpr int MOST_DAYS = 8;
constexpr const char* STORIES[] = { ScenarioMaster::VELMORIA_PLEX, ScenarioMaster::VELMORIA_PLEX_2,
    ScenarioMaster::SIDE_STORY, ScenarioMaster::RUZOR_UZ_EDOZO };

// The first quest of the stories that is still to be cleared; "" when all are.
std::string findNextQuest()
{
    for (const char* story : STORIES) {
        for (const auto& chapter : ScenarioMaster::get(story)->getChapters()) {
            for (const auto& section : chapter->getSections()) {
                for (const auto& quest : section->getQuests()) {
                    if (!QuestBook::isCleared(quest->getID()))
                        return quest->getID();
                }
            }
        }
    }
    return "";
}

class LongLife : public testing::Test {
protected:
    // A morning and what follows it, in a process of its own.
    void spendDay(int day, const std::function<void(Game&)>& live)
    {
        ASSERT_TRUE(runInChildProcess([&] {
            Game game(folder);
            game.server.game.advanceTime(day * Time::DAY);
            game.server.game.seed(day);
            live(game);
        })) << "day "
            << day;
    }

    // Closes and reads whatever the morning brings.
    static void wakeUp(Game& game)
    {
        ASSERT_TRUE(game.reachHome());
        ASSERT_TRUE(RestlessPlayer(game, "long-life", 1).findWayHome());
    }

    static void ride(Game& game, const std::string& questId)
    {
        ASSERT_TRUE(desktop::startQuest(game, questId)) << questId;
        ASSERT_EQ(desktop::AutoRider(game).ride(), desktop::AutoRider::Outcome::WON) << questId;
        ASSERT_TRUE(desktop::leaveResult(game));
    }

    // By the exchange with the server alone.
    static void win(Game& game, const std::string& questId)
    {
        const auto quest = desktop::requestQuest(game, questId);
        ASSERT_TRUE(quest && BikeState::getInstance()->initializeQuest(quest, false)) << questId;
        bool isPaid = false;
        sendQuestEndApiRequest(engine::runningScene(), true, [&](GameServerRequest&) { isPaid = true; });
        ASSERT_TRUE(game.waitUntil([&] { return isPaid; })) << questId;
    }

    const TempFolder folder;
};

}

// From the first launch through the lessons and all the stories into every area, with a restart each morning. What the
// device has kept by then is what the server says.
TEST_F(LongLife, LeavesTheDeviceAndTheServerOfOneMind)
{
    spendDay(0, [](Game& game) { ASSERT_TRUE(game.walk("first-hour")); });

    const std::string end = folder.path("the end");
    for (int day = 1; day < MOST_DAYS && !std::filesystem::exists(end); ++day) {
        ASSERT_NO_FATAL_FAILURE(spendDay(day, [&](Game& game) {
            ASSERT_NO_FATAL_FAILURE(wakeUp(game));
            for (int quest = 0; quest < QUESTS_A_DAY && !findNextQuest().empty(); ++quest) {
                game.server.game.advanceTime(Time::HOUR); // for the stamina
                ASSERT_NO_FATAL_FAILURE(win(game, findNextQuest()));
            }
            if (findNextQuest().empty())
                folder.write("the end", "");
        }));
    }
    ASSERT_TRUE(std::filesystem::exists(end));

    spendDay(MOST_DAYS, [](Game& game) {
        ASSERT_NO_FATAL_FAILURE(wakeUp(game));
        visitAllAreas(game);
        ASSERT_NO_FATAL_FAILURE(ride(game, "10101"));
        game.settle();

        expectOneMind();
    });
}
