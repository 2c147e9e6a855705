// Runs without a screen, from the server's start to its reward.
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/QuestStart.h"
#include "game/master/quests/QuestMaster.h"
#include "game/net/GameServerRequest.h"
#include "tests/support/BattleLoop.h"
#include "tests/support/Device.h"
#include "tests/support/GameCalls.h"
#include "tests/support/LocalServer.h"
#include "tests/support/Masters.h"

#include <gmock/gmock.h>

using namespace korvan;
using support::BattleLoop;

namespace {

// Signs a player up with the local server, fetches a quest from it and plays that quest on the
// shared BikeState. The requests for the end are then built from that state and sent back, so
// signUp has to come before start, and start before any play.
struct AWholeRun : testing::Test {
    void signUp(const std::string& starter)
    {
        support::Masters::loadSample();
        server.startAs(starter);
        support::signUp();
    }

    // The answer is read as soon as send returns. An error from the server fails the test here and
    // shows the whole response.
    static JsonPtr send(const std::shared_ptr<GameServerRequest>& request)
    {
        request->send();
        EXPECT_THAT(request->getErrors(), testing::IsEmpty()) << json::dump(request->getResponse());
        return request->getResponse();
    }

    std::shared_ptr<BikeQuest> start(const std::string& questId, uint32_t seed = 7)
    {
        // Fixed before the quest is set up, so that draws made during the setup repeat as well.
        state.fixRandomSeed(seed);
        const auto chosen = QuestStart::of(questId);
        const auto quest = chosen->accept(send(chosen->buildRequest()));
        EXPECT_TRUE(state.initializeQuest(quest, false));
        return quest;
    }

    static BattleLoop::Outcome standStill()
    {
        BattleLoop idle;
        // With no spheres coming the party doesn't fight back, and the run ends in a loss.
        idle.framesPerSphere = 0;
        return idle.play();
    }

    // Members are built in this order, so the device and the server are in place before the two
    // singletons are fetched.
    support::Device device;
    support::LocalServer server;
    BikeState& state = *BikeState::getInstance();
    const UserData& player = *UserData::getInstance();
};

TEST_F(AWholeRun, ThatIsWonIsPaidOnceAndOpensTheNextQuest)
{
    signUp("settled");
    const auto quest = start("10102");
    ASSERT_EQ(BattleLoop().play(), BattleLoop::WON);

    quest->setQuestEndResponse(send(state.getQuestWinRequest()));
    EXPECT_TRUE(quest->isFirstClear());
    const long paid = player.getSC();
    // A lower bound, which leaves room for coins paid on top of those gained in battle.
    EXPECT_GE(paid, quest->getBeforeSc1() + quest->getTotalGainedSc1());
    EXPECT_GT(quest->getTotalGainedSc1(), 0);
    EXPECT_EQ(quest->getGainedExp(), quest->getTotalGainedUserExperience());
    EXPECT_THAT(quest->getDropUnits(), testing::Each(testing::NotNull()));
    EXPECT_THAT(QuestBook::get("10102")->getClearedMissionList(), testing::IsSupersetOf({ "2", "3" }));
    ASSERT_TRUE(quest->getNewUnlockedQuestBook());
    EXPECT_EQ(quest->getNewUnlockedQuestBook()->getQuestMasterId(), "10103");

    // The win is reported a second time. The server has to answer it without an error and without
    // paying again.
    send(state.getQuestWinRequest());
    EXPECT_EQ(player.getSC(), paid);
}

TEST_F(AWholeRun, ThatIsLostPaysNothing)
{
    signUp("settled");
    const auto quest = start("10102");
    ASSERT_EQ(standStill(), BattleLoop::LOST);

    send(state.getQuestLoseRequest());
    // Played, but not cleared: a loss leaves a mark on the quest without counting as a win.
    EXPECT_EQ(QuestBook::get("10102")->getStatus(), QuestBook::STATUS_PLAYED);
    EXPECT_FALSE(quest->isFirstClear());
    EXPECT_EQ(player.getSC(), quest->getBeforeSc1());
}

TEST_F(AWholeRun, IsContinuedForAGemAndWonAfterAResume)
{
    signUp("settled");
    const auto quest = start("10102");
    ASSERT_EQ(standStill(), BattleLoop::LOST);

    // The server takes its gem first, and the party is revived locally after that.
    send(state.getQuestRetryRequest());
    EXPECT_EQ(player.getHC(), quest->getBeforeHc() - 1);
    state.retryQuest(false, 0);
    // Saves and loads between the continue and the win, so the retry count of 1 in the win request
    // has to come from the saved text.
    state.saveAndWait();
    ASSERT_TRUE(state.loadFromSnapshot());
    ASSERT_EQ(BattleLoop().play(), BattleLoop::WON);

    const auto win = state.getQuestWinRequest();
    EXPECT_EQ(JsonFields(win->getParams()).integer("app_log.retry_count"), 1);
    send(win);
    EXPECT_TRUE(QuestBook::isCleared("10102"));
}

TEST_F(AWholeRun, RepeatsActionForActionWithTheSameSeed)
{
    signUp("veteran");
    const auto chosen = QuestStart::of("40603");
    // One answer serves all three plays, so they meet the same enemies and differ by nothing but
    // the seed.
    const JsonPtr answer = send(chosen->buildRequest());
    // The server draws the enemies. This one strikes back by chance, and so no two seeds play alike.
    json_t* enemy = json_array_get(json_object_get(answer.get(), "enemy_list"), 0);
    // The object takes over the new string, so it needs no release here.
    json_object_set_new(enemy, "enemy_master_id", json_string("22"));
    const auto play = [&](uint32_t seed) {
        state.fixRandomSeed(seed);
        state.initializeQuest(chosen->accept(answer), false);
        BattleLoop loop;
        EXPECT_EQ(loop.play(), BattleLoop::WON);
        return loop.played;
    };

    const auto first = play(1);
    // Another seed is played in between, so the repetition also shows that nothing of the previous
    // run leaks into the next.
    EXPECT_NE(play(2), first);
    EXPECT_EQ(play(1), first);
}

}
