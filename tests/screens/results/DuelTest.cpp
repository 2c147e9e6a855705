#include "engine/timeline/QAVNode.h"
#include "game/app/flow/RoadRecords.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/results/BikeDeathPartyResultBonusScene.h"
#include "game/screens/results/BikeDeathPartyResultScene.h"
#include "game/userdata/UserData.h"
#include "game/userdata/duels/DeathPartyResult.h"
#include "tests/screens/results/Duel.h"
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
    const char* lastWords;
};

// The five ways of the medals, and what may come with them.
const Case CASES[] = {
    { "one", { { WIN, 4, 0, 8 }, { LOSE } }, "You won 1 silver" },
    { "piece", { { WIN, 6, 0, 7 }, { CLOSED } }, "a quarter of a silver" },
    { "snatch", { { WIN, 5, 0, 9, 0, 1, 1, 1 }, { LOSE, 7, 0, 3, 0, 1, 1, 12 } }, "You won 1 silver" },
    { "reverse", { { LOSE, 9, 0, 4 }, { WIN, 4, 0, 9 } }, "Your opponent trades" },
    { "gold", { { TIME_UP, 6, 1, 2 }, { WIN, 4, 0, 8, 1 } }, "You lose 1 silver" },
    { "reverse-to-gold", { { WIN, 4, 0, 8, 1 }, { LOSE, 12, 0, 4 } }, "You trade" },
    { "discard", { { WIN, 12, 1, 12, 1 }, { LOSE, 4, 1 } }, "the new medal is lost" },
    { "grade-up", { { WIN, 12, 0, 0, 0, 1, 2 }, { LOSE } }, "Your new grade brings" },
    { "enemy-grade-up", { { LOSE, 4 }, { WIN, 8, 1, 12, 1 } }, "You lose 1 silver" },
};

class DuelScreen : public Screen {
public:
    explicit DuelScreen(engine::Size display = support::NORMAL_DISPLAY)
        : Screen(display)
    {
        result.rewardIds = { "1" };
        result.onFinished = [this] { ++endings; };
    }

    [[nodiscard]] bool show(const Duel& duel)
    {
        duel.settle();
        endings = 0;
        return open(BikeDeathPartyResultScene::createForRoad(token(), result)) != nullptr;
    }

    DuelResult result;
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
        for (; second < 30 && !screen.shows(played.lastWords); ++second) {
            screen.wait(0.9f);
            screen.savePicture(fmt::format("duel-{}-{:02}", played.name, second));
            screen.back();
            // Some have two things to tell.
            if (!screen.shows(played.lastWords) && screen.shows("medal"))
                screen.tap(ANYWHERE);
        }
        EXPECT_LT(second, 20);
        screen.wait(10);
        EXPECT_EQ(screen.endings, 0);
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
        for (int frame = 0; frame < 1500; ++frame) {
            screen.tap(ANYWHERE);
            if (frame % 10 == 0)
                screen.back();
        }
        EXPECT_EQ(screen.endings, 1);
    }
}
