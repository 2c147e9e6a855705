// A run that nobody sees, played by support::BattleLoop, is the game that the scene shows.
#include "desktop/pilot/shortcuts.h"
#include "game/battle/ride/TutorialManager.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/net/GameServerRequest.h"
#include "game/userdata/UserData.h"
#include "tests/support/BattleLoop.h"
#include "tests/support/BattleScreen.h"
#include "tests/support/ChildProcess.h"

#include <fstream>

using namespace korvan;
using support::BattleLoop;

namespace {

constexpr char QUEST[] = "10603";
// So long a wait that the enemy doesn't strike of its own accord; its attacks come only from the
// turns in `ride`.
constexpr float UNTIL_ITS_TURN = 900;
// Ends a run that gets nowhere, which then fails as not cleared.
constexpr int MOST_TURNS = 200;

// Each side acts in its turn, so that it doesn't matter how long an action takes to be shown.
class RunByTurns : protected support::BattleScreen {
public:
    RunByTurns()
        : BattleScreen(support::NORMAL_DISPLAY, "veteran")
    {
    }

    // What each turn has come to, what the server was told in the end, and what it has paid.
    std::string ride()
    {
        begin();
        for (const auto& unit : state.getUnits())
            unit->setSkillWait(0);
        std::string story;
        for (int turn = 0; !state.isClear() && state.getHp() > 0 && turn < MOST_TURNS; ++turn) {
            meetEnemy();
            // Set anew in each turn, because the enemy may be another one by now and an attack may
            // have changed its wait.
            state.getCurrentEnemy()->setWait(UNTIL_ITS_TURN);
            // The turns 2, 5, 8 and so on are the enemy's, and the two before each of them belong
            // to the party.
            if (turn % 3 == 2)
                state.getActionQueue().pushEnemyAttack(state.getCurrentEnemy());
            else
                charge();
            playQueue();
            story += fmt::format("{}: HP {}, the enemy's {}, total {}, highest {}, soul {}\n", turn, state.getHp(),
                state.getCurrentEnemy()->getHp(), state.getTotalDamage(), state.getMaxDamage(),
                state.getSoulGaugeCount());
        }
        EXPECT_TRUE(state.isClear()) << story;
        // Two equal stories would say little about skills if none had been used.
        EXPECT_GT(state.getActionQueue().getSkillUseCount(), 0);
        end();
        return story + getReport() + fmt::format("\n{} coins", UserData::getInstance()->getSC());
    }

private:
    // In these four steps the two kinds of run differ. `ride` calls `begin` and `end` once each,
    // and in every turn `meetEnemy` before the action is queued and `playQueue` after it.
    virtual void begin() = 0;
    virtual void meetEnemy() = 0;
    virtual void playQueue() = 0;
    virtual void end() = 0;

    // All that the server was told, but for times.
    std::string getReport()
    {
        const JsonPtr told = server.arrivals("quest/end").at(0).params();
        json_object_del(told.get(), "quest_reward_signature");
        for (const char* time : { "qsid", "clear_time", "defeat_enemy_lap_time" })
            json_object_del(json_object_get(told.get(), "app_log"), time);
        return json::dump(told);
    }

    // The next skill that is ready, or spheres until somebody attacks.
    void charge()
    {
        // The first ready unit in the party's order takes the whole turn, so both runs choose the
        // same one.
        for (const auto& unit : state.getUnits()) {
            if (unit->getSkill() && unit->getSkillWait() == 0)
                return state.getActionQueue().pushSpSkillAction(unit);
        }
        // The count goes on from turn to turn, so the elements follow one another in a fixed
        // order, 0 to 5 and then 0 again, in both runs.
        while (!state.getActionQueue().hasAnyAction())
            state.addSphere(Element(spheres++ % 6), 10);
    }

    int spheres = 0;
};

class SeenRun : public RunByTurns {
    void begin() override
    {
        // The turns alone decide when a skill is used; a rider who used one as well would part
        // this run from the unseen one.
        rider.usesSkills = false;
        ASSERT_TRUE(start(QUEST));
    }
    void meetEnemy() override
    {
        rideOnFlatRoadUntil([this] { return scene().getSceneState() == BikeSceneState::Idle && state.enemyIsAlive(); });
    }
    void playQueue() override { EXPECT_TRUE(playActions()); }
    void end() override
    {
        rideOnFlatRoadUntil([this] { return scene().getSceneState() == BikeSceneState::Result; });
    }

    // No sphere lies there.
    void rideOnFlatRoadUntil(const std::function<bool()>& holds)
    {
        EXPECT_TRUE(rider.rideUntil([&] {
            // Set again at every check, so that the road stays flat for as long as the ride lasts.
            // Spheres collected on the way would charge the units beyond what `charge` gives them.
            TutorialManager::getInstance()->setEnableFlatMode(true);
            return holds();
        }));
    }
};

class UnseenRun : public RunByTurns {
    void begin() override { ASSERT_TRUE(state.initializeQuest(desktop::requestQuest(*this, QUEST), false)); }
    void meetEnemy() override { loop.meetNextEnemy(); }
    void playQueue() override
    {
        // An action may queue others, so the queue is played until nothing is left in it.
        while (loop.playNext()) {}
    }
    // There is no scene here to report the win, so the request is sent directly.
    void end() override { state.getQuestWinRequest()->send(); }

    BattleLoop loop;
};

// Rides one kind of run in a child process and returns its story, which comes back through the
// file. The run is created inside the child, so the two kinds share no singletons.
template <class Kind>
std::string rideApart(const support::TempFolder& folder, const char* file)
{
    EXPECT_TRUE(support::runInChildProcess([&] { std::ofstream(folder.path(file)) << Kind().ride(); }));
    return (std::stringstream() << std::ifstream(folder.path(file)).rdbuf()).str();
}

}

TEST(AnUnseenRun, EndsLikeTheOneOnTheScreen)
{
    const support::TempFolder folder;
    const std::string seen = rideApart<SeenRun>(folder, "seen");
    // If the child fails before writing, the story is empty, and two empty ones would pass as
    // equal.
    EXPECT_NE(seen, "");
    EXPECT_EQ(rideApart<UnseenRun>(folder, "unseen"), seen);
}
