/*
 * Plays the result of a duel for each way the medals can move, and checks the words it ends with
 * and the callback that hands the player on. Opening a duel settles it, resets the count of
 * endings and creates the scene, whose callback adds to that count. The scene is then played by a
 * patient player, by an impatient one and with its animations held still. The bonus tests go on
 * from there into the scene that counts what the end of a streak brings.
 */
#include "tests/support/Duel.h"
#include "engine/timeline/QAVNode.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/duel/DeathPartyProfileScene.h"
#include "game/screens/results/BikeDeathPartyResultBonusScene.h"
#include "game/screens/results/BikeDeathPartyResultScene.h"
#include "game/screens/results/units/ResultUnitBar.h"
#include "game/userdata/UserData.h"
#include "game/userdata/duels/DeathPartyResult.h"
#include "tests/support/Screen.h"

using namespace korvan;
using support::Duel;
using support::Screen;

namespace {

enum { NONE, WIN, LOSE, GAVE_UP, TIME_UP, CLOSED, DECLINED };

constexpr engine::Point ANYWHERE{ 400, 100 };

struct Case {
    const char* name;
    Duel duel;
    // The loop in watch ends once this is on the screen, so it must not fit an earlier line of the
    // same case.
    const char* lastWords;
};

// The five ways of the medals, and what may come with them.
const Case CASES[] = {
    { "one", { { WIN, 4, 0, 8 }, { LOSE } }, "You won 1 silver" },
    { "piece", { { WIN, 6, 0, 7 }, { CLOSED } }, "a quarter of a silver" },
    { "snatch", { { WIN, 5, 0, 9, 0, 1, 1, 1 }, { LOSE, 7, 0, 3, 0, 1, 1, 12 } }, "You won 1 silver" },
    { "reverse", { { LOSE, 9, 0, 4 }, { WIN, 4, 0, 9 } }, "Your rival trades" },
    { "gold", { { TIME_UP, 6, 1, 2 }, { WIN, 4, 0, 8, 1 } }, "You lose 1 silver" },
    { "reverse-to-gold", { { WIN, 4, 0, 8, 1 }, { LOSE, 12, 0, 4 } }, "You trade" },
    { "discard", { { WIN, 12, 1, 12, 1 }, { LOSE, 4, 1 } }, "the new medal is lost" },
    { "grade-up", { { WIN, 12, 0, 0, 0, 1, 2 }, { LOSE } }, "Your new grade brings" },
    { "tie", { .my = { LOSE, 4 }, .other = { WIN, 4, 0, 8 }, .isTie = true }, "the challenger wins" },
    { "enemy-grade-up", { { LOSE, 4 }, { WIN, 8, 1, 12, 1 } }, "You lose 1 silver" },
};

// One screen serves several duels in a row, each opened by show.
class DuelScreen : public Screen {
public:
    explicit DuelScreen(engine::Size display = support::NORMAL_DISPLAY)
        : Screen(display)
    {
        DeathPartyResult::getInstance()->setGetRewardIds({ "1" });
    }

    [[nodiscard]] bool show(const Duel& duel)
    {
        // The duel has to be settled first, as create gives no scene without its records.
        duel.settle();
        endings = 0;
        return open(BikeDeathPartyResultScene::create(token(), [this] { ++endings; })) != nullptr;
    }

    // Stays 0 while the scene waits for the player and must not pass 1, however many taps follow.
    int endings = 0;
};

// With a picture of each second.
void watch(engine::Size display)
{
    DuelScreen screen(display);
    for (const Case& played : CASES) {
        SCOPED_TRACE(played.name);
        ASSERT_TRUE(screen.show(played.duel));
        int second = 0;
        // A case that never gets to its last words stops after 30 rounds and fails the check for
        // 20, instead of running on.
        for (; second < 30 && !screen.shows(played.lastWords); ++second) {
            screen.wait(0.9f);
            screen.savePicture(fmt::format("duel-{}-{:02}", played.name, second));
            // The back key must not end the scene, as endings is still expected to be 0 after the
            // loop.
            screen.back();
            // Some have two things to tell.
            if (!screen.shows(played.lastWords) && screen.shows("medal"))
                screen.tap(ANYWHERE);
        }
        EXPECT_LT(second, 20);
        // Ten idle seconds must change nothing, since it takes a tap to be handed on.
        screen.wait(10);
        EXPECT_EQ(screen.endings, 0);
        // These may be more taps than the scene needs, and the callback must still come just once.
        for (int taps = 0; taps < 3; ++taps) {
            screen.wait(1);
            screen.tap(ANYWHERE);
        }
        EXPECT_EQ(screen.endings, 1);
    }
}

}

TEST(DuelResult, APatientPlayerSeesTheMedalsMove)
{
    watch(support::NORMAL_DISPLAY);
}

TEST(DuelResult, AlsoOnAWideDisplay)
{
    watch(support::WIDE_DISPLAY);
}

TEST(DuelResult, AnImpatientPlayerIsHandedOnOnce)
{
    DuelScreen screen;
    for (const Case& played : CASES) {
        SCOPED_TRACE(played.name);
        ASSERT_TRUE(screen.show(played.duel));
        // The loop does not stop at the first ending, so a second one caused by later taps would
        // be counted.
        for (int frame = 0; frame < 1500; ++frame) {
            screen.tap(ANYWHERE);
            if (frame % 10 == 0)
                screen.back();
        }
        EXPECT_EQ(screen.endings, 1);
    }
}

TEST(DuelResult, ALineGoesAtATapEvenBeforeItHasArrived)
{
    DuelScreen screen;
    ASSERT_TRUE(screen.show(CASES[0].duel));
    ASSERT_TRUE(screen.waitForText(CASES[0].lastWords));
    // The wait returns as soon as the text is found, so this tap can meet the line while it is
    // still moving in.
    screen.tap(ANYWHERE);
    screen.wait(0.3f);
    EXPECT_FALSE(screen.shows(CASES[0].lastWords));
}

// Downloaded animations may lack any event.
TEST(DuelResult, EndsWithoutASingleEvent)
{
    DuelScreen screen;
    ASSERT_TRUE(screen.show(CASES[2].duel));
    const auto hold = [&] {
        SceneBase::getRunning()->forEachInSubtree([](engine::Node& node) {
            if (auto* animation = dynamic_cast<engine::QAVNode*>(&node))
                animation->getAnimation().SetPaused(true);
        });
    };
    // An animation added since the last round would run and send its events, so all of them are
    // paused again before each tap. The limit of 3600 rounds turns a scene that waits for an event
    // into a failure.
    for (int frame = 0; frame < 60 * 60 && screen.endings == 0; ++frame) {
        hold();
        screen.tap(ANYWHERE);
    }
    EXPECT_EQ(screen.endings, 1);
}

TEST(DuelResult, AHostSeesTheirProfileFirst)
{
    DuelScreen screen;
    Duel duel = CASES[0].duel;
    duel.isHost = true;
    ASSERT_TRUE(screen.show(duel));
    EXPECT_TRUE(screen.waitUntil([&] {
        const bool isShown = engine::runningSceneAs<DeathPartyProfileScene>();
        // A tap in the round in which the profile appears could already close it, so taps are sent
        // only while it is not there.
        if (!isShown)
            screen.tap(ANYWHERE);
        return isShown;
    }));
    EXPECT_EQ(screen.endings, 0);
    screen.wait(0.5f); // or it would be a double tap
    screen.tap(ANYWHERE);
    EXPECT_EQ(screen.endings, 1);
}

TEST(DuelResult, IsNotShownWithoutItsRecords)
{
    // No duel has been settled on this screen, so create has nothing to tell and returns null.
    DuelScreen screen;
    EXPECT_FALSE(BikeDeathPartyResultScene::create(screen.token(), nullptr));
}

namespace {

// Searches the whole running scene for unit bars, leaves out those that cannot be seen and lists
// the level that each one shows at this moment.
std::vector<int> levelsOnBars()
{
    std::vector<int> levels;
    SceneBase::getRunning()->forEachInSubtree([&](engine::Node& node) {
        if (const auto* bar = dynamic_cast<ResultUnitBar*>(&node); bar && bar->isVisibleInTree())
            levels.push_back(bar->getShownLevel());
    });
    return levels;
}

// The bonus for a streak of twelve, with a rank and levels gained.
void watchBonus(engine::Size display, bool isImpatient)
{
    DuelScreen screen(display);
    // Doubled braces come out of fmt as single ones: unit 3 at level 5 becomes { "a": "3", "g":
    // "3", "b": 5, "c": 1 }.
    const auto train = [&](int level) {
        for (int unit = 1; unit <= 5; ++unit)
            screen.device.update(
                "unit_box", fmt::format(R"({{ "a": "{0}", "g": "{0}", "b": {1}, "c": 1 }})", unit, level));
    };
    train(3);
    screen.device.update("deck_box",
        R"([{ "id": "100000001", "deck1": { "leader": "1", "unit1": "2", "unit2": "3", "unit3": "4", "unit4": "5" } }])");
    UserData::getInstance()->setCurrentDeckId("deck1");
    DeathPartyResult::getInstance()->setBonusSc1(2500);
    DeathPartyResult::getInstance()->setBonusRankExp(40);
    DeathPartyResult::getInstance()->setBonusUnitExp(300);
    const long sc1 = UserData::getInstance()->getSC();
    ASSERT_TRUE(screen.show(CASES[2].duel));
    // The user data changes only after show, so the scene opens on the old values and the bonus
    // has something to count: the units go from level 3 to 5 and the player gains 2500 and a
    // level.
    train(5);
    UserData::getInstance()->setSC(sc1 + 2500);
    UserData::getInstance()->setLevel(UserData::getInstance()->getLevel() + 1);
    UserData::getInstance()->setExperience(3);

    if (isImpatient) {
        for (int frame = 0; frame < 60 * 40; ++frame) {
            screen.tap(ANYWHERE);
            if (frame % 10 == 0)
                screen.back();
        }
        EXPECT_EQ(screen.endings, 1);
        return;
    }
    // Taps through the medals and stops as soon as the bonus scene runs, so that no tap of this
    // loop falls into it.
    for (int taps = 0; taps < 40 && !engine::runningSceneAs<BikeDeathPartyResultBonusScene>(); ++taps) {
        screen.wait(1);
        screen.tap(ANYWHERE);
    }
    ASSERT_TRUE(engine::runningSceneAs<BikeDeathPartyResultBonusScene>());
    // Nearly ten seconds pass without a tap, which lets the numbers and bars finish by themselves.
    for (int second = 0; second < 14; ++second) {
        screen.wait(0.7f);
        screen.savePicture(fmt::format("duel-bonus-{:02}", second));
    }
    EXPECT_TRUE(screen.shows("w12") && screen.shows("2,500") && screen.shows("300"));
    // With parentheses this is five bars at level 5, where braces would make a list of two
    // numbers.
    EXPECT_EQ(levelsOnBars(), std::vector(5, 5));
    EXPECT_EQ(screen.endings, 0);
    // The second tap must not hand the player on again.
    screen.tap(ANYWHERE);
    screen.tap(ANYWHERE);
    EXPECT_EQ(screen.endings, 1);
}

}

TEST(DuelBonus, CountsWhatEndingAStreakBrings)
{
    watchBonus(support::NORMAL_DISPLAY, false);
}

TEST(DuelBonus, AlsoOnAWideDisplay)
{
    watchBonus(support::WIDE_DISPLAY, false);
}

TEST(DuelBonus, AnImpatientPlayerIsHandedOnOnce)
{
    watchBonus(support::NORMAL_DISPLAY, true);
}
