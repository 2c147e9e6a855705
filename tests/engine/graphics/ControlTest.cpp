/*
 * Plays fingers, keys and passing time on a stage to check buttons, switches and edit boxes.
 * Controls puts each watched control at 100, 100 and gathers its events in one list, which
 * takeEvents empties between steps. Typing adds an edit box and acts as its delegate, whose calls
 * land in a second list, heard. Both lists are compared whole and in order, so an extra or
 * repeated event fails as well.
 */
#include "engine/controls/ControlButton.h"
#include "engine/controls/ControlSwitch.h"
#include "engine/controls/EditBox.h"
#include "tests/engine/graphics/Drawing.h"

using namespace engine;
using enum ControlEvent;
using testing::ElementsAre;

namespace {

constexpr Point INSIDE{ 110, 110 };
constexpr Point OUTSIDE{ 400, 400 };

Ref<NineSliceSprite> plate(Rgba color)
{
    return NineSliceSprite::createWithFrame(SpriteFrame::create(Texture::create(Image(9, 9, color)), { 0, 0, 9, 9 }));
}

class Controls : public Drawing {
protected:
    template <class T>
    Ref<T> watch(Ref<T> control)
    {
        // The handler writes to the fixture, so it is fit just for controls that are not used
        // after the fixture is gone.
        control->addHandler(All, [this](Control&, ControlEvent event) { events.push_back(event); });
        return put(control, { 100, 100 });
    }

    Ref<ControlButton> addButton()
    {
        auto button = ControlButton::create(plate(RED));
        button->setPreferredSize({ 100, 50 });
        return watch(button);
    }

    std::vector<ControlEvent> takeEvents() { return std::exchange(events, {}); }

    std::vector<ControlEvent> events;
};

TEST_F(Controls, AButtonTellsEveryStepOfAFinger)
{
    addButton();
    stage.press(INSIDE);
    // One event for each move: within the button, out of it, about outside, and back in.
    for (Point place : { INSIDE + Point(1, 1), OUTSIDE, OUTSIDE + Point(1, 1), INSIDE })
        stage.moveTo(place);
    stage.release();
    EXPECT_THAT(takeEvents(), ElementsAre(TouchDown, DragInside, DragExit, DragOutside, DragEnter, TouchUpInside));

    stage.press(INSIDE);
    stage.moveTo(OUTSIDE);
    stage.release();
    EXPECT_THAT(takeEvents(), ElementsAre(TouchDown, DragExit, TouchUpOutside));

    stage.press(INSIDE);
    // A second finger on a button that is already held adds no events, neither when it lands nor
    // when it lifts.
    stage.press(INSIDE, 1);
    stage.release(1);
    stage.cancelTouch();
    EXPECT_THAT(takeEvents(), ElementsAre(TouchDown, TouchCancel));
}

TEST_F(Controls, OnlyAHiddenDisabledOrRestingButtonTakesNothing)
{
    // The number is how many events a tap gives: 2 are TouchDown and TouchUpInside. Being
    // transparent or having no children doesn't keep a button from being tapped.
    const std::pair<std::function<void(ControlButton&)>, size_t> CASES[] = {
        { [](ControlButton& button) { button.setEnabled(false); }, 0 },
        { [](ControlButton& button) { button.setResting(true); }, 0 },
        { [](ControlButton& button) { button.setVisible(false); }, 0 },
        { [](ControlButton& button) { button.setOpacity(0); }, 2 },
        { [](ControlButton& button) { button.removeAllChildren(); }, 2 },
    };
    for (const auto& [change, eventCount] : CASES) {
        auto button = addButton();
        change(*button);
        stage.tap(INSIDE);
        EXPECT_EQ(takeEvents().size(), eventCount);
        // Otherwise this button would still lie under the next one, at the same place.
        button->removeFromParent();
    }
}

TEST_F(Controls, AButtonDisabledUnderTheFingerIsNotTapped)
{
    auto button = addButton();
    stage.press(INSIDE);
    button->setEnabled(false);
    stage.release();
    // Disabling ends the touch with a cancel, and the later release adds nothing.
    EXPECT_THAT(events, ElementsAre(TouchDown, TouchCancel));
    EXPECT_FALSE(button->isHighlighted());
}

TEST_F(Controls, TheFrontButtonKeepsOthersOutButNotPlainListeners)
{
    int heardBelow = 0;
    // Returns the raised count, which is true as a bool, so the listener claims the touch and the
    // button must get it all the same.
    runningScene()->addListener({ .onBegan = [&](const Touch&) { return ++heardBelow; } });
    // The second button covers this one completely, so a tap that reaches this handler is a
    // failure.
    addButton()->addTapHandler([] { FAIL(); });
    addButton();
    stage.tap(INSIDE);
    EXPECT_THAT(events, ElementsAre(TouchDown, TouchUpInside));
    EXPECT_EQ(heardBelow, 1);
}

TEST_F(Controls, AHandlerMayRemoveItsButton)
{
    // A plain pointer, because a counted one would keep the button alive beyond its removal. After
    // this statement the scene is what holds it.
    ControlButton* button = addButton().get();
    button->addTapHandler([button] { button->removeFromParent(); });
    int heardLater = 0;
    button->addTapHandler([&] { ++heardLater; });
    WeakRef<ControlButton> remains(button);
    stage.tap(INSIDE);
    // The later handler still runs, so the button must outlive the whole round of handlers
    // although the first took it out of the scene.
    EXPECT_EQ(heardLater, 1);
    EXPECT_EQ(remains.lock(), nullptr);
}

TEST_F(Controls, AButtonShowsItsStateAndComesBackToItsOwnScale)
{
    auto button = addButton();
    button->setBackground(ControlState::Highlighted, plate(GREEN));
    button->setScale(0.5f);
    stage.press(INSIDE);
    stage.wait(0.1f);
    EXPECT_EQ(colorAt(INSIDE), GREEN);
    // A held button grows by a tenth of its own scale: 0.5 * 1.1 = 0.55.
    EXPECT_FLOAT_EQ(button->getScale(), 0.55f);

    stage.release();
    // This tap comes while the button is still shrinking. If the scale of that moment were taken
    // for its own, it would not come back to 0.5.
    stage.tap(INSIDE);
    stage.wait(0.1f);
    EXPECT_FLOAT_EQ(button->getScale(), 0.5f);
    button->setEnabled(false);
    // Without a background for the disabled state the normal one is shown. One that is set later
    // replaces it at once.
    EXPECT_EQ(colorAt(INSIDE), RED);
    button->setBackground(ControlState::Disabled, plate(BLUE));
    EXPECT_EQ(colorAt(INSIDE), BLUE);
    button->setEnabled(true);
    button->setResting(true);
    EXPECT_EQ(colorAt(INSIDE), RED);
}

TEST_F(Controls, ASwitchIsTappedOrDraggedAndTellsOnlyOfChanges)
{
    constexpr Rect TRACK{ 0, 0, 100, 30 };
    auto toggle = watch(ControlSwitch::create(
        { block(TRACK, WHITE), block(TRACK, GREEN), block(TRACK, RED), block({ 0, 0, 20, 30 }, BLUE) }));
    const std::vector<Point> ALONG = { { 95, 110 }, { 110, 110 }, { 150, 110 }, { 190, 110 }, { 205, 110 } };
    // The track covers x from 100 to 200. Switched on, the 20 wide knob is at its right end, from
    // 180 to 200, so 190 is blue.
    EXPECT_THAT(colorsAt(ALONG), ElementsAre(BLACK, GREEN, GREEN, BLUE, BLACK));

    stage.tap(INSIDE);
    stage.wait(0.3f);
    EXPECT_THAT(colorsAt(ALONG), ElementsAre(BLACK, BLUE, RED, RED, BLACK));
    // The knob can travel 100 - 20 = 80. A drag of 30 is less than half of that and falls back,
    // while the 50 further down is enough to switch.
    stage.drag(INSIDE, INSIDE + Point(30, 0));
    toggle->setOn(false);
    // The one event is from the tap: neither the drag that fell back nor setting the value it
    // already had counts as a change.
    EXPECT_THAT(takeEvents(), ElementsAre(ValueChanged));

    stage.drag(INSIDE, INSIDE + Point(50, 0));
    EXPECT_TRUE(toggle->isOn());
    EXPECT_EQ(ControlSwitch::create({}), nullptr);
}

class Typing : public Controls, public EditBoxDelegate {
protected:
    Typing()
    {
        box->setDelegate(this);
        // Starts the editing, so "begin" is the first entry in heard for each test.
        stage.tap(INSIDE);
    }
    // The box is also held by the stage and may outlive this object, which it must not call any
    // more.
    ~Typing() override { box->setDelegate(nullptr); }

    void editBoxEditingDidBegin(EditBox*) override { heard.push_back("begin"); }
    void editBoxTextChanged(EditBox*, const std::string& text) override { heard.push_back(text); }
    void editBoxEditingDidEnd(EditBox*) override { heard.push_back("end"); }
    void editBoxReturn(EditBox*) override { heard.push_back("return"); }

    Ref<EditBox> box = watch(EditBox::create({ 200, 40 }, plate(BLUE)));
    std::vector<std::string> heard;
};

TEST_F(Typing, CountsCharactersAndRefusesWhatIsTooMuch)
{
    box->setMaxLength(3);
    // The line break is dropped and the third 字 is one too many. The limit counts characters:
    // "a字字" is 3 of them but 7 bytes in UTF-8.
    stage.type("a\n字字字");
    stage.type("b");
    stage.pressKey(Key::Backspace);
    box->setInputMode(EditBox::InputMode::Numeric);
    stage.type("x7");
    box->setText("not typed");
    // One entry for each input that changed the text. The refused "b" and the text set by code are
    // not reported, and of "x7" the numeric mode lets through the 7.
    EXPECT_THAT(heard, ElementsAre("begin", "a字字", "a字", "a字7"));
}

TEST_F(Typing, ReplacesASelectedTextAndAddsToItAfterASecondTap)
{
    // Each case starts with "Rider" selected. A line break leaves it alone, the first typed text
    // replaces it and the next is added, while a second tap or a text set by code drops the
    // selection.
    const std::pair<std::function<void()>, const char*> CASES[] = {
        { [&] { stage.type("\n"); }, "Rider" },
        { [&] { stage.type("No"), stage.type("ra"); }, "Nora" },
        { [&] { stage.pressKey(Key::Backspace); }, "" },
        { [&] { stage.tap(INSIDE), stage.type("s"); }, "Riders" },
        { [&] { box->setText("Wick"), stage.pressKey(Key::Backspace); }, "Wic" },
    };
    box->setSelectsAll(true);
    for (const auto& [act, text] : CASES) {
        // Editing has to end first, so that the tap below begins it anew and selects the text
        // again.
        box->endEditing();
        box->setText("Rider");
        stage.tap(INSIDE);
        act();
        EXPECT_EQ(box->getText(), text);
    }
}

TEST_F(Typing, EveryEndSendsReturnAndLetsGoOfTheKeyboard)
{
    int backKeys = 0;
    // Hears keys that the box lets through. The back key must end the editing and go no further.
    runningScene()->addListener({ .onKey = [&](Key) { return ++backKeys; } });
    // Removing the box has to come last, since the others need it in the scene to be tapped.
    const std::function<void()> ENDINGS[] = {
        [&] { stage.pressKey(Key::Enter); },
        [&] { stage.back(); },
        [&] { stage.tap(OUTSIDE); },
        [&] { box->removeFromParent(); },
    };
    for (const auto& end : ENDINGS) {
        // In the first round the box is already being edited since the constructor, and this tap
        // must not send a second "begin".
        stage.tap(INSIDE);
        end();
        // Would show up in heard if the box still had the keyboard.
        stage.type("late");
        EXPECT_THAT(std::exchange(heard, {}), ElementsAre("begin", "end", "return"));
    }
    EXPECT_EQ(backKeys, 0);
}

}

TEST_F(Controls, AButtonShrinksAgainThoughItsHandlerStopsAllActions)
{
    auto skip = put(ControlButton::create(), { 600, 400 });
    skip->setPreferredSize({ 100, 100 });
    // Stops the actions of the button as well, while it handles its own tap. The shrinking must
    // still take place, or the button would stay enlarged.
    skip->addTapHandler([] { runningScene()->forEachInSubtree(&Node::stopAllActions); });
    // Held for long enough to grow, at the middle of the 100 by 100 button.
    stage.hold({ 650, 450 }, 0.2f);
    stage.wait(0.2f);
    EXPECT_EQ(skip->getScale(), 1);
}
