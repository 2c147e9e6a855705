/*
 * Lets two things happen almost at once, such as a touch and a new dialog, two quick taps or two
 * scene changes, and checks which one counts. Listeners and buttons count the taps, and queued
 * moves write "opened" or "freed" into a text. Time matters throughout: a step lets queued touches
 * and moves take effect, and a wait of 0.3 seconds ends the spell in which a second tap on the
 * same spot is ignored.
 */
#include "engine/controls/ControlButton.h"
#include "engine/input/Input.h"
#include "game/app/SceneBase.h"
#include "game/app/openScreen.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/ModalLayer.h"
#include "tests/support/Screen.h"

namespace {

using namespace engine;
using namespace korvan;

struct TwoAtOnce : testing::Test {
    support::Screen screen;

    static void showDialog() { CommonDialog::create(nullptr, "Hello")->show(); }
};

TEST_F(TwoAtOnce, AFingerLetsGoOfAButtonWhenADialogOpensOverIt)
{
    int taps = 0;
    const auto button = screen.add(ControlButton::create());
    button->setPreferredSize({ 100, 100 });
    button->setPosition({ 200, 200 });
    button->addTapHandler([&] { ++taps; });
    screen.press({ 200, 200 });
    // The dialog takes away the touch that the button already holds, so the release is no tap and
    // the highlight goes.
    showDialog();
    screen.release();
    EXPECT_EQ(taps, 0);
    EXPECT_FALSE(button->isHighlighted());
}

TEST_F(TwoAtOnce, ADoubleTapDoesntGoOnIntoWhatItOpens)
{
    constexpr Point MIDDLE{ 568, 320 };
    int taps = 0;
    screen.tap(MIDDLE);
    const auto layer = ModalLayer::create();
    // ++taps > 0 counts the touch and is true, so the listener also claims it.
    layer->addListener({ .onBegan = [&](const Touch&) { return ++taps > 0; } });
    layer->show();
    screen.tap(MIDDLE);
    EXPECT_EQ(taps, 0);
    screen.wait(0.3f);
    screen.tap(MIDDLE);
    EXPECT_EQ(taps, 1);
}

TEST_F(TwoAtOnce, ADoubleTapThatClosesALayerTouchesNothingBehind)
{
    constexpr Point MIDDLE{ 568, 320 };
    int taps = 0;
    runningScene()->addListener({ .onBegan = [&](const Touch&) { return ++taps > 0; } });
    const auto layer = ModalLayer::create();
    // The comma dismisses the layer first and then returns true, so the closing tap itself is
    // claimed.
    layer->addListener({ .onBegan = [&](const Touch&) { return layer->dismiss(), true; } });
    layer->show();
    // Without this wait the new layer would ignore the first tap as the second half of a double
    // tap.
    screen.wait(0.3f);
    screen.tap(MIDDLE);
    screen.tap(MIDDLE);
    EXPECT_EQ(taps, 0);
    screen.wait(0.3f);
    screen.tap(MIDDLE);
    EXPECT_EQ(taps, 1);
}

TEST_F(TwoAtOnce, ALayerThatGoesByItselfTakesNoTapFromWhatLiesBehind)
{
    constexpr Point MIDDLE{ 568, 320 };
    int taps = 0;
    runningScene()->addListener({ .onBegan = [&](const Touch&) { return ++taps > 0; } });
    const auto layer = ModalLayer::create();
    layer->show();
    screen.wait(0.3f); // since the scene has opened, too
    screen.tap(MIDDLE);
    // Here code closes the layer, not a tap, so the next tap must get through after two steps. The
    // tap before it fell on the layer, which leaves a count of 1.
    layer->dismiss();
    screen.step(2);
    screen.tap(MIDDLE);
    EXPECT_EQ(taps, 1);
}

TEST_F(TwoAtOnce, AFastFingerElsewhereIsHeardAtOnce)
{
    constexpr Point FIRST{ 568, 320 };
    constexpr Point NEXT{ 668, 320 };
    int taps = 0;
    screen.tap(FIRST);
    const auto layer = ModalLayer::create();
    layer->addListener({ .onBegan = [&](const Touch&) { return ++taps > 0; } });
    layer->show();
    // 100 points from the first tap this is no double tap, so the fresh layer must hear it without
    // a wait.
    Input::getInstance().postTouch(Input::TouchPhase::Began, 0, NEXT); // the Pilot would look first
    screen.step();
    EXPECT_EQ(taps, 1);
}

// A queued move ends in exactly one of its two callbacks. A notice leaves it alone, but another
// opening, another scene or the back key cancels it. Both callbacks append, so a move that was
// opened and freed would show.
TEST_F(TwoAtOnce, AMoveIsMadeUnlessThePlayerHasGoneElsewhere)
{
    const struct {
        const char* meanwhile;
        std::function<void()> happens;
        const char* outcome;
    } CASES[] = {
        { "nothing", [] {}, "opened" },
        { "a notice", showDialog, "opened" },
        { "an opening", [] { openScreen({}, [](const AssetToken&) {}); }, "freed" },
        { "a scene", [] { showScreen(SceneBase::create()); }, "freed" },
        { "the back key", [] { Director::getInstance().popScene(); }, "freed" },
    };
    for (const auto& each : CASES) {
        // Each case gets its own scene on top, which gives the back key something to pop.
        Director::getInstance().pushScene(SceneBase::create());
        screen.step();
        std::string outcome;
        moveInNextFrame([&] { outcome += "opened"; }, [&] { outcome += "freed"; });
        each.happens();
        screen.step(2);
        EXPECT_EQ(outcome, each.outcome) << each.meanwhile;
    }
}

TEST_F(TwoAtOnce, ASecondFingerBeginsNothingBeforeAMove)
{
    constexpr Point PLACES[] = { { 200, 200 }, { 600, 200 } };
    int taps = 0;
    const std::function<void()> onTap[] = { [] { moveInNextFrame([] {}); }, [&] { ++taps; } };
    for (int finger = 0; finger < 2; ++finger) {
        const auto button = screen.add(ControlButton::create());
        button->setPreferredSize({ 100, 100 });
        button->setPosition(PLACES[finger]);
        button->addTapHandler(onTap[finger]);
        screen.press(PLACES[finger], finger);
    }
    // Both fingers are lifted before the next step. The first queues a move, and from then on the
    // second must not trigger its button.
    for (int finger = 0; finger < 2; ++finger)
        Input::getInstance().postTouch(Input::TouchPhase::Ended, finger, PLACES[finger]);
    screen.step(2);
    EXPECT_EQ(taps, 0);
    screen.tap(PLACES[1]);
    EXPECT_EQ(taps, 1) << "the screen takes touches again";
}

// The first move is freed before the second opens, so whoever asked for it isn't left waiting.
TEST_F(TwoAtOnce, OfTwoMovesTheLastIsMade)
{
    std::string outcome;
    moveInNextFrame([] { ADD_FAILURE() << "opened"; }, [&] { outcome += "freed "; });
    moveInNextFrame([&] { outcome += "opened"; });
    screen.step(2);
    EXPECT_EQ(outcome, "freed opened");
}

TEST_F(TwoAtOnce, ASceneThatHasSlidOutForNothingComesBack)
{
    auto* scene = SceneBase::getRunning();
    bool hasOpened = false;
    // The slide pauses the scene's listeners and its callback queues a move, which the openScreen
    // right after it cancels. With no new scene to come, the old one must get its listeners back,
    // or it would stay deaf to touches.
    scene->playPushAnimation([&] {
        moveInNextFrame([&] { hasOpened = true; });
        openScreen({}, [](const AssetToken&) {});
    });
    EXPECT_TRUE(scene->areListenersPaused());
    screen.wait(SceneBase::SLIDE_SECONDS + 0.1f);
    EXPECT_FALSE(hasOpened);
    EXPECT_FALSE(scene->areListenersPaused());
}

}
