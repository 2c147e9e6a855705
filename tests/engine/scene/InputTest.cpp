/*
 * Checks which listeners hear a touch or a key, in what order, and how a claimed touch ends.
 * listen() adds a listener that claims touches and writes its letter into a shared string, and
 * tap() presses and releases at one point and hands the string over. Among nodes of equal z the
 * one added later lies in front and is asked first. The View tests use no stage and check how
 * display pixels map to the world.
 */
#include "engine/input/Input.h"
#include "engine/graphics/nodes/ClipBoxNode.h"
#include "engine/graphics/nodes/ClippingNode.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

struct InputTest : testing::Test {
    // Claims every touch and notes what it hears: a capital for the beginning, then "." an end and "!" a cancel.
    Ref<Listener> listen(Node& node, char name, InputHandlers handlers = {})
    {
        // The comma makes the handler return true, which claims the touch. The three touch
        // handlers passed in are overwritten, so callers can set only the other fields, such as
        // swallows or onKey.
        handlers.onBegan = [this, name](const Touch&) { return heard += static_cast<char>(std::toupper(name)), true; };
        handlers.onEnded = [this, name](const Touch&) { heard += { name, '.' }; };
        handlers.onCancelled = [this, name](const Touch&) { heard += { name, '!' }; };
        return node.addListener(std::move(handlers));
    }

    // The default parent is looked up at each call, so after a scene change new nodes go into the
    // scene then running.
    Node& addNode(int z = 0, Node* parent = runningScene())
    {
        auto node = Node::create();
        parent->addChild(node, z);
        return *node;
    }

    std::string tap()
    {
        stage.tap({ 5, 5 });
        return std::exchange(heard, "");
    }

    std::string heard;
    // Declared after the string and therefore destroyed before it, so a handler that runs while
    // the stage is taken down can still write.
    support::Stage stage;
};

}

TEST_F(InputTest, ListenersAreAskedFrontToBackUntilOneSwallows)
{
    Node& panel = addNode(2);
    listen(panel, 'p');
    // The child at -1 lies behind its panel and the child at 0 in front, which gives the order f,
    // p, b. As b swallows the touch, the ground is not asked.
    listen(addNode(-1, &panel), 'b', { .swallows = true });
    listen(addNode(0, &panel), 'f');
    Node& ground = addNode(1);
    listen(ground, 'g');
    EXPECT_EQ(tap(), "FPBf.p.b.");

    // The global order outranks the tree, so the ground is now asked first; it does not swallow,
    // and the others follow as before.
    ground.setGlobalZOrder(1);
    EXPECT_EQ(tap(), "GFPBg.f.p.b.");
}

TEST_F(InputTest, WhatCannotBeSeenHearsKeysButNoTouch)
{
    const auto window = stage.add(ClipBoxNode::create({ 100, 100 }));
    Node& row = addNode(0, &addNode(0, window.get()));
    // Returning false leaves the key unclaimed.
    listen(row, 'r', { .onKey = [this](Key) { return heard += 'k', false; } });
    // Opacity 0 does not count as hidden: the row still hears the touch.
    row.setOpacity(0);
    EXPECT_EQ(tap(), "Rr.");

    window->setPosition({ 0, 20 });
    EXPECT_EQ(tap(), "") << "the finger is outside the window";
    window->setPosition({});
    // A hidden parent keeps touches from the row, but the key pressed below still arrives.
    row.getParent()->setVisible(false);
    EXPECT_EQ(tap(), "");
    stage.back();
    EXPECT_EQ(heard, "k");
}

TEST_F(InputTest, TheFrontControlWinsWhilePlainListenersStillSeeTheTouch)
{
    // The control added last is in front and wins, the control behind it hears nothing, and the
    // plain listener is asked even though it lies behind both.
    listen(addNode(), 'l');
    listen(addNode(), 'b', { .isControl = true });
    listen(addNode(), 'f', { .isControl = true });
    EXPECT_EQ(tap(), "FLf.l.");
}

TEST_F(InputTest, ALostClaimGetsOneCancelAndNoEnd)
{
    // Each entry takes the claim away between press and release. Pausing and resuming at once
    // counts too: the resumed listener does not get its touch back. The last entry leaves input
    // switched off, so another one added after it would hear no touch.
    const std::function<void(Node&, Listener&)> losses[] = {
        [](Node&, Listener& listener) { listener.setEnabled(false); },
        [](Node&, Listener& listener) { listener.remove(); },
        [](Node& node, Listener&) { node.removeFromParent(); },
        [](Node& node, Listener&) { node.setListenersPaused(true), node.setListenersPaused(false); },
        [](Node&, Listener&) { Director::getInstance().pushScene(Scene::create()); },
        [](Node&, Listener&) { Input::getInstance().setEnabled(false); },
    };
    for (auto& lose : losses) {
        // This Ref keeps the node alive when the entry takes it out of the scene, since it is used
        // again below.
        Ref<Node> node = &addNode();
        auto listener = listen(*node, 'a');
        stage.press({ 5, 5 });
        lose(*node, *listener);
        stage.release();
        EXPECT_EQ(std::exchange(heard, ""), "Aa!");
        node->removeFromParent();
    }
}

TEST_F(InputTest, EnteringEndsAPauseButNotADisable)
{
    listen(addNode(), 'p');
    listen(addNode(), 'd')->setEnabled(false);
    // The pause reaches the nodes already there, not one added to the scene afterwards, so only n
    // hears the first tap.
    runningScene()->setListenersPausedInSubtree(true);
    listen(addNode(), 'n');
    EXPECT_EQ(tap(), "Nn.");

    Director::getInstance().pushScene(Scene::create());
    EXPECT_EQ(tap(), "");
    // Coming back makes the scene's nodes enter again. That lifts the pause from p, while d stays
    // silent because it was disabled.
    Director::getInstance().popScene();
    EXPECT_EQ(tap(), "NPn.p.");
}

TEST_F(InputTest, ATouchNeverEndsInTheFrameInWhichItBegan)
{
    listen(addNode(), 'a');
    // Both changes are posted before a frame has run; the end is held back so that the listener
    // sees a frame with the finger down.
    Input::getInstance().postTouch(Input::TouchPhase::Began, 0, {});
    Input::getInstance().postTouch(Input::TouchPhase::Ended, 0, {});
    stage.step();
    EXPECT_EQ(heard, "A");
    stage.step();
    EXPECT_EQ(heard, "Aa.");
}

TEST_F(InputTest, AHandlerMayRemoveEveryNodeItsOwnIncluded)
{
    listen(addNode(), 'a');
    Node& front = addNode();
    // The handler empties the scene while the touch is being handed out. The listener behind must
    // then not be asked, and front must live long enough for setTag(). No cancel may reach the
    // removed listener either.
    front.addListener({ .onBegan =
                            [&](const Touch&) {
                                runningScene()->removeAllChildren();
                                front.setTag(1);
                                return true;
                            },
        .onCancelled = [](const Touch&) { FAIL(); } });
    EXPECT_EQ(tap(), "");
}

TEST(View, TouchesLandWhereThePixelsAreOnEveryDisplay)
{
    View view;
    view.setFrameSize({ 2048, 1536 });
    view.setDesignResolution({ 1136, 640 }, ResolutionPolicy::ShowAll);
    // The scale is the smaller of 2048 / 1136 and 1536 / 640, about 1.803. The picture is then
    // 1154 pixels high and leaves 191 above it, so that pixel row is the world's upper edge at
    // 640.
    EXPECT_NEAR(view.pixelToWorld({ 0, 191 }).distanceTo({ 0, 640 }), 0, 0.5f);

    view.setFrameSize({ 2160, 1080 });
    view.setDesignResolution({ 1136, 640 }, ResolutionPolicy::FixedHeight);
    // With the height fixed the scale is 1080 / 640 = 1.6875, and 2160 / 1.6875 gives a width of
    // 1280.
    EXPECT_EQ(view.getVisibleSize(), Size(1280, 640));
    EXPECT_NEAR(view.pixelToWorld({ 2160, 1080 }).distanceTo({ 1280, 0 }), 0, 0.01f);
}

TEST(View, OnlyDisplaysOfAClearlyDifferentShapeHaveBorders)
{
    using enum ResolutionPolicy;
    // At 1280 x 720 an exact fit would be 1278 pixels wide, yet the whole display is used. At 1024
    // x 600 the picture is 577 high, and a border of 11 remains below it.
    const struct {
        Size display;
        ResolutionPolicy policy;
        Rect shown;
    } cases[] = {
        { { 2400, 1080 }, FixedHeight, { 0, 0, 2400, 1080 } },
        { { 2340, 1080 }, FixedHeight, { 0, 0, 2340, 1080 } },
        { { 2532, 1170 }, FixedHeight, { 0, 0, 2532, 1170 } },
        { { 1280, 720 }, ShowAll, { 0, 0, 1280, 720 } },
        { { 1920, 1080 }, ShowAll, { 0, 0, 1920, 1080 } },
        { { 1024, 600 }, ShowAll, { 0, 11, 1024, 577 } },
        { { 2048, 1536 }, ShowAll, { 0, 191, 2048, 1154 } },
    };
    for (const auto& [display, policy, shown] : cases) {
        View view;
        view.setFrameSize(display);
        view.setDesignResolution({ 1136, 640 }, policy);
        EXPECT_EQ(view.getViewport(), shown) << display.width << " x " << display.height;
        // The viewport counts y from the bottom and pixels count from the top, so the upper edge
        // has to be turned round.
        const Point topRight = view.pixelToWorld({ shown.maxX(), display.height - shown.maxY() });
        EXPECT_NEAR(topRight.distanceTo({ view.getVisibleSize().width, 640 }), 0, 0.01f);
    }
}

TEST_F(InputTest, EveryFrameSeesAFingerChangeOnlyOnce)
{
    using enum Input::TouchPhase;
    listen(addNode(), 'a');
    // Four changes of one finger are waiting at once, and each frame hands out just one of them.
    for (const auto phase : { Began, Ended, Began, Cancelled })
        Input::getInstance().postTouch(phase, 0, { 5, 5 });
    for (int frame = 0; frame < 4; ++frame) {
        stage.step();
        heard += ' ';
    }
    EXPECT_EQ(heard, "A a. A a! ");
}

TEST_F(InputTest, ASceneThatWasLeftHearsNoMore)
{
    Director::getInstance().pushScene(make<Scene>());
    stage.step();
    addNode().addListener({ .onBegan = [](const Touch&) { return true; },
        .onEnded = [](const Touch&) { Director::getInstance().popScene(); } });
    stage.press({ 5, 5 }, 0);
    stage.press({ 9, 9 }, 1);
    // Both fingers end in the same frame. The first end pops the pushed scene; if the second still
    // reached its listener, another pop would take the root scene as well and the count would not
    // be 1.
    for (const int finger : { 0, 1 })
        Input::getInstance().postTouch(Input::TouchPhase::Ended, finger, { 5, 5 });
    stage.step(2);
    EXPECT_EQ(Director::getInstance().getSceneCount(), 1);
}

TEST_F(InputTest, APauseTakesInLateNodesButNoDialogAndEndsWithAPushAndPop)
{
    Node& panel = addNode();
    runningScene()->setListenersPausedInSubtree(true);
    // A node added below the paused panel takes over the pause, while one placed directly in the
    // scene does not.
    listen(addNode(0, &panel), 'r');
    listen(addNode(1), 'd');
    EXPECT_EQ(tap(), "Dd.");

    Director::getInstance().pushScene(make<Scene>());
    Director::getInstance().popScene();
    stage.step();
    EXPECT_EQ(tap(), "DRd.r.");
}

TEST_F(InputTest, WhatAClipDrawsAtItsOwnHeightIsAskedThere)
{
    Node& lifted = addNode(0, stage.add(ClippingNode::create()).get());
    // The global order counts only inside the clip, which is drawn as a whole at its own place.
    // The sibling added later is therefore still in front and asked first.
    lifted.setGlobalZOrder(1);
    listen(lifted, 'c');
    listen(addNode(), 's');
    EXPECT_EQ(tap(), "SCs.c.");
}
