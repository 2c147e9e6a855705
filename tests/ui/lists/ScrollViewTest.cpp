/*
 * Checks the vertical and horizontal scroll views and the scroll bar by what a finger does to the
 * position of the scroll layer. ViewTest holds a screen and a view with a window of 600 by 400;
 * pull presses and moves, letGo releases and waits for the glide to end. The last move before the
 * release decides whether there is a fling, which is why pull makes it separately. Vertically the
 * layer runs from -3600, with the top of the content showing, to 0 at its bottom; horizontally it
 * goes from 0 down to -1400. Most checks are sums of a start, a drag and a fling.
 */
#include "engine/frame/Scheduler.h"
#include "engine/input/Input.h"
#include "game/ui/scroll/FastHorizontalScrollView.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/optionSwitch.h"
#include "tests/support/Screen.h"
#include "tests/ui/lists/NumberGrid.h"

using namespace engine;
using namespace korvan;

namespace {

constexpr Point MIDDLE{ 400, 300 };

template <class View>
struct ViewTest : testing::Test {
    Point position() const { return view->getScrollLayer()->getPosition(); }

    // Presses in the middle and makes two moves, the second of `lastMove`.
    void pull(Point distance, Point lastMove = {})
    {
        screen.press(MIDDLE);
        screen.moveTo(MIDDLE + distance);
        // With the default of no distance the finger ends at rest, so letting go doesn't fling and
        // the content stays where it was pulled.
        screen.moveTo(MIDDLE + distance + lastMove);
    }

    void letGo()
    {
        screen.release();
        screen.wait(0.8f);
    }

    support::Screen screen;
    Ref<View> view = lists::addView<View>(screen);
};

struct VerticalViewTest : ViewTest<FastScrollView> {
    VerticalViewTest()
    {
        view->setScrollSize({ 600, 4000 });
        view->scrollToTop();
    }

    // As large as the content. It counts its taps.
    void addButton(int& taps)
    {
        const auto button = Button::create();
        button->setPreferredSize({ 600, 4000 });
        button->setPosition(button->getContentSize().center());
        // The tests tap again soon after a tap, and all of their taps have to count.
        button->enableDoubleTapPrevension(false);
        button->addTapHandler([&taps] { ++taps; });
        view->getScrollLayer()->addChild(button);
    }

    Ref<VerticalScrollBar> addBar()
    {
        auto bar = screen.add(VerticalScrollBar::create(screen.token(), view));
        bar->setBarRect({ 720, 100, 20, 300 });
        bar->setScrollHeight(view->getScrollSize().height);
        return bar;
    }
};

struct HorizontalViewTest : ViewTest<FastHorizontalScrollView> {
    HorizontalViewTest() { view->setScrollSize({ 2000, 400 }); }
};

}

TEST_F(VerticalViewTest, ALastMoveOfFifteenPointsFlingsTenTimesAsFarWithinTheRange)
{
    // 14 points are just the move: -2000 + 14. From 15 on, ten times the move is added: -2000 + 15
    // + 150 = -1835. The last case would reach -100 + 50 + 500 and is stopped at 0, the end of the
    // range.
    const struct {
        float from, lastMove, rest;
    } cases[] = { { -2000, 14, -1986 }, { -2000, 15, -1835 }, { -2000, -15, -2165 }, { -100, 50, 0 } };
    for (auto [from, lastMove, rest] : cases) {
        view->scrollToPoint({ 0, from }, false);
        pull({}, { 0, lastMove });
        letGo();
        EXPECT_NEAR(position().y, rest, 0.01) << lastMove;
    }
}

TEST_F(VerticalViewTest, AFlingGoesEquallyFarHoweverOftenTheDisplayReportsTheFinger)
{
    const struct {
        const char* display;
        float framesPerSecond;
        float reportsPerSecond;
        bool tellsTime;
    } cases[] = {
        { "60", 60, 60, false },
        { "60, and a finger that is reported to the millisecond", 60, 60, true },
        { "90", 90, 90, false },
        { "90, drawn at 60", 60, 90, true },
        { "120, drawn at 60", 60, 120, false },
        { "144, drawn at 60", 60, 144, true },
        { "60, drawn at 20", 20, 60, true },
    };
    for (const auto& [display, framesPerSecond, reportsPerSecond, tellsTime] : cases) {
        // 25 points per sixtieth of a second, so the fling is expected to go 250 whatever the
        // display.
        constexpr float POINTS_PER_SECOND = 25 * 60;
        view->scrollToPoint({ 0, -2000 }, false);
        screen.press(MIDDLE);
        Point place;
        int reports = 0;
        // The finger moves for a tenth of a second: 6 frames at 60 a second, 2 at 20.
        for (int frame = 1; frame <= framesPerSecond / 10; ++frame) {
            // Posts the reports that fall into this frame before it runs. 120 reports at 60 frames
            // make two per frame, and 60 at 20 make three; 90 at 60 alternate between two and one.
            for (; reports < frame * reportsPerSecond / framesPerSecond; ++reports) {
                const float seconds = (reports + 1) / reportsPerSecond;
                place = MIDDLE + Point(0, seconds * POINTS_PER_SECOND);
                // A display that tells the time does so in whole milliseconds; the others leave it
                // out, and the input has to do without.
                const auto time = tellsTime ? std::optional(std::round(seconds * 1000) / 1000.0) : std::nullopt;
                Input::getInstance().postTouch(Input::TouchPhase::Moved, 0, place, time);
            }
            screen.runFrame(1 / framesPerSecond);
        }
        // Read before the finger lifts, so that the difference below is the fling alone.
        const float released = position().y;
        Input::getInstance().postTouch(Input::TouchPhase::Ended, 0, place);
        screen.wait(1);
        EXPECT_NEAR(position().y - released, 250, 15) << display;
    }
}

TEST_F(VerticalViewTest, AThumbThatHooksBackAsItLiftsFlingsUnlessItHasRested)
{
    // The finger ends 15 points up, having come back 5. Released after 0.03 s, the content still
    // flings upwards by 200, to -2000 + 15 + 200 = -1785. After 0.2 s the movement is too old and
    // the content stays at -1985.
    for (auto [seconds, rest] : { std::pair{ 0.03, -1785.f }, { 0.2, -1985.f } }) {
        view->scrollToPoint({ 0, -2000 }, false);
        screen.press(MIDDLE);
        // No frame runs between the three reports, so the times passed along are all that tells
        // the two cases apart.
        const auto post = [start = Scheduler::getInstance().getSecondsPlayed()](auto phase, float y, double after) {
            Input::getInstance().postTouch(phase, 0, MIDDLE + Point(0, y), start + after);
        };
        post(Input::TouchPhase::Moved, 20, 0.016);
        post(Input::TouchPhase::Moved, 15, 0.024);
        post(Input::TouchPhase::Ended, 15, seconds);
        screen.wait(1);
        EXPECT_NEAR(position().y, rest, 5) << seconds;
    }
}

TEST_F(VerticalViewTest, ContentPulledPastItsEndSpringsBackAndTellsOfIt)
{
    std::string told;
    view->setMoveCallback([&](bool isMoving) { told += isMoving ? "moving " : "resting"; });
    pull({ 0, -10 }, { 0, -5 });
    // The content can be pulled beyond its end at -3600, by the full 10 + 5 points. The last move
    // is too short for a fling, so the way back is the spring's alone.
    EXPECT_EQ(position().y, -3615);
    letGo();
    EXPECT_NEAR(position().y, -3600, 0.01);
    EXPECT_EQ(told, "moving resting");
}

TEST_F(VerticalViewTest, ACancelledTouchDoesNotFlingAndTheNextOneIsTaken)
{
    // A last move of 100 points would fling 1000 if the finger lifted. Cancelled, it leaves the
    // content at -3600 + 100, and the second round goes on from there, which shows that the view
    // has let go of the first touch.
    for (float expected : { -3500.f, -3400.f }) {
        pull({}, { 0, 100 });
        screen.cancelTouch();
        screen.wait(1);
        EXPECT_EQ(position().y, expected);
    }
}

TEST_F(VerticalViewTest, ATouchCatchesAGlideAndItsCallbackNeverRuns)
{
    bool hasArrived = false;
    view->scrollToPoint({}, true, 1, [&] { hasArrived = true; });
    screen.wait(0.5f);
    // Held for longer than the glide had left, so a glide that went on under the finger would
    // arrive and be noticed.
    screen.hold(MIDDLE, 1);
    screen.wait(1);
    // Halfway through the second, the glide has covered half of its 3600 points.
    EXPECT_NEAR(position().y, -1800, 1);
    EXPECT_FALSE(hasArrived);

    // The same scroll without a touch runs its callback, so the silence before was due to the
    // catch.
    view->scrollToPoint({}, true, 1, [&] { hasArrived = true; });
    screen.wait(1);
    EXPECT_TRUE(hasArrived);
}

TEST_F(VerticalViewTest, ATapOnAGlideStopsItAndPressesNothingUntilItHasAllButEnded)
{
    int taps = 0;
    addButton(taps);
    // The count runs on through both rounds: the tap after 0.1 s catches the glide and adds
    // nothing, the one after 0.5 s reaches the button.
    for (auto [seconds, tapsThen] : { std::pair{ 0.1f, 0 }, { 0.5f, 1 } }) {
        view->scrollToPoint({ 0, -2000 }, false);
        pull({}, { 0, 30 });
        screen.release();
        screen.wait(seconds);
        screen.tap(MIDDLE);
        const float stopped = position().y;
        screen.wait(1);
        EXPECT_EQ(position().y, stopped);
        EXPECT_EQ(taps, tapsThen) << seconds;
    }
}

TEST_F(VerticalViewTest, TouchesThatAreNotItsOwnMoveNothing)
{
    const std::pair<const char*, std::function<void(bool)>> reasons[] = {
        { "hidden", [&](bool on) { view->setVisible(!on); } },
        { "ignoring", [&](bool on) { view->setIsIgnoreTouch(on); } },
        { "disabled", [&](bool on) { view->setEnableScroll(!on); } },
        { "elsewhere", [&](bool on) { view->setPositionX(on ? 800 : 400); } },
        { "on the bar", [&](bool on) { view->setScrollBarRect({ on ? 380 : 0, 320, 500, 40 }); } },
        { "too short", [&](bool on) { view->setScrollSize({ 600, on ? 400 : 4000 }); } },
    };
    for (auto& [name, turn] : reasons) {
        // Every reason is first set and then undone. The second pass proves that the same pull
        // does move the view otherwise, and clears the way for the next reason.
        for (bool isRefused : { true, false }) {
            turn(isRefused);
            // Changing the size of the content also moves the end of the range, so the start is
            // taken anew each time.
            view->scrollToTop();
            float before = position().y;
            pull({ 0, 50 });
            EXPECT_EQ(position().y - before, isRefused ? 0 : 50) << name;
            letGo();
        }
    }
}

TEST_F(VerticalViewTest, AButtonUnderTheFingerThatScrollsIsNotPressed)
{
    int taps = 0;
    addButton(taps);
    // The counts are running totals. 19 points still press the button, 20 and 60 scroll instead,
    // and a finger that stays put presses it again. The button covers the whole content, so the
    // finger never slides off it.
    for (const auto& [distance, tapsThen] : { std::pair{ 19.f, 1 }, { 20.f, 1 }, { -60.f, 1 }, { 0.f, 2 } }) {
        pull({ 0, distance });
        letGo();
        EXPECT_EQ(taps, tapsThen) << distance;
    }
    // When the view can't scroll, it has no claim to the touch, and even 60 points end in a tap.
    view->setEnableScroll(false);
    pull({ 0, 60 });
    letGo();
    EXPECT_EQ(taps, 3);
}

TEST_F(VerticalViewTest, ASwitchThatIsSlidAcrossTurnsThoughTheListMovesALittle)
{
    const auto place = Node::create();
    place->setPosition({ 300, 2000 });
    view->getScrollLayer()->addChild(place);
    const auto control = addSwitch(screen.token(), *place, OPTION_SWITCH, true, {});
    // The switch starts on. A drag that is mostly vertical leaves it so, one that is mostly
    // sideways turns it off. The order matters, as the second case needs the switch still on.
    for (auto [way, isOn] : { std::pair{ Point(-25, 60), true }, { Point(-60, 25), false } }) {
        // Content height 2000 then lies 200 above the window's lower edge, which puts the switch
        // in its middle.
        view->scrollToPoint({ 0, -1800 }, false);
        const Point start = screen.centerOf(*control);
        screen.drag(start, start + way, 0.2f);
        EXPECT_EQ(control->isOn(), isOn) << way.x;
    }
}

TEST_F(VerticalViewTest, OnlyTheWindowShowsTheContent)
{
    // Wider than the window, so without clipping the red would also show to the right of x 700.
    view->getScrollLayer()->addChild(ColorLayer::create({ 255, 0, 0, 255 }, { 900, 4000 }));
    Image picture = screen.capture();
    // One pixel inside the window's corner, one past its right edge and one past its lower edge,
    // each 2 pixels from the border.
    EXPECT_EQ(picture.getPixel(698, 538).r, 255);
    EXPECT_EQ(picture.getPixel(702, 538).r, 0);
    EXPECT_EQ(picture.getPixel(698, 542).r, 0);
}

TEST_F(VerticalViewTest, TheKnobShowsTheShareAndPlaceOfTheWindow)
{
    // The bar is 300 high. The knob's share is 300 * 400 / contentHeight and its bottom is 300 *
    // -layerY / contentHeight. A knob under 40 is made 40 high with its top kept: at -2000 it
    // would be 150..180 and becomes 140..180. Content pulled 80 past its end squeezes the knob
    // from 150 to 120, though never below 40. Content shorter than the window gives a knob as long
    // as the bar.
    const struct {
        float contentHeight, layerY, knobBottom, knobHeight;
    } cases[] = {
        { 4000, -2000, 140, 40 }, // 30 points by its share
        { 4000, -3600, 260, 40 },
        { 4000, 0, 0, 40 },
        { 800, -400, 150, 150 },
        { 800, -480, 180, 120 }, // squeezed against the top
        { 800, 80, 0, 120 },
        { 800, 2000, 0, 40 },
        { 200, 200, 0, 300 },
        { 0, 400, 0, 300 },
    };
    auto bar = addBar();
    for (auto [contentHeight, layerY, knobBottom, knobHeight] : cases) {
        view->setScrollSize({ 600, contentHeight });
        view->scrollToPoint({ 0, layerY }, false);
        screen.step();
        Rect knob = bar->getScrollBarButton()->getBoundingBox();
        EXPECT_NEAR(knob.minY(), knobBottom, 0.01) << contentHeight << " at " << layerY;
        EXPECT_NEAR(knob.size.height, knobHeight, 0.01) << contentHeight << " at " << layerY;
    }
}

TEST_F(VerticalViewTest, DraggingTheKnobScrollsByItsShareUpToTheEnds)
{
    auto bar = addBar();
    Point knob = screen.centerOf(*bar->getScrollBarButton());
    // Starts on the bar but well below the knob, so nothing is grabbed and the content stays.
    screen.drag(knob - Point(0, 100), knob - Point(0, 130));
    EXPECT_EQ(position().y, -3600);

    // 22 points beside the knob's middle is outside the 20-point bar, and still near enough to
    // grab it.
    screen.press(knob + Point(22, 0));
    screen.moveTo(knob + Point(22, -30));
    // 30 points are a tenth of the bar, so the content moves by a tenth of its 4000: -3600 + 400.
    EXPECT_NEAR(position().y, -3200, 0.01);
    screen.moveTo({ knob.x, 0 });
    EXPECT_EQ(position().y, 0);
}

TEST_F(VerticalViewTest, AKnobThatIsGrabbedFromInsideTheWindowIsNotFoughtByTheView)
{
    auto bar = addBar();
    bar->setPositionX(705);
    // The bar now overlaps the window, whose right edge is at 700, and this place is inside both
    // of them.
    Point place = screen.centerOf(*bar->getScrollBarButton()) - Point(10, 0);
    screen.drag(place, place - Point(0, 60), 0.05f);
    screen.wait(1);
    // 60 of the bar's 300 points move the content by 800. Were the view to take the quick drag as
    // well, it would pull the other way and fling.
    EXPECT_NEAR(position().y, -2800, 0.1);
}

TEST_F(HorizontalViewTest, AFlingIsReportedUntilItRests)
{
    std::vector<float> told;
    view->setScrollPositionCallback([&](float x) { told.push_back(x); });
    pull({ -100, 0 }, { -20, 0 });
    letGo();
    // Dragged by 100 and 20, then flung ten times the last move: -120 - 200.
    EXPECT_NEAR(position().x, -320, 0.01);
    // One report for each of the two moves, and 20 from the glide.
    EXPECT_EQ(told.size(), 2 + 20);
    EXPECT_NEAR(told.back(), -320, 0.01);
}

TEST_F(HorizontalViewTest, ADragLeavesTheRangeOnlyWithTheFlingOnAndTheLimitOff)
{
    // The view starts at its left end, so any pull to the right leaves the range. Letting it go
    // and springing back needs flings on and the limit off; otherwise the drag stops at 0.
    const struct {
        bool flings, isLimited;
        float pulledTo;
    } cases[] = { { true, false, 80 }, { true, true, 0 }, { false, false, 0 } };
    for (auto [flings, isLimited, pulledTo] : cases) {
        view->setEnableFlickAction(flings);
        view->setLimitViewSize(isLimited);
        pull({ 80, 0 });
        EXPECT_EQ(position().x, pulledTo);
        screen.cancelTouch();
        screen.wait(0.8f);
        EXPECT_EQ(position().x, 0);
    }
    // The last case has left flings off, so even a last move of 100 points leads to nothing more.
    pull({}, { -100, 0 });
    letGo();
    EXPECT_EQ(position().x, -100);
}

TEST_F(HorizontalViewTest, ATouchBecomesADragBeyondFiftyPoints)
{
    // Exactly 50 points are not yet a drag; the 51st makes it one, and the release clears the mark
    // for the next touch.
    pull({ -50, 0 });
    EXPECT_FALSE(view->getTouchMove());
    screen.moveTo(MIDDLE - Point(51, 0));
    EXPECT_TRUE(view->getTouchMove());
    letGo();
    EXPECT_FALSE(view->getTouchMove());
}
