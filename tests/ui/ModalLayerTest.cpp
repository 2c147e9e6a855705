/*
 * Checks the layers that cover a scene: how they dim it, answer the back key, leave the scene's
 * stack and span a server request. Dismissing a layer takes effect in a later frame, so the tests
 * step or wait before they look at its parent or at the stack. Tests that send a request start a
 * local server and a screen and sign up first.
 */
#include "game/app/SceneBase.h"
#include "game/net/GameServerRequest.h"
#include "game/ui/ScreenLayoutUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layers/ActionModalLayer.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/UIBackgroundNode.h"
#include "game/userdata/UserData.h"
#include "tests/support/GameCalls.h"
#include "tests/support/LocalServer.h"
#include "tests/support/Screen.h"

using namespace engine;
using namespace korvan;

namespace {

// The parameter is the display size, so a layer that covers only the normal width fails in the far
// corner of the wide one.
struct LayersOnDisplay : testing::TestWithParam<Size> {};

}

INSTANTIATE_TEST_SUITE_P(Displays, LayersOnDisplay, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY),
    [](auto& display) { return display.index == 0 ? "Normal" : "Wide"; });

TEST_P(LayersOnDisplay, AModalAndALoadingLayerDimTheWholeScreenButNotTheirContent)
{
    support::Screen screen(GetParam());
    UserData::getInstance()->setHC(120);
    screen.add(UIBackgroundNode::create(screen.token(), HeaderType::Normal))->setType(Resources::Background::Bg0015);
    screen.add(HeaderNode::create(screen.token()))->setCurrencyMode(HeaderNode::USER_INFO);
    const Image bare = screen.capture();
    // Compares the first and the last pixel with the picture taken before any layer was shown. A
    // quarter of the blue must be left, so 200 becomes 50, give or take 2.
    auto expectDimmedCorners = [&] {
        const Image covered = screen.capture();
        for (auto [column, row] : { std::pair(0, 0), { bare.getWidth() - 1, bare.getHeight() - 1 } })
            EXPECT_NEAR(covered.getPixel(column, row).b, bare.getPixel(column, row).b / 4, 2);
    };

    auto modal = ModalLayer::create();
    auto window = loadLayout(screen.token(), Resources::Layout::Modal01);
    window->write(1, "A modal layer");
    window->write(3, "It dims the scene and keeps every touch from it.");
    ScreenLayoutUtil::setPositionToCenter(window);
    modal->addChild(window);
    modal->show();
    screen.savePicture("modal-layer");
    expectDimmedCorners();
    // The window is a child of the dimming layer, yet keeps its full opacity.
    EXPECT_EQ(window->getDisplayedOpacity(), 255);
    // The modal layer has to go first, since two dimming layers together would leave far less than
    // a quarter.
    modal->dismiss();

    LoadingLayer::create()->show();
    screen.wait(0.3f);
    screen.savePicture("loading-layer");
    expectDimmedCorners();
}

TEST(ModalLayer, StaysOnTheBackKeyUnlessItHasACallbackAndGoesInTheNextFrame)
{
    support::Screen screen;
    auto layer = ModalLayer::create();
    layer->show();
    // Without a callback the back key is swallowed: the layer stays on top and the scene is not
    // popped.
    screen.back();
    screen.step();
    EXPECT_EQ(SceneBase::getRunning()->getTopBackableLayer(), layer.get());

    auto next = ModalLayer::create();
    layer->setOnAndroidBackKeyCallback([&] { layer->dismiss(); });
    // The next layer is shown from inside the dismissal of the first, so the stack changes while a
    // layer is leaving it.
    layer->setOnDismissedCallback([&] { next->show(); });
    screen.back();
    // The dismissal is only noted here. The layer keeps its parent until the next frame, so code
    // still running in it has a node to work on.
    EXPECT_NE(layer->getParent(), nullptr);
    screen.step();
    EXPECT_EQ(layer->getParent(), nullptr);
    EXPECT_EQ(SceneBase::getRunning()->getTopBackableLayer(), next.get());
}

TEST(ModalLayer, LeavesTheStackHoweverItIsRemovedButNotWhenItsSceneIsCovered)
{
    support::Screen screen;
    SceneBase* scene = SceneBase::getRunning();
    ActionModalLayer::create()->show(scene);
    Director::getInstance().pushScene(SceneBase::create());
    // This key goes to the covering scene and pops it. The layer below was taken off the display
    // with its scene but must still count as shown.
    screen.back();
    screen.step();
    ASSERT_EQ(runningScene(), scene);
    EXPECT_TRUE(scene->isShowingDialog());

    // Only this second key reaches the layer, which then needs time to leave.
    screen.back();
    screen.wait(0.35f);
    EXPECT_FALSE(scene->isShowingDialog());
    EXPECT_TRUE(scene->getChildren().empty());
}

// A new scene puts off whatever a layer still has to do.
TEST(ModalLayer, IsNotSeenAgainOnceItWasOnItsWayOutWhenAnotherSceneCame)
{
    support::Screen screen;
    // Dismisses a layer that is fully shown and pushes a scene before the next frame, so the
    // removal is interrupted. After the return the layer must not be visible even for a moment.
    const auto expectGone = [&](const auto& layer) {
        layer->show();
        screen.wait(0.3f);
        layer->dismiss();
        Director::getInstance().pushScene(SceneBase::create());
        screen.step();
        screen.back();
        // The layer may still hang in the scene at this point, but then it has to be hidden. It
        // must be detached only after the wait below.
        EXPECT_FALSE(layer->getParent() && layer->isVisible());
        screen.wait(0.3f);
        EXPECT_FALSE(layer->getParent());
    };
    expectGone(ModalLayer::create());
    expectGone(LoadingLayer::create());
    expectGone(ActionModalLayer::create());
    const auto dialog = CommonDialog::create(screen.token(), "Hello");
    expectGone(dialog);
    // The same dialog is shown again, so whatever hid it on its way out must not outlast the next
    // show.
    dialog->show();
    screen.wait(0.3f);
    EXPECT_TRUE(screen.shows("Hello"));
}

TEST(LoadingLayer, CoversTheScreenUntilTheCallbackOfTheOutcomeHasRun)
{
    support::LocalServer server;
    support::Screen screen;
    support::signUp();
    screen.allowInLog("time");
    // The first round gets an answer and the second has its connection cut. The same callback
    // serves both outcomes, so the recorded value tells which one came.
    for (bool succeeds : { true, false }) {
        if (!succeeds)
            server.script("time", server::fault::cut());
        std::optional<bool> outcome;
        auto note = [&](GameServerRequest& request) {
            // The callback runs while the layer is still up; the layer is gone only after the step
            // that follows.
            EXPECT_TRUE(screen.shows("Connecting"));
            outcome = request.isSuccess();
        };
        LoadingLayer::send(std::make_shared<GameServerRequest>("time"), note, note);
        // The back key must not close the layer during a request, or the callback would no longer
        // find its text.
        screen.back();
        ASSERT_TRUE(screen.waitUntil([&] { return outcome.has_value(); }));
        EXPECT_EQ(outcome, succeeds);
        screen.step();
        EXPECT_FALSE(screen.shows("Connecting"));
    }
}

TEST(LoadingLayer, AnAnswerStillArrivesAfterItsSceneHasGoneAndNoRequestShowsNothing)
{
    support::LocalServer server;
    support::Screen screen;
    support::signUp();
    // Without a request no layer may be left up, as no answer would ever take it down.
    LoadingLayer::create()->showWithRequest(nullptr, {}, {});
    EXPECT_FALSE(SceneBase::getRunning()->isShowingDialog());

    bool isAnswered = false;
    // The delay keeps the answer back until the new scene has been opened.
    server.script("time", server::fault::slow(std::chrono::milliseconds(200)));
    LoadingLayer::send(std::make_shared<GameServerRequest>("time"), [&](GameServerRequest&) { isAnswered = true; });
    screen.open(SceneBase::create());
    EXPECT_TRUE(screen.waitUntil([&] { return isAnswered; }));
}

TEST(ModalLayer, LeavesNothingBehind)
{
    support::Screen screen;
    screen.expectNothingLeftBehind(1000, [&] {
        for (Ref<ModalLayer> layer :
            std::vector<Ref<ModalLayer>>{ ModalLayer::create(), ActionModalLayer::create(), LoadingLayer::create() }) {
            // Showing and dismissing within one frame leaves the whole removal to the two frames
            // below.
            layer->show();
            layer->dismiss();
        }
        screen.runFrame(0.25f);
        screen.runFrame(0.25f);
    });
}
