/*
 * Plays the result of a ranking quest, with its score, rewards and change of rank, and counts how
 * often it hands over. The fixture builds a finished quest and its score without a server and puts
 * both into the battle parameters, which the scene is then created with. A test therefore changes
 * the battle first and calls show() last. Each test runs on both displays.
 */
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/flow/SceneParams.h"
#include "game/screens/results/BikeRankingResultScene.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "tests/support/FixedRun.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

#include <gmock/gmock.h>

using namespace korvan;
using support::Screen;

namespace {

constexpr engine::Point ANYWHERE{ 400, 100 };

class Ranking : public testing::TestWithParam<engine::Size>, protected Screen {
protected:
    Ranking()
        : Screen(GetParam())
    {
        finish({ .isRanking = true });
        battle->setShowRanking(true);
        battle->setBikeScore(&score);
    }

    // May be called again before show(): it replaces the quest, while the score and the ranking
    // flag stay in the battle. The old score of 41,500 lies below the 43,200 of this run, so the
    // run sets a new high score, and the two reward ids make two reward steps.
    void finish(const support::FixedRun& run)
    {
        const auto quest = run.makeRecord(token());
        BikeState::getInstance()->initializeQuest(quest, false);
        quest->setQuestEndResponse(json::parse(R"({ "get_score_reward_ids": ["1", "2"],
            "ranking": { "self": { "old_score": { "data": { "score": 41500 } } } } })"));
        battle->setBikeQuest(quest);
    }

    void show()
    {
        ASSERT_TRUE(open(BikeRankingResultScene::create(token(), battle, [this] { ++endings; })));
    }

    void passRival()
    {
        // The player climbs from 12 to 3 and pushes the rival from 3 to 4. The name is too long on
        // purpose and is expected cut, as "Hollis, who type...".
        battle->setRankChange(true);
        battle->setPlayerOldRank(12);
        battle->setPlayerNewRank(3);
        battle->setOtherOldRank(3);
        battle->setOtherNewRank(4);
        battle->setOtherScore(42000);
        battle->setOtherName("Hollis, who types more than fits");
        battle->setOtherLeaderUnitImage("unit/image/frame/face0012.png");
    }

    void picture(const char* name) { savePicture(std::string("ranking-") + name); }

    // The parts add up to the final score: 30,000 + 9,000 + 1,200 + 3,000 = 43,200. The time of
    // 3725.9 seconds is 3600 + 120 + 5.9, shown as 1 h 2 min 5 s with the fraction dropped.
    BikeScore score{ json::parse(R"({ "difficulty": 3, "frozenRawScore": 30000, "frozenDifficultyBonus": 9000,
        "frozenClearTimeBonus": 1200, "frozenNoMissBonus": 3000, "frozenFinalScore": 43200,
        "frozenClearTime": 3725.9 })")
                         .get(),
        nullptr, nullptr };
    std::shared_ptr<SceneParams> battle = SceneParams::create();
    int endings = 0;
};

}

TEST_P(Ranking, APatientPlayerSeesEachStep)
{
    passRival();
    show();
    wait(1);
    const engine::Node& background = *SceneBase::getRunning()->getChildren().front();
    EXPECT_GE(background.getBoundingBox().size.height, engine::visibleSize().height);
    picture("1-party");
    ASSERT_TRUE(waitForText("30,000"));
    ASSERT_TRUE(waitForText("+9,000"));
    EXPECT_TRUE(shows("Time 1 h 2 min 5 s"));
    ASSERT_TRUE(waitForText("43,200"));
    wait(0.6f);
    picture("2-score");
    wait(1.2f);
    picture("3-high-score");
    wait(2);
    // Time alone doesn't bring the rewards; they wait for the tap below.
    EXPECT_FALSE(shows("Drops"));

    tap(ANYWHERE);
    ASSERT_TRUE(waitForText("Over 10,000 points: Drops x3,000"));
    tap(ANYWHERE); // too early to have been read
    wait(1);
    picture("4-reward");
    for (const char* next : { "Over 30,000 points:", "Hollis, who type..." }) {
        // The next text must still be absent here, which also proves that the early tap above was
        // ignored.
        ASSERT_FALSE(shows(next));
        tap(ANYWHERE);
        ASSERT_TRUE(waitForText(next));
        wait(0.8f);
    }
    picture("5-old-ranks");
    EXPECT_TRUE(shows("12r"));
    tap(ANYWHERE);
    wait(2);
    picture("6-new-ranks");
    // The 9 is the number of ranks gained, 12 - 3.
    EXPECT_TRUE(shows("3r") && shows("4r") && shows("9"));

    // Even half a minute without a tap must not end the scene, and the two taps after it may end
    // it just once.
    wait(30);
    EXPECT_EQ(endings, 0);
    tap(ANYWHERE);
    wait(3);
    tap(ANYWHERE);
    EXPECT_EQ(endings, 1);
}

TEST_P(Ranking, AnImpatientPlayerIsThroughAtOnceAndOnlyOnce)
{
    // The round without a rival has to come first, because both share one battle and nothing here
    // takes the rival out again.
    for (const bool hasRival : { false, true }) {
        endings = 0;
        if (hasRival)
            passRival();
        show();
        for (int frame = 0; frame < 1200; ++frame) {
            tap(ANYWHERE);
            if (frame % 10 == 0)
                back();
        }
        EXPECT_EQ(endings, 1);
    }
}

TEST_P(Ranking, ARunWithoutAScoreCountsNothingAndShowsNoTime)
{
    battle->setShowRanking(false);
    battle->setIsTraining(true);
    // The empty answer replaces the one from the constructor, so there are no reward ids and no
    // old score, and a single tap is enough to leave.
    battle->getBikeQuest()->setQuestEndResponse(json::object());
    show();
    wait(9);
    picture("7-no-score");
    EXPECT_TRUE(shows("No clear time") && !shows("+"));
    tap(ANYWHERE);
    wait(2);
    EXPECT_EQ(endings, 1);
}

// The second is of another element than the leader, who leaves it at home.
TEST_P(Ranking, TheLeadersArtifactsStandSideBySide)
{
    support::Masters::put("ability_function_growth", R"([{ "id": "7", "level_table": { "1": { "value": 3.0 } } }])");
    finish({ .units = { "19", "2" }, .artifacts = { "4", "2", "6" }, .isRanking = true, .ability = "7" });
    show();
    wait(3);
    picture("8-artifacts");
    std::vector<float> places;
    SceneBase::getRunning()->forEachInSubtree([&](engine::Node& node) {
        // Taking off the offset of very wide screens lets the same two places hold for both
        // displays. Of the three artifacts given, two may be visible, and they must be met from
        // left to right.
        if (dynamic_cast<ArtifactNode*>(&node) && node.isVisible())
            places.push_back(node.getPositionX() - ScreenResolution::getOffsetXForSuperWideScreen());
    });
    EXPECT_THAT(places, testing::ElementsAre(396, 456));
}

INSTANTIATE_TEST_SUITE_P(Displays, Ranking, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY),
    [](const auto& info) { return info.param == support::NORMAL_DISPLAY ? "Normal" : "Wide"; });
