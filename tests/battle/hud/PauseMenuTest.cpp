/*
 * Opens the pause menu over a running battle, on a normal and on a wide display, and checks what
 * it shows and how it ends. A test sets up its run first, with open or in single steps where
 * something must happen before the HUD is shown, and then calls pause. The menu's two callbacks
 * write into one string, ends, which tells the tests which way out was taken and how often.
 */
#include "game/battle/hud/BikePauseMenuLayer.h"

#include "game/battle/room/raid/RaidRoomChange.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/quests/missions/QuestMissionMaster.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/userdata/friends/Supporter.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "tests/support/Duel.h"
#include "tests/support/HudStage.h"
#include "tests/support/SharedRoom.h"

#include <fmt/format.h>

using namespace engine;
using namespace korvan;
using support::parseJson;

namespace {

class PauseMenu : public testing::TestWithParam<Size>, public support::HudStage {
protected:
    PauseMenu()
        : HudStage(GetParam())
    {
    }

    // Needs a run whose HUD is already shown, because the menu gets its current hp from hud. The
    // HUD's own faces and artifacts are hidden first, yet their positions still tell the tests
    // where to press.
    void pause()
    {
        hud->setFaceVisible(false);
        hud->setAfVisible(false);
        menu = add(BikePauseMenuLayer::create(token(), "")).get();
        menu->setupHudCenter(
            { .hp = hud->getCurrentHp(), .isShowingEnemyBars = true, .soulGaugeValue = 300, .soulGaugeMax = 1000 });
        // Both callbacks append to ends, so a menu that ended twice would leave "resumedresumed"
        // and fail a comparison with one word. They also take the menu off the stage, so tests
        // leave the menu pointer alone once ends is filled.
        for (auto [setter, name] : { std::pair(&BikePauseMenuLayer::setResumeCallback, "resumed"),
                 std::pair(&BikePauseMenuLayer::setRetiredCallback, "retired") }) {
            (menu->*setter)([this, name] {
                ends += name;
                menu->removeFromParent();
            });
        }
        step();
    }

    void choose(std::string_view text)
    {
        // The assertion returns from this helper, not from the calling test, which goes on without
        // the wait.
        ASSERT_TRUE(tapText(text)) << text;
        wait(0.4f);
    }

    BikePauseMenuLayer* menu = nullptr;
    std::string ends;
};

}

INSTANTIATE_TEST_SUITE_P(Displays, PauseMenu, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));

TEST_P(PauseMenu, ShowsTheRunAndItsUnitsAndCountsDownOnce)
{
    open({ .timeLimit = 200 });
    // 3725 seconds are 1 hour (3600), 2 minutes (120) and 5 seconds, hence "1:02:05" below.
    state.setTotalPlayTime(3725);
    state.setSc1(1280);
    pause();
    EXPECT_TRUE(state.getPause());
    EXPECT_TRUE(shows("1:02:05"));
    EXPECT_TRUE(shows("x1,280"));
    EXPECT_TRUE(shows("10 Chain")) << "a battle without a fever pool of its own has a fever too";
    savePicture("pause-menu");

    press(hud->getFaceNodeCenterPosition(0));
    EXPECT_TRUE(shows(state.getUnits()[0]->getSkill()->getName()));
    EXPECT_TRUE(shows("Leader skill"));
    EXPECT_FALSE(shows("Ride on"));
    savePicture("pause-leader");
    wait(0.35f);
    // The finger is still down: sliding from the face to the artifact must swap the details
    // without a new press. The release then brings back the buttons, which choose needs.
    moveTo(centerOf(*hud->getAfNodes()[0]));
    EXPECT_FALSE(shows("Leader skill"));
    savePicture("pause-artifact");
    release();

    choose("Ride on");
    // The tap on "Ride on" has already started the countdown, and choose has waited 0.4 s of it.
    // This second call must not start it over: nothing ends 1.4 s after the tap, but 0.3 s later
    // it does, which a fresh countdown of that length could not manage.
    menu->startResuming();
    wait(1);
    EXPECT_EQ(ends, "");
    wait(0.3f);
    EXPECT_EQ(ends, "resumed");
    EXPECT_FALSE(state.getPause());
    EXPECT_EQ(touchesOnTheRoad, 0);
}

TEST_P(PauseMenu, SaysThatAStrangersLeaderSkillDoesNotCount)
{
    // The parsed values stay in locals because create is handed raw pointers into them.
    const auto lender = parseJson(R"({ "rental_unit": { "rental_unit_free": { "a": "x", "g": "7", "b": 1 } } })");
    const auto answer = parseJson(R"({ "enemy_list": [{ "enemy_master_id": "1" }] })");
    const auto stranger = std::make_shared<QuestSupporter>(Supporter::create(lender.get()));
    const auto quest = BikeQuest::create(
        { .questMaster = QuestMaster::get("7601"), .supporter = stranger, .token = token() }, answer.get());
    // The quest is prepared by hand so that it carries the stranger as supporter; the second call
    // runs only if the first succeeded.
    ASSERT_TRUE(state.initializeQuest(quest, false) && state.prepareNextBattle(false));
    showHud();
    pause();

    press(hud->getFaceNodeCenterPosition(BikeHudLayer::LAST_FACE));
    EXPECT_TRUE(shows("With the Current"));
    EXPECT_TRUE(shows("Only a friend's leader skill works."));
    savePicture("pause-stranger");
}

TEST_P(PauseMenu, OpensItsDialogsAndGivesUpOnlyAfterAYes)
{
    open({ .treasures = { "gold", "bronze", "gold" } });
    // Two gold boxes and one bronze are gained, so "x1" belongs to bronze and must stand to the
    // left of the "x2" of gold.
    for (int box : { 0, 1, 2 })
        state.getQuest()->gainTreasureBoxAt(box);
    pause();
    choose("Missions");
    EXPECT_TRUE(shows(QuestMissionMaster::get("1")->getName()));
    savePicture("pause-missions");
    choose("OK");
    choose("Spoils");
    EXPECT_LT(centerOf(*findText("x1")).x, centerOf(*findText("x2")).x) << "The plainest grade comes first";
    savePicture("pause-spoils");
    choose("OK");

    choose("Give up");
    savePicture("pause-retire");
    choose("No");
    EXPECT_EQ(ends, "");
    wait(1);
    choose("Give up");
    choose("Yes");
    EXPECT_EQ(ends, "retired");
}

TEST_P(PauseMenu, SaysThatWhoGivesADuelUpLosesIt)
{
    // The duel has to be settled, with this player as the guest, before the run opens as a duel.
    support::Duel{ .isHost = false }.settle();
    open({ .isDuel = true });
    pause();
    choose("Give up");
    EXPECT_TRUE(shows("Your rival wins"));
    savePicture("pause-duel-give-up");
}

TEST_P(PauseMenu, KeepsTheBestOfARaidInViewAsRidersJoin)
{
    support::SharedRoom room;
    // The run starts without its HUD so that the room can host the quest before the HUD is built.
    startRun({ .isRaid = true });
    room.hostRaid(state.getQuest());
    showHud();
    const auto join = [&room](int rank) {
        // A better rank gets a higher score: rank 1 has 999, rank 9 has 991.
        RaidRoomChange().setScore({ std::to_string(rank), fmt::format("Rider {}", rank), 1000 - rank }).merge();
        room.settle();
    };
    join(1);
    pause();
    // These eight join while the menu is open, so the list has to take them in by itself and still
    // keep ranks 1 and 4 in view.
    for (int rank = 2; rank < 10; ++rank)
        join(rank);
    wait(1.1f);
    EXPECT_TRUE(shows("Rider 1"));
    EXPECT_TRUE(shows("Rider 4"));
}

TEST_P(PauseMenu, KeepsARaidsListsAlive)
{
    support::SharedRoom room;
    startRun({ .isRaid = true });
    room.hostRaid(state.getQuest());
    showHud();
    // 65.7 seconds are shown as "1:05", with the fraction cut off, not rounded up to 1:06.
    const auto poison = makeBuff(SkillComponentType::DEBUFF_POISON, 1, 65.7f);
    const auto slow = SkillComponentMaster::get("105");
    state.getCurrentEnemy()->addBuff(poison);
    state.getCurrentEnemy()->addBuff(BikeBuff::createBikeBuffByRaid(slow, 1, false));
    pause();
    savePicture("pause-raid-scores");

    tap(find({ 81 }, menu->getChildren().front()));
    EXPECT_TRUE(shows("1:05"));
    ASSERT_NE(slow->getDescription(), "");
    EXPECT_TRUE(shows(slow->getDescription()));
    savePicture("pause-raid-debuffs");
    state.getCurrentEnemy()->removeBuff(poison);
    wait(1.1f);
    EXPECT_FALSE(shows("1:05"));
    // With the poison gone, the slowing buff has moved to the front; removing it as well leaves
    // the list empty.
    state.getCurrentEnemy()->removeBuff(state.getCurrentEnemy()->getBuffs().front());
    wait(1.1f);
    EXPECT_TRUE(shows("Nothing weakens the boss"));
    savePicture("pause-raid-no-debuffs");
}
